import type { RootState } from '../state';
import { buildAssetFromTokens } from './activeAssetToken';
import { createSelector } from './createSelector';
import { assetsSelector } from './heldAssets';
import { marketsTokensSelector } from './marketTokens';
import { currentCurrencySelector } from './settings';
import { findSameToken, isSameCoins } from './tokenIdentity';

// The asset whose details, send or receive screens are open.

/** Returns only the symbol, the contract and the chain of the active asset. */
export const activeAssetTokenBaseSelector = ({ activeAsset }: RootState) => activeAsset;
export const activeAssetChainSelector = ({ activeAsset }: RootState) => activeAsset.chain;

/** Returns the balance of the active asset with its market data. */
export const activeAssetTokenSelector = createSelector(
  [activeAssetTokenBaseSelector, currentCurrencySelector, marketsTokensSelector, assetsSelector],
  buildAssetFromTokens,
);

export const activeAssetMarketToken = (state: RootState) =>
  findSameToken(marketsTokensSelector(state), activeAssetTokenBaseSelector(state));

export const enabledCoinsSelector = ({ enabledCoins }: RootState) => enabledCoins;

/** Returns the bridge's record of the active asset, if the bridge supports it. */
export const activeCoinSelector = createSelector(
  [activeAssetTokenBaseSelector, enabledCoinsSelector],
  (asset, coins) => coins.find((coin) => isSameCoins(coin, asset)),
);

/** Returns the bridge's record of the active asset on an outside chain, such as "Ethereum". */
export const activeCoinWalletByChainSelector = (chain: string) => (state: RootState) =>
  activeCoinSelector(state)?.wallets.find((wallet) => wallet.chain === chain);
