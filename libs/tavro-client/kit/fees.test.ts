import { expect, test } from 'vitest';
import { BN } from '../bn';
import { GasHelper } from './fees';
import type { TavroNetwork } from './network';

test.each([
  ['a quarter more than', 100, 125],
  ['no less than the least for', 10, 25],
  ['no more than the most for', 5000, 1000],
])('a gas price is %s what a node names', async (_, named, price) => {
  const gas = new GasHelper({
    parameters: { C: { minGasPrice: new BN(25), maxGasPrice: new BN(1000) } },
    C: { getBaseFee: async () => new BN(named) },
    evm: { getGasPrice: async () => BigInt(named) },
  } as unknown as TavroNetwork);
  expect(await gas.getAdjustedGasPrice()).toEqual(new BN(price));
  expect(await gas.getBaseFeeRecommended()).toEqual(new BN(price));
});
