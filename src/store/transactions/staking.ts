import type Big from 'big.js';
import { displayNumberAsAsset } from '@/lib/numbers/display';
import { wait } from '@/lib/wait';
import { AMOUNT_PRECISION } from '@/services/networks/constants/amounts';
import { translate } from '@/translations/translate';
import { NVX_SYMBOL } from '@/types/chains';
import {
  delegatorSelector,
  stakeAmountSelector,
  unstakeRequestTimeSelector,
} from '../selectors/staking';
import { getStakeQuantity, getStakingInfo, getUnstakeInfo } from '../staking/operations';
import type { StoreOperation } from '../state';
import { loadMarketsAndAssets } from '../tokens/operations';
import { currentSigner, norvixTransactions } from './norvixSigner';

// Amounts are decimal strings in NVX. An operation resolves only if a node has accepted the transaction,
// so the user can be told before `reloadAfterTransaction` has finished.

/** After this time the services for balances and stakes know the transaction. */
const INDEXING_DELAY_MS = 1000;

export function displayStake(amount: Big | string | undefined): string {
  const trimMantissa = true;
  return displayNumberAsAsset(amount, NVX_SYMBOL, AMOUNT_PRECISION, trimMantissa);
}

/** Returns the message that tells the user that the stake is no longer the one on the screen. */
export const describeChangedStake = (staked: Big): string =>
  translate('errors.stakeChanged', { amount: displayStake(staked) });

/**
 * Rejects if another device has changed the stake since the screen has shown it. The user enters a new
 * total, but signs the difference to the shown stake, which would then be wrong.
 */
const requireUnchangedStake =
  (shownStake: string): StoreOperation<Promise<void>> =>
  async (dispatch, getState) => {
    const isUpdate = true;
    const isRead = await dispatch(getStakeQuantity(isUpdate));
    if (!isRead) throw new Error(translate('errors.rpcError'));
    const staked = stakeAmountSelector(getState());
    if (staked.eq(shownStake)) return;
    await dispatch(getUnstakeInfo(isUpdate));
    throw new Error(describeChangedStake(staked));
  };

/** Stakes `quantity`. If validators are given, the account also votes for them. */
export const stake =
  (quantity: string, shownStake: string, validators?: string[]): StoreOperation<Promise<void>> =>
  async (dispatch, getState, { repositories }) => {
    const check = () => dispatch(requireUnchangedStake(shownStake));
    const auth = currentSigner(getState);
    await norvixTransactions(repositories).stake(auth, quantity, validators, check);
  };

export const unstake =
  (quantity: string, shownStake: string, validators?: string[]): StoreOperation<Promise<void>> =>
  async (dispatch, getState, { repositories }) => {
    const check = () => dispatch(requireUnchangedStake(shownStake));
    const auth = currentSigner(getState);
    await norvixTransactions(repositories).unstake(auth, quantity, validators, check);
  };

export const selectValidators =
  (validators: string[], shownStake: string): StoreOperation<Promise<void>> =>
  async (dispatch, getState, { repositories }) => {
    const check = () => dispatch(requireUnchangedStake(shownStake));
    const auth = currentSigner(getState);
    await norvixTransactions(repositories).selectValidators(auth, validators, check);
  };

/** Loads the balances and the stake again. Resolves when the stake was read, and never rejects. */
export const reloadAfterTransaction = (): StoreOperation<Promise<void>> => async (dispatch) => {
  await wait(INDEXING_DELAY_MS);
  const isUpdate = true;
  dispatch(loadMarketsAndAssets(isUpdate));
  await dispatch(getStakingInfo());
};

/** Collects tokens that were unstaked a day ago. */
export const refundUnstaking =
  (): StoreOperation<Promise<void>> =>
  async (_dispatch, getState, { repositories }) => {
    const requestTime = unstakeRequestTimeSelector(getState());
    await norvixTransactions(repositories).refundUnstaking(currentSigner(getState), requestTime);
  };

/** Claims all staking rewards. With `restake`, `amount` of them is staked in the same transaction. */
export const claimRewards =
  (amount: string, restake: boolean): StoreOperation<Promise<void>> =>
  async (_dispatch, getState, { repositories }) => {
    const transactions = norvixTransactions(repositories);
    const auth = currentSigner(getState);
    const lastClaim = String(delegatorSelector(getState())?.lastclaim);
    await (restake
      ? transactions.claimAndRestake(auth, amount, lastClaim)
      : transactions.claim(auth, lastClaim));
  };
