import type { BN } from '@libs/tavro-client/bn';
import type { TavroUtxo } from '@libs/tavro-client/kit/history';

export type { TavroHistoryTx, TavroUtxo } from '@libs/tavro-client/kit/history';

/** A transfer as the Norvix history indexer reports it. */
export interface NorvixAction {
  action_trace: {
    /** `amount` is an exact decimal string in whole tokens. */
    act: { data: { from: string; to: string; amount: string; symbol: string; memo?: unknown } };
    '@timestamp': string;
    trx_id: string;
  };
}

export interface NorvixHistory {
  /** The newest ones, and then older ones that the account has sent. */
  actions: NorvixAction[];
  /** Whether the newest actions are missing, because no indexer is up to date. */
  isOutdated: boolean;
}

/** A row of a Norvix or EVM history. Members that the source does not know are absent. */
export interface TransferRecord {
  from?: string;
  to?: string;
  /** The amount as an integer string with `precision` decimals. */
  amount?: string;
  precision?: number;
  memo?: string;
  /** The name and the image of the other account on Norvix, or of the token on EVM networks. */
  name?: string;
  avatar?: string;
  /** The time in milliseconds since the epoch. */
  timestamp?: number;
  symbol?: string;
  transactionId?: string;
}

interface TavroTransferBase {
  type: string;
  memo?: string;
  /** The Unix time in seconds. */
  timestamp?: number;
  transactionId: string;
}

export interface TavroBalanceChange {
  id: string;
  amount: BN;
  decimals: number;
  symbol: string;
}

/** Amounts have 9 decimals, and times are Unix times in seconds. */
export interface TavroStakingData {
  nodeId?: string;
  /** Like `receivedDelegatorReward`, but looks only at the first reward. */
  isDelegatorReward: boolean;
  isRewarded: boolean;
  validatorRewardAmount: string;
  delegatorRewardAmount: string;
  /** True if the wallet has received a reward for a delegation. */
  receivedDelegatorReward: boolean;
  /** True if the wallet has received a reward for its own validator. */
  receivedValidatorReward: boolean;
  potentialReward: string;
  stakeAmt: string;
  validatorStart?: number;
  validatorEnd?: number;
  /** The same time as `validatorStart`. */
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

/** A row of a Tavro history: an export or import, a staking transaction, or any other transaction. */
export type TavroTransfer =
  | (TavroTransferBase & { balances: Record<string, TavroBalanceChange> })
  | (TavroTransferBase & { blockchainSpecificData: TavroStakingData | TavroUtxoData });
