import type { BN } from '@libs/tavro-client/bn';
import { bigToBN } from '@libs/tavro-client/kit/amounts';
import { Defaults } from '@libs/tavro-client/networkParameters';
import Big from 'big.js';
import { ZERO_BN } from '@/lib/numbers/values';

// Amounts are in base units and rounded down.

/**
 * Estimates the reward: the stake's share of the coins left to mint, at a yearly rate that rises
 * with the duration. The duration is in seconds. The result is 0 while the supply is not known.
 */
export function calculateStakingReward(
  networkID: number,
  stake: BN,
  duration: number,
  supply: BN = ZERO_BN,
): BN {
  const parameters = Defaults.network[networkID]?.P;
  if (!parameters || supply.isZero()) return ZERO_BN;
  const { minConsumption, maxConsumption, maxStakingDuration, maxSupply } = parameters;
  // `maxStakingDuration` is one year.
  const years = Math.max(0, duration) / maxStakingDuration.toNumber();
  const consumption = minConsumption + (maxConsumption - minConsumption) * years;
  const share = new Big(maxSupply.sub(supply).mul(stake).toString()).div(supply.toString());
  return bigToBN(share.times(consumption * years), 0);
}

/** Returns the percentage of the reward that the validator keeps. The chain itself takes no fee for a delegation. */
export const calculateStakingFee = (reward: BN, percent: number): BN =>
  bigToBN(new Big(reward.toString()).times(percent).div(100), 0);
