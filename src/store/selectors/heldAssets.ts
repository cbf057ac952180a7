import type { RootState } from '../state';

export const allTokensSelector = ({ tokens }: RootState) => tokens.all;

/** What the account holds. The rows of the wallet are another `assetsSelector`, in assets.ts. */
export const assetsSelector = ({ tokens }: RootState) => tokens.assets;

export const tokensLoadStatusSelector = ({ tokens }: RootState) => tokens.initLoadStatus;
export const tokensUpdateStatusSelector = ({ tokens }: RootState) => tokens.updateStatus;
