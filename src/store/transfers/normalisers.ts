import { BN } from '@libs/tavro-client/bn';
import { numberToBN } from '@libs/tavro-client/kit/amounts';
import {
  createOwnershipCheck,
  getTimestamp,
  isCChainImportTransaction,
  isPChainEmittedUTXO,
  UtxoType,
  withoutChain,
} from '@libs/tavro-client/kit/history';
import type { AssetDescription } from '@libs/tavro-client/kit/types';
import { getNumberOfDecimalPlaces } from '@/lib/numbers/decimalPlaces';
import { ZERO_BN } from '@/lib/numbers/values';
import { ONE_DAY, ONE_SECOND, utcTimestampToDate } from '@/lib/time';
import type { AccountProfile } from '@/types/accounts';
import { ERewardType } from '@/types/enums';
import type {
  NorvixAction,
  TavroBalanceChange,
  TavroHistoryTx,
  TavroStakingData,
  TavroTransfer,
  TavroUtxo,
  TavroUtxoData,
  TransferRecord,
} from '@/types/history';
import { TAVRO_VALIDATOR_TX_TYPES } from './stakingTypes';

// Converts the transactions that the indexers of Norvix and Tavro return into rows of a history.

/** Converts a transfer on the Norvix chain. `profile` is that of the other account. */
export function processNorvixTransactions(
  { action_trace: { act, trx_id, ...trace } }: NorvixAction,
  profile?: Pick<AccountProfile, 'name' | 'avatar'>,
): TransferRecord {
  const { from, to, amount, memo, symbol } = act.data;
  const precision = getNumberOfDecimalPlaces(amount);
  return {
    from,
    to,
    amount: numberToBN(amount, precision).toString(),
    precision,
    ...(typeof memo === 'string' && { memo }),
    ...(profile && { name: profile.name, avatar: profile.avatar }),
    timestamp: utcTimestampToDate(trace['@timestamp']).getTime(),
    symbol,
    transactionId: trx_id,
  };
}

const sharedFields = (tx: TavroHistoryTx) => ({
  type: tx.txType,
  memo: tx.memo,
  timestamp: getTimestamp(tx),
  transactionId: tx.txHash,
});

/** Returns the description of an asset by its id. Outputs of the P-Chain may contain only the id. */
type DescribeAsset = (assetId: string) => AssetDescription | undefined;

/** Converts a move between the chains of the Tavro network. */
export const processExportImportTransaction = (
  tx: TavroHistoryTx,
  describe?: DescribeAsset,
): TavroTransfer => ({
  ...sharedFields(tx),
  balances: getExportBalances(tx, tx.destinationChain, describe),
});

/** Returns the amounts that arrived on the other chain, by asset id. */
export function getExportBalances(
  tx: TavroHistoryTx,
  destinationChain?: string,
  describe?: DescribeAsset,
): Record<string, TavroBalanceChange> {
  const { evmOutputs = [], emittedUtxos = [] } = tx;
  const outputs: TavroUtxo[] = isCChainImportTransaction(tx)
    ? evmOutputs.map(({ asset }) => ({ asset, utxoType: UtxoType.TRANSFER }))
    : emittedUtxos.filter((utxo) => utxo.consumedOnChainId === destinationChain);
  const balances: Record<string, TavroBalanceChange> = {};
  for (const output of outputs) {
    const { asset } = output;
    const { assetId: id = '', amount = 0 } = isPChainEmittedUTXO(output) ? output : (asset ?? {});
    const description = asset ?? describe?.(id);
    const earlier = balances[id];
    balances[id] = {
      id,
      amount: new BN(amount).add(earlier?.amount ?? ZERO_BN),
      decimals: earlier?.decimals ?? Number(description?.denomination ?? 0),
      symbol: earlier?.symbol ?? (description?.symbol || description?.name || id.slice(0, 4)),
    };
  }
  return balances;
}

