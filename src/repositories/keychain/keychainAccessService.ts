import { target } from '@/platform/target';
import { navigate, onlyTabs } from '@/services/navigation';
import type { MainRouteParams, PinCodeNavigation } from '@/types/pinCode';
import { EScreens } from '@/types/screens';
import { CachedKeychain } from './cachedKeychain';
import { KeychainAccess, memoryKeychain } from './keychain';

/** For the portfolio, which only iPhones have. */
function cacheAddresses(key: string, secret: string): void {
  if (target === 'ios') CachedKeychain.remember(key, secret);
}

/** The wallet's keys, and whether there is a PIN yet. */
class WalletKeychainAccess extends KeychainAccess {
  private isPBKeysExist = false;
  private hasStoredKeys = false;

  constructor() {
    super(target === 'web' ? memoryKeychain() : undefined);
  }

  /** On Android the stored keys tell whether a PIN was set. The PIN screen looks once more. */
  async initialize(): Promise<void> {
    if (target !== 'android') return;
    try {
      const keys = await this.getAllKeys();
      // The first key may have been stored while the list was read.
      this.isPBKeysExist = keys.length > 0 || this.hasStoredKeys;
    } catch (error) {
      // An unreadable list is no empty one. Without this, anybody could choose a new PIN.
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
    this.hasStoredKeys ||= isStored;
    this.isPinCodeSet = isStored;
    if (isStored) cacheAddresses(key, value);
    return isStored;
  }

  override async getItem(key: string, options?: { pin?: string }): Promise<string | undefined> {
    const value = await super.getItem(key, options);
    if (value) cacheAddresses(key, value);
    return value;
  }

  /**
   * Hands over a stored secret. On Android the PIN is asked for first: this is over before the user
   * has typed it, and the tabs open when `onItem` is done.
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
        // Without the reason: it comes from what parses the secret, and may repeat it.
        debug.error('Error while getting private key');
        onError(error);
      }
    };
    if (target !== 'android') return read();
    navigate(EScreens.Main, { onEnterSuccess: read } satisfies MainRouteParams);
  }

  /** The browser build forgets its keys when the user leaves. Phones keep theirs. */
  async forgetKeysInMemory(): Promise<void> {
    if (target !== 'web') return;
    for (const key of await this.getAllKeys()) await this.removeItem(key);
  }
}

/** One for the whole run: neither a log-out nor another network replaces it. */
export const keychainAccessService = new WalletKeychainAccess();
