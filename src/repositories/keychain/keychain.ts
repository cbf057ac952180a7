import { getErrorMessage } from '@/lib/errors';
import { openAppSettings } from '@/platform/device/app';
import { type Target, target } from '@/platform/target';
import { openSecureStore } from '@/platform/vault/secureStore';
import { DAMAGED_ITEM_TEXT, NO_SCREEN_LOCK_TEXT } from '@/platform/vault/secureStoreErrors';
import type { EncryptedPinRecord, SecureStore } from '@/platform/vault/secureStoreTypes';
import { confirmAlert } from '@/services/feedback/confirmAlert';
import { shownToasts, toast } from '@/services/feedback/toast';
import { isMnemonicPhrase } from '@/services/keys/mnemonic';
import { translate } from '@/translations/translate';
import { EConfirmButtonStyle } from '@/types/feedback';

/** Private keys and recovery phrases, each under its public key or address. */
export interface KeyItems {
  /** Gives true once the item is stored. */
  setItem(key: string, value: string, options?: { pin?: string }): Promise<boolean>;
  /** Nothing if there is no such item, or if another PIN protects it. */
  getItem(key: string, options?: { pin?: string }): Promise<string | undefined>;
  removeItem(key: string): Promise<void>;
  hasItem(key: string): Promise<boolean>;
  /** In the order in which they were first stored. */
  getAllKeys(): Promise<string[]>;
  canUseBiometrics(): Promise<boolean>;
  /** iPhones answer true: they have no PIN to keep. */
  encrypt(value: string): Promise<EncryptedPinRecord | true>;
  decrypt(encrypted: string, iv: string): Promise<string | true>;
}

// Installed wallets find their keys by these names.
const serviceNames: Record<Target, string> = {
  ios: 'norvix.swift',
  android: 'norvixsdk.secure_keys',
  web: 'norvix.web',
};

const getKeychainService = (): string => serviceNames[target];

/** Nothing but the user's secrets may lie here: a PIN is right when it opens one of them. */
const openStore = (service: string): SecureStore =>
  openSecureStore({
    service,
    question: () => ({ title: translate('buttons.biometrics'), cancel: translate('cancel') }),
  });

/**
 * Nothing for an item that is absent or damaged. It asks no question, as it gives no secret away.
 *
 * @throws when the item cannot be read just now: it must not be replaced unseen
 */
export async function testStoredSecret(
  key: string,
  test: (secret: string) => boolean,
  pin?: string,
): Promise<boolean | undefined> {
  const stored = await openSecureStore({ service: getKeychainService() })
    .getItem(key, target === 'android' ? { pin } : {})
    .catch((error) => {
      if (getErrorMessage(error) !== DAMAGED_ITEM_TEXT) throw error;
      return null;
    });
  return stored === null ? undefined : test(stored);
}

const SHORTEST_KEY_WITH_PIN = 16;

/** The phone's key store. Android seals each item under the PIN, an iPhone asks for its owner. */
class Keychain implements KeyItems {
  private readonly items: SecureStore;

  constructor(service: string) {
    this.items = openStore(service);
  }

  private get phone(): SecureStore {
    if (target === 'web') throw new Error('Unsupported platform');
    return this.items;
  }

  async setItem(key: string, value: string, { pin }: { pin?: string } = {}): Promise<boolean> {
    const lock = target === 'ios' || pin === undefined ? {} : { pin };
    if (lock.pin !== undefined && key.length < SHORTEST_KEY_WITH_PIN) {
      throw new Error('Key length must be atleast 16 characters when using pin on Android');
    }
    const { phone } = this;
    // A phrase opens more than the one key that names it. Whoever logs in with that key alone must
    // not lose the rest: the phrase may be written down nowhere else.
    if (!isMnemonicPhrase(value) && (await testStoredSecret(key, isMnemonicPhrase, pin)))
      return true;
    return phone.setItem(key, value, lock);
  }

  async getItem(key: string, { pin }: { pin?: string } = {}): Promise<string | undefined> {
    return (await this.phone.getItem(key, target === 'ios' ? {} : { pin })) || undefined;
  }

  async removeItem(key: string): Promise<void> {
    await this.phone.removeItem(key);
  }

  async hasItem(key: string): Promise<boolean> {
    return this.phone.hasItem(key);
  }

  async getAllKeys(): Promise<string[]> {
    return this.phone.getAllKeys();
  }

  async canUseBiometrics(): Promise<boolean> {
    return target === 'ios' || this.phone.canUseBiometrics();
  }

  async encrypt(value: string): Promise<EncryptedPinRecord | true> {
    return target === 'ios' || this.phone.encrypt(value);
  }

  async decrypt(encrypted: string, iv: string): Promise<string | true> {
    return target === 'ios' || this.phone.decrypt(encrypted, iv);
  }
}

/** The browser build keeps keys in memory only. No PIN guards what ends with the page anyway. */
export function memoryKeychain(): KeyItems {
  const items = openStore(getKeychainService());
  return {
    ...items,
    setItem: (key, value) => items.setItem(key, value),
    getItem: async (key) => (await items.getItem(key)) ?? undefined,
  };
}

/** Shows the user why an operation on keys failed, then passes the text on. */
async function handleErrorWithModal<T>(operation: () => Promise<T>): Promise<T> {
  try {
    return await operation();
  } catch (error) {
    const text = getErrorMessage(error);
    if (text.includes(NO_SCREEN_LOCK_TEXT)) askForPasscode();
    else showOnce(text);
    throw error instanceof Error ? error : new Error(text);
  }
}

/** A start reads the list several times: the same words take the place of the earlier ones. */
function showOnce(text: string): void {
  for (const { id, message } of shownToasts.get()) if (message === text) toast.hide(id);
  toast.error(text);
}

function askForPasscode(): void {
  confirmAlert(
    translate('titles.passcodeRequirement'),
    translate('descriptions.passcodeRequirement'),
    [
      { text: translate('cancel'), style: EConfirmButtonStyle.cancel },
      { text: translate('permissions.openSettings'), onPress: () => void openAppSettings() },
    ],
    true,
  );
}

/** The way to every key: its user learns of each item that cannot be read or written. */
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
   * Nothing else knows the PIN: it is right when a stored key opens with it. A damaged item looks like
   * a wrong PIN, so each is tried.
   *
   * @throws when there was none to try it on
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
