import { AsyncWrapperStorage } from '@/lib/asyncWrapperStorage';
import { EStoreKeys } from '@/types/storeKeys';

/** The default currency. The others come from the service for exchange rates. */
export const ECurrency = { USD: 'USD' } as const;

export const ENotificationsStatus = {
  enabled: 'enabled',
  disabled: 'disabled',
  /** Turned off by a log-out. The next log-in turns notifications on again. */
  disabledUntilLogin: 'disabledUntilLogin',
} as const;
export type ENotificationsStatus = (typeof ENotificationsStatus)[keyof typeof ENotificationsStatus];

/** What the user has chosen, and which hints were already shown. Unset fields are absent. */
export interface AppSettings {
  currentCurrency?: string;
  currentLanguage?: string;
  isTestNetworksEnabled?: boolean;
  isZeroBalanceAssetsHidden?: boolean;
  /** Whether the web build has already shown its introduction. */
  isGettingStartedShown?: boolean;
  pushNotificationsStatus?: ENotificationsStatus;
  /** Whether the system allowed notifications at the last check. */
  isPushPermitted?: boolean;
  /** True if the user accepted the terms at the sign-up, but the identity service was not told yet. */
  isPendingAgreement?: boolean;
  /** Whether the Tavro keys of a Norvix phrase are derived along the Norvix path. */
  isNVXDerivationActive?: boolean;
  isTavroPayInfoModalHidden?: boolean;
  hasSeenDerivationModal?: boolean;
}

/**
 * Holds the settings in memory, and saves them on the device. There is one instance until the app
 * is closed, so that a switch of the network keeps all settings.
 */
export class SettingsStorage {
  static instance?: Promise<SettingsStorage>;

  appSettings: AppSettings = {};

  static getInstance(): Promise<SettingsStorage> {
    SettingsStorage.instance ??= (async () => {
      const storage = new SettingsStorage();
      await storage.loadSettings();
      return storage;
    })();
    return SettingsStorage.instance;
  }

  /**
   * @throws if the storage cannot be read. Otherwise the defaults would replace the saved settings, and the
   * Tavro wallet could open with another derivation path.
   */
  async loadSettings(): Promise<void> {
    const saved = await AsyncWrapperStorage.getItem(EStoreKeys.AppSettings);
    try {
      // The spread makes an object of any saved JSON value, even of null.
      if (saved !== null) this.appSettings = { ...JSON.parse(saved) };
    } catch (error) {
      debug.error('Error loading settings:', error);
    }
  }

  async saveSettings(): Promise<void> {
    try {
      await AsyncWrapperStorage.setItem(EStoreKeys.AppSettings, JSON.stringify(this.appSettings));
    } catch (error) {
      debug.error('Error saving settings:', error);
    }
  }

  get<Key extends keyof AppSettings>(key: Key): AppSettings[Key] {
    return this.appSettings[key];
  }

  /** Sets a value, which can be read at once. Resolves when it has been saved. */
  set<Key extends keyof AppSettings>(key: Key, value: AppSettings[Key]): Promise<void> {
    this.appSettings = { ...this.appSettings, [key]: value };
    return this.saveSettings();
  }
}
