import {
  createOwnershipCheck,
  filterDuplicateGlacierTxs,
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

/** Explorers return fewer rows. All are rendered at once, so their number must have a limit. */
const MAX_ROWS = 200;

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
    const isCurrent = createSameAccountCheck(getState);
    const isLoaded = await runLoad({
      isCurrent,
      setStatus: (status) => dispatch(setStatus({ ...asset, status })),
      read: () => readTransfers(repositories, asset, auth.actor),
      store: ({ transfers, isOutdated = false }) => {
        const id = generateStoreTokenID(symbol, contract, chain);
        const known = getState().assetsTransfers[id]?.list;
        // A history never becomes empty again, but an explorer that is down may return an empty one.
        const isPlausible = isOutdated
          ? newestTime(transfers) > newestTime(known)
          : transfers.length > 0 || !known;
        if (isPlausible) {
          const rows = transfers.slice(0, MAX_ROWS);
          dispatch(setAssetsTransfersActionCreator({ ...asset, transfers: rows }));
        }
        // As after any failed load, the page shows that its rows are outdated.
        if (isOutdated) throw new Error('The newest transfers are missing');
      },
      failure: 'Error fetching transfers',
    });
    if (isLoaded && repositories.family === EBlockchains.NORVIX) {
      await dispatch(loadProfiles(asset, isCurrent, auth.actor));
    }
  };

/**
 * Loads the names and images of the other accounts in a Norvix history. The history is shown without waiting for
 * them, because a user who does not see a new payment yet may pay again.
 */
const loadProfiles =
  (asset: AssetId, isCurrent: () => boolean, actor = ''): StoreOperation<Promise<void>> =>
  async (dispatch, getState) => {
    const id = generateStoreTokenID(asset.symbol, asset.contract, asset.chain);
    const getRows = () => (getState().assetsTransfers[id]?.list ?? []) as TransferRecord[];
    const others = new Set(getRows().map((row) => otherAccount(row, actor)));
    await Promise.all([...others].map((name) => accountInfoService.getAccountInfo(name)));
    if (!isCurrent()) return;
    // The history may have been updated meanwhile, so its present rows get the profiles.
    const transfers = getRows().map((row) => ({
      ...row,
      ...accountInfoService.getCachedInfo(otherAccount(row, actor)),
    }));
    dispatch(setAssetsTransfersActionCreator({ ...asset, transfers }));
  };

/** Returns the sender of a received transfer, or the recipient of a sent one. */
const otherAccount = (
  { from = '', to = '' }: Pick<TransferRecord, 'from' | 'to'>,
  actor: string,
): string => (from === actor ? to : from);

interface History {
  transfers: TransferRecord[] | TavroTransfer[];
  isOutdated?: boolean;
}

/** Returns the time of the first row, which is the newest. */
const newestTime = ([newest]: History['transfers'] = []): number => newest?.timestamp ?? 0;

async function readTransfers(
  repositories: RepositorySet,
  asset: AssetId,
  actor = '',
): Promise<History> {
  switch (repositories.family) {
    case EBlockchains.NORVIX:
      return readNorvixTransfers(repositories, asset, actor);
    case EBlockchains.TAVRO:
      return { transfers: await readTavroTransfers(repositories, asset) };
    case EBlockchains.EVM:
      return {
        transfers: await repositories.account.getTransactions(asset.symbol, asset.contract),
      };
  }
}

/** Reads the transfers, each with the profile of the other account if it is cached. */
async function readNorvixTransfers(
  { account }: RepositoriesNorvix,
  { symbol, contract = '' }: AssetId,
  actor: string,
): Promise<History> {
  const { Transfer } = EActionTypesFromHyperion;
  const history = await account.getActionsFromHyperion(actor, symbol, contract, Transfer);
  if (responseIsError(history)) throw new Error(history.error);
  const transfers = history.actions.map((action) => {
    const other = otherAccount(action.action_trace.act.data, actor);
    return processNorvixTransactions(action, accountInfoService.getCachedInfo(other));
  });
  return { transfers, isOutdated: history.isOutdated };
}

const MOVES: readonly string[] = [PChainTransactionType.EXPORT_TX, PChainTransactionType.IMPORT_TX];

/** How many of the newest transactions are listed, and how many older ones that the wallet has made itself. */
const LISTED_TRANSACTIONS = 20;
/**
 * Anybody can fill the newest page with tiny payments, so the wallet's own transactions are looked for among this
 * many.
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
  const isOwned = createOwnershipCheck(own);
  const isAnyOwned = (utxos: TavroUtxo[] = []) => utxos.some(isOwned);
  const isOwnedOnC = ({ toAddress }: { toAddress: string }) => toAddress.toLowerCase() === ownOnC;
  const changesBalance = ({ consumedUtxos, emittedUtxos, evmOutputs }: TavroHistoryTx) =>
    evmOutputs?.some(isOwnedOnC) || isAnyOwned(consumedUtxos) || isAnyOwned(emittedUtxos);
  // A stranger's transaction can give the wallet a tiny part of what it moves or stakes.
  const toOwnPart = (tx: TavroHistoryTx): TavroHistoryTx => {
    const emittedUtxos = tx.emittedUtxos?.filter(isOwned);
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
    // The page also reads the running delegations from this list, and they can last a year.
    .filter(({ txType }, i) => i < LISTED_TRANSACTIONS || isStakingType(txType));
  return [...newest, ...olderOwn].map((listed) => {
    const tx = isMadeByWallet(listed) ? listed : toOwnPart(listed);
    if (MOVES.includes(tx.txType)) return processExportImportTransaction(tx, describe);
    if (isStakingType(tx.txType)) return processStakingTransaction(tx, ownOnP);
    return processDefaultTransaction(tx, own);
  });
}
