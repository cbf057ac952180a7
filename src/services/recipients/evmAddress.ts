import { keccak_256 } from '@noble/hashes/sha3.js';
import { bytesToHex, utf8ToBytes } from '@noble/hashes/utils.js';
import { ethAddressRegex } from '@/types/patterns';

/** "0x" and 40 digits. Where capitals and small letters are mixed, they are a checksum (EIP-55). */
export function isEvmAddress(text: string): boolean {
  if (!ethAddressRegex.test(text)) return false;
  const digits = text.slice(2);
  const lower = digits.toLowerCase();
  if (digits === lower || digits === digits.toUpperCase()) return true;
  const hash = bytesToHex(keccak_256(utf8ToBytes(lower)));
  const checksummed = lower.replace(/[a-f]/g, (letter, index) =>
    hash.charAt(index) >= '8' ? letter.toUpperCase() : letter,
  );
  return digits === checksummed;
}
