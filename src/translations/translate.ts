import { useSyncExternalStore } from 'react';
import { en } from './en';
import { defaultLanguageCode, type LanguageCode, languagesList, tables } from './languages';
import type { TranslationKey, TranslationValues } from './table';

interface Texts {
  readonly [key: string]: string | Texts | undefined;
}

let language: LanguageCode = defaultLanguageCode;
let current: Texts = en;
const listeners = new Set<() => void>();

function textAt(texts: Texts, key: string): string | undefined {
  let found: string | Texts | undefined = texts;
  for (const step of key.split('.')) {
    if (typeof found !== 'object' || !Object.hasOwn(found, step)) return undefined;
    found = found[step];
  }
  return typeof found === 'string' ? found : undefined;
}

/** Returns the text of a key in the current language. Components must use `useTranslation` instead. */
export function translate<K extends TranslationKey>(
  key: K,
  ...values: TranslationValues<K>
): string;
export function translate(key: string, values: { [name: string]: string | number } = {}): string {
  // Every language has two forms here: one for a count of 1, and one for all others.
  const forms = (values.count ?? 1) === 1 ? [key] : [`${key}_plural`, key];
  for (const texts of [current, en]) {
    for (const form of forms) {
      const text = textAt(texts, form);
      if (text !== undefined) {
        return text.replace(/{{\s*(\w+)\s*}}/g, (_, name) => String(values[name] ?? ''));
      }
    }
  }
  return key;
}

export type Translate = typeof translate;

// `switchTo` replaces this function, so that components and memoised values notice the new language.
let translateNow: Translate = translate;

function subscribe(listener: () => void) {
  listeners.add(listener);
  return () => void listeners.delete(listener);
}

/** Returns `translate` for a component, and renders the component again when the language changes. */
export function useTranslation(): Translate {
  return useSyncExternalStore(subscribe, () => translateNow);
}

async function switchTo(code: string) {
  if (code === language) return;
  const known = languagesList.find((item) => item.code === code)?.code;
  if (!known) throw new Error(`No texts in the language "${code}"`);
  current = await tables[known]();
  language = known;
  translateNow = (key, ...values) => translate(key, ...values);
  for (const listener of listeners) listener();
}

export const shownLanguage = (): LanguageCode => language;

let lastSwitch = Promise.resolve();

/** Switches the language. Rejects and changes nothing if it has no table or the table can't be loaded. */
export function changeLanguage(code: string): Promise<void> {
  // Switches are queued, so that the language chosen last stays, however long each table takes to load.
  const next = lastSwitch.catch(() => {}).then(() => switchTo(code));
  lastSwitch = next;
  return next;
}
