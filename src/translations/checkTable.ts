import { coreKeys } from './coreKeys';
import { en } from './en';
import type { LanguageCode } from './languages';

/** What each language leaves out of the English table. */
function isLeftOut(code: LanguageCode, key: string) {
  switch (code) {
    case 'en':
    case 'es':
      return false;
    case 'ar':
      return key === 'buttons.claimRewards';
    case 'tr':
      return key === 'buttons.showBalanceAssets';
    default:
      return !coreKeys.has(key);
  }
}

type Group = { readonly [name: string]: string | Group };

function textsOf(group: Group, prefix = ''): [key: string, text: string][] {
  return Object.entries(group).flatMap(([name, value]) =>
    typeof value === 'string' ? [[prefix + name, value]] : textsOf(value, `${prefix}${name}.`),
  );
}

/** What a translated text must share with the English one, whatever the language. */
const shared: { [what: string]: (text: string) => string } = {
  placeholders: (text) =>
    [...text.matchAll(/{{\s*(\w+)\s*}}/g)]
      .map(([, name]) => name)
      .sort()
      .join(),
  // "1,000" is "1.000" or "1 000" elsewhere
  figures: (text) => (text.replace(/(\d)[.,\s](?=\d{3})/g, '$1').match(/\d+/g) ?? []).sort().join(),
  'outer blanks': (text) => text.replace(/\S.*\S|\S/s, '|'),
};

/** The faults of a translation table, each with its key; none when it may be offered. */
export function checkTable(code: LanguageCode, table: Group): string[] {
  const texts = new Map(textsOf(table));
  const english = new Map(textsOf(en));
  const faults: string[] = [];

  for (const [key, original] of english) {
    const text = texts.get(key);
    if (isLeftOut(code, key) !== (text === undefined)) {
      faults.push(`${key}: ${text === undefined ? 'missing' : 'to be left out'}`);
    }
    if (text === undefined) continue;
    if (!text.trim()) faults.push(`${key}: empty`);
    for (const [what, of] of Object.entries(shared)) {
      if (of(text) !== of(original)) faults.push(`${key}: other ${what} than in English`);
    }
    if (text.includes('\n') && !original.includes('\n')) faults.push(`${key}: a line break`);
    if (original.includes('\n\n') && !text.includes('\n')) faults.push(`${key}: one paragraph`);
  }

  for (const key of texts.keys()) {
    if (!english.has(key)) faults.push(`${key}: unknown`);
    if (key.endsWith('_plural') && !texts.has(key.replace(/_plural$/, ''))) {
      faults.push(`${key}: without the form for one`);
    }
  }

  // These two sentences name the button below them.
  for (const [sentence, button] of [
    ['agreement', 'buttons.createAccount'],
    ['agreementAccessWallet', 'buttons.accessWallet'],
  ]) {
    const caption = texts.get(button ?? '');
    if (caption && texts.get(sentence ?? '')?.includes(caption) === false) {
      faults.push(`${sentence}: does not name the button "${caption}"`);
    }
  }
  return faults;
}
