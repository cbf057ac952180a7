import { groupThousands } from '@libs/tavro-client/kit/amounts';
import Big, { type RoundingMode } from 'big.js';
import { CURRENCIES_INFO } from '@/types/currencies';
import { type Amount, CURRENCY_DECIMAL_PLACES, toDecimal } from './values';

// How amounts read everywhere: 1,234.5 NVX, $1,234.50, 12.50 CHF, $1.23M. Token amounts are cut,
// since nobody may believe to own more than they do; money values are rounded.

interface NumberFormat {
  thousandSeparated?: boolean;
  /** Number of decimals; as many as the number has when absent. */
  mantissa?: number;
  /** Drops the zeros at the end of the decimals. */
  trimMantissa?: boolean;
}

interface CurrencyFormat {
  number: Amount | null | undefined;
  precision: number;
  /** The code; signs are known for some. */
  currency: string;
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
  const { scaled, mantissa, suffix } = average
    ? shorten(value, precision)
    : { scaled: value, mantissa: precision, suffix: '' };
  const text = write(scaled, { thousandSeparated: true, mantissa, trimMantissa }) + suffix;
  const symbol = CURRENCIES_INFO[currency]?.symbol ?? currency;
  // Signs stand before the number, words behind it.
  if (/[A-Za-z]$/.test(symbol)) return `${text} ${symbol}`;
  return text.startsWith('-') ? `-${symbol}${text.slice(1)}` : symbol + text;
}

function write(value: Big, format: NumberFormat, rounding: RoundingMode = Big.roundHalfUp): string {
  const { thousandSeparated, mantissa, trimMantissa } = format;
  const full = value.toFixed(mantissa, rounding);
  const text = (trimMantissa ? new Big(full).toFixed() : full).replace(/^-(?=[0.]*$)/, '');
  return thousandSeparated ? groupThousands(text) : text;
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

function shorten(value: Big, precision: number) {
  let scaled = value;
  let step = 0;
  // Rounded first, so that 999,999 is 1M and not 1,000K
  while (step < magnitudes.length - 1 && scaled.round(CURRENCY_DECIMAL_PLACES).abs().gte(1000)) {
    scaled = scaled.div(1000);
    step += 1;
  }
  const mantissa = step === 0 ? precision : CURRENCY_DECIMAL_PLACES;
  return { scaled, mantissa, suffix: magnitudes[step] };
}
