import { groupThousands } from '@libs/tavro-client/kit/amounts';
import Big, { type RoundingMode } from 'big.js';
import { CURRENCIES_INFO } from '@/types/currencies';
import { type Amount, CURRENCY_DECIMAL_PLACES, toDecimal } from './values';

// How amounts read everywhere: 1,234.5 NVX, $1,234.50, 12.50 CHF, $0.00012, $1.23M. Token amounts
// are cut, since nobody may believe to own more than they do; money values are rounded.

interface NumberFormat {
  thousandSeparated?: boolean;
  /** Number of decimals; as many as the number has when absent. */
  mantissa?: number;
  /** Drops the zeros at the end of the decimals. */
  trimMantissa?: boolean;
}

interface CurrencyFormat {
  number: Amount | null | undefined;
  /** Number of decimals. It gives way to how people write money: see `decimalsOfMoney`. */
  precision: number;
  /** The code; signs are known for some. */
  currency: string;
  /** Drops zeros at the end, but never one of two decimals: $1.50 and not $1.5. */
  trimMantissa?: boolean;
  /** Writes thousands and more in short: $1.23K, $1.23M, $1.23B, $1.23T. */
  average?: boolean;
}

export const toNumbro = (number: Amount | null | undefined) => ({
  format: (options: NumberFormat = {}): string => write(toDecimal(number), options),
});

export function displayNumberAsAsset(
  number: Amount | null | undefined,
  symbol: string,
  precision: number,
  trimMantissa = false,
): string {
  const value = toDecimal(typeof number === 'number' ? withoutNoise(number) : number);
  const format = { thousandSeparated: true, mantissa: precision, trimMantissa };
  return `${write(value, format, Big.roundDown)} ${symbol}`;
}

export function displayNumberAsCurrency(options: CurrencyFormat): string {
  const { number, precision, currency, trimMantissa, average } = options;
  const value = toDecimal(number);
  const { scaled, suffix } = average ? shorten(value) : { scaled: value, suffix: '' };
  const { least, most } = decimalsOfMoney(value, currency);
  const format = suffix
    ? { mantissa: CURRENCY_DECIMAL_PLACES, trimMantissa }
    : { mantissa: Math.min(Math.max(precision, least), most), trimMantissa, least };
  return withCurrencySign(write(scaled, { ...format, thousandSeparated: true }) + suffix, currency);
}

/** Puts the sign of the currency to a number that is written already. */
export function withCurrencySign(text: string, currency: string): string {
  const symbol = CURRENCIES_INFO[currency]?.symbol ?? currency;
  // Signs stand before the number, words behind it.
  if (/[A-Za-z]$/.test(symbol)) return `${text} ${symbol}`;
  return text.startsWith('-') ? `-${symbol}${text.slice(1)}` : symbol + text;
}

/**
 * The decimals that an amount of money may have. Cents belong together. What lies beyond them shows
 * only as far as it is among the first three digits: $0.00012, but $12.01 and not $12.005.
 */
function decimalsOfMoney(value: Big, currency: string): { least: number; most: number } {
  const usual = CURRENCIES_INFO[currency]?.precision ?? CURRENCY_DECIMAL_PLACES;
  return { least: Math.min(usual, CURRENCY_DECIMAL_PLACES), most: Math.max(usual, 2 - value.e) };
}

interface WriteFormat extends NumberFormat {
  /** So many decimals stay, also if they are zeros. */
  least?: number;
}

function write(value: Big, format: WriteFormat, rounding: RoundingMode = Big.roundHalfUp): string {
  const { thousandSeparated, mantissa, trimMantissa, least = 0 } = format;
  const full = value.toFixed(mantissa, rounding);
  const text = (trimMantissa ? trim(full, least) : full).replace(/^-(?=[0.]*$)/, '');
  return thousandSeparated ? groupThousands(text) : text;
}

function trim(text: string, least: number): string {
  const value = new Big(text);
  const decimals = value.toFixed().split('.')[1]?.length ?? 0;
  return value.toFixed(Math.max(decimals, least));
}

/**
 * Sums of floating-point numbers miss the true value by a hair: 0.1 + 0.7 is 0.7999999999999999,
 * which would be cut to 0.7999. Such a number gives way to the short one beside it.
 */
function withoutNoise(number: number): number {
  const short = Number(number.toPrecision(15));
  return String(short).length + 3 < String(number).length ? short : number;
}

const magnitudes = ['', 'K', 'M', 'B', 'T'];

function shorten(value: Big) {
  let scaled = value;
  let step = 0;
  // Rounded first, so that 999,999 is 1M and not 1,000K
  while (step < magnitudes.length - 1 && scaled.round(CURRENCY_DECIMAL_PLACES).abs().gte(1000)) {
    scaled = scaled.div(1000);
    step += 1;
  }
  return { scaled, suffix: magnitudes[step] };
}
