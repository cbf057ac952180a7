/*
 * Checks that one secret survives conversion between the Norvix, Tavro and EVM formats, and that
 * text which is not a usable key is refused. Known keys and a second library serve as references,
 * so an error made equally in both directions would still show. Recognising a format and
 * validating a key are tested apart, because the recognisers accept text that the conversions
 * reject.
 */
import { bintools } from '@libs/tavro-client/binTools';
import { hexToBytes } from '@noble/hashes/utils.js';
import { Bytes, KeyType, PrivateKey } from '@wharfkit/antelope';
import { describe, expect, test } from 'vitest';
import {
  convertEVMToNorvixPvtKey,
  convertEVMToTavroPvtKey,
  convertNorvixToEVMPvtKey,
  convertNorvixToTavroPvtKey,
  convertTavroToEVMPvtKey,
  convertTavroToNorvixPvtKey,
} from './conversions';
import {
  hexToNumber,
  isEVMPvtKey,
  isNorvixPvtKey,
  isTavroPvtKey,
  isValidCAddress,
} from './keyFormats';
import { norvixKeyPair } from './norvixKeys';

/**
 * The order of secp256k1. A valid secret lies between 1 and this number minus one, so the order
 * itself must be refused.
 */
const curveOrder = 'fffffffffffffffffffffffffffffffebaaedce6af48a03bbfd25e8cd0364141';
/**
 * Has 40 digits after 0x: it looks like hexadecimal key text, but fails the check for 64 digits.
 */
const address = '0x9858EfFD232B4033E47d90003D41EC34EcaEda94';

// The development key that EOSIO publishes
const dev = {
  evm: 'd2653ff7cbb2d8ff129ac27ef5781ce68b2558c41a74af1f2ddca635cbeef07d',
  legacy: '5KQwrPbwdL6PhXujxW37FSSQZ1JiwsST4cqQzDeyXtP79zkvFD3',
  norvix: 'PVT_K1_2bfGi9rYsXQSXXTvJbDAPhHLQUojjaNLomdm3cEJ1XTzMqUt3V',
  publicKey: 'PUB_K1_6MRyAjQq8ud7hVNYcfnVPJqcVpscN5So8BhtHuGYqET5BoDq63',
};
const ofAnotherCurve = 'PVT_R1_8WwpJCixn9cKe3jAyXvxNeo5JrBFKj43ULkUeTfeLMqMSujjr';

describe('one key in the formats of the three families', () => {
  test('known keys are converted correctly', () => {
    expect(convertNorvixToEVMPvtKey(dev.legacy)).toBe(dev.evm);
    // The 0x prefix and capital digits are both accepted on input.
    expect(convertEVMToNorvixPvtKey(`0x${dev.evm.toUpperCase()}`)).toBe(dev.norvix);
    expect(norvixKeyPair(hexToBytes(dev.evm)).publicKey).toBe(dev.publicKey);
    expect(convertEVMToTavroPvtKey('1'.padStart(64, '0'))).toBe(
      'PrivateKey-1111111111111111111111111111111DxAh4Y',
    );
  });

  // Replacing the final 41 with 40 gives the order minus one, the top of the range. The rows with
  // zeros would fail if a conversion dropped zero bytes or digits at either end.
  test.each([
    ['the smallest', '1'.padStart(64, '0')],
    ['the largest', curveOrder.replace(/41$/, '40')],
    ['with leading zero bytes', `000000ab${'5'.repeat(56)}`],
    ['with a leading zero digit', `0${'7'.repeat(63)}`],
    ['with zero bytes at its end', `${'9'.repeat(56)}00000000`],
  ])('%s survives every conversion', (_, digits) => {
    const reference = new PrivateKey(KeyType.K1, Bytes.from(digits, 'hex'));
    const norvix = convertEVMToNorvixPvtKey(digits);
    const tavro = convertEVMToTavroPvtKey(digits);

    expect(norvixKeyPair(hexToBytes(digits))).toEqual({
      privateKey: reference.toString(),
      publicKey: reference.toPublic().toString(),
    });
    expect(norvix).toBe(reference.toString());
    // Starts from the legacy text of the key, so both Norvix notations have to lead to the same
    // Tavro key.
    expect(convertNorvixToTavroPvtKey(reference.toWif())).toBe(tavro);
    expect(convertTavroToNorvixPvtKey(tavro)).toBe(norvix);
    expect([convertNorvixToEVMPvtKey(norvix), convertTavroToEVMPvtKey(tavro)]).toEqual([
      digits,
      digits,
    ]);
  });
});

