import { target } from '@/platform/target';
import { navigate, onlyTabs } from '@/services/navigation';
import type { MainRouteParams, PinCodeNavigation } from '@/types/pinCode';
import { EScreens } from '@/types/screens';
import { KeychainAccess, memoryKeychain } from './keychain';

/** Gives access to the wallet's keys, and remembers whether a PIN has been set. */
class WalletKeychainAccess extends KeychainAccess {
  /** Whether any keys are stored. On Android this means that a PIN has been set. */
  private isPBKeysExist = false;
  private hasStoredKeySinceStart = false;

  constructor() {
    super(target === 'web' ? memoryKeychain() : undefined);
  }

  /**
   * Looks for stored keys on Android. The PIN screen calls this again, in case they could not be read when
   * the app started.
   */
  async initialize(): Promise<void> {
    if (target !== 'android') return;
    try {
      const keys = await this.getAllKeys();
      // The first key may have been stored while the list was being read.
      this.isPBKeysExist = keys.length > 0 || this.hasStoredKeySinceStart;
    } catch (error) {
      // An unreadable list is not an empty one. Otherwise anybody could choose a new PIN.
      this.isPBKeysExist = true;
      throw error;
    }
  }

  get isPinCodeSet(): boolean {
    return this.isPBKeysExist;
  }

  /** Keys are never deleted from a phone, so a PIN that was set stays set. */
  set isPinCodeSet(isSet: boolean) {
    this.isPBKeysExist ||= isSet;
  }

  override async setItem(key: string, value: string, options?: { pin?: string }): Promise<boolean> {
    const isStored = await super.setItem(key, value, options);
    this.hasStoredKeySinceStart ||= isStored;
    this.isPinCodeSet = isStored;
    return isStored;
  }

  /**
   * Passes a stored secret to `onItem`. On Android the PIN is requested first: this function returns before
   * the user has typed it, and the tabs open when `onItem` is done.
   */
  async getItemWithCallback(
    key: string,
    onItem: (value: string) => unknown,
    onError: (error: unknown) => void,
  ): Promise<void> {
    const read = async (navigation?: PinCodeNavigation, pin?: string) => {
      try {
        const value = await this.getItem(key, { pin });
        if (!value) throw new Error(`Private key for: ${key} not defined in the keychain`);
        await onItem(value);
        navigation?.reset(onlyTabs);
      } catch (error) {
        // The reason is not logged, because it comes from parsing the secret and may contain it.
        debug.error('Error while getting private key');
        onError(error);
      }
    };
    if (target !== 'android') return read();
    navigate(EScreens.Main, { onEnterSuccess: read } satisfies MainRouteParams);
  }

  /** Deletes the keys of the browser build when the user logs out. Phones keep theirs. */
  async forgetKeysInMemory(): Promise<void> {
    if (target !== 'web') return;
    for (const key of await this.getAllKeys()) await this.removeItem(key);
  }
}

/** There is one instance for the life of the app. Neither a log-out nor another network replaces it. */
export const keychainAccessService = new WalletKeychainAccess();
