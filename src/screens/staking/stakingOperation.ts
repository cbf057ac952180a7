import Big from 'big.js';
import { EStakingTypes } from '@/types/enums';
import type { SelectValidatorsRouteParams } from '@/types/routes';

export const MAX_SELECTED_VALIDATORS = 4;

export type StakingOperation = SelectValidatorsRouteParams;

/**
 * Returns the operation that changes the stake to the new total. The chain needs the difference.
 */
export function operationFor(total: string, staked: Big): StakingOperation {
  const difference = new Big(total).minus(staked);
  if (difference.eq(0)) return { type: EStakingTypes.SelectValidators };
  const type = difference.gt(0) ? EStakingTypes.Stake : EStakingTypes.Unstake;
  return { type, quantity: difference.abs().toFixed() };
}

/**
 * Returns what is left of the operation if the stake has grown since the user entered the total,
 * because an earlier attempt was executed late.
 */
export function remainingOperation(operation: StakingOperation, growth: Big): StakingOperation {
  if (operation.type !== EStakingTypes.Stake || growth.lte(0)) return operation;
  const remaining = new Big(operation.quantity ?? 0).minus(growth);
  return remaining.gt(0)
    ? { type: EStakingTypes.Stake, quantity: remaining.toFixed() }
    : { type: EStakingTypes.SelectValidators };
}

/**
 * Tells whether the user has chosen enough producers. Only a vote for four of them earns rewards. A
 * user who already earns rewards may stake more and leave the vote unchanged.
 */
export function canConfirm({ type }: StakingOperation, chosenCount: number, isQualified: boolean) {
  if (chosenCount === MAX_SELECTED_VALIDATORS) return true;
  return type !== EStakingTypes.SelectValidators && isQualified && chosenCount === 0;
}
