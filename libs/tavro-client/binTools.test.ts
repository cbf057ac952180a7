import { bytesToHex, hexToBytes } from '@noble/hashes/utils.js';
import { describe, expect, test } from 'vitest';
import { BinTools, bintools } from './binTools';

// These strings were created with another implementation.
const cb58 = [
  ['', '45PJLL'],
  ['000068656c6c6f', '112L5B5yqpsRfYo'],
  ['00'.repeat(32), '11111111111111111111111111111111LpoYY'],
  [`${'00'.repeat(31)}01`, '1111111111111111111111111111111DxAh4Y'],
  [
    'fffffffffffffffffffffffffffffffebaaedce6af48a03bbfd25e8cd0364140',
    '2wkBET2rRgE8pahuaczxKbhPFFp7gb6Kvp7zHyaJMz1j9Mg3sk',
  ],
] as const;

test.each(cb58)('cb58 encodes and decodes the bytes "%s"', (hex, text) => {
  expect(BinTools.getInstance().cb58Encode(hexToBytes(hex))).toBe(text);
  expect(bytesToHex(bintools.cb58Decode(text))).toBe(hex);
});

test.each([
  ['a changed character', '2wkBET2rRgE8pahuaczxKbhPFFp7gb6Kvp7zHyaJMz1j9Mg3sj'],
  ['a character outside the alphabet', '0OIl'],
  ['a string without a checksum', '111'],
  ['an empty string', ''],
])('cb58Decode refuses %s, and its error message does not contain the string', (_, text) => {
  let message = '';
  try {
    bintools.cb58Decode(text);
  } catch (error) {
    message = String(error);
  }
  expect(message).toContain('cb58 string');
  for (const piece of text.match(/.{4,}/g) ?? []) expect(message).not.toContain(piece);
});

describe('addresses', () => {
  const bytes = '751e76e8199196d454941c45d1b3a323f1433bd6';
  const mainnetAddress = 'tavro1w508d6qejxtdg4y5r3zarvary0c5xw7kr0awqr';
  const testnetAddress = 'pelko1w508d6qejxtdg4y5r3zarvary0c5xw7kfcxtva';

  test('of the X, P and C chains and of a test network are decoded', () => {
    for (const text of [
      `X-${mainnetAddress}`,
      `P-${mainnetAddress}`,
      `C-${mainnetAddress}`,
      `X-${testnetAddress}`,
    ]) {
      expect(bytesToHex(bintools.stringToAddress(text))).toBe(bytes);
    }
  });

  test.each([
    ['without the letter of a chain', mainnetAddress],
    ['of another chain', `Q-${mainnetAddress}`],
    ['with a changed character', `X-${mainnetAddress.replace('w508', 'w509')}`],
    ['of another family of chains', 'X-other1w508d6qejxtdg4y5r3zarvary0c5xw7kdka5p6'],
    ['of 19 bytes', 'X-tavro1w508d6qejxtdg4y5r3zarvary0c5xwcputfgx'],
    ['of an EVM account', 'C-0x9858EfFD232B4033E47d90003D41EC34EcaEda94'],
    ['that are empty', ''],
  ])('%s are refused', (_, text) => {
    expect(() => bintools.stringToAddress(text)).toThrow('Invalid Tavro address');
  });

  test('of another network are refused if a network is given', () => {
    expect(() => bintools.stringToAddress(`X-${testnetAddress}`, 'tavro')).toThrow(
      'Invalid Tavro address',
    );
    expect(bytesToHex(bintools.stringToAddress(`X-${testnetAddress}`, 'pelko'))).toBe(bytes);
  });
});
