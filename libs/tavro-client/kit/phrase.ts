import { secp256k1 } from '@noble/curves/secp256k1.js';
import { HDKey } from '@scure/bip32';
import { generateMnemonic, mnemonicToSeedSync, validateMnemonic } from '@scure/bip39';
import { wordlist } from '@scure/bip39/wordlists/english.js';

// The library precomputes a table for faster derivation. Its default size delays the first key, and is
// useful only for hundreds of keys.
secp256k1.Point.BASE.precompute(4);

let seedOf: (phrase: string) => Uint8Array = (phrase) => mnemonicToSeedSync(phrase);

/**
 * Sets a native function that derives the seed from a phrase. In JavaScript this takes a phone about a
 * second.
 */
export function setPhraseSeed(phraseSeed: (phrase: string) => Uint8Array): void {
  seedOf = phraseSeed;
}

const normalise = (phrase: string) => phrase.trim().toLowerCase();

const ENTROPY_BITS_PER_WORD = 32 / 3;

/** Returns a new random phrase of 12, 15, 18, 21 or 24 words. */
export const generatePhrase = (numWords: number): string =>
  generateMnemonic(wordlist, numWords * ENTROPY_BITS_PER_WORD);

/** Returns whether all words are known and their checksum is right. */
export function isValidPhrase(phrase: string): boolean {
  return validateMnemonic(normalise(phrase), wordlist);
}

export const isPhraseWord = (word: string): boolean => wordlist.includes(word);

/** Returns the word that begins with these four letters. No two words share them. */
export const findPhraseWord = (letters: string): string | undefined =>
  wordlist.find((word) => word.slice(0, 4) === letters);

/** The tree of all keys of a phrase. It is slow to create, so keep it while several keys are needed. */
export class KeyTree {
  private readonly root: HDKey;
  /** Cached by path: each step computes a public key, and a wallet's paths share their first steps. */
  private readonly nodes = new Map<string, HDKey>();

  constructor(phrase: string) {
    if (!isValidPhrase(phrase)) throw new Error('Invalid mnemonic phrase');
    this.root = HDKey.fromMasterSeed(seedOf(normalise(phrase)));
  }

  nodeAt(path: string): HDKey {
    const cut = path.lastIndexOf('/');
    if (cut < 0) return this.root.derive(path);
    const node =
      this.nodes.get(path) ?? this.nodeAt(path.slice(0, cut)).derive(`m${path.slice(cut)}`);
    this.nodes.set(path, node);
    return node;
  }

  privateKeyAt(path: string): Uint8Array {
    const { privateKey } = this.nodeAt(path);
    if (!privateKey) throw new Error('No private key at this path');
    return privateKey;
  }
}

// These paths must never change, because the users' money is at them.
export const NORVIX_ACCOUNT_PATH = "m/44'/194'/0'";
/**
 * The path of the X-Chain and P-Chain keys, for Tavro phrases and for Norvix phrases whose owner has chosen
 * this path.
 */
export const TAVRO_ACCOUNT_PATH = "m/44'/381931'/0'";
/** The path of the C-Chain key for the same phrases, and the usual path of EVM wallets. */
export const EVM_KEY_PATH = "m/44'/60'/0'/0/0";

/** Returns the path of a phrase's key on the Norvix networks. */
export const norvixKeyPath = (index: number) => `${NORVIX_ACCOUNT_PATH}/0/${index}`;
