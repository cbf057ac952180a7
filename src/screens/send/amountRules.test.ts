import Big from 'big.js';
import { expect, test } from 'vitest';
import type { AccountAsset } from '@/types/assets';
import { ETokenType } from '@/types/enums';
import { findAmountProblem, maxAmount, toTokenAmount } from './amountRules';

const coin: AccountAsset = { symbol: 'ETH', amount: '1000000000000000001', decimals: 18 };
const token = { symbol: 'USDC', amount: '5000000', decimals: 6, tokenType: ETokenType.ERC20 };

test.each([
  ['0', '0', 'zero', coin],
  ['0.900000000000000001', '0.1', undefined, coin],
  ['0.900000000000000002', '0.1', 'overBalanceWithFee', coin],
  ['1.000000000000000002', '0', 'overBalance', coin],
  ['5', '1', undefined, token],
  ['5.000001', '0', 'overBalance', token],
  ['1', '1.1', 'noCoinForFee', token],
])('an amount of %s with a fee of %s has the problem %s', (amount, fee, problem, asset) => {
  expect(findAmountProblem(new Big(amount), new Big(fee), asset, coin)).toBe(problem);
});

test.each([
  [coin, '0.1', 18, '0.900000000000000001'],
  [coin, '0.1', 9, '0.9'],
  [coin, '2', 18, '0'],
  [token, '0.1', 6, '5'],
])(
  'the MAX amount is exact, also after a conversion to a currency and back (%#)',
  (asset, fee, precision, expected) => {
    const max = maxAmount(asset, new Big(fee), precision);
    const price = 3127.4189301;
    expect(max.toFixed()).toBe(expected);
    expect(toTokenAmount(max.times(price).toFixed(), precision, price).toFixed()).toBe(expected);
  },
);

test('an amount in a currency is rounded down, and is zero without a price', () => {
  expect(toTokenAmount('2', 4, 3).toFixed()).toBe('0.6666');
  expect(toTokenAmount('2', 4, 0).toFixed()).toBe('0');
});
