import { en } from './en';
import type { TranslationTable } from './table';

/** Every language the app is meant to speak, in the order of the language screen. */
const languages = [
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
  { name: '台湾人', code: 'zhTW' },
  { name: 'Nederlands', code: 'nl' },
] as const;

export type LanguageItem = (typeof languages)[number];
export type LanguageCode = LanguageItem['code'];

/** The language of the first start, whose texts stand in for any that another table lacks. */
export const defaultLanguageCode = 'en';

/**
 * The tables there are. English is in memory from the start; any other is loaded when its language
 * is chosen: `es: async () => (await import('./es')).es`
 */
export const tables: { [Code in LanguageCode]?: () => Promise<TranslationTable> } = {
  en: async () => en,
};

/** The languages on offer: those that have a table. */
export const languagesList: readonly LanguageItem[] = languages.filter(({ code }) => tables[code]);
