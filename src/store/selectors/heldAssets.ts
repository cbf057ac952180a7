import type { RootState } from '../state';

export const allTokensSelector = ({ tokens }: RootState) => tokens.all;

/** Returns the account's balances. The `assetsSelector` in assets.ts returns the rows on screen. */
export const assetsSelector = ({ tokens }: RootState) => tokens.assets;

export const tokensLoadStatusSelector = ({ tokens }: RootState) => tokens.initLoadStatus;
export const tokensUpdateStatusSelector = ({ tokens }: RootState) => tokens.updateStatus;
