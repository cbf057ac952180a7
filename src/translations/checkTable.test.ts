/*
 * Checks the real tables of all listed languages, then shows with spoiled tables that the checks
 * report what they should. The spoiled table starts from English, so each error comes from one
 * deliberate change.
 */
import { expect, test } from 'vitest';
import { checkTable } from './checkTable';
import { en } from './en';
import { languagesList, tables } from './languages';

test.each(languagesList)('the table of $name has no errors', async ({ code }) => {
  expect(checkTable(code, await tables[code]())).toEqual([]);
});

test('reports each kind of error in a table', () => {
  // item_plural is taken out to be missing; dex is spread again below with its changes.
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
  // Sorted, so that the order of the checks does not matter. The blank fee gives two errors: it is
  // empty, and its outer blanks differ.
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
  // These tables hold one text, so many missing keys are reported as well; hence toContain.
  expect(checkTable('zhCN', { fee: '手續费' })).toContain('fee: 續 belongs to the other script');
  expect(checkTable('zhTW', { fee: '手續费' })).toContain('fee: 费 belongs to the other script');
});
