/*
 * Checks the secure store's promises on three kinds of vault: the one for phones, with fake native
 * modules beneath it, the simulated phone, and one in memory. Each kind is wrapped in an object
 * with the same `open` function, so `describe.each` can run one set of tests on all of them. The
 * fakes read their state from `phone`, which the tests change to play an owner who declines, new
 * fingerprints or a missing screen lock. The later tests watch or replace single writes of the
 * memory vault, which `beforeEach` renews.
 */
import { beforeEach, describe, expect, test, vi } from 'vitest';
import { configure, enrolFingerprint } from '../preview/owner';
import { memoryVault } from './memoryVault';
import { phoneVault } from './phoneVault';
import { openSecureStore } from './secureStore';
import {
  CANCEL_FINGERPRINT_ERROR_TEXT,
  EKeychainErrors,
  FAILED_ENCRYPT_OR_DECRYPT_KEY_ERROR_TEXT,
  NO_SCREEN_LOCK_TEXT,
} from './secureStoreErrors';
import { secureStoreOn } from './secureStoreOn';
import type { SecureStoreOptions } from './secureStoreTypes';
import type { Vault } from './vault';

/** A fake phone. Its native modules do what their source code says; the real ones have not been tried. */
const phone = vi.hoisted(() => ({
  items: new Map<string, { text: string; fingerprintChanges: number }>(),
  agrees: true,
  fingerprintChanges: 0,
  hasScreenLock: true,
}));

vi.mock('expo-secure-store', () => {
  interface Options {
    keychainService: string;
    requireAuthentication?: boolean;
  }
  // Only guarded items pass `requireAuthentication`, so all other reads and writes get through
  // here even when the owner does not agree.
  const requireOwner = ({ requireAuthentication }: Options) => {
    if (requireAuthentication && !phone.agrees) {
      throw new Error('Could not Authenticate the user: User canceled the authentication. Cancel');
    }
  };
  const itemKey = (name: string, { keychainService }: Options) => {
    // Keys such as "sessions:ä/b c" would be refused here. They get through because the store
    // encodes them as base64url before they reach a vault.
    if (!/^[\w.-]+$/.test(name)) throw new Error('Invalid key provided to SecureStore');
    return `${keychainService}-${name}`;
  };
  return {
    WHEN_UNLOCKED_THIS_DEVICE_ONLY: 6,
    canUseBiometricAuthentication: () => true,
    async setItemAsync(name: string, text: string, options: Options) {
      // The owner is asked before the map changes, so a declined write leaves the previous item in
      // place.
      requireOwner(options);
      phone.items.set(itemKey(name, options), {
        text,
        fingerprintChanges: phone.fingerprintChanges,
      });
    },
    async getItemAsync(name: string, options: Options) {
      const item = phone.items.get(itemKey(name, options));
      // A guarded item remembers the count of fingerprint changes at its writing. Stored at 0 and
      // read at 1, it counts as lost and gives null before the owner is asked. Other items survive
      // the change.
      const isLost =
        options.requireAuthentication && item?.fingerprintChanges !== phone.fingerprintChanges;
      if (!item || isLost) return null;
      requireOwner(options);
      return item.text;
    },
    async deleteItemAsync(name: string, options: Options) {
      phone.items.delete(itemKey(name, options));
    },
  };
});

vi.mock('expo-local-authentication', () => ({
  SecurityLevel: { NONE: 0 },
  getEnrolledLevelAsync: async () => (phone.hasScreenLock ? 3 : 0),
  // Declining is a result here and not an exception, unlike in the fake secure store above.
  authenticateAsync: async () =>
    phone.agrees ? { success: true } : { success: false, error: 'user_cancel' },
}));

/**
 * These functions change `phone` in place, because the mocked modules hold a reference to that
 * same object.
 */
const onPhone = {
  open: (options: SecureStoreOptions) => secureStoreOn(phoneVault(options.service), options),
  setOwnerAgrees: (agrees: boolean) => Object.assign(phone, { agrees }),
  changeFingerprints: () =>
    Object.assign(phone, { fingerprintChanges: phone.fingerprintChanges + 1 }),
  removeScreenLock: () => Object.assign(phone, { hasScreenLock: false }),
};
const onSimulatedPhone = {
  open: openSecureStore,
  setOwnerAgrees: (agrees: boolean) => configure({ answer: agrees ? 'yes' : 'cancel' }),
  changeFingerprints: enrolFingerprint,
  removeScreenLock: () => configure({ hasScreenLock: false }),
};
let memory: Vault;
const inMemory = {
  // `memory` is looked up at each call, so a store opened in a test uses the vault that
  // `beforeEach` has just made.
  open: (options: SecureStoreOptions) => secureStoreOn(memory, options),
};

