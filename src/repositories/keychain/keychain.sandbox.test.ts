import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import type { Target } from '@/platform/target';
import { subtle } from '@/platform/vault/subtle';
import { currentConfirm } from '@/services/feedback/confirmAlert';
import { shownToasts, toast } from '@/services/feedback/toast';
import { navigationRef } from '@/services/navigation';
import type { MainRouteParams } from '@/types/pinCode';
import { KeychainAccess } from './keychain';
import { keychainAccessService } from './keychainAccessService';

// Nothing here calls the sandbox. The file is a `.sandbox` test because it changes the target, and only these
// tests have a module graph of their own.
const device = vi.hoisted(() => ({ target: 'android' as Target }));
vi.mock('@/platform/target', async (original) => ({
  ...(await original<object>()),
  get target() {
    return device.target;
  },
}));

const PIN = '123456';
const key = 'PUB_K1_1234567890';
const messages = () => shownToasts.get().map(({ message }) => message);

beforeEach(() => {
  device.target = 'android';
  previewPhone?.configure({ hasScreenLock: true, answer: 'yes' });
});
afterEach(() => {
  toast.hideAll();
  vi.restoreAllMocks();
});

test('on Android an item can be read only with its PIN', async () => {
  const keys = new KeychainAccess();
  expect(await keys.setItem(key, 'secret', { pin: PIN })).toBe(true);
  expect(await keys.getItem(key, { pin: PIN })).toBe('secret');
  expect(await keys.getItem(key, { pin: '654321' })).toBeUndefined();
  expect(await keys.getItem(key)).toBeUndefined();
  expect(await keys.getItem('PUB_K1_missing', { pin: PIN })).toBeUndefined();

  const short = key.slice(0, 15);
  await expect(keys.setItem(short, 'secret', { pin: PIN })).rejects.toThrow('atleast 16');
  expect(await keys.getAllKeys()).toEqual([key]);
});

test('a PIN is checked with any key that can be read, and the check fails if there is none', async () => {
  const keys = new KeychainAccess();
  const stored = () => Object.keys({ ...localStorage }).filter((name) => name.includes(':item-'));
  await keys.setItem(key, 'secret', { pin: PIN });
  const [first = ''] = stored();
  await keys.setItem(`${key}2`, 'another', { pin: PIN });
  const second = stored().find((name) => name !== first) ?? '';

  // The second damage overwrites the first key's record with that of the other key. It is well-formed, but
  // cannot be decrypted there.
  for (const damage of ['rubbish', localStorage.getItem(second) ?? '']) {
    localStorage.setItem(first, damage);
    expect([await keys.isRightPin(PIN), await keys.isRightPin('000000')]).toEqual([true, false]);
  }
  expect(messages()).toEqual([]);

  localStorage.setItem(first, 'rubbish');
  localStorage.removeItem(second);
  await expect(keys.isRightPin(PIN)).rejects.toThrow();
  expect(messages()).toEqual(['Your stored keys could not be read, so your PIN was not checked.']);
  previewPhone?.configure({ hasScreenLock: false });
  await expect(keys.isRightPin(PIN)).rejects.toThrow('Device authentication not set');
});

test('an iPhone authenticates its owner instead of asking for a PIN', async () => {
  device.target = 'ios';
  const keys = new KeychainAccess();
  await keys.setItem(key, 'secret', { pin: PIN });
  expect(await keys.getItem(key, { pin: 'another' })).toBe('secret');
  expect([await keys.encrypt(PIN), await keys.decrypt('a', 'b')]).toEqual([true, true]);

  previewPhone?.configure({ answer: 'cancel' });
  await expect(keys.getItem(key)).rejects.toThrow(/^User canceled the operation\.$/);
  expect(messages()).toEqual([]);
});

test.each(['android', 'ios'] as const)(
  'a phrase and its private key never replace each other: %s',
  async (phone) => {
    device.target = phone;
    const keys = new KeychainAccess();
    const secrets = [`${'abandon '.repeat(11)}about`, 'PVT_K1_its_first_key'];
    for (const [i, secret] of secrets.entries()) {
      const name = `${key}${i}`;
      await keys.setItem(name, secret, { pin: PIN });
      // The stored secret is checked without asking the owner.
      previewPhone?.configure({ answer: 'cancel' });
      const other = secrets[1 - i] ?? '';
      await expect(keys.setItem(name, other, { pin: PIN })).rejects.toThrow('another secret');
      previewPhone?.configure({ answer: 'yes' });
      expect(await keys.getItem(name, { pin: PIN })).toBe(secret);
    }
  },
);