/** Converts a delegation or a validation. The transaction contains its rewards as soon as they are paid. */
export function processStakingTransaction(
  tx: TavroHistoryTx,
  ownAddresses: readonly string[],
): TavroTransfer {
  const validatorRewards = rewardsOf(tx, ERewardType.validator);
  const delegatorRewards = rewardsOf(tx, ERewardType.delegator);
  // The chain pays a reward right after the end of the stake, or never, if the validator was offline too often.
  const { rewardTx, endTimestamp = Number.POSITIVE_INFINITY } = tx;
  const isLost = !rewardTx && endTimestamp * ONE_SECOND + ONE_DAY < Date.now();
  const blockchainSpecificData: TavroStakingData = {
    nodeId: tx.nodeId,
    isDelegatorReward: getDelegatorReward(tx, ownAddresses),
    isRewarded: Boolean(tx.rewardTx),
    validatorRewardAmount: reduceAmounts(validatorRewards).toString(),
    delegatorRewardAmount: reduceAmounts(delegatorRewards).toString(),
    receivedDelegatorReward: getReceivedDelegatorReward(tx, delegatorRewards, ownAddresses),
    receivedValidatorReward: getReceivedValidatorReward(tx, validatorRewards, ownAddresses),
    potentialReward: (!isLost && tx.estimatedReward) || '0',
    stakeAmt: getStakeAmount(tx),
    validatorStart: tx.startTimestamp,
    validatorEnd: tx.endTimestamp,
    txStart: tx.startTimestamp,
  };
  return { ...sharedFields(tx), blockchainSpecificData };
}

const rewardsOf = ({ emittedUtxos = [] }: TavroHistoryTx, type: ERewardType): TavroUtxo[] =>
  emittedUtxos.filter(({ rewardType }) => rewardType?.toLowerCase() === type);

const isOfValidator = ({ txType }: TavroHistoryTx) => TAVRO_VALIDATOR_TX_TYPES.includes(txType);

const isAnyOwned = (utxos: readonly TavroUtxo[], own: readonly string[]): boolean =>
  utxos.some(({ addresses = [] }) => filterOwnedAddresses(own, addresses).length > 0);

/** Returns the addresses that are among `own`, without the prefix of their chain. */
export function filterOwnedAddresses(own: readonly string[], addresses: readonly string[]) {
  const ownAddresses = new Set(own.map(withoutChain));
  return addresses.map(withoutChain).filter((address) => ownAddresses.has(address));
}

/** Tells whether the first reward of a delegation was paid to one of the addresses `own`. */
export const getDelegatorReward = (tx: TavroHistoryTx, own: readonly string[]): boolean =>
  !isOfValidator(tx) && isAnyOwned(rewardsOf(tx, ERewardType.delegator).slice(0, 1), own);

/** Tells whether any of a delegation's `rewards` was paid to one of the addresses `own`. */
export const getReceivedDelegatorReward = (
  tx: TavroHistoryTx,
  rewards: readonly TavroUtxo[],
  own: readonly string[],
): boolean => !isOfValidator(tx) && isAnyOwned(rewards, own);

/** Tells whether any of a validator's `rewards` was paid to one of the addresses `own`. */
export const getReceivedValidatorReward = (
  tx: TavroHistoryTx,
  rewards: readonly TavroUtxo[],
  own: readonly string[],
): boolean => isOfValidator(tx) && isAnyOwned(rewards, own);

export const getStakeAmount = ({ emittedUtxos = [] }: TavroHistoryTx): string =>
  reduceAmounts(emittedUtxos.filter(({ staked }) => staked)).toString();

/** Sums up the amounts, and skips entries that have none. */
export const reduceAmounts = (entries: readonly { amount?: string | BN }[]): BN =>
  entries.reduce((sum, { amount }) => (amount ? sum.add(new BN(amount)) : sum), ZERO_BN);

/** Converts a transaction that is neither a move nor a stake. */
export function processDefaultTransaction(
  tx: TavroHistoryTx,
  ownAddresses: readonly string[],
): TavroTransfer {
  const { consumedUtxos: inputUTXOs = [], emittedUtxos: outputUTXOs = [] } = tx;
  const isOwned = createOwnershipCheck(ownAddresses);
  const sentUTXOs = outputUTXOs.filter((utxo) => !isOwned(utxo));
  const isSender = inputUTXOs.some(isOwned);
  const blockchainSpecificData: TavroUtxoData = {
    inputUTXOs,
    outputUTXOs,
    receivedUTXOs: outputUTXOs.filter(isOwned),
    sentUTXOs,
    isSender,
    sentToSelf: isSender && sentUTXOs.length === 0,
  };
  return { ...sharedFields(tx), blockchainSpecificData };
}
