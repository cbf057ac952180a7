/*
 * Checks how recognition phrases are counted, assigned to a family and turned into keys. Counting
 * words, which isMnemonicPhrase does, is separate from checking the words and their checksum. A
 * text with a wrong count is thus passed through unchanged, while one with the right count and a
 * wrong word throws.
 */
import { describe, expect, test } from 'vitest';
import {
  convertEVMToNorvixPvtKey,
  convertEVMToTavroPvtKey,
  convertNorvixPhraseToPvtKey,
  convertTavroPhraseToEVMPvtKey,
  convertTavroPhraseToTavroPvtKey,
} from './conversions';
import { isMnemonicPhrase, isNVXMnemonic, isTavroMnemonic, Mnemonic } from './mnemonic';

/**
 * Repeats "abandon" and adds the last word, which carries the checksum: 11 times and "about" is
 * valid, 12 times "abandon" is not.
 */
const words = (count: number, last: string) => `${'abandon '.repeat(count - 1)}${last}`;
const norvixPhrase = words(12, 'about');
const tavroPhrase = words(24, 'art');

// Keys of these phrases as another BIP-32 implementation derives them
const norvixKey0 = '9f6cd81ace4dab5124f589852aec0933b6d44cf612d03040d084ccae9391ac80';
const norvixKey1 = 'd3f134323997819a9e55369224841f8cd4d597cc284eb9440cc2c213bcc13384';
const tavroKey = '1053fae1b3ac64f178bcc21026fd06a3f4544ec2f35338b001f02d1d8efa3d5f';

describe('a recovery phrase', () => {
  test('has a series of Norvix keys', () => {
    const mnemonic = new Mnemonic({ phrase: norvixPhrase, numWords: 12 });
    expect([0, 1].map((index) => mnemonic.keyPairAtIndex(index).privateKey)).toEqual(
      [norvixKey0, norvixKey1].map(convertEVMToNorvixPvtKey),
    );
    expect(mnemonic.keyPairAtIndex(0).publicKey).toMatch(/^PUB_K1_/);
  });

  test('gives the same key if it is typed with a capital letter', () => {
    const typed = `Abandon${norvixPhrase.slice(7)}`;
    expect(convertNorvixPhraseToPvtKey(typed)).toBe(convertNorvixPhraseToPvtKey(norvixPhrase));
  });

  test('is different each time it is generated, and belongs to the Norvix family', () => {
    const phrases = [1, 2].map(() => new Mnemonic({ numWords: 12 }).phrase);
    expect(phrases[0]).not.toBe(phrases[1]);
    expect(phrases.map((phrase) => [phrase.split(' ').length, isNVXMnemonic(phrase)])).toEqual([
      [12, true],
      [12, true],
    ]);
  });

  test('gives its C-Chain key to the Tavro and EVM wallets', () => {
    expect(convertTavroPhraseToEVMPvtKey(tavroPhrase)).toBe(tavroKey);
    // The Tavro key is made from the EVM key, so both wallets share one secret.
    expect(convertTavroPhraseToTavroPvtKey(tavroPhrase)).toBe(convertEVMToTavroPvtKey(tavroKey));
  });

  test('is refused if a word is wrong', () => {
    // Twelve words pass the count, so the phrase reaches the key derivation, which throws because
    // of the checksum. Below, "arx" fails as an unknown word.
    const mistyped = words(12, 'abandon');
    expect(() => convertNorvixPhraseToPvtKey(mistyped)).toThrow(/^Invalid mnemonic phrase$/);
    expect(() => convertTavroPhraseToEVMPvtKey(words(24, 'arx'))).toThrow(
      /^Invalid mnemonic phrase$/,
    );
  });

  test('with too few words is not converted to a key', () => {
    // Eleven words fail the count, so the text comes back as it is, without an error.
    const text = words(11, 'about');
    expect(convertNorvixPhraseToPvtKey(text)).toBe(text);
  });
});

test('a phrase has 12, 15, 18, 21 or 24 words with single spaces between them', () => {
  // 13 and 14 lie in the range but are not multiples of three; 27 is a multiple but exceeds 24.
  const counts = [1, 11, 12, 13, 14, 15, 18, 21, 24, 27];
  expect(counts.filter((count) => isMnemonicPhrase(words(count, 'any')))).toEqual([
    12, 15, 18, 21, 24,
  ]);
  // Splitting at the doubled space yields an empty piece, which makes 13 words.
  expect(isMnemonicPhrase(norvixPhrase.replace(' ', '  '))).toBe(false);
});

// Twelve valid words belong to Norvix and more to Tavro. With a wrong checksum or unknown words,
// neither family may claim the phrase, whatever its length.
test.each([
  ['12 words', norvixPhrase, true, false],
  ['15 words', words(15, 'address'), false, true],
  ['24 words', tavroPhrase, false, true],
  ['12 words with a wrong checksum', words(12, 'abandon'), false, false],
  ['24 words with a wrong checksum', words(24, 'abandon'), false, false],
  ['12 unknown words', 'xyz '.repeat(12).trim(), false, false],
])('recognises the family of a phrase with %s', (_, phrase, isNorvix, isTavro) => {
  expect([isNVXMnemonic(phrase), isTavroMnemonic(phrase)]).toEqual([isNorvix, isTavro]);
});
