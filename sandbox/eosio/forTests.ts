import { FullApiClass } from '@libs/chain-api/full/fullApiClass';
import { setChainAddresses } from '@libs/chain-constants/addresses';
import type { Constants } from '@libs/chain-constants/constants';
import { SandboxControl } from '../control';

// What the tests of the full chain client share.

const settings = globalThis.walletPage?.settings as WalletSettings;
setChainAddresses(settings);

export const control = new SandboxControl(new URL(settings.explorerApi).origin);

/** A client of a network, which may differ from it in some constants. */
export function clientOf(network: string, changes: Partial<Constants> = {}): FullApiClass {
  const client = new FullApiClass();
  client.initialize(Object.assign(new FullApiClass(network).constants, changes));
  return client;
}

/** The requests since the last look, each as its service and path. */
export const asked = async (): Promise<string[]> =>
  (await control.requests(true)).map(({ service, path }) => service + path);

/** Valid names in the order of their keys: "user.aaa", "user.aab" and so on. */
export const manyNames = (length: number): string[] =>
  Array.from({ length }, (_, i) => {
    const letters = [676, 26, 1].map((unit) => 97 + (Math.floor(i / unit) % 26));
    return `user.${String.fromCharCode(...letters)}`;
  });