/**
 * Encodes bytes without validating them, so the checksum is right even for zero or 31 bytes. Those
 * rows therefore get past decoding and test requireValid.
 */
const tavroText = (hex: string) => `PrivateKey-${bintools.cb58Encode(hexToBytes(hex))}`;
/**
 * Breaks the checksum while keeping length and alphabet. It needs a text whose last two characters
 * differ, otherwise nothing changes.
 */
const swapLast = (text: string) => text.slice(0, -2) + [...text.slice(-2)].reverse().join('');

// The EVM rows reach different checks in fromEVM: the address, 63 and 65 digits fail on length,
// the "g" has 64 characters but fails the pattern, and zero and the curve order are stopped only
// by requireValid.
test.each([
  ['EVM: an address', convertEVMToTavroPvtKey, address],
  ['EVM: an address without 0x', convertEVMToNorvixPvtKey, address.slice(2)],
  ['EVM: 63 digits', convertEVMToTavroPvtKey, dev.evm.slice(1)],
  ['EVM: 65 digits', convertEVMToNorvixPvtKey, `0x0${dev.evm}`],
  ['EVM: another character', convertEVMToTavroPvtKey, `${dev.evm.slice(1)}g`],
  ['EVM: zero', convertEVMToTavroPvtKey, '0'.repeat(64)],
  ['EVM: the order of the curve', convertEVMToNorvixPvtKey, curveOrder],
  ['Tavro: a wrong checksum', convertTavroToNorvixPvtKey, swapLast(tavroText(dev.evm))],
  ['Tavro: without its prefix', convertTavroToEVMPvtKey, tavroText(dev.evm).slice(11)],
  ['Tavro: the prefix alone', convertTavroToEVMPvtKey, 'PrivateKey-'],
  ['Tavro: 31 bytes', convertTavroToEVMPvtKey, tavroText(dev.evm.slice(2))],
  ['Tavro: zero', convertTavroToEVMPvtKey, tavroText('00'.repeat(32))],
  ['Norvix: a wrong checksum', convertNorvixToTavroPvtKey, swapLast(dev.norvix)],
  ['Norvix: a wrong checksum, legacy', convertNorvixToEVMPvtKey, swapLast(dev.legacy)],
  ['Norvix: a key of another curve', convertNorvixToEVMPvtKey, ofAnotherCurve],
  ['Norvix: a public key', convertNorvixToEVMPvtKey, dev.publicKey],
  ['an empty string', convertNorvixToTavroPvtKey, ''],
])('refuses an invalid key without repeating it in the message. %s', (_, convert, text) => {
  let message: string | undefined;
  try {
    convert(text);
  } catch (error) {
    message = String(error);
  }
  // Stays undefined if the conversion returned a key instead of throwing.
  expect(message).toBeDefined();
  // Looks for runs of six characters of the input, since an error message can end up in a log or
  // on the screen. The empty string has no such run, so for it only the throw is tested.
  for (const piece of text.match(/\w{6}/g) ?? []) expect(message).not.toContain(piece);
});

test('recognises the format of a private key or an address', () => {
  const kinds = (text: string) =>
    [isNorvixPvtKey, isTavroPvtKey, isEVMPvtKey, isValidCAddress].map((test) => test(text));
  expect(kinds(dev.norvix)).toEqual([true, false, false, false]);
  expect(kinds(dev.legacy)).toEqual([true, false, false, false]);
  // The format is recognised although the conversions to the other families refuse this curve.
  expect(kinds(ofAnotherCurve)).toEqual([true, false, false, false]);
  expect(kinds(tavroText(dev.evm))).toEqual([false, true, false, false]);
  expect(kinds(dev.evm)).toEqual([false, false, true, false]);
  // Without 0x exactly 64 digits are required, so 63 are not taken for a key.
  expect(kinds(dev.evm.slice(1))).toEqual([false, false, false, false]);
  // After 0x any number of digits is recognised as a key. Only a conversion checks the length.
  expect(kinds(address)).toEqual([false, false, true, true]);
  expect(kinds(`C-${address}`)).toEqual([false, false, false, true]);
  // parseInt with radix 16 skips a leading 0x.
  expect(hexToNumber('0x34630b8a00')).toBe(225_000_000_000);
});
