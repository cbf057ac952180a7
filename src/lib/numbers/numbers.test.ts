import { BN } from '@libs/tavro-client/bn';
import { bigToBN, bnToLocaleString, numberToBN } from '@libs/tavro-client/kit/amounts';
import Big from 'big.js';
import { describe, expect, test } from 'vitest';
import { bnToNumber } from './bnToNumber';
import {
  bigToFormattedString,
  getNumberOfDecimalPlaces,
  getSignificantDecimalPlaces,
} from './decimalPlaces';
import { displayNumberAsAsset, displayNumberAsCurrency, toNumbro } from './display';
import { displayInCurrency } from './displayInCurrency';
import { NumberConverter } from './NumberConverter';
import { split } from './split';
import { ZERO_BIG, ZERO_BN } from './values';

describe('an amount in the smallest unit', () => {
  test('is converted to a number of whole tokens', () => {
    expect([bnToNumber(new BN(250), 2), bnToNumber('1234500000000', 9)]).toEqual([2.5, 1234.5]);
  });

  test.each([
    ['125', 2, '1.25'],
    ['123456789012345678901234567890', 18, '123456789012.34567890123456789'],
    ['1', 18, '0.000000000000000001'],
    ['5000', 0, '5000'],
    ['-1500', 3, '-1.5'],
    // Sites write amounts in hexadecimal.
    ['0x2386f26fc10000', 18, '0.01'],
    ['1a', 0, '26'],
    ['no amount', 4, '0'],
  ])('%s with %i decimals is %s', (text, decimals, expected) => {
    const amount = new NumberConverter(text, decimals);
    expect(amount.asString).toBe(expected);
    expect(amount.asBig.toFixed()).toBe(expected);
    expect(amount.asNumber).toBe(Number(expected));
    expect(amount.asBNString).toBe(text);
    expect(new NumberConverter(amount.asBN, decimals).asString).toBe(expected);
  });

  test('is one of the shared zeros if the string is empty or "0"', () => {
    for (const text of ['', '0']) {
      const amount = new NumberConverter(text, 9);
      expect([amount.asBN, amount.asBig]).toEqual([ZERO_BN, ZERO_BIG]);
      expect(amount.asBig).toBe(ZERO_BIG);
    }
  });

  test('is computed from whole tokens without rounding errors', () => {
    expect(bigToBN(new Big('90071992.54740993'), 8).toString()).toBe('9007199254740993');
    expect(bigToBN(new Big('1.999999'), 4).toString()).toBe('19999');
    expect(numberToBN(0.29, 2).toString()).toBe('29');
    expect(bnToLocaleString(new BN('1234567890000000000'), 9)).toBe('1,234,567,890');
    expect(bigToFormattedString('1234.56789', 3)).toBe('1234.567');
  });
});

test.each([
  [1.5, 2, 1],
  [2.4, 2, 1],
  [7.14159, 2, 2],
  [0.000123, 2, 5],
  [12.005, 2, 3],
  [100, 2, 0],
  // Up to a fraction of 0.02, the places are counted from the first decimal that is not zero.
  [0.02, 2, 2],
  [0.021, 2, 2],
  [0.0199, 2, 3],
  // In a negative amount they are always counted from there.
  [-12.0345, 2, 3],
  [0.000000123, 6, 9],
  [1e-19, 2, 0],
  ['12345678901234567890.123456789', 6, 6],
  [0, 2, 0],
  [undefined, 2, 0],
  [Number.NaN, 2, 0],
])('for the amount %s with `places` = %i, %i decimals are shown', (value, places, expected) => {
  expect(getSignificantDecimalPlaces(value, places)).toBe(expected);
});

test('counts the decimals of a number', () => {
  expect([5, 1.25, 1e-7, 1e21, '0.10'].map(getNumberOfDecimalPlaces)).toEqual([0, 2, 7, 0, 1]);
  expect(() => getNumberOfDecimalPlaces('many')).toThrow();
});

