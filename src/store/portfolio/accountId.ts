import { sha256 } from '@noble/hashes/sha2.js';
import { bytesToHex, utf8ToBytes } from '@noble/hashes/utils.js';
import { settings } from '@/settings/settings';

const DIGITS = 12;

export const normalizeAddress = (address?: string): string => address?.trim().toLowerCase() ?? '';

/** The id under which the portfolio page knows an account. It derives the same ones. */
export function toAccountId(address: string, tag?: string): string {
  const normalized = normalizeAddress(address);
  if (!normalized) throw new Error('toAccountId: address is empty');
  const digest = sha256(utf8ToBytes(normalized + settings.portfolio.accountIdSalt));
  const id = bytesToHex(digest).slice(0, DIGITS);
  return tag ? `${id}::${tag}` : id;
}
