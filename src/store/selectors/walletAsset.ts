import type { AccountAsset } from '@/types/assets';

/** A row of the wallet's list of assets. `amount` does not include the stake. */
export interface WalletAsset extends Omit<AccountAsset, 'tokenType'> {
  name?: string;
  iconurl?: string;
  /** The rank in the token list, or `Number.MAX_SAFE_INTEGER` if the token has none. */
  rank: number;
  /** The price in the current currency, or 0 if it is not known. */
  price: number;
  /** The change within 24 hours. */
  priceChangePercent: number;
  /** The value of `amount`, as an integer string with the token's decimals, rounded down. */
  currentCurrencyAmount: string;
  /**
   * The stake, including the amount that is being unstaked, as an integer string with the decimals of
   * the network's coin.
   */
  totalStakingAmount: string;
}
