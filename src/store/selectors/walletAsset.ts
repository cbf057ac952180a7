import type { AccountAsset } from '@/types/assets';

/** A row of the wallet's list of assets. `amount` is what is held, without what is staked. */
export interface WalletAsset extends Omit<AccountAsset, 'tokenType'> {
  name?: string;
  iconurl?: string;
  /** Of the token list; the largest number when it gives none. */
  rank: number;
  /** In the current currency; 0 when it is not known. */
  price: number;
  /** In 24 hours. */
  priceChangePercent: number;
  /** Value of `amount`: an integer text with the token's decimals. Digits beyond them are cut. */
  currentCurrencyAmount: string;
  /** Staked and unstaking: an integer text with the decimals of the network's own coin. */
  totalStakingAmount: string;
}
