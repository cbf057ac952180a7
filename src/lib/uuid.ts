import { bytesToHex } from '@noble/hashes/utils.js';
import { randomBytes } from '@/platform/vault/random';

/** Returns a UUID of version 4, which is random except for six bits. */
export function randomUuid(): string {
  const digits = bytesToHex(randomBytes(16));
  const variant = '89ab'[Number.parseInt(digits.charAt(16), 16) % 4];
  return digits.replace(/^(.{8})(.{4}).(.{3}).(.{3})/, `$1-$2-4$3-${variant}$4-`);
}
