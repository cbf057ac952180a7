import { base64, base64urlnopad } from '@scure/base';
import { randomBytes } from './random';
import { isSealedWithPin, openWithKey, openWithPin, sealWithKey, sealWithPin } from './sealing';
import { DAMAGED_ITEM_TEXT, FAILED_ENCRYPT_OR_DECRYPT_KEY_ERROR_TEXT } from './secureStoreErrors';
import type { OwnerDialogTexts, SecureStore, SecureStoreOptions } from './secureStoreTypes';
import type { Vault } from './vault';

/** The name under which the vault stores the list of items. */
const LIST_NAME = 'keys';
/** Items without a PIN begin with this prefix. The app does not encrypt them. */
const UNENCRYPTED_PREFIX = 'open1.';

const nameOf = (key: string) => `item-${base64urlnopad.encode(new TextEncoder().encode(key))}`;

// If two changes of the list of items ran at the same time, one would be lost. So they are queued.
let lastChange: Promise<unknown> = Promise.resolve();
function enqueue<T>(change: () => Promise<T>): Promise<T> {
  const result = lastChange.then(change);
  lastChange = result.catch(() => {});
  return result;
}

/** Creates a secure store on a device's vault. It encrypts items under the PIN, and keeps a list of them. */
export function secureStoreOn(
  vault: Vault,
  { service, question }: SecureStoreOptions,
): SecureStore {
  const dialogTexts = (): OwnerDialogTexts =>
    question?.() ?? { title: 'Tolvane', cancel: 'Cancel' };

  async function getAllKeys(): Promise<string[]> {
    const stored = await vault.read(LIST_NAME);
    if (stored === null) return [];
    try {
      const keys: unknown = JSON.parse(stored);
      if (Array.isArray(keys) && keys.every((key) => typeof key === 'string')) return keys;
    } catch {}
    throw new Error('The list of stored keys is damaged');
  }

  async function write(name: string, text: string): Promise<void> {
    await vault.write(name, text);
    // Some phones report an item as stored and cannot read it afterwards.
    if ((await vault.read(name)) !== text) throw new Error('The phone could not store the item');
  }

  return {
    getAllKeys,

    setItem: (key, value, { pin } = {}) =>
      enqueue(async () => {
        if (pin === '') throw new Error('An empty PIN protects nothing');
        const keys = await getAllKeys();
        const text =
          pin === undefined
            ? `${UNENCRYPTED_PREFIX}${value}`
            : await sealWithPin(value, pin, [service, key]);
        // The item is written first, so that the list never contains an item that does not exist.
        await write(nameOf(key), text);
        if (!keys.includes(key)) await write(LIST_NAME, JSON.stringify([...keys, key]));
        return true;
      }),

    async getItem(key, { pin } = {}) {
      const stored = await vault.read(nameOf(key));
      if (stored === null) return null;
      if (isSealedWithPin(stored)) {
        return pin === undefined ? null : openWithPin(stored, pin, [service, key]);
      }
      if (!stored.startsWith(UNENCRYPTED_PREFIX)) throw new Error(DAMAGED_ITEM_TEXT);
      if (pin !== undefined) return null;
      if (question) await vault.askOwner(question());
      return stored.slice(UNENCRYPTED_PREFIX.length);
    },

    removeItem: (key) =>
      enqueue(async () => {
        const keys = await getAllKeys();
        const rest = keys.filter((other) => other !== key);
        if (rest.length < keys.length) await write(LIST_NAME, JSON.stringify(rest));
        await vault.remove(nameOf(key));
      }),

    hasItem: async (key) => (await vault.read(nameOf(key))) !== null,

    canUseBiometrics: () => vault.canUseBiometrics(),

    async encrypt(pin) {
      const key = base64.encode(randomBytes(32));
      await vault.writeGuarded(key, dialogTexts());
      return sealWithKey(pin, key, [service, 'PIN']);
    },

    async decrypt(encrypted, iv) {
      const key = await vault.readGuarded(dialogTexts());
      try {
        if (key !== null) return await openWithKey({ encrypted, iv }, key, [service, 'PIN']);
      } catch {}
      throw new Error(FAILED_ENCRYPT_OR_DECRYPT_KEY_ERROR_TEXT);
    },
  };
}
