import type { RootState } from '../state';
import { isNativeToken } from '../tokens/isNativeToken';

export const allTokensSelector = ({ tokens }: RootState) => tokens.all;

/** What the account holds. The rows of the wallet are another `assetsSelector`, in assets.ts. */
export const assetsSelector = ({ tokens }: RootState) => tokens.assets;

/** The coin in which an EVM network takes its fees. */
export const nativeAssetSelector = ({ tokens }: RootState) => tokens.assets.find(isNativeToken);

export const tokensLoadStatusSelector = ({ tokens }: RootState) => tokens.initLoadStatus;
export const tokensUpdateStatusSelector = ({ tokens }: RootState) => tokens.updateStatus;
