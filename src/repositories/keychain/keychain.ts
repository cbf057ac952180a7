import { getErrorMessage } from '@/lib/errors';
import { openAppSettings } from '@/platform/device/app';
import { type Target, target } from '@/platform/target';
import { openSecureStore } from '@/platform/vault/secureStore';
import { DAMAGED_ITEM_TEXT, NO_SCREEN_LOCK_TEXT } from '@/platform/vault/secureStoreErrors';
import type { EncryptedPinRecord, SecureStore } from '@/platform/vault/secureStoreTypes';
import { UserCancelledError } from '@/platform/vault/userCancelledError';
import { confirmAlert } from '@/services/feedback/confirmAlert';
import { shownToasts, toast } from '@/services/feedback/toast';
import { isNorvixPubKey } from '@/services/keys/keyFormats';
import { isMnemonicPhrase } from '@/services/keys/mnemonic';
import { translate } from '@/translations/translate';
import { EConfirmButtonStyle } from '@/types/feedback';
import { CachedKeychain } from './cachedKeychain';

/** Private keys and recovery phrases, each under its public key or address. */
export interface KeyItems {
  /** Returns true once the item is stored. */
  setItem(key: string, value: string, options?: { pin?: string }): Promise<boolean>;
  /** Returns undefined if there is no such item, or if another PIN protects it. */
  getItem(key: string, options?: { pin?: string }): Promise<string | undefined>;
  removeItem(key: string): Promise<void>;
  hasItem(key: string): Promise<boolean>;
  /** Returns the keys in the order in which they were first stored. */
  getAllKeys(): Promise<string[]>;
  canUseBiometrics(): Promise<boolean>;
  /** Encrypts the PIN, so that a fingerprint can replace it. Returns true on iPhones, which have no PIN. */
  encrypt(value: string): Promise<EncryptedPinRecord | true>;
  decrypt(encrypted: string, iv: string): Promise<string | true>;
}

// Installed wallets find their keys by these names, so they must never change.
const serviceNames: Record<Target, string> = {
  ios: 'norvix.swift',
  android: 'norvixsdk.secure_keys',
  web: 'norvix.web',
};

const getKeychainService = (): string => serviceNames[target];

/**
 * Opens the store of the user's secrets. Nothing else may be stored there, because a PIN counts as right if
 * it decrypts any item.
 */
const openStore = (service: string): SecureStore =>
  openSecureStore({
    service,
    question: () => ({ title: translate('buttons.biometrics'), cancel: translate('cancel') }),
  });

/**
 * Returns a stored secret that will only be compared with another one, so the user is asked nothing. Returns
 * undefined for an absent or damaged item, and an empty string if the PIN does not open it.
 *
 * @throws if the item cannot be read at the moment, so that the caller does not replace it
 */
export async function readToCompare(key: string, pin?: string): Promise<string | undefined> {
  const items = openSecureStore({ service: getKeychainService() });
  try {
    const stored = await items.getItem(key, target === 'android' ? { pin } : {});
    return stored ?? ((await items.hasItem(key)) ? '' : undefined);
  } catch (error) {
    if (getErrorMessage(error) !== DAMAGED_ITEM_TEXT) throw error;
    return undefined;
  }
}

/**
 * Caches the addresses of a key for the portfolio, which exists only on iPhones. Android needs them only if the
 * key is not named after its public key: without them its Norvix accounts would not be found.
 */
function cacheAddresses(name: string, secret: string): void {
  if (target === 'ios' || !isNorvixPubKey(name)) CachedKeychain.remember(name, secret);
}

const MIN_KEY_LENGTH_WITH_PIN = 16;

/** The phone's key store. Android encrypts each item with the PIN, and an iPhone authenticates its owner. */
class Keychain implements KeyItems {
  private readonly items: SecureStore;

  constructor(service: string) {
    this.items = openStore(service);
  }

  private get phoneItems(): SecureStore {
    if (target === 'web') throw new Error('Unsupported platform');
    return this.items;
  }

  async setItem(key: string, value: string, { pin }: { pin?: string } = {}): Promise<boolean> {
    const protection = target === 'ios' || pin === undefined ? {} : { pin };
    if (protection.pin !== undefined && key.length < MIN_KEY_LENGTH_WITH_PIN) {
      throw new Error('Key length must be atleast 16 characters when using pin on Android');
    }
    const { phoneItems } = this;
    // A stored secret may be written down nowhere else. So it is never replaced, except by itself, which may be
    // a private key in another format.
    const stored = await readToCompare(key, pin);
    if (stored !== undefined && (!stored || isMnemonicPhrase(stored) !== isMnemonicPhrase(value))) {
      throw new Error('The key store has another secret under this name');
    }
    const isStored = await phoneItems.setItem(key, value, protection);
    cacheAddresses(key, value);
    return isStored;
  }

