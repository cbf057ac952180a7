import { groupThousands } from '@libs/tavro-client/kit/amounts';
import Big, { type RoundingMode } from 'big.js';
import { CURRENCIES_INFO } from '@/types/currencies';
import { type Amount, CURRENCY_DECIMAL_PLACES, toDecimal } from './values';

// This is how the app formats amounts: 1,234.5 NVX, $1,234.50, 12.50 CHF, $0.00012, $1.23M. Token
// amounts are cut off, so that they never look larger than they are; money values are rounded.

interface NumberFormat {
  thousandSeparated?: boolean;
  /** The number of decimals. By default all that the number has are shown. */
  mantissa?: number;
  /** Drops trailing zeros of the decimals. */
  trimMantissa?: boolean;
  /** The number of decimals that `trimMantissa` leaves even if they are zeros. */
  least?: number;
}

interface CurrencyFormat {
  number: Amount | null | undefined;
  /** The number of decimals, within the limits of `decimalsOfMoney`. */
  precision: number;
  /** The currency's code, such as "USD". */
  currency: string;
  /** Drops trailing zeros, except those of the cents: $1.50 and not $1.5. */
  trimMantissa?: boolean;
  /** Abbreviates thousands and more: $1.23K, $1.23M, $1.23B, $1.23T. */
  average?: boolean;
}

/** Formats a number without a symbol: `toNumbro(1234.5).format({ thousandSeparated: true })`. */
export const toNumbro = (number: Amount | null | undefined) => ({
  format: (options: NumberFormat = {}): string => formatNumber(toDecimal(number), options),
});

export function displayNumberAsAsset(
  number: Amount | null | undefined,
  symbol: string,
  precision: number,
  trimMantissa = false,
): string {
  const value = toDecimal(typeof number === 'number' ? withoutFloatError(number) : number);
  const format = { thousandSeparated: true, mantissa: precision, trimMantissa };
  return `${formatNumber(value, format, Big.roundDown)} ${symbol}`;
}

export function displayNumberAsCurrency(options: CurrencyFormat): string {
  const { number, precision, currency, trimMantissa, average } = options;
  const value = toDecimal(number);
  const { scaled, suffix } = average ? abbreviate(value) : { scaled: value, suffix: '' };
  const { least, needed, most } = decimalsOfMoney(value, currency);
  const format = suffix
    ? { mantissa: CURRENCY_DECIMAL_PLACES, trimMantissa }
    : { mantissa: Math.min(Math.max(precision, needed), most), trimMantissa, least };
  const text = formatNumber(scaled, { ...format, thousandSeparated: true });
  return withCurrencySign(text + suffix, currency);
}

/** Adds the currency's symbol to a formatted number. */
export function withCurrencySign(text: string, currency: string): string {
  const symbol = CURRENCIES_INFO[currency]?.symbol ?? currency;
  // Symbols such as $ stand before the number, words behind it.
  if (/[A-Za-z]$/.test(symbol)) return `${text} ${symbol}`;
  return text.startsWith('-') ? `-${symbol}${text.slice(1)}` : symbol + text;
}

/** One unit of these currencies is worth so much that with two decimals most payments would read as zero. */
const VALUABLE_CURRENCIES = ['BTC', 'ETH'];

/**
 * Returns how many decimals an amount of money has. `least` are shown even if they are zeros: those of the
 * cents. `needed` are shown unless they are zeros: for bitcoin and ether those of the first four significant
 * digits, down to the eighth decimal. Further decimals, up to `most`, are shown only if they are among the
 * first three significant digits: $0.00012, but $12.01 and not $12.005.
 */
export function decimalsOfMoney(value: Big, currency: string) {
  const usual = CURRENCIES_INFO[currency]?.precision ?? CURRENCY_DECIMAL_PLACES;
  const least = Math.min(usual, CURRENCY_DECIMAL_PLACES);
  const isValuable = VALUABLE_CURRENCIES.includes(currency);
  const needed = isValuable ? Math.max(least, Math.min(3 - value.e, 8)) : least;
  return { least, needed, most: Math.max(usual, 2 - value.e, needed) };
}

function formatNumber(
  value: Big,
  format: NumberFormat,
  rounding: RoundingMode = Big.roundHalfUp,
): string {
  const { thousandSeparated, mantissa, trimMantissa, least = 0 } = format;
  const full = value.toFixed(mantissa, rounding);
  const trimmed = trimMantissa ? trimZeros(full, least) : full;
  const text = trimmed.replace(/^-(?=[0.]*$)/, ''); // "-0.00" becomes "0.00".
  return thousandSeparated ? groupThousands(text) : text;
}

function trimZeros(text: string, least: number): string {
  const value = new Big(text);
  const decimals = value.toFixed().split('.')[1]?.length ?? 0;
  return value.toFixed(Math.max(decimals, least));
}

/**
 * Corrects the error of floating-point sums: 0.1 + 0.7 is 0.7999999999999999, which would be cut off to
 * 0.7999. If rounding to 15 digits makes a number much shorter, the rounded number is the exact one.
 */
function withoutFloatError(number: number): number {
  const short = Number(number.toPrecision(15));
  return String(short).length + 3 < String(number).length ? short : number;
}

const magnitudes = ['', 'K', 'M', 'B', 'T'];

function abbreviate(value: Big) {
  let scaled = value;
  let step = 0;
  // The value is rounded before the comparison, so that 999,999 is 1M and not 1,000K.
  while (step < magnitudes.length - 1 && scaled.round(CURRENCY_DECIMAL_PLACES).abs().gte(1000)) {
    scaled = scaled.div(1000);
    step += 1;
  }
  return { scaled, suffix: magnitudes[step] };
}
