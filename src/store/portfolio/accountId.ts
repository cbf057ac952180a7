import { sha256 } from '@noble/hashes/sha2.js';
import { bytesToHex, utf8ToBytes } from '@noble/hashes/utils.js';
import { settings } from '@/settings/settings';

const ID_LENGTH = 12;

export const normalizeAddress = (address?: string): string => address?.trim().toLowerCase() ?? '';

/** Returns the id of an account. The portfolio page computes its ids in the same way. */
export function toAccountId(address: string, tag?: string): string {
  const normalized = normalizeAddress(address);
  if (!normalized) throw new Error('toAccountId: address is empty');
  const digest = sha256(utf8ToBytes(normalized + settings.portfolio.accountIdSalt));
  const id = bytesToHex(digest).slice(0, ID_LENGTH);
  return tag ? `${id}::${tag}` : id;
}
