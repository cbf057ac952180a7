import { expect, test } from 'vitest';
import { checkTable, countTexts } from './checkTable';
import { en } from './en';
import { type LanguageCode, languagesList, tables } from './languages';

// How many keys from keySets.ts each table has, and how many of their texts are the same as in English.
const counts: Record<LanguageCode, [listed: number, inEnglish: number]> = {
  en: [613, 613],
  ar: [612, 18],
  id: [378, 31],
  it: [378, 146],
  ja: [378, 21],
  ko: [378, 19],
  es: [613, 16],
  pl: [378, 135],
  ru: [378, 20],
  tr: [612, 27],
  uk: [378, 20],
  zhCN: [378, 21],
  zhTW: [378, 21],
  nl: [378, 33],
};

test.each(languagesList)('the table of $name has no errors', async ({ code }) => {
  const table = await tables[code]();
  expect(checkTable(code, table)).toEqual([]);
  const [listed, inEnglish] = counts[code];
  expect(countTexts(table)).toEqual({ listed, inEnglish });
});

test('reports each kind of error in a table', () => {
  const { item_plural, dex, ...rest } = en;
  const table = {
    ...rest,
    dex: { ...dex, marketBuy: 'Comprar {{ symbol }}', sale: 'Venta' },
    fee: ' ',
    newTerms: { ...en.newTerms, beforeLinkPart: 'Hemos revisado nuestros' },
    validators: { ...en.validators, minTextLength: 'Mínimo 5 caracteres' },
    slogan: 'Transacciones\nrápidas',
    descriptions: { ...en.descriptions, reviewRecoveryPhraseModal: 'Un párrafo' },
    agreement: 'Al pulsar “Crear cuenta” aceptas',
  };
  expect(checkTable('es', table).sort()).toEqual([
    'agreement: does not name the button "Create Account"',
    'descriptions.reviewRecoveryPhraseModal: joins the paragraphs',
    'dex.marketBuy: other placeholders than in English',
    'dex.sale: unknown',
    'fee: empty',
    'fee: other outer blanks than in English',
    'item_plural: missing',
    'newTerms.beforeLinkPart: other outer blanks than in English',
    'slogan: contains a line break',
    'validators.minTextLength: other numbers than in English',
  ]);
  expect(checkTable('nl', { fee: 'Kosten', uptime: 'Uptime' })).toContain(
    'uptime: must be left out',
  );
  expect(checkTable('nl', {})).toContain('screenReader.back: missing');
  expect(checkTable('zhCN', { fee: '手續费' })).toContain('fee: 續 belongs to the other script');
  expect(checkTable('zhTW', { fee: '手續费' })).toContain('fee: 费 belongs to the other script');
});
