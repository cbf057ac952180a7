import { PrivateKeyPrefix } from '@libs/tavro-client/networks';
import { getErrorMessage } from '@/lib/errors';
import { parseNorvixPrivateKey } from './norvixKeys';

// These functions only recognise the format of a key or an address. Whether a key is valid is checked
// when it is converted. The exception is `isNorvixPvtKey`, which decodes the key and its checksum.

/** The number of hexadecimal digits of a private key. */
export const PRIVATE_KEY_LENGTH = 64;

export function isNorvixPvtKey(text: string): boolean {
  try {
    parseNorvixPrivateKey(text);
    return true;
  } catch (error) {
    debug.log('Not a Norvix private key', getErrorMessage(error));
    return false;
  }
}

export const isNorvixPubKey = (text: string): boolean => text.startsWith('PUB_');

/** The curve R1 exists on the Norvix networks only. */
export const isNorvixOnlyKey = (publicKey: string): boolean => publicKey.startsWith('PUB_R1_');

export const isTavroPvtKey = (text: string): boolean => text.startsWith(PrivateKeyPrefix);

export const isEVMPvtKey = (text: string): boolean =>
  isHexString(text) || (text.length === PRIVATE_KEY_LENGTH && isHexString(`0x${text}`));

/** Recognises an address on the C-Chain or an EVM network by its prefix alone. */
export const isValidCAddress = (text: string): boolean =>
  text.startsWith('C-0x') || text.startsWith('0x');

export const isHexString = (value: unknown): boolean =>
  typeof value === 'string' && /^0x[0-9a-f]*$/i.test(value);

export const hexToNumber = (text: string): number => Number.parseInt(text, 16);
