import { ChainError } from './errors';

/** An amount of a token: 12.5000 NVX is 125000 units with 4 decimals. */
export interface Amount {
  units: bigint;
  precision: number;
  symbol: string;
}

export const MAX_UNITS = (1n << 62n) - 1n;

export function parseAmount(text: string): Amount {
  const match = /^(-?\d+)(?:\.(\d+))? ([A-Z]{1,7})$/.exec(text);
  const [, whole = '0', fraction = '', symbol = ''] = match ?? [];
  const units = BigInt(whole + fraction);
  if (!match || units > MAX_UNITS || units < -MAX_UNITS) {
    throw new ChainError('asset_type_exception', `Invalid asset: ${text}`);
  }
  return { units, precision: fraction.length, symbol };
}

export function formatAmount({ units, precision, symbol }: Amount): string {
  const digits = (units < 0n ? -units : units).toString().padStart(precision + 1, '0');
  const split = digits.length - precision;
  const fraction = precision > 0 ? `.${digits.slice(split)}` : '';
  return `${units < 0n ? '-' : ''}${digits.slice(0, split)}${fraction} ${symbol}`;
}

/** Returns the 64-bit number that encodes a symbol without its decimals. It is the key of balances. */
export const symbolToKey = (symbol: string): bigint =>
  [...symbol].reduceRight((key, letter) => (key << 8n) | BigInt(letter.charCodeAt(0)), 0n);
