import { isRequestError, isRequestSuccess } from '@/lib/loadStatus';
import { NumberConverter } from '@/lib/numbers/NumberConverter';
import { appService } from '@/services/appService';
import type { ERequestStatusType } from '@/types/enums';
import type { StakeQuantity, StakingEntry } from '../staking/state';
import type { RootState } from '../state';
import { createSelector } from './createSelector';
import { getTavroComposedValidatorsSelector } from './tavroDelegation';

// The account's staking of the network's own coin: NVX, or TAVRO on the P-Chain.

const NO_ENTRY: StakingEntry = {};
const NO_QUANTITY: Partial<StakeQuantity> = {};

const entrySelector = ({ staking }: RootState): StakingEntry =>
  staking[appService.constants.STORE_TOKEN_ID] ?? NO_ENTRY;

/**
 * Returns the quantity of the stake or of the refund. It is undefined until it has been loaded, and "0" if
 * there is none. The `getStakeQuantity` in staking/operations.ts loads the stake.
 */
export const getStakeQuantity = (
  { quantity }: Partial<StakeQuantity>,
  initLoadStatus?: ERequestStatusType,
): string | undefined => (!quantity && isRequestSuccess(initLoadStatus) ? '0' : quantity);

export const stakeSelector = (state: RootState) => entrySelector(state).stake ?? NO_QUANTITY;
export const stakeDecimalsSelector = (state: RootState) => stakeSelector(state).decimals;
export const stakeQuantityLoadStatusSelector = (state: RootState) =>
  entrySelector(state).stake?.initLoadStatus;
export const stakeQuantityUpdateStatusSelector = (state: RootState) =>
  entrySelector(state).stake?.updateStatus;
export const stakeQuantitySelector = (state: RootState) =>
  getStakeQuantity(stakeSelector(state), stakeQuantityLoadStatusSelector(state));
export const stakeQuantityLoadStatusesSelector = createSelector(
  [stakeQuantityLoadStatusSelector, stakeQuantityUpdateStatusSelector],
  (initStakeQuantityLoadStatus, stakeQuantityUpdateStatus) => ({
    initStakeQuantityLoadStatus,
    stakeQuantityUpdateStatus,
  }),
);

// The refund of unstaked tokens, which exists only on Norvix

const refundSelector = (state: RootState) => entrySelector(state).unstake?.info;

export const unstakeSelector = (state: RootState) => refundSelector(state) ?? NO_QUANTITY;
export const unstakeDecimalsSelector = (state: RootState) => refundSelector(state)?.decimals;
export const unstakeRequestTimeSelector = (state: RootState) => refundSelector(state)?.requestTime;
export const unstakeInfoLoadStatusSelector = (state: RootState) =>
  entrySelector(state).unstake?.initLoadStatus;
export const unstakeInfoUpdateStatusSelector = (state: RootState) =>
  entrySelector(state).unstake?.updateStatus;
export const unstakeQuantitySelector = (state: RootState) =>
  getStakeQuantity(unstakeSelector(state), unstakeInfoLoadStatusSelector(state));
export const unstakeInfoLoadStatusesSelector = createSelector(
  [unstakeInfoLoadStatusSelector, unstakeInfoUpdateStatusSelector],
  (initUnstakeInfoLoadStatus, unstakeInfoUpdateStatus) => ({
    initUnstakeInfoLoadStatus,
    unstakeInfoUpdateStatus,
  }),
);

/** Tells whether the last load of the stake or of the refund has failed. */
export const isStakeOutdatedSelector = (state: RootState): boolean => {
  const { stake, unstake } = entrySelector(state);
  return isRequestError(stake?.lastStatus) || isRequestError(unstake?.lastStatus);
};

/** Returns the stake in whole tokens. */
export const stakeAmountSelector = createSelector(
  [stakeQuantitySelector, stakeDecimalsSelector],
  (staked = '0', decimals = 0) => new NumberConverter(staked, decimals).asBig,
);

/** Returns the stake in whole tokens, including what is being unstaked. */
export const stakeWithUnstakingSelector = createSelector(
  [stakeQuantitySelector, stakeDecimalsSelector, unstakeQuantitySelector, unstakeDecimalsSelector],
  (staked = '0', decimals = 0, unstaking = '0', unstakingDecimals = 0) =>
    new NumberConverter(staked, decimals).asBig.plus(
      new NumberConverter(unstaking, unstakingDecimals).asBig,
    ),
);

/** Returns the yearly rate of return, in percent. */
export const aprSelector = (state: RootState) => entrySelector(state).apr;
export const delegatorSelector = (state: RootState) => entrySelector(state).delegator;
export const isDelegatorReadSelector = (state: RootState) =>
  Boolean(entrySelector(state).isDelegatorRead);

export const tavroMinStakeSelector = (state: RootState) => entrySelector(state).minStake;
export const tavroMinDelegatorStakeSelector = (state: RootState) =>
  tavroMinStakeSelector(state)?.minDelegatorStake;
export const tavroCurrentSupplySelector = (state: RootState) => entrySelector(state).currentSupply;
export const tavroValidatorsSelector = (state: RootState) => {
  const { validators } = entrySelector(state);
  return validators?.length ? validators : undefined;
};
export const tavroValidatorsMetadataSelector = (state: RootState) =>
  entrySelector(state).validatorsMetadata;

export const tavroComposedValidatorsSelector = createSelector(
  [tavroValidatorsSelector, tavroMinDelegatorStakeSelector, tavroValidatorsMetadataSelector],
  getTavroComposedValidatorsSelector,
);
