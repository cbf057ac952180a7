import i18next from 'i18next';
import { useSyncExternalStore } from 'react';
import { en } from './en';
import { defaultLanguageCode, tables } from './languages';
import type { TranslationKey, TranslationValues } from './table';

const library = i18next.createInstance();
library.init({
  lng: defaultLanguageCode,
  fallbackLng: defaultLanguageCode,
  resources: { [defaultLanguageCode]: { translation: en } },
  initAsync: false,
  load: 'currentOnly',
  nsSeparator: false,
  interpolation: { escapeValue: false },
});

/** The text of a key in the language of this moment. Components take it from `useTranslation`. */
export function translate<K extends TranslationKey>(
  key: K,
  ...values: TranslationValues<K>
): string;
export function translate(key: string, values: { [name: string]: string | number } = {}): string {
  // Every language has two forms: one for a count of 1, one for all others. The library's own
  // choice would need other keys, and plural rules that phones lack.
  const { count = 1 } = values;
  return library.t(count === 1 ? key : [`${key}_plural`, key], { replace: values, nest: false });
}

export type Translate = typeof translate;

// A new function for each language, so that components and memos see the change.
let inThisLanguage: Translate = translate;
library.on('languageChanged', () => {
  inThisLanguage = (key, ...values) => translate(key, ...values);
});

function subscribe(listener: () => void) {
  library.on('languageChanged', listener);
  return () => library.off('languageChanged', listener);
}

/** `translate` for a component, which is drawn again when the language changes. */
export function useTranslation(): Translate {
  return useSyncExternalStore(subscribe, () => inThisLanguage);
}

async function switchTo(code: string) {
  if (code === library.language) return;
  const load = Object.entries(tables).find(([known]) => known === code)?.[1];
  if (!load) throw new Error(`No texts in the language "${code}"`);
  library.addResourceBundle(code, 'translation', await load());
  await library.changeLanguage(code);
}

let lastSwitch = Promise.resolve();

/** Fails, and changes nothing, when the language has no table or its table can't be loaded. */
export function changeLanguage(code: string): Promise<void> {
  // One after the other: the language asked for last stays, however long each table takes.
  const next = lastSwitch.catch(() => {}).then(() => switchTo(code));
  lastSwitch = next;
  return next;
}
