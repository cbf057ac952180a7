import { expect, test } from 'vitest';
import { isEmailValid, isVerificationCodeValid, readVerificationCode } from './email';

test.each([
  'Nora.Quist+wallet@Mail.Example',
  'a@b.c',
  'a@1.2',
  '""@a.b',
  String.raw`"a.@\"\ b"@a.b`,
  'a@[10.0.0.255]',
  'a@[1.2.3.v6:x]',
])('%s is an e-mail address', (text) => expect(isEmailValid(text)).toBe(true));

test.each([
  'a@b',
  'a..b@c.d',
  '.a@c.d',
  'a@-b.c',
  'a@b_c.d',
  'a@b.c.',
  ' a@b.c',
  'a@b.c\n',
  '"a b"@c.d',
  'ä@b.c',
  'a@[1.2.3]',
  'a@[1.2.3.256]',
  'a@[1.2.3.04]',
])('%j is not an e-mail address', (text) => expect(isEmailValid(text)).toBe(false));

test('a verification code has six digits', () => {
  const codes = ['012345', '12345', '1234567', '12345a', ''];
  expect(codes.filter(isVerificationCodeValid)).toEqual(['012345']);
});

test('a code can be pasted with a blank, and typed on an Arabic, Persian or Japanese keyboard', () => {
  const codes = ['837 512 ', '٨٣٧٥١٢', '۸۳۷۵۱۲', '８３７５１２'];
  expect(codes.map(readVerificationCode)).toEqual(codes.map(() => '837512'));
});
