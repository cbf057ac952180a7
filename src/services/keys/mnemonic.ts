import {
  generatePhrase,
  isValidPhrase,
  KeyTree,
  norvixKeyPath,
  setPhraseSeed,
} from '@libs/tavro-client/kit/phrase';
import { phraseSeed } from '@/platform/vault/phraseSeed';
import { type NorvixKeyPair, norvixKeyPair } from './norvixKeys';

// Lets the Tavro client compute the seed of a phrase with this platform's function, which is native on phones.
setPhraseSeed(phraseSeed);

/** The number of words of a new phrase, which is also the minimum. */
export const NUM_WORDS_IN_PHRASE = 12;
export const MAX_NUM_WORDS_IN_PHRASE = 24;

/** A recovery phrase with its keys on the Norvix networks. */
export class Mnemonic {
  readonly phrase: string;
  private keyTree?: KeyTree;

  /** Takes an existing phrase, or generates a new one if only a number of words is given. */
  constructor(
    options: { phrase: string; numWords?: number } | { phrase?: never; numWords: number },
  ) {
    this.phrase = options.phrase ?? generatePhrase(options.numWords);
  }

  /** @throws if the phrase contains an unknown word or its checksum is wrong */
  keyPairAtIndex(index: number): NorvixKeyPair {
    this.keyTree ??= new KeyTree(this.phrase);
    return norvixKeyPair(this.keyTree.privateKeyAt(norvixKeyPath(index)));
  }
}

const countWords = (text: string) => text.trim().split(' ').length;

/**
 * Tells whether a text has as many words as a phrase. The words are not checked, and an additional
 * space counts as a word.
 */
export function isMnemonicPhrase(text: string): boolean {
  const count = text.split(' ').length;
  return count >= NUM_WORDS_IN_PHRASE && count <= MAX_NUM_WORDS_IN_PHRASE && count % 3 === 0;
}

// The number of words tells the families apart: phrases with 12 words, such as those that this wallet
// generates, belong to Norvix, and longer ones to Tavro.
export const isNVXMnemonic = (phrase: string): boolean =>
  countWords(phrase) === NUM_WORDS_IN_PHRASE && isValidPhrase(phrase);

export const isTavroMnemonic = (phrase: string): boolean =>
  countWords(phrase) > NUM_WORDS_IN_PHRASE && isValidPhrase(phrase);
