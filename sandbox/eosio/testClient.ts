import { FullApiClass } from '@libs/chain-api/full/fullApiClass';
import { setChainSettings } from '@libs/chain-constants/chainSettings';
import type { Constants } from '@libs/chain-constants/constants';
import { SandboxControl } from '../control';

// Helpers for the tests of `libs/chain-api/full`.

const settings = globalThis.walletPage?.settings as WalletSettings;
setChainSettings(settings);

export const control = new SandboxControl(new URL(settings.explorerApi).origin);

/** Creates a client of a network. `changes` replaces some of its constants. */
export function createClient(network: string, changes: Partial<Constants> = {}): FullApiClass {
  const client = new FullApiClass();
  client.initialize(Object.assign(new FullApiClass(network).constants, changes));
  return client;
}

/** Returns the requests since this function was last called, each as its service and path. */
export const takeRequestPaths = async (): Promise<string[]> =>
  (await control.takeRequests()).map(({ service, path }) => service + path);

/** Returns valid account names in ascending order: "user.aaa", "user.aab" and so on. */
export const createNames = (length: number): string[] =>
  Array.from({ length }, (_, i) => {
    const letters = [676, 26, 1].map((unit) => 97 + (Math.floor(i / unit) % 26));
    return `user.${String.fromCharCode(...letters)}`;
  });
