/*
 * Checks how addresses and account names are shortened, shown, cleaned and validated, above all
 * for empty, short and unusual input.
 */
import { expect, test } from 'vitest';
import {
  formatNVXAccount,
  formatTavroAccount,
  isValidNVXAccount,
  sanitizeName,
  shortenAddress,
} from './accountNames';

// Six characters are fewer than the five and three that are kept, so "def" overlaps and the result
// is longer than the address.
test.each([
  ['0x52908400098527886E0F7030069857D2E4169EE7', '0x529...EE7'],
  ['abcdef', 'abcde...def'],
  ['', '...'],
])('the address "%s" is shortened to "%s"', (address, shortened) => {
  expect(shortenAddress(address)).toBe(shortened);
});

test.each([
  [' alice ', '@alice'],
  ['   ', '@'],
  [undefined, ''],
])('the Norvix account "%s" is shown as "%s"', (name, shown) => {
  expect(formatNVXAccount(name)).toBe(shown);
});

// Only the exact letter of a chain gets a name. "toString" is inherited by objects, so a lookup
// without `Object.hasOwn` would accept it.
test.each([
  ['P', 'P-Chain'],
  ['P-tavro1abc', 'P-tavro1abc'],
  ['p', 'p'],
  ['toString', 'toString'],
])('the Tavro account "%s" is shown as "%s"', (account, shown) => {
  expect(formatTavroAccount(account)).toBe(shown);
});

test('removes emoji and outer blanks from a name', () => {
  // The blanks on both sides of the emoji stay, hence two in the middle.
  expect(sanitizeName(' Ann 🎉 Lee ')).toBe('Ann  Lee');
});

test('accepts account names with capitals, but not with digits that the chain does not know', () => {
  expect(['Alice.12345', 'alice6', ''].map(isValidNVXAccount)).toEqual([true, false, false]);
});
