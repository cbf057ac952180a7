import { expect, test } from 'vitest';
import {
  formatNVXAccount,
  formatTavroAccount,
  isValidNVXAccount,
  sanitizeName,
  shortenAddress,
} from './accountNames';

test.each([
  [shortenAddress('0x52908400098527886E0F7030069857D2E4169EE7'), '0x529...EE7'],
  [shortenAddress('abcdef'), 'abcde...def'],
  [shortenAddress(''), '...'],
  [formatNVXAccount(' alice '), '@alice'],
  [formatNVXAccount('   '), '@'],
  [formatNVXAccount(), ''],
  [formatTavroAccount('P'), 'P-Chain'],
  [formatTavroAccount('P-tavro1abc'), 'P-tavro1abc'],
  [formatTavroAccount('p'), 'p'],
  [formatTavroAccount('toString'), 'toString'],
  [sanitizeName(' Ann 🎉 Lee '), 'Ann  Lee'],
  [isValidNVXAccount('Alice.12345'), true],
  [isValidNVXAccount('alice6'), false],
  [isValidNVXAccount(''), false],
])('formats and checks account names: %j', (result, expected) => {
  expect(result).toBe(expected);
});
