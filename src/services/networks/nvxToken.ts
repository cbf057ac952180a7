import { NVX_CONTRACT, NVX_SYMBOL } from '@/types/chains';

/** Tells whether a token is the native one of Norvix. Others may have the same symbol. */
export const isTokenNVX = (token: { symbol?: string; contract?: string }): boolean =>
  token.symbol === NVX_SYMBOL && token.contract === NVX_CONTRACT;
