/*
 * Checks that both recommended prices get the same margin and limits, on a stub with just the
 * members that they read.
 */
import { expect, test } from 'vitest';
import { BN } from '../bn';
import { GasHelper } from './fees';
import type { TavroNetwork } from './network';

// With its margin 5000 becomes 6250 and is cut to 1000, while 10 stays below 25 and is raised to
// it.
test.each([
  ['a quarter above the price of the node', 100, 125],
  ['not below the minimum of the network', 10, 25],
  ['not above the maximum of the network', 5000, 1000],
])('a recommended gas price is %s', async (_, priceOfNode, price) => {
  const gas = new GasHelper({
    parameters: { C: { minGasPrice: new BN(25), maxGasPrice: new BN(1000) } },
    C: { getBaseFee: async () => new BN(priceOfNode) },
    evm: { getGasPrice: async () => BigInt(priceOfNode) },
  } as unknown as TavroNetwork);
  expect(await gas.getAdjustedGasPrice()).toEqual(new BN(price));
  expect(await gas.getBaseFeeRecommended()).toEqual(new BN(price));
});
