import { AsyncWrapperStorage } from '@/lib/asyncWrapperStorage';
import { EStoreKeys } from '@/types/storeKeys';

/** The currency of the first start. All others are named by the service that tells their rates. */
export const ECurrency = { USD: 'USD' } as const;

export const ENotificationsStatus = {
  enabled: 'enabled',
  disabled: 'disabled',
  /** Turned off by a log-out; the next log-in turns them on again. */
  disabledUntilLogin: 'disabledUntilLogin',
} as const;
export type ENotificationsStatus = (typeof ENotificationsStatus)[keyof typeof ENotificationsStatus];

/** What the user has chosen or seen once. A field that was never written is absent. */
export interface AppSettings {
  currentCurrency?: string;
  currentLanguage?: string;
  isTestNetworksEnabled?: boolean;
  isZeroBalanceAssetsHidden?: boolean;
  isGettingStartedShown?: boolean;
  pushNotificationsStatus?: ENotificationsStatus;
  /** Whether the system allowed notifications when it was last asked. */
  isPushPermitted?: boolean;
  /** Terms accepted at sign-up that the identity service has yet to be told of. */
  isPendingAgreement?: boolean;
  /** Whether a Norvix phrase on the Tavro networks gives its keys along the Norvix path. */
  isNVXDerivationActive?: boolean;
  isTavroPayInfoModalHidden?: boolean;
  hasSeenDerivationModal?: boolean;
}

/**
 * The settings in memory, and their copy in the device's storage. One instance serves the whole
 * run: a switch of the network keeps every setting.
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

  async loadSettings(): Promise<void> {
    try {
      const saved = await AsyncWrapperStorage.getItem(EStoreKeys.AppSettings);
      // Spreading makes a record of whatever the item holds.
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

  /** The new value can be read at once; the promise tells when it has been saved. */
  set<Key extends keyof AppSettings>(key: Key, value: AppSettings[Key]): Promise<void> {
    this.appSettings = { ...this.appSettings, [key]: value };
    return this.saveSettings();
  }
}
