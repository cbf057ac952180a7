import type { Vault } from './vault';

const unsupported = () => Promise.reject(new Error('Unsupported platform'));

/** Keeps secrets only until the page is closed. It never asks the owner to confirm, because they have typed the secret on this page. */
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