test('only a damaged secret is replaced, and not one that cannot be read at the moment or with this PIN', async () => {
  const keys = new KeychainAccess();
  const phrase = `${'abandon '.repeat(11)}about`;
  const store = (pin = PIN) => keys.setItem(key, 'its first key', { pin });
  await keys.setItem(key, phrase, { pin: PIN });
  vi.spyOn(subtle, 'deriveKey').mockRejectedValueOnce(new Error('Out of memory'));
  await expect(store()).rejects.toThrow('Out of memory');
  await expect(store('654321')).rejects.toThrow('another secret');
  expect(await keys.getItem(key, { pin: PIN })).toBe(phrase);

  const item = Object.keys({ ...localStorage }).find((name) => name.includes(':item-')) ?? '';
  for (const damage of ['rubbish', 'pin1.1.A.A.A']) {
    localStorage.setItem(item, damage);
    await store();
    expect(await keys.getItem(key, { pin: PIN })).toBe('its first key');
  }
});

test('in a browser all operations of a phone’s key store fail', async () => {
  device.target = 'web';
  const keys = new KeychainAccess();
  await expect(keys.setItem(key, 'secret')).rejects.toThrow('Unsupported platform');
  await expect(keys.getAllKeys()).rejects.toThrow('Unsupported platform');
  await expect(keys.encrypt(PIN)).rejects.toThrow('Unsupported platform');
});

test('offers to open the settings of a phone that has no screen lock', async () => {
  previewPhone?.configure({ hasScreenLock: false });
  await expect(new KeychainAccess().hasItem(key)).rejects.toThrow('Device authentication not set');
  expect(currentConfirm.get()).toMatchObject({
    title: 'Passcode Requirement',
    buttons: [{ text: 'Cancel' }, { text: 'Open settings' }],
  });
  expect(messages()).toEqual([]);
});

describe('keychainAccessService', () => {
  const storedKeyList = 'previewVault:norvixsdk.secure_keys:keys';

  test('assumes that a PIN is set, unless it is certain that no key is stored', async () => {
    await keychainAccessService.initialize();
    expect(keychainAccessService.isPinCodeSet).toBe(false);

    localStorage.setItem(storedKeyList, 'broken');
    await expect(keychainAccessService.initialize()).rejects.toThrow('damaged');
    expect(keychainAccessService.isPinCodeSet).toBe(true);

    localStorage.removeItem(storedKeyList);
    await keychainAccessService.initialize();
    expect(keychainAccessService.isPinCodeSet).toBe(false);
    // The first key is stored while `initialize` is reading the list.
    const stored = keychainAccessService.setItem(key, 'secret', { pin: PIN });
    const read = vi.spyOn(keychainAccessService, 'getAllKeys').mockImplementationOnce(async () => {
      await stored;
      return [];
    });
    await keychainAccessService.initialize();
    expect(read).toHaveBeenCalledOnce();
    // Setting false has no effect, because a PIN that was set stays set.
    keychainAccessService.isPinCodeSet = false;
    expect(keychainAccessService.isPinCodeSet).toBe(true);
  });

  test('passes a secret on after the right PIN, and then opens the tabs', async () => {
    vi.spyOn(navigationRef, 'isReady').mockReturnValue(true);
    const navigate = vi.spyOn(navigationRef, 'navigate').mockReturnValue();
    const log = vi.spyOn(debug, 'error');
    const onItem = vi.fn(async (secret: string) => {
      if (secret !== 'secret') throw new Error(`"${secret}" is not a key`);
    });
    const onError = vi.fn();

    /** Types a PIN. Returns the open screens if they have changed. */
    const type = async (pin: string) => {
      await keychainAccessService.getItemWithCallback(key, onItem, onError);
      const [screen, params]: unknown[] = navigate.mock.lastCall ?? [];
      expect(screen).toBe('Main');
      const reset = vi.fn();
      const pinScreen = { navigate() {}, dispatch() {}, canGoBack: () => true, goBack() {}, reset };
      await (params as MainRouteParams).onEnterSuccess?.(pinScreen, pin);
      return reset.mock.lastCall?.[0].routes[0].state.routes;
    };

    await keychainAccessService.setItem(key, 'secret', { pin: PIN });
    expect(await type('654321')).toBeUndefined();
    expect(onItem).not.toHaveBeenCalled();
    expect(onError.mock.lastCall?.[0].message).toBe(
      `Private key for: ${key} not defined in the keychain`,
    );
    expect(await type(PIN)).toEqual([{ name: 'MainTab' }]);
    expect(onError).toHaveBeenCalledTimes(1);

    await keychainAccessService.setItem(key, 'no secret', { pin: PIN });
    expect(await type(PIN)).toBeUndefined();
    expect(onError).toHaveBeenCalledTimes(2);
    expect(JSON.stringify(log.mock.calls)).not.toContain('no secret');
  });
});
