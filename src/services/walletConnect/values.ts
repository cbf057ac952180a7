import { isEvmAddress } from '@libs/evm/address';

// These functions read values of a site's request. They reject every value that is not in exactly
// the expected format.

/** The message names what cannot be read, such as a field, and is shown to the user. */
export class UnreadableError extends Error {
  override name = 'UnreadableError';
}

export const isHexBytes = (value: unknown): value is string =>
  typeof value === 'string' && value.length % 2 === 0 && /^0x[0-9a-fA-F]*$/.test(value);

export function readBytes(value: unknown, field: string): string {
  if (isHexBytes(value)) return value;
  throw new UnreadableError(field);
}

export function readAddress(value: unknown, field: string): string {
  if (typeof value === 'string' && isEvmAddress(value)) return value;
  throw new UnreadableError(field);
}

/** Accepts "0x5208", "21000" and 21000, but no JSON number above 2^53, which has lost digits. */
export function readInteger(value: unknown, field: string, { isSigned = false } = {}): bigint {
  const text = typeof value === 'string' || Number.isSafeInteger(value) ? String(value) : '';
  const [, minus, digits] = /^(-?)(\d{1,78}|0x[0-9a-fA-F]{1,64})$/.exec(text) ?? [];
  if (!digits || (minus && !isSigned)) throw new UnreadableError(field);
  return minus ? -BigInt(digits) : BigInt(digits);
}
