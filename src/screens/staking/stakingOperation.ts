import Big from 'big.js';
import { EStakingTypes } from '@/types/enums';
import type { SelectValidatorsRouteParams } from '@/types/routes';

export const MAX_SELECTED_VALIDATORS = 4;

export type StakingOperation = SelectValidatorsRouteParams;

/** The user names the new total; the chain is told the difference. */
export function operationFor(total: string, staked: Big): StakingOperation {
  const difference = new Big(total).minus(staked);
  if (difference.eq(0)) return { type: EStakingTypes.SelectValidators };
  const type = difference.gt(0) ? EStakingTypes.Stake : EStakingTypes.Unstake;
  return { type, quantity: difference.abs().toFixed() };
}

/** A stake that has grown since the total was named, by a late earlier attempt, needs that much less. */
export function whatRemains(operation: StakingOperation, growth: Big): StakingOperation {
  if (operation.type !== EStakingTypes.Stake || growth.lte(0)) return operation;
  const { quantity = '0' } = operation;
  return growth.lt(quantity)
    ? operationFor(quantity, growth)
    : { type: EStakingTypes.SelectValidators };
}

/** Rewards take a full vote. Who earns them already may stake more and leave the vote as it is. */
export function canConfirm({ type }: StakingOperation, chosen: number, isQualified: boolean) {
  if (chosen === MAX_SELECTED_VALIDATORS) return true;
  return type !== EStakingTypes.SelectValidators && isQualified && chosen === 0;
}
