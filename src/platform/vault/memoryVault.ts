import type { Vault } from './vault';

const unsupported = () => Promise.reject(new Error('Unsupported platform'));

/** Forgets everything with the page. There is no owner to ask beside the one who typed the secret. */
export function memoryVault(): Vault {
  const texts = new Map<string, string>();
  return {
    read: async (name) => texts.get(name) ?? null,
    write: async (name, text) => void texts.set(name, text),
    remove: async (name) => void texts.delete(name),
    askOwner: async () => {},
    canUseBiometrics: async () => false,
    writeGuarded: unsupported,
    readGuarded: unsupported,
  };
}
