import type { Vault } from './vault';

const unsupported = () => Promise.reject(new Error('Unsupported platform'));

/**
 * Keeps secrets only until the page is closed. Reading one needs no confirmation, because the owner has
 * typed it on this page.
 */
export function memoryVault(): Vault {
  const items = new Map<string, string>();
  return {
    read: async (name) => items.get(name) ?? null,
    write: async (name, text) => void items.set(name, text),
    remove: async (name) => void items.delete(name),
    askOwner: async () => {},
    canUseBiometrics: async () => false,
    writeGuarded: unsupported,
    readGuarded: unsupported,
  };
}
