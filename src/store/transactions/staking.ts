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

// Amounts are decimal texts in NVX. What a chain refuses reaches the caller. The result is known when
// an operation ends, so nobody has to wait for `reloadAfterStaking` before telling it.

/** The services that tell balances and stakes are a little behind the chain. */
const UNTIL_KNOWN = 1000;

/**
 * The user names a new total, and the chain is told the difference to the stake that the screen
 * showed. Another device may have changed it since.
 */
const requireStake =
  (shown: string): StoreOperation<Promise<void>> =>
  async (dispatch, getState) => {
    if (!(await dispatch(getStakeQuantity(true)))) throw new Error(translate('errors.rpcError'));
    const staked = stakeAmountSelector(getState());
    if (staked.eq(shown)) return;
    const amount = displayNumberAsAsset(staked, NVX_SYMBOL, AMOUNT_PRECISION, true);
    throw new Error(translate('errors.stakeChanged', { amount }));
  };

/** With validators, the account votes for them at the same time. */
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

/** Reads anew what a transaction may have changed, and ends when the stake is known. It never fails. */
export const reloadAfterStaking = (): StoreOperation<Promise<void>> => async (dispatch) => {
  await wait(UNTIL_KNOWN);
  dispatch(loadMarketsAndAssets(true));
  await dispatch(getStakingInfo());
};

/** Takes back what was unstaked a day ago. */
export const refundUnstaking =
  (): StoreOperation<Promise<void>> =>
  async (_dispatch, getState, { repositories }) => {
    const since = unstakeRequestTimeSelector(getState());
    await norvixTransactions(repositories).refundUnstaking(currentSigner(getState), since);
  };

/** Takes the rewards of staking, and with `restake` stakes that amount again. */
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
