import type { AccountAsset } from '@/types/assets';
import { ETokenType } from '@/types/enums';
import type { RootState } from '../state';
import { updateAssetWithMarketInfo } from './activeAssetToken';
import { createSelector } from './createSelector';
import { marketsTokensSelector } from './marketTokens';
import { currentCurrencySelector } from './settings';

// The coin in which the fees of an EVM network are paid

const isNativeToken = ({ tokenType }: AccountAsset): boolean => tokenType === ETokenType.Native;

/** Tells whether the asset is a token of an EVM network. Its fees are paid in the network's coin. */
export const isErc20 = ({ tokenType }: AccountAsset): boolean => tokenType === ETokenType.ERC20;

export const nativeAssetSelector = ({ tokens }: RootState) => tokens.assets.find(isNativeToken);

export const nativeAssetWithMarketInfoSelector = createSelector(
  [currentCurrencySelector, nativeAssetSelector, marketsTokensSelector],
  (currency, asset, market) => asset && updateAssetWithMarketInfo(asset, market, currency),
);
