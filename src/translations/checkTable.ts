import { en } from './en';
import type { LanguageCode } from './languages';

type Group = { readonly [name: string]: string | Group };

function textsOf(group: Group, prefix = ''): [key: string, text: string][] {
  return Object.entries(group).flatMap(([name, value]) =>
    typeof value === 'string' ? [[prefix + name, value]] : textsOf(value, `${prefix}${name}.`),
  );
}

/** The properties of a text that must be the same as in English, in any language. */
const sharedProperties: { [name: string]: (text: string) => string } = {
  placeholders: (text) =>
    [...text.matchAll(/{{\s*(\w+)\s*}}/g)]
      .map(([, name]) => name)
      .sort()
      .join(),
  // "1,000" is written "1.000" or "1 000" in other languages.
  numbers: (text) => (text.replace(/(\d)[.,\s](?=\d{3})/g, '$1').match(/\d+/g) ?? []).sort().join(),
  'outer blanks': (text) => text.replace(/\S.*\S|\S/s, '|'),
};

/** Returns the Chinese characters of a two-byte encoding, from the first to the last code. */
function charactersOf(encoding: string, first: number, last: number, lowestSecondByte: number) {
  const bytes: number[] = [];
  for (let code = first; code <= last; code++) {
    if ((code & 0xff) >= lowestSecondByte) bytes.push(code >> 8, code & 0xff);
  }
  return new Set(new TextDecoder(encoding).decode(Uint8Array.from(bytes)));
}

/** GB 2312 contains the simplified characters, and Big5 the traditional ones. */
const scripts: { [Code in LanguageCode]?: () => Set<string> } = {
  zhCN: () => charactersOf('gbk', 0xb0a1, 0xf7fe, 0xa1),
  zhTW: () => charactersOf('big5', 0xa440, 0xf9d5, 0x40),
};

/** Returns the errors of a translation table, each with its key. Only a table without errors may be offered. */
export function checkTable(code: LanguageCode, table: Group): string[] {
  const texts = new Map(textsOf(table));
  const english = new Map(textsOf(en));
  const errors: string[] = [];

  for (const [key, original] of english) {
    const text = texts.get(key);
    if (text === undefined) {
      errors.push(`${key}: missing`);
      continue;
    }
    if (!text.trim()) errors.push(`${key}: empty`);
    for (const [name, read] of Object.entries(sharedProperties)) {
      if (read(text) !== read(original)) errors.push(`${key}: other ${name} than in English`);
    }
    if (text.includes('\n') && !original.includes('\n'))
      errors.push(`${key}: contains a line break`);
    if (original.includes('\n\n') && !text.includes('\n'))
      errors.push(`${key}: joins the paragraphs`);
  }

  const script = scripts[code]?.();
  for (const [key, text] of texts) {
    const foreign = script && text.match(/\p{Script=Han}/gu)?.find((han) => !script.has(han));
    if (foreign) errors.push(`${key}: ${foreign} belongs to the other script`);
    if (!english.has(key)) errors.push(`${key}: unknown`);
    if (key.endsWith('_plural') && !texts.has(key.replace(/_plural$/, ''))) {
      errors.push(`${key}: without a singular`);
    }
  }

  // These two sentences mention the button below them.
  for (const [sentence, button] of [
    ['agreement', 'buttons.createAccount'],
    ['agreementAccessWallet', 'buttons.accessWallet'],
  ]) {
    const caption = texts.get(button ?? '');
    if (caption && texts.get(sentence ?? '')?.includes(caption) === false) {
      errors.push(`${sentence}: does not name the button "${caption}"`);
    }
  }
  return errors;
}
