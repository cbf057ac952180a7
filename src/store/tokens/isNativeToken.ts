import type { AccountAsset } from '@/types/assets';
import { ETokenType } from '@/types/enums';

/** Whether it is the coin in which an EVM network takes its fees. */
export const isNativeToken = ({ tokenType }: AccountAsset): boolean =>
  tokenType === ETokenType.Native;
