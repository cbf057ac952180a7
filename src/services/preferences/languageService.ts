import { setPageLanguage } from '@/platform/device/pageLanguage';
import { changeLanguage } from '@/translations/translate';
import type { SettingsStorage } from './settingsStorage';

/** Switches the language of the app, and saves it for the next start. */
export class LanguageService {
  constructor(private readonly settings: SettingsStorage) {}

  static async create(settings: SettingsStorage): Promise<LanguageService> {
    const service = new LanguageService(settings);
    await service.initialize();
    return service;
  }

  async initialize(): Promise<void> {
    const code = this.getCurrentLanguage();
    if (code) await this.setLanguage(code);
  }

  /** Returns the code of the chosen language, if the user has chosen one. */
  getCurrentLanguage(): string | undefined {
    return this.settings.get('currentLanguage');
  }

  /** Resolves to false, and keeps the old language, if the new one can't be loaded. */
  async setLanguage(code: string): Promise<boolean> {
    try {
      await changeLanguage(code);
      setPageLanguage(code);
      await this.settings.set('currentLanguage', code);
      return true;
    } catch (error) {
      debug.error('Language switch error:', error);
      return false;
    }
  }
}
