import type Big from 'big.js';
import type { TavroBalanceChange, TavroUtxo } from '@/types/history';

/**
 * One entry of the history as the details sheet shows it. Each kind of row sets only the properties
 * that it has.
 */
export interface TransferInfo {
  /** The formatted date. */
  date?: string;
  transactionId?: string;
  /**
   * The sender of a received transfer, or the recipient of a sent one. On Norvix people choose their `name`
   * and can change it after a payment. Only the `username`, such as "@alice", tells who they are.
   */
  account?: { name?: string; avatar?: string; username?: string };
  memo?: string;

  // Properties of Norvix and EVM transfers
  isTransferFromMe?: boolean;
  /** The value without a plus or minus. It is undefined while prices are not known. */
  currentCurrencyAmount?: string;
  amountTokens?: string;

  // Properties of Tavro transactions
  /** The translated name of the transaction. */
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
  /** The translated title. The reward of a delegation has none. */
  actionTitle?: string;
  stakeAmt?: Big;
  isRewarded: boolean;
  isStarted: boolean;
  startStakingDate?: number;
  endStakingDate?: number;
  potentialReward?: Big;
  /** The price in the user's currency on the day on which the stake ended. */
  tavroPriceAtRewardDate?: number;
  totalRewardInCurrency?: Big;
  /** Whether the wallet has received the reward of a delegation. */
  isDelegatorReward: boolean;
  rewardAmt?: Big;
}

export interface TransferItemProps<Item> {
  item: Item;
  openTransferInfoModal: (info: TransferInfo) => void;
}
