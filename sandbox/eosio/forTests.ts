import { FullApiClass } from '@libs/chain-api/full/fullApiClass';
import { setChainSettings } from '@libs/chain-constants/chainSettings';
import type { Constants } from '@libs/chain-constants/constants';
import { SandboxControl } from '../control';

// Shared by the tests of the full chain client.

const settings = globalThis.walletPage?.settings as WalletSettings;
setChainSettings(settings);

export const control = new SandboxControl(new URL(settings.explorerApi).origin);

/** Makes a client of a network, with some constants changed. */
export function clientOf(network: string, changes: Partial<Constants> = {}): FullApiClass {
  const client = new FullApiClass();
  client.initialize(Object.assign(new FullApiClass(network).constants, changes));
  return client;
}

/** Returns the requests since its last call, each as its service and path. */
export const newRequests = async (): Promise<string[]> =>
  (await control.requests(true)).map(({ service, path }) => service + path);

/** Returns valid account names in the order of their keys: "user.aaa", "user.aab" and so on. */
export const manyNames = (length: number): string[] =>
  Array.from({ length }, (_, i) => {
    const letters = [676, 26, 1].map((unit) => 97 + (Math.floor(i / unit) % 26));
    return `user.${String.fromCharCode(...letters)}`;
  });
