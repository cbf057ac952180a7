import { NVX_CONTRACT, NVX_SYMBOL } from '@/types/chains';

/** Whether it is the native token of the Norvix networks: others may carry the same symbol. */
export const isTokenNVX = (token: { symbol?: string; contract?: string }): boolean =>
  token.symbol === NVX_SYMBOL && token.contract === NVX_CONTRACT;
