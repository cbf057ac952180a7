import type Big from 'big.js';
import type { TavroBalanceChange, TavroUtxo } from '@/types/history';

/** One entry of a history as its sheet shows it. A row fills the members of its kind. */
export interface TransferInfo {
  /** Formatted. */
  date?: string;
  transactionId?: string;
  /** The other side. */
  account?: { name?: string; avatar?: string };
  memo?: string;

  // Norvix and EVM
  isTransferFromMe?: boolean;
  /** Without a sign; absent while prices are not known. */
  currentCurrencyAmount?: string;
  amountTokens?: string;

  // Tavro
  /** Translated. */
  txName?: string;
  type?: string;
  sentToSelf?: boolean;
  isSender?: boolean;
  /** The outputs that the row shows. */
  utxos?: TavroUtxo[];
  inputUTXOs?: TavroUtxo[];
  balances?: Record<string, TavroBalanceChange>;
  tavroStaking?: TavroStakingInfo;
}

/** Amounts are in whole TAVRO, dates in milliseconds since the epoch. */
export interface TavroStakingInfo {
  /** Absent for the reward of a delegation. */
  actionTitle?: string;
  stakeAmt?: Big;
  isRewarded: boolean;
  isStarted: boolean;
  startStakingDate?: number;
  endStakingDate?: number;
  potentialReward?: Big;
  /** In the user's currency, on the day on which the stake ended. */
  tavroPriceAtRewardDate?: number;
  totalRewardInCurrency?: Big;
  isDelegatorReward: boolean;
  rewardAmt?: Big;
}

export interface TransferItemProps<Item> {
  item: Item;
  openTransferInfoModal: (info: TransferInfo) => void;
}