beforeEach(() => {
  phone.items.clear();
  // The count of fingerprint changes may keep its value: it is only compared with that of stored
  // items, and those are gone.
  Object.assign(phone, { agrees: true, hasScreenLock: true });
  memory = memoryVault();
});

const service = 'wallet.keys';
const question = () => ({ title: 'Biometrics', cancel: 'Cancel' });
const key = 'PUB_K1_6zvLcS7B4MRBnrZLUjkZsnZcBDDCYQVEMyAGvFoQ';
const pin = '135790';

describe.each([
  ['on a phone', onPhone],
  ['on the simulated phone', onSimulatedPhone],
  ['in memory', inMemory],
])('the secure store %s', (_name, { open }) => {
  test('returns an item only for the PIN with which it was stored', async () => {
    const store = open({ service });
    expect(await store.setItem(key, 'a secret phrase', { pin })).toBe(true);
    expect(await store.getItem(key, { pin })).toBe('a secret phrase');
    expect(await store.getItem(key, { pin: '135791' })).toBeNull();
    expect(await store.getItem(key)).toBeNull();

    await store.setItem('without a PIN', 'text');
    expect(await store.getItem('without a PIN')).toBe('text');
    // A PIN given for an item that was stored without one yields null, and not the text, so a
    // caller cannot mistake the item for a protected one.
    expect(await store.getItem('without a PIN', { pin })).toBeNull();
  });

  test('lists items with any key, oldest first, even if they are stored at the same time', async () => {
    const store = open({ service });
    expect(await store.getAllKeys()).toEqual([]);
    const keys = [key, '0x29D7d1dd5B6f9C864d9db560D72a247c178aE86B', 'sessions:ä/b c', 'keys'];
    // All four calls start before any has finished. Without the queue in `secureStoreOn`, each
    // could read the same empty list, and the last write would drop the other keys.
    await Promise.all(keys.map((name) => store.setItem(name, `value of ${name}`)));
    await store.setItem(key, 'replaced');

    // A second store must find the same list, which shows that the order comes from the vault and
    // not from the first store's memory.
    expect(await open({ service }).getAllKeys()).toEqual(keys);
    expect(await store.getItem('sessions:ä/b c')).toBe('value of sessions:ä/b c');
    expect(await store.getItem(key)).toBe('replaced');

    await store.removeItem('keys');
    await store.removeItem('never there');
    // The item "keys" shares its name with the list itself, but is stored under an "item-" name.
    // Removing it therefore leaves the list with the first three keys.
    expect(await store.getAllKeys()).toEqual(keys.slice(0, 3));
    expect(await store.hasItem('keys')).toBe(false);
    expect(await store.getItem('keys')).toBeNull();
    expect(await store.hasItem(key)).toBe(true);
  });
});

describe.each([
  ['a phone', onPhone],
  ['the simulated phone', onSimulatedPhone],
])('the owner of %s', (_name, { open, setOwnerAgrees, changeFingerprints, removeScreenLock }) => {
  test('must agree before a secret without a PIN is read', async () => {
    const store = open({ service, question });
    await store.setItem(key, 'secret');
    setOwnerAgrees(true);
    expect(await store.getItem(key)).toBe('secret');
    setOwnerAgrees(false);
    await expect(store.getItem(key)).rejects.toThrow(EKeychainErrors.UserCancelled);
    expect(await store.hasItem(key)).toBe(true);
    // A store without the option `question` does not ask the owner.
    expect(await open({ service }).getItem(key)).toBe('secret');
  });

  test('decrypts the PIN with a fingerprint, until the fingerprints change', async () => {
    const store = open({ service, question });
    setOwnerAgrees(true);
    const { encrypted, iv } = await store.encrypt(pin);
    expect(await store.decrypt(encrypted, iv)).toBe(pin);
    // The key that guards the PIN is kept apart from the items, so it does not show up in their
    // list.
    expect(await store.getAllKeys()).toEqual([]);

    setOwnerAgrees(false);
    await expect(store.decrypt(encrypted, iv)).rejects.toThrow(CANCEL_FINGERPRINT_ERROR_TEXT);
    await expect(store.encrypt(pin)).rejects.toThrow(CANCEL_FINGERPRINT_ERROR_TEXT);

    setOwnerAgrees(true);
    const lost = FAILED_ENCRYPT_OR_DECRYPT_KEY_ERROR_TEXT;
    // With its arguments swapped, `decrypt` still gets the key from the phone, but the decryption
    // fails. Callers see the same error as for a lost key.
    await expect(store.decrypt(iv, encrypted)).rejects.toThrow(lost);
    changeFingerprints();
    await expect(store.decrypt(encrypted, iv)).rejects.toThrow(lost);

    // Encrypting again stores a new key under the present fingerprints, so a lost key needs no
    // other repair.
    const renewed = await store.encrypt(pin);
    expect(await store.decrypt(renewed.encrypted, renewed.iv)).toBe(pin);
  });

  test('must have a screen lock', async () => {
    const store = open({ service });
    await store.setItem(key, 'secret');
    removeScreenLock();
    for (const refused of [store.getAllKeys(), store.getItem(key), store.setItem('b', 'c')]) {
      await expect(refused).rejects.toThrow(NO_SCREEN_LOCK_TEXT);
    }
  });
});

