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
import { getStakeQuantity, getStakingInfo } from '../staking/operations';
import type { StoreOperation } from '../state';
import { loadMarketsAndAssets } from '../tokens/operations';
import { currentSigner, norvixTransactions } from './norvixSigner';

// Amounts are decimal strings in NVX. An operation rejects if the chain refuses it. Its outcome is
// certain when it ends, so the user can read it before `reloadAfterStaking` has finished.

/** The services for balances and stakes lag a little behind the chain. */
const INDEXING_DELAY_MS = 1000;

/** Returns the message for a user whose stake is no longer the one that the screen has shown. */
export const describeChangedStake = (staked: Big): string =>
  translate('errors.stakeChanged', {
    amount: displayNumberAsAsset(staked, NVX_SYMBOL, AMOUNT_PRECISION, true),
  });

/**
 * Rejects if the stake is not the one that the screen has shown, since another device may have
 * changed it. The user enters a new total, but what is signed is the difference to the shown stake.
 */
const requireStake =
  (shown: string): StoreOperation<Promise<void>> =>
  async (dispatch, getState) => {
    if (!(await dispatch(getStakeQuantity(true)))) throw new Error(translate('errors.rpcError'));
    const staked = stakeAmountSelector(getState());
    if (!staked.eq(shown)) throw new Error(describeChangedStake(staked));
  };

/** Stakes `quantity`. If validators are given, the account also votes for them. */
export const stake =
  (quantity: string, shown: string, validators?: string[]): StoreOperation<Promise<void>> =>
  async (dispatch, getState, { repositories }) => {
    const check = () => dispatch(requireStake(shown));
    const auth = currentSigner(getState);
    await norvixTransactions(repositories).stake(auth, quantity, validators, check);
  };

export const unstake =
  (quantity: string, shown: string, validators?: string[]): StoreOperation<Promise<void>> =>
  async (dispatch, getState, { repositories }) => {
    const check = () => dispatch(requireStake(shown));
    const auth = currentSigner(getState);
    await norvixTransactions(repositories).unstake(auth, quantity, validators, check);
  };

export const selectValidators =
  (validators: string[], shown: string): StoreOperation<Promise<void>> =>
  async (dispatch, getState, { repositories }) => {
    const check = () => dispatch(requireStake(shown));
    const auth = currentSigner(getState);
    await norvixTransactions(repositories).selectValidators(auth, validators, check);
  };

/**
 * Reloads what a transaction may have changed. Resolves when the stake was read, and never rejects.
 */
export const reloadAfterStaking = (): StoreOperation<Promise<void>> => async (dispatch) => {
  await wait(INDEXING_DELAY_MS);
  dispatch(loadMarketsAndAssets(true));
  await dispatch(getStakingInfo());
};

/** Collects tokens that were unstaked a day ago. */
export const refundUnstaking =
  (): StoreOperation<Promise<void>> =>
  async (_dispatch, getState, { repositories }) => {
    const since = unstakeRequestTimeSelector(getState());
    await norvixTransactions(repositories).refundUnstaking(currentSigner(getState), since);
  };

/** Claims the rewards of staking, and with `restake` stakes them. */
export const claimRewards =
  (amount: string, restake: boolean): StoreOperation<Promise<void>> =>
  async (_dispatch, getState, { repositories }) => {
    const transactions = norvixTransactions(repositories);
    const auth = currentSigner(getState);
    const since = String(delegatorSelector(getState())?.lastclaim);
    await (restake
      ? transactions.claimAndRestake(auth, amount, since)
      : transactions.claim(auth, since));
  };
