import type { PChainTxStatus, PChainUTXO } from '@libs/tavro-client/kit/types';
import { ONE_SECOND } from '@/lib/time';
import { currentAuthSelector } from '@/services/accounts/accountSelectors';
import { EBlockchains } from '@/types/chains';
import type { RepositoriesTavro } from '@/types/repositories';
import { getStakingInfo } from '../staking/operations';
import type { StoreOperation } from '../state';
import { loadMarketsAndAssets } from '../tokens/operations';
import { tavroTransactions } from './tavroPayments';

export type Delegation = Parameters<RepositoriesTavro['transaction']['delegate']>[0];

/** Delegates to a validator. Resolves to the id of the transaction when the P-Chain has committed it. */
export const delegate =
  (delegation: Delegation): StoreOperation<Promise<string>> =>
  async (_dispatch, _getState, { repositories }) =>
    tavroTransactions(repositories).delegate(delegation);

export const getPChainTxStatus =
  (txID: string): StoreOperation<Promise<PChainTxStatus>> =>
  async (_dispatch, _getState, { repositories }) =>
    tavroTransactions(repositories).getPChainTxStatus(txID);

/** Loads the balances, the stake and the wallet's P-Chain addresses again. */
export const updateDataAfterTavroStake =
  (): StoreOperation<Promise<void>> => async (dispatch, getState) => {
    if (!currentAuthSelector(getState())) return;
    await Promise.all([dispatch(loadMarketsAndAssets()), dispatch(getStakingInfo())]);
  };

/** Returns the Unix time in seconds from which the output can be spent, or 0 if it is not locked. */
export const lockTimeOf = ({ output }: PChainUTXO): number =>
  Math.max(output.locktime, output.stakeableLocktime ?? 0);

export const isLocked = (utxo: PChainUTXO): boolean => lockTimeOf(utxo) * ONE_SECOND > Date.now();

/** Returns the outputs that can be staked. Those that are locked for longest come first, then the largest. */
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