  async getItem(key: string, { pin }: { pin?: string } = {}): Promise<string | undefined> {
    const value = await this.phoneItems.getItem(key, target === 'ios' ? {} : { pin });
    if (value) cacheAddresses(key, value);
    return value || undefined;
  }

  async removeItem(key: string): Promise<void> {
    await this.phoneItems.removeItem(key);
  }

  async hasItem(key: string): Promise<boolean> {
    return this.phoneItems.hasItem(key);
  }

  async getAllKeys(): Promise<string[]> {
    return this.phoneItems.getAllKeys();
  }

  async canUseBiometrics(): Promise<boolean> {
    return target === 'ios' || this.phoneItems.canUseBiometrics();
  }

  async encrypt(value: string): Promise<EncryptedPinRecord | true> {
    return target === 'ios' || this.phoneItems.encrypt(value);
  }

  async decrypt(encrypted: string, iv: string): Promise<string | true> {
    return target === 'ios' || this.phoneItems.decrypt(encrypted, iv);
  }
}

/**
 * Returns the keychain of the browser build, where `openSecureStore` keeps all items in memory only. It has
 * no PIN, because the keys are gone when the page closes.
 */
export function memoryKeychain(): KeyItems {
  const items = openStore(getKeychainService());
  return {
    ...items,
    setItem: (key, value) => items.setItem(key, value),
    getItem: async (key) => (await items.getItem(key)) ?? undefined,
  };
}

/** Shows the user why an operation on keys failed, unless they cancelled it, and throws the error again. */
async function handleErrorWithModal<T>(operation: () => Promise<T>): Promise<T> {
  try {
    return await operation();
  } catch (error) {
    const text = getErrorMessage(error);
    if (text.includes(NO_SCREEN_LOCK_TEXT)) askToSetPasscode();
    else if (!(error instanceof UserCancelledError)) showOnce(text);
    throw error instanceof Error ? error : new Error(text);
  }
}

/** Shows a message, and hides an equal one: the start of the app reads the keys several times. */
function showOnce(text: string): void {
  for (const { id, message } of shownToasts.get()) if (message === text) toast.hide(id);
  toast.error(text);
}

function askToSetPasscode(): void {
  const closeOnOverlayClick = true;
  confirmAlert(
    translate('titles.passcodeRequirement'),
    translate('descriptions.passcodeRequirement'),
    [
      { text: translate('cancel'), style: EConfirmButtonStyle.cancel },
      { text: translate('permissions.openSettings'), onPress: () => void openAppSettings() },
    ],
    closeOnOverlayClick,
  );
}

/** Gives access to all keys, and tells the user of each item that cannot be read or written. */
export class KeychainAccess implements KeyItems {
  constructor(private readonly keychain: KeyItems = new Keychain(getKeychainService())) {}

  setItem(key: string, value: string, options?: { pin?: string }): Promise<boolean> {
    return handleErrorWithModal(() => this.keychain.setItem(key, value, options));
  }

  getItem(key: string, options?: { pin?: string }): Promise<string | undefined> {
    return handleErrorWithModal(() => this.keychain.getItem(key, options));
  }

  removeItem(key: string): Promise<void> {
    return handleErrorWithModal(() => this.keychain.removeItem(key));
  }

  hasItem(key: string): Promise<boolean> {
    return handleErrorWithModal(() => this.keychain.hasItem(key));
  }

  getAllKeys(): Promise<string[]> {
    return handleErrorWithModal(() => this.keychain.getAllKeys());
  }

  /**
   * Returns whether the PIN decrypts a stored key, because the PIN itself is not stored. A damaged item
   * looks like a wrong PIN, so every item is tried.
   *
   * @throws if the PIN could not be tried on any item
   */
  isRightPin(pin: string): Promise<boolean> {
    return handleErrorWithModal(async () => {
      let isTested = false;
      for (const key of await this.keychain.getAllKeys()) {
        try {
          if (await this.keychain.getItem(key, { pin })) return true;
          isTested ||= await this.keychain.hasItem(key);
        } catch (error) {
          debug.error('A stored key cannot be read', getErrorMessage(error));
        }
      }
      if (!isTested) throw new Error(translate('errors.keysUnreadable'));
      return false;
    });
  }

  canUseBiometrics(): Promise<boolean> {
    return this.keychain.canUseBiometrics();
  }

  encrypt(value: string): Promise<EncryptedPinRecord | true> {
    return this.keychain.encrypt(value);
  }

  decrypt(encrypted: string, iv: string): Promise<string | true> {
    return this.keychain.decrypt(encrypted, iv);
  }
}
