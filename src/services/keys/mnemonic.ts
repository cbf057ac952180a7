import {
  generatePhrase,
  isValidPhrase,
  KeyTree,
  norvixKeyPath,
  setPhraseSeed,
} from '@libs/tavro-client/kit/phrase';
import { phraseSeed } from '@/platform/vault/phraseSeed';
import { type NorvixKeyPair, norvixKeyPair } from './norvixKeys';

// Serves the Tavro kit too: its wallets are made from phrases that were tested here.
setPhraseSeed(phraseSeed);

/** Words of a new phrase, and of the shortest. */
export const NUM_WORDS_IN_PHRASE = 12;
export const MAX_NUM_WORDS_IN_PHRASE = 24;

/** A recovery phrase with its keys on the Norvix networks. */
export class Mnemonic {
  readonly phrase: string;
  private keyTree?: KeyTree;

  /** Restores the phrase, or makes a new one when only a number of words is given. */
  constructor(
    options: { phrase: string; numWords?: number } | { phrase?: never; numWords: number },
  ) {
    this.phrase = options.phrase ?? generatePhrase(options.numWords);
  }

  /** Fails when the phrase holds an unknown word or its checksum is wrong. */
  keyPairAtIndex(index: number): NorvixKeyPair {
    this.keyTree ??= new KeyTree(this.phrase);
    return norvixKeyPair(this.keyTree.privateKeyAt(norvixKeyPath(index)));
  }
}

const countWords = (text: string) => text.trim().split(' ').length;

/** Whether a text has the shape of a phrase; its words are not looked up. */
export function isMnemonicPhrase(text: string): boolean {
  const count = text.split(' ').length;
  return count >= NUM_WORDS_IN_PHRASE && count <= MAX_NUM_WORDS_IN_PHRASE && count % 3 === 0;
}

// The number of words tells the families apart: every phrase that this wallet makes has 12.
export const isNVXMnemonic = (phrase: string): boolean =>
  countWords(phrase) === NUM_WORDS_IN_PHRASE && isValidPhrase(phrase);

export const isTavroMnemonic = (phrase: string): boolean =>
  countWords(phrase) > NUM_WORDS_IN_PHRASE && isValidPhrase(phrase);
