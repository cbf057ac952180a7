import { sha256 } from '@noble/hashes/sha2.js';
import { concatBytes } from '@noble/hashes/utils.js';
import { base58, bech32 } from '@scure/base';
import { NetworkIDToHRP } from './networks';

const CHECKSUM_LENGTH = 4;
const ADDRESS_LENGTH = 20;

const checksum = (payload: Uint8Array) => sha256(payload).slice(-CHECKSUM_LENGTH);

/**
 * Converts between bytes and the string formats of the Tavro chains. One of them is cb58, which is base58
 * with a checksum. The decoded string may be a private key, so no error message contains it.
 */
export class BinTools {
  private static readonly instance = new BinTools();

  private constructor() {}

  static getInstance(): BinTools {
    return BinTools.instance;
  }

  cb58Encode(payload: Uint8Array): string {
    return base58.encode(concatBytes(payload, checksum(payload)));
  }

  cb58Decode(encoded: string): Uint8Array {
    const bytes = undefinedIfInvalid(() => base58.decode(encoded));
    if (!bytes || bytes.length < CHECKSUM_LENGTH) throw new Error('Invalid cb58 string');
    const payload = bytes.slice(0, -CHECKSUM_LENGTH);
    const sum = bytes.slice(-CHECKSUM_LENGTH);
    if (!checksum(payload).every((byte, i) => byte === sum[i])) {
      throw new Error('Wrong checksum in a cb58 string');
    }
    return payload;
  }

  /** Returns the bytes of an X, P or C address, on any Tavro network or only on the given one. */
  stringToAddress(addressString: string, hrp?: string): Uint8Array {
    const [, address] = /^[XPC]-(.+)$/.exec(addressString) ?? [];
    const decoded = address ? undefinedIfInvalid(() => bech32.decodeToBytes(address)) : undefined;
    const isOfNetwork = hrp
      ? decoded?.prefix === hrp
      : Object.values(NetworkIDToHRP).some((known) => known === decoded?.prefix);
    if (!decoded || !isOfNetwork || decoded.bytes.length !== ADDRESS_LENGTH) {
      throw new Error('Invalid Tavro address');
    }
    return decoded.bytes;
  }
}

export const bintools = BinTools.getInstance();

function undefinedIfInvalid<T>(decode: () => T): T | undefined {
  try {
    return decode();
  } catch {
    return undefined;
  }
}
