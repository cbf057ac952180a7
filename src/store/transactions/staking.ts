import { wait } from '@/lib/wait';
import { EBlockchains } from '@/types/chains';
import { getStakingInfo } from '../staking/operations';
import type { StoreOperation } from '../state';
import { loadMarketsAndAssets } from '../tokens/operations';
import { currentSigner, norvixTransactions } from './norvixSigner';

// Amounts are decimal texts in NVX. What a chain refuses reaches the caller.

/** The services that tell balances and stakes are a little behind the chain. */
const UNTIL_KNOWN = 1000;

/** With validators, the account votes for them at the same time. */
export const stake =
  (quantity: string, validators?: string[]): StoreOperation<Promise<void>> =>
  async (_dispatch, getState, { repositories }) => {
    await norvixTransactions(repositories).stake(currentSigner(getState), quantity, validators);
  };

export const unstake =
  (quantity: string, validators?: string[]): StoreOperation<Promise<void>> =>
  async (_dispatch, getState, { repositories }) => {
    await norvixTransactions(repositories).unstake(currentSigner(getState), quantity, validators);
  };

export const selectValidators =
  (validators: string[]): StoreOperation<Promise<void>> =>
  async (_dispatch, getState, { repositories }) => {
    await norvixTransactions(repositories).selectValidators(currentSigner(getState), validators);
  };

/** After a transaction: reads anew what it may have changed. It never fails. */
export const reloadAfterStaking = (): StoreOperation<Promise<void>> => async (dispatch) => {
  await wait(UNTIL_KNOWN);
  await Promise.all([dispatch(loadMarketsAndAssets(true)), dispatch(getStakingInfo())]);
};

/** Takes back what was unstaked a day ago. */
export const refundUnstaking =
  (): StoreOperation<Promise<void>> =>
  async (_dispatch, getState, { repositories }) => {
    await norvixTransactions(repositories).refundUnstaking(currentSigner(getState));
  };

/** Takes the rewards of staking, and with `restake` stakes that amount again. */
export const claimRewardsAndUpdate =
  (amount: string, restake: boolean): StoreOperation<Promise<void>> =>
  async (dispatch, getState, { repositories }) => {
    if (repositories.family === EBlockchains.NORVIX) {
      const { transaction } = repositories;
      const auth = currentSigner(getState);
      await (restake ? transaction.claimAndRestake(auth, amount) : transaction.claim(auth));
    }
    await dispatch(reloadAfterStaking());
  };
