import {
  filterDuplicateGlacierTxs,
  isOwnedUTXO,
  sortGlacierTxs,
  type TavroHistoryTx,
  type TavroUtxo,
} from '@libs/tavro-client/kit/history';
import { PChainTransactionType } from '@libs/tavro-client/kit/transactionTypes';
import { responseIsError } from '@/repositories/webServices/serviceError';
import { accountInfoService } from '@/services/accounts/accountInfoService';
import { currentAuthSelector } from '@/services/accounts/accountSelectors';
import { generateStoreTokenID } from '@/services/networks/constants/storeTokenId';
import { EBlockchains } from '@/types/chains';
import type { TavroTransfer, TransferRecord } from '@/types/history';
import type { RepositoriesNorvix, RepositoriesTavro, RepositorySet } from '@/types/repositories';
import type { AssetId } from '../activeAsset/state';
import { createSameAccountCheck } from '../createSameAccountCheck';
import { runLoad } from '../runLoad';
import type { StoreOperation } from '../state';
import {
  setAssetsTransfersActionCreator,
  setTransfersInitLoadStatusActionCreator,
  setTransfersUpdateStatusActionCreator,
} from './actions';
import { cachedDescription } from './cachedDescription';
import {
  processDefaultTransaction,
  processExportImportTransaction,
  processNorvixTransactions,
  processStakingTransaction,
} from './normalisers';
import { isStakingType } from './stakingTypes';

const EActionTypesFromHyperion = { Transfer: 'transfer' } as const;

/** Loads the newest transfers of an asset. */
export const getTransfersInfo =
  (
    symbol: string,
    contract?: string,
    chain?: string,
    isUpdate = false,
  ): StoreOperation<Promise<void>> =>
  async (dispatch, getState, { repositories }) => {
    const auth = currentAuthSelector(getState());
    if (!auth) return;
    const asset = { symbol, contract, chain };
    const setStatus = isUpdate
      ? setTransfersUpdateStatusActionCreator
      : setTransfersInitLoadStatusActionCreator;
    await runLoad({
      isCurrent: createSameAccountCheck(getState),
      setStatus: (status) => dispatch(setStatus({ ...asset, status })),
      read: () => readTransfers(repositories, asset, auth.actor),
      store: (transfers) => {
        // A history never becomes empty again, but an explorer that is down may return an empty one.
        const known = getState().assetsTransfers[generateStoreTokenID(symbol, contract, chain)];
        const isPlausible = transfers.length > 0 || !known?.list;
        if (isPlausible) dispatch(setAssetsTransfersActionCreator({ ...asset, transfers }));
      },
      failure: 'Error fetching transfers',
    });
  };

async function readTransfers(
  repositories: RepositorySet,
  asset: AssetId,
  actor = '',
): Promise<TransferRecord[] | TavroTransfer[]> {
  switch (repositories.family) {
    case EBlockchains.NORVIX:
      return readNorvixTransfers(repositories, asset, actor);
    case EBlockchains.TAVRO:
      return readTavroTransfers(repositories, asset);
    case EBlockchains.EVM:
      return repositories.account.getTransactions(asset.symbol, asset.contract);
  }
}

/** Reads the transfers, each with the profile of the other account. */
async function readNorvixTransfers(
  { account }: RepositoriesNorvix,
  { symbol, contract = '' }: AssetId,
  actor: string,
): Promise<TransferRecord[]> {
  const { Transfer } = EActionTypesFromHyperion;
  const actions = await account.getActionsFromHyperion(actor, symbol, contract, Transfer);
  if (responseIsError(actions)) throw new Error(actions.error);
  const rows = actions.map((action) => {
    const { from, to } = action.action_trace.act.data;
    return { action, other: from === actor ? to : from };
  });
  const others = [...new Set(rows.map(({ other }) => other))];
  const profiles = await Promise.all(others.map((name) => accountInfoService.getAccountInfo(name)));
  return rows.map(({ action, other }) =>
    processNorvixTransactions(action, profiles[others.indexOf(other)]),
  );
}

const MOVES: readonly string[] = [PChainTransactionType.EXPORT_TX, PChainTransactionType.IMPORT_TX];

/** How many of the newest transactions are listed, and how many older ones that the wallet has made itself. */
const LISTED_TRANSACTIONS = 20;
/**
 * Anybody can fill the newest page with tiny payments: a payee, for example, to hide a payment and be paid again.
 * The wallet's own transactions are therefore looked for among this many.
 */
const SEARCHED_TRANSACTIONS = 200;

async function readTavroTransfers(
  { account, address, tokens }: RepositoriesTavro,
  { chain = '' }: AssetId,
): Promise<TavroTransfer[]> {
  const transactions = await account.getTransactions(chain, SEARCHED_TRANSACTIONS);
  const ownOnP = address.getAllAddressesPSync();
  const own = account.getHistoryAddresses();
  const describe = (assetId: string) => cachedDescription(tokens, assetId);
  const ownOnC = address.getAddressC().toLowerCase();
  const isAnyOwned = (utxos: TavroUtxo[] = []) => utxos.some((utxo) => isOwnedUTXO(utxo, own));
  const isOwnedOnC = ({ toAddress }: { toAddress: string }) => toAddress.toLowerCase() === ownOnC;
  const changesBalance = ({ consumedUtxos, emittedUtxos, evmOutputs }: TavroHistoryTx) =>
    evmOutputs?.some(isOwnedOnC) || isAnyOwned(consumedUtxos) || isAnyOwned(emittedUtxos);
  // A stranger's transaction can give the wallet a tiny part of what it moves or stakes.
  const toOwnPart = (tx: TavroHistoryTx): TavroHistoryTx => {
    const emittedUtxos = tx.emittedUtxos?.filter((utxo) => isOwnedUTXO(utxo, own));
    return {
      ...tx,
      emittedUtxos,
      evmOutputs: tx.evmOutputs?.filter(isOwnedOnC),
      estimatedReward: emittedUtxos?.find(({ rewardType }) => rewardType)?.amount,
    };
  };
  const isMadeByWallet = ({ consumedUtxos }: TavroHistoryTx) => isAnyOwned(consumedUtxos);
  const sorted = sortGlacierTxs(filterDuplicateGlacierTxs(transactions)).filter(changesBalance);
  const newest = sorted.slice(0, LISTED_TRANSACTIONS);
  const olderOwn = sorted
    .slice(LISTED_TRANSACTIONS)
    .filter(isMadeByWallet)
    .slice(0, LISTED_TRANSACTIONS);
  return [...newest, ...olderOwn].map((listed) => {
    const tx = isMadeByWallet(listed) ? listed : toOwnPart(listed);
    if (MOVES.includes(tx.txType)) return processExportImportTransaction(tx, describe);
    if (isStakingType(tx.txType)) return processStakingTransaction(tx, ownOnP);
    return processDefaultTransaction(tx, own);
  });
}
