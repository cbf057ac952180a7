import { en } from './en';
import type { TranslationTable } from './table';

/** The languages in the order of the language screen. */
export const languagesList = [
  { name: 'English', code: 'en' },
  { name: 'العربية', code: 'ar' },
  { name: 'Indonesia', code: 'id' },
  { name: 'Italiano', code: 'it' },
  { name: '日本語', code: 'ja' },
  { name: '한국어', code: 'ko' },
  { name: 'Español', code: 'es' },
  { name: 'Polski', code: 'pl' },
  { name: 'Русский', code: 'ru' },
  { name: 'Türkçe', code: 'tr' },
  { name: 'Українська', code: 'uk' },
  { name: '中文', code: 'zhCN' },
  { name: '繁體中文', code: 'zhTW' },
  { name: 'Nederlands', code: 'nl' },
] as const;

export type LanguageItem = (typeof languagesList)[number];
export type LanguageCode = LanguageItem['code'];

/** The language of the first start, which also provides the texts that other tables lack. */
export const defaultLanguageCode = 'en';

/** English is always loaded. Any other table is loaded when its language is chosen. */
export const tables: Record<LanguageCode, () => Promise<TranslationTable>> = {
  en: async () => en,
  ar: async () => (await import('./ar')).ar,
  id: async () => (await import('./id')).id,
  it: async () => (await import('./it')).it,
  ja: async () => (await import('./ja')).ja,
  ko: async () => (await import('./ko')).ko,
  es: async () => (await import('./es')).es,
  pl: async () => (await import('./pl')).pl,
  ru: async () => (await import('./ru')).ru,
  tr: async () => (await import('./tr')).tr,
  uk: async () => (await import('./uk')).uk,
  zhCN: async () => (await import('./zhCN')).zhCN,
  zhTW: async () => (await import('./zhTW')).zhTW,
  nl: async () => (await import('./nl')).nl,
};
