import type { PChainTxStatus, PChainUTXO } from '@libs/tavro-client/kit/types';
import { currentAuthSelector } from '@/services/accounts/accountSelectors';
import { EBlockchains } from '@/types/chains';
import type { RepositoriesTavro } from '@/types/repositories';
import { getStakingInfo } from '../staking/operations';
import type { StoreOperation } from '../state';
import { loadMarketsAndAssets } from '../tokens/operations';
import { tavroTransactions } from './tavroPayments';

export type Delegation = Parameters<RepositoriesTavro['transaction']['delegate']>[0];

/** Ends when the P-Chain has committed it. */
export const delegate =
  (delegation: Delegation): StoreOperation<Promise<string>> =>
  async (_dispatch, _getState, { repositories }) =>
    tavroTransactions(repositories).delegate(delegation);

export const getPChainTxStatus =
  (txID: string): StoreOperation<Promise<PChainTxStatus>> =>
  async (_dispatch, _getState, { repositories }) =>
    tavroTransactions(repositories).getPChainTxStatus(txID);

/** The wallet's P-Chain addresses are read with the stake. */
export const updateDataAfterTavroStake =
  (): StoreOperation<Promise<void>> => async (dispatch, getState) => {
    if (!currentAuthSelector(getState())) return;
    await Promise.all([dispatch(loadMarketsAndAssets()), dispatch(getStakingInfo())]);
  };

/** Unix seconds until which the output cannot be spent; 0 if it never had a lock. */
export const lockTimeOf = ({ output }: PChainUTXO): number =>
  Math.max(output.locktime, output.stakeableLocktime ?? 0);

/** What can be staked: the latest lock first, then the largest amount. */
export const getSortedUTXOs =
  (): StoreOperation<PChainUTXO[]> =>
  (_dispatch, _getState, { repositories }) =>
    repositories.family === EBlockchains.TAVRO
      ? repositories.account
          .getUTXOs()
          .sort(
            (a, b) =>
              lockTimeOf(b) - lockTimeOf(a) ||
              Number(b.output.amount.value - a.output.amount.value),
          )
      : [];
