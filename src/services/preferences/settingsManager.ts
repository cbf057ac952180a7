import { defaultLanguageCode } from '@/translations/languages';
import {
  type AppSettings,
  ECurrency,
  type ENotificationsStatus,
  type SettingsStorage,
} from './settingsStorage';

/**
 * Getters and setters of the settings. A new value can be read at once, before it has been saved.
 */
export class SettingsManager {
  constructor(private readonly storage: SettingsStorage) {}

  /** Sets the default values that are still missing. */
  async initialize(): Promise<void> {
    if (this.isTestNetworksEnabled === undefined) await this.setIsTestNetworksEnabled(true);
    if (this.currency === undefined) await this.setCurrency(ECurrency.USD);
    if (this.language === undefined) await this.setLanguage(defaultLanguageCode);
  }

  getSetting<Key extends keyof AppSettings>(key: Key): AppSettings[Key] {
    return this.storage.get(key);
  }

  async setSetting<Key extends keyof AppSettings>(
    key: Key,
    value: AppSettings[Key],
  ): Promise<void> {
    try {
      await this.storage.set(key, value);
    } catch (error) {
      debug.error(`The ${key} setting has been updated with error:`, error);
    }
  }

  get currency() {
    return this.getSetting('currentCurrency');
  }
  setCurrency(code: string) {
    return this.setSetting('currentCurrency', code);
  }

  get language() {
    return this.getSetting('currentLanguage');
  }
  /** Only saves the language. `LanguageService` switches to it. */
  setLanguage(code: string) {
    return this.setSetting('currentLanguage', code);
  }

  get isTestNetworksEnabled() {
    return this.getSetting('isTestNetworksEnabled');
  }
  setIsTestNetworksEnabled(flag: boolean) {
    return this.setSetting('isTestNetworksEnabled', flag);
  }

  get isZeroBalanceAssetsHidden() {
    return this.getSetting('isZeroBalanceAssetsHidden');
  }
  setZeroBalanceAssetsHidden(flag: boolean) {
    return this.setSetting('isZeroBalanceAssetsHidden', flag);
  }

  get isGettingStartedShown() {
    return this.getSetting('isGettingStartedShown');
  }
  setGettingStartedShown(flag: boolean) {
    return this.setSetting('isGettingStartedShown', flag);
  }

  get pushNotificationStatus() {
    return this.getSetting('pushNotificationsStatus');
  }
  setPushNotificationStatus(status: ENotificationsStatus) {
    return this.setSetting('pushNotificationsStatus', status);
  }

  get isUserAgreementPending() {
    return this.getSetting('isPendingAgreement');
  }
  setPendingUserAgreement(flag: boolean) {
    return this.setSetting('isPendingAgreement', flag);
  }

  get isNVXDerivationActive() {
    return this.getSetting('isNVXDerivationActive');
  }
  setNVXDerivationActive(flag: boolean) {
    return this.setSetting('isNVXDerivationActive', flag);
  }

  get hasSeenDerivationModal() {
    return this.getSetting('hasSeenDerivationModal');
  }
  markDerivationModalSeen() {
    return this.setSetting('hasSeenDerivationModal', true);
  }

  get isTavroPayInfoModalHidden() {
    return this.getSetting('isTavroPayInfoModalHidden');
  }
  setTavroPayInfoModalHidden(flag: boolean) {
    return this.setSetting('isTavroPayInfoModalHidden', flag);
  }
}
