import { expect, test } from 'vitest';
import { checkTable } from './checkTable';
import { en } from './en';
import { languagesList, tables } from './languages';

test.each(languagesList)('$name has a sound table', async ({ code }) => {
  expect(checkTable(code, (await tables[code]?.()) ?? {})).toEqual([]);
});

test('a table with faults is told each of them', () => {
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
    'descriptions.reviewRecoveryPhraseModal: one paragraph',
    'dex.marketBuy: other placeholders than in English',
    'dex.sale: unknown',
    'fee: empty',
    'fee: other outer blanks than in English',
    'item_plural: missing',
    'newTerms.beforeLinkPart: other outer blanks than in English',
    'slogan: a line break',
    'validators.minTextLength: other figures than in English',
  ]);
  expect(checkTable('nl', { fee: 'Kosten', uptime: 'Uptime' })).toContain('uptime: to be left out');
});
