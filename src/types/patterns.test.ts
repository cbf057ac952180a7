import { expect, test } from 'vitest';
import * as all from './patterns';

const patterns = { ...all };

const hex40 = '0aB'.padEnd(40, 'f');

const matching: [keyof typeof patterns, yes: string[], no: string[]][] = [
  ['nvxActorRegex', ['alice', 'Alice.1', 'a'], ['', 'abcdefghijklm', 'bob6', 'bob0', 'a_b', 'a\n']],
  ['nonLowerAlphanumericRegex', ['Alice', 'a.b', 'bob6'], ['alice12345']],
  ['onlyDigitsRegex', ['0123456789'], ['', '12a', '-1', '1.5']],
  ['PSRUriRegex', ['norvix:gmN_-9'], ['norvix:', 'norvix-dev:gmN', 'norvix://gmN', 'esr:gmN']],
  [
    'portfolioLingRegex',
    ['norvix://portfolio', 'NORVIX://Portfolio?x=1', 'norvix://portfolio/a'],
    ['norvix://portfolios', 'norvix:portfolio', ' norvix://portfolio'],
  ],
  ['tavroXAddressRegex', ['X-tavro1qyz9'], ['X-tavro', 'X-tavro1Q', 'X-pelko1qyz9', 'P-tavro1q']],
  ['ethAddressRegex', [`0x${hex40}`], [`0x${hex40}0`, `0x${hex40.slice(1)}`, `C-0x${hex40}`]],
  ['walletConnectProtocolRegex', ['wc:1@2'], ['wcx', ' wc:']],
  ['anyURLRegex', ['http://a', 'https://a'], ['HTTPS://a', 'ftp://a', 'see https://a']],
  ['base64Regex', ['', 'SGk=', 'SGVsbG8h', 'SA=='], ['SGk', 'SG=', 'SGk=SGk=', 'SG k']],
];

test.each(matching)('%s matches %j, but not %j', (name, yes, no) => {
  const matched = [...yes, ...no].filter((text) => patterns[name].test(text));
  expect(matched).toEqual(yes);
});

test.each([
  ['trailingDotsRegex', '', { 'alice...': 'alice', '…..alice..': 'alice..', 'a.b': 'a.b' }],
  ['leadingZerosRegex', '0', { '0012': '012', '102': '102' }],
  ['trailingZerosRegex', '', { '0500': '05', '05': '05' }],
  [
    'decimalTrailingZerosRegex',
    '$1',
    { '1.2300': '1.23', '1.000': '1', '1.': '1', '10': '10', '0.10': '0.1', '1.2030': '1.203' },
  ],
  ['hexPrefixRegex', '', { '0x0x1': '0x1', '10x1': '10x1' }],
  ['hexExclusionRegex', '', { '4F-x9:g a': '4F9a' }],
  ['nonDigitRegex', '', { '+1 (555) 010-99': '155501099' }],
  ['whitespaceLineBreaksRegex', '', { ' a\r\nb\tc\u00a0d\n': 'abcd' }],
] as const)('replacing %s by "%s" cleans a text', (name, by, texts) => {
  const replaced = Object.keys(texts).map((text) => text.replace(patterns[name], by));
  expect(replaced).toEqual(Object.values(texts));
});

test('a typed recipient with thousands of dots is processed quickly', () => {
  const start = performance.now();
  `a${'.'.repeat(2000)}b`.replace(patterns.trailingDotsRegex, '');
  expect(performance.now() - start).toBeLessThan(200);
});
