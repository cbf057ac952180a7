import type { BN } from '@libs/tavro-client/bn';
import type { TavroUtxo } from '@libs/tavro-client/kit/history';

export type { TavroHistoryTx, TavroUtxo } from '@libs/tavro-client/kit/history';

/** A transfer as the Norvix history indexer reports it. */
export interface NorvixAction {
  action_trace: {
    /** `amount` is a decimal text in whole tokens, with every digit. */
    act: { data: { from: string; to: string; amount: string; symbol: string; memo?: unknown } };
    '@timestamp': string;
    trx_id: string;
  };
}

/** A row of a Norvix or EVM history; what a source cannot fill is absent. */
export interface TransferRecord {
  from?: string;
  to?: string;
  /** Integer text in units of ten to the minus `precision`. */
  amount?: string;
  precision?: number;
  memo?: string;
  name?: string;
  avatar?: string;
  /** Milliseconds since the epoch. */
  timestamp?: number;
  symbol?: string;
  transactionId?: string;
}

interface TavroTransferBase {
  type: string;
  memo?: string;
  timestamp?: number;
  transactionId: string;
}

export interface TavroBalanceChange {
  id: string;
  amount: BN;
  decimals: number;
  symbol: string;
}

export interface TavroStakingData {
  nodeId?: string;
  isDelegatorReward: boolean;
  isRewarded: boolean;
  validatorRewardAmount: string;
  delegatorRewardAmount: string;
  receivedDelegatorReward: boolean;
  receivedValidatorReward: boolean;
  potentialReward: string;
  stakeAmt: string;
  validatorStart?: number;
  validatorEnd?: number;
  txStart?: number;
}

export interface TavroUtxoData {
  inputUTXOs: TavroUtxo[];
  outputUTXOs: TavroUtxo[];
  receivedUTXOs: TavroUtxo[];
  sentUTXOs: TavroUtxo[];
  isSender: boolean;
  sentToSelf: boolean;
}

/** A row of a Tavro history: an export or import, a staking transaction, or any other. */
export type TavroTransfer =
  | (TavroTransferBase & { balances: Record<string, TavroBalanceChange> })
  | (TavroTransferBase & { blockchainSpecificData: TavroStakingData | TavroUtxoData });
