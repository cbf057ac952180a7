import { bintools } from '@libs/tavro-client/binTools';
import { EVM_KEY_PATH, KeyTree } from '@libs/tavro-client/kit/phrase';
import { PrivateKeyPrefix } from '@libs/tavro-client/networks';
import { secp256k1 } from '@noble/curves/secp256k1.js';
import { bytesToHex, hexToBytes } from '@noble/hashes/utils.js';
import { hexPrefixRegex } from '@/types/patterns';
import { isEVMPvtKey, isTavroPvtKey, PRIVATE_KEY_LENGTH } from './keyFormats';
import { isMnemonicPhrase, Mnemonic } from './mnemonic';
import { norvixKeyPair, parseNorvixPrivateKey } from './norvixKeys';

// Converts private keys between the formats of the three families, and phrases to private keys. The
// conversions between formats throw if the string is not a key: an address that is read as a key
// would open a wallet that anybody can empty.

export const convertNorvixToTavroPvtKey = (key: string): string => toTavro(fromNorvix(key));
export const convertEVMToTavroPvtKey = (key: string): string => toTavro(fromEVM(key));
export const convertNorvixToEVMPvtKey = (key: string): string => bytesToHex(fromNorvix(key));
export const convertTavroToEVMPvtKey = (key: string): string => bytesToHex(fromTavro(key));
export const convertEVMToNorvixPvtKey = (key: string): string => toNorvix(fromEVM(key));
export const convertTavroToNorvixPvtKey = (key: string): string => toNorvix(fromTavro(key));

/** Converts a phrase to its first Norvix key, and returns any other text unchanged. */
export const convertNorvixPhraseToPvtKey = (text: string): string =>
  isMnemonicPhrase(text) ? new Mnemonic({ phrase: text }).keyPairAtIndex(0).privateKey : text;

/** Converts a phrase or a private key of any family to a Norvix key. */
export function convertToNorvixPvtKey(text: string): string {
  if (isTavroPvtKey(text)) return convertTavroToNorvixPvtKey(text);
  if (isEVMPvtKey(text)) return convertEVMToNorvixPvtKey(text);
  return convertNorvixPhraseToPvtKey(text);
}

export const convertTavroPhraseToEVMPvtKey = (phrase: string): string =>
  bytesToHex(new KeyTree(phrase).privateKeyAt(EVM_KEY_PATH));

export const convertTavroPhraseToTavroPvtKey = (phrase: string): string =>
  convertEVMToTavroPvtKey(convertTavroPhraseToEVMPvtKey(phrase));

/** Decodes a key in the format of any family. */
export function privateKeyBytes(text: string): Uint8Array {
  if (isTavroPvtKey(text)) return fromTavro(text);
  return isEVMPvtKey(text) ? fromEVM(text) : fromNorvix(text);
}

function fromNorvix(text: string): Uint8Array {
  const { type, secret } = parseNorvixPrivateKey(text);
  if (type !== 'K1') throw new Error('This kind of key exists on the Norvix networks only');
  return secret;
}

function fromEVM(text: string): Uint8Array {
  const digits = text.replace(hexPrefixRegex, '');
  if (digits.length !== PRIVATE_KEY_LENGTH || !/^[0-9a-f]+$/i.test(digits)) throw invalidKey();
  return requireValid(hexToBytes(digits));
}

function fromTavro(text: string): Uint8Array {
  const [, encoded] = text.split('-');
  if (!isTavroPvtKey(text) || !encoded) throw invalidKey();
  return requireValid(bintools.cb58Decode(encoded));
}

function requireValid(secret: Uint8Array): Uint8Array {
  if (!secp256k1.utils.isValidSecretKey(secret)) throw invalidKey();
  return secret;
}

const toNorvix = (secret: Uint8Array) => norvixKeyPair(secret).privateKey;
const toTavro = (secret: Uint8Array) => PrivateKeyPrefix + bintools.cb58Encode(secret);
const invalidKey = () => new Error('Invalid Key');