test.each([
  [1234567.5, 4, '1,234,567.5 NVX'],
  [12, 4, '12 NVX'],
  // The result is never larger than the amount.
  [1.99999, 4, '1.9999 NVX'],
  // The error of a floating-point sum is corrected first.
  [0.1 + 0.7, 4, '0.8 NVX'],
  [123456789.12345678, 8, '123,456,789.12345678 NVX'],
  ['90071992547409931234.5678', 4, '90,071,992,547,409,931,234.5678 NVX'],
  [-0.00001, 4, '0 NVX'],
  [Number.NaN, 4, '0 NVX'],
  [undefined, 4, '0 NVX'],
])('the token amount %s with %i decimals is shown as %s', (number, precision, expected) => {
  expect(displayNumberAsAsset(number, 'NVX', precision, true)).toBe(expected);
});

test.each([
  [{ number: 1234.5, precision: 2, currency: 'USD' }, '$1,234.50'],
  [{ number: 1.005, precision: 2, currency: 'EUR' }, '€1.01'],
  [{ number: 1234.5, precision: 0, currency: 'JPY' }, '¥1,235'],
  [{ number: 0.00012, precision: 5, currency: 'GBP' }, '£0.00012'],
  [{ number: -3.5, precision: 2, currency: 'CAD' }, '-CA$3.50'],
  [{ number: -0.001, precision: 2, currency: 'USD' }, '$0.00'],
  [{ number: 12.5, precision: 2, currency: 'SAR' }, '12.50 SR'],
  [{ number: 12.5, precision: 2, currency: 'CHF' }, '12.50 CHF'],
  [{ number: Number.NaN, precision: 2, currency: 'USD' }, '$0.00'],
  [{ number: Number.POSITIVE_INFINITY, precision: 0, currency: 'USD' }, '$0.00'],
])('the money value %j is shown as %s', (options, expected) => {
  expect(displayNumberAsCurrency(options)).toBe(expected);
});

// Lists show as many decimals as are needed.
test.each([
  [1234.5, 'USD', '$1,234.50'],
  [2500, 'USD', '$2,500.00'],
  [0, 'USD', '$0.00'],
  // Both digits of the cents are shown, but half a cent is not shown beside dollars.
  [12.005, 'USD', '$12.01'],
  [1234.000123, 'USD', '$1,234.00'],
  [-12.5, 'CHF', '-12.50 CHF'],
  // Small values keep their first digits.
  [0.000123, 'USD', '$0.00012'],
  [0.0152, 'EUR', '€0.015'],
  [0.05, 'USD', '$0.05'],
  // Yen have no decimals, but a low price may need them.
  [1234.5, 'JPY', '¥1,235'],
  [1.5, 'JPY', '¥1.5'],
  // Bitcoin and ether are worth so much that two decimals would not be enough.
  [0.0375, 'BTC', '₿0.0375'],
  [12.345678, 'BTC', '₿12.35'],
  [0.00300049, 'BTC', '₿0.003'],
  [0.000000123456, 'BTC', '₿0.00000012'],
  [0.000285749, 'ETH', 'Ξ0.0002857'],
  [0, 'ETH', 'Ξ0.00'],
])('in lists %s in %s is shown as %s', (value, currency, expected) => {
  expect(displayInCurrency(value, currency)).toBe(expected);
});

test.each([
  [999.5, 1, '$999.50'],
  [1234, 0, '$1.23K'],
  [995_000, 0, '$995K'],
  [999_999, 0, '$1M'],
  [123_456_789.1, 1, '$123.46M'],
  [-2_500_000_000, 0, '-$2.5B'],
  [1.5e15, 0, '$1,500T'],
])('with `average`, %d with %i decimals is shown as %s', (number, precision, expected) => {
  const format = { currency: 'USD', trimMantissa: true, average: true };
  expect(displayNumberAsCurrency({ number, precision, ...format })).toBe(expected);
});

test('formats numbers without a symbol, and splits an asset string', () => {
  expect(toNumbro(1234567).format({ thousandSeparated: true, trimMantissa: true })).toBe(
    '1,234,567',
  );
  expect(toNumbro(99.955).format({ mantissa: 2, trimMantissa: true })).toBe('99.96');
  expect(toNumbro('98.50').format({ mantissa: 2, trimMantissa: true })).toBe('98.5');
  expect(split('1.5000 NVX')).toEqual({ amount: '1.5000', symbol: 'NVX' });
});