test('equal secrets are sealed differently', async () => {
  const write = vi.spyOn(memory, 'write');
  const store = secureStoreOn(memory, { service });
  await store.setItem(key, 'secret', { pin });
  await store.setItem(key, 'secret', { pin });
  // The second `setItem` does not write the list, as the key is already in it. The filter leaves
  // the two sealed texts.
  const sealed = write.mock.calls.map(([, text]) => text).filter((text) => /^pin1/.test(text));
  const saltsIvsAndCiphertexts = sealed.flatMap((text) => text.split('.').slice(2));
  // Two texts with a salt, an IV and a ciphertext each give six different strings. A repeated salt
  // or IV would make the set smaller.
  expect(new Set(saltsIvsAndCiphertexts).size).toBe(2 * 3);
});

test('an empty PIN is refused', async () => {
  const store = secureStoreOn(memory, { service });
  // The refusal comes before the first write, so nothing is stored. A missing PIN, in contrast, is
  // allowed and stores the item unencrypted.
  await expect(store.setItem(key, 'secret', { pin: '' })).rejects.toThrow('PIN');
  expect(await store.hasItem(key)).toBe(false);
});

describe('when the storage beneath the secure store is damaged or fails', () => {
  test('an item that was moved to the place of another cannot be read', async () => {
    // `setItem` writes first the item and then the list of keys.
    const write = vi.spyOn(memory, 'write');
    const store = secureStoreOn(memory, { service });
    await store.setItem('first', 'one', { pin });
    const [, sealed = ''] = write.mock.calls[0] ?? [];
    expect(sealed).toMatch(/^pin1\.600000\./);
    await store.setItem('second', 'two', { pin });
    // Calls 0 and 1 wrote the first item and the list, so call 2 holds the name under which the
    // second item is stored.
    const [second = ''] = write.mock.calls[2] ?? [];
    await memory.write(second, sealed);

    expect(await store.getItem('first', { pin })).toBe('one');
    expect(await store.getItem('second', { pin })).toBeNull();
    // Both stores share one vault here, so the other service does find the item. It cannot open
    // it, because the service is part of the authenticated context.
    expect(await secureStoreOn(memory, { service: 'other' }).getItem('first', { pin })).toBeNull();
  });

  test.each(['{', '{}', '[1]', ''])(
    'a damaged list of items (%j) is an error, and not an empty list',
    async (damaged) => {
      const store = secureStoreOn(memory, { service });
      await memory.write('keys', damaged);
      await expect(store.getAllKeys()).rejects.toThrow('The list of stored keys is damaged');
      // `setItem` reads the list before it writes anything. Treating a damaged list as empty would
      // replace it and lose the keys of all earlier items.
      await expect(store.setItem(key, 'secret')).rejects.toThrow();
      expect(await store.hasItem(key)).toBe(false);
    },
  );

  test('an item that could not be stored is not listed, and can be stored later', async () => {
    // The first write reports success but stores nothing. The store notices this when it reads the
    // item back, and leaves the list alone.
    const write = vi.spyOn(memory, 'write').mockResolvedValueOnce();
    const store = secureStoreOn(memory, { service });
    await expect(store.setItem(key, 'secret')).rejects.toThrow('could not store');
    expect(await store.getAllKeys()).toEqual([]);

    write.mockRejectedValueOnce(new Error('No room'));
    await expect(store.setItem(key, 'secret')).rejects.toThrow('No room');
    // Two failed changes went through the queue before this one. It still runs, since the queue
    // swallows their errors after the callers have received them.
    await store.setItem(key, 'secret');
    expect(await store.getAllKeys()).toEqual([key]);
  });
});
