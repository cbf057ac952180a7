import { secp256k1 } from '@noble/curves/secp256k1.js';
import { HDKey } from '@scure/bip32';
import { generateMnemonic, mnemonicToSeedSync, validateMnemonic } from '@scure/bip39';
import { wordlist } from '@scure/bip39/wordlists/english.js';

// The library's default table delays the first key, and pays off only after hundreds of keys.
secp256k1.Point.BASE.precompute(4);

let seedOf: (phrase: string) => Uint8Array = (phrase) => mnemonicToSeedSync(phrase);

/**
 * Sets a native function for the step from phrase to seed, which takes about a second in plain JavaScript
 * on a phone.
 */
export function setPhraseSeed(phraseSeed: (phrase: string) => Uint8Array): void {
  seedOf = phraseSeed;
}

const asInWordList = (phrase: string) => phrase.trim().toLowerCase();

const BITS_OF_A_WORD = 32 / 3;

/** Returns a new random phrase of 12, 15, 18, 21 or 24 words. */
export const generatePhrase = (numWords: number): string =>
  generateMnemonic(wordlist, numWords * BITS_OF_A_WORD);

/** Returns whether all words are known and their checksum is right. */
export function isValidPhrase(phrase: string): boolean {
  return validateMnemonic(asInWordList(phrase), wordlist);
}

export const isPhraseWord = (word: string): boolean => wordlist.includes(word);

/** The tree of all keys of a phrase. It is slow to create, so keep it while several keys are needed. */
export class KeyTree {
  private readonly root: HDKey;
  /** Cached by path: each step computes a public key, and a wallet's paths share their first steps. */
  private readonly nodes = new Map<string, HDKey>();

  constructor(phrase: string) {
    if (!isValidPhrase(phrase)) throw new Error('Invalid mnemonic phrase');
    this.root = HDKey.fromMasterSeed(seedOf(asInWordList(phrase)));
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
/** The X-Chain and P-Chain path of Tavro phrases. */
export const TAVRO_ACCOUNT_PATH = "m/44'/381931'/0'";
export const EVM_KEY_PATH = "m/44'/60'/0'/0/0";

/** Returns the path of a phrase's key on the Norvix networks. */
export const norvixKeyPath = (index: number) => `${NORVIX_ACCOUNT_PATH}/0/${index}`;
