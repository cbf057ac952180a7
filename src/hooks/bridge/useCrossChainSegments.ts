import { useState } from 'react';
import { getOwnChain } from '@/store/account/ownChain';
import { useDispatch, useSelector } from '@/store/hooks';
import { activeCoinSelector } from '@/store/selectors/activeAsset';
import type { BridgeCoinWallet } from '@/types/assets';
import { useCheckTier2KYCVerified } from './useCheckTier2KYCVerified';

/** A chain on which the active asset can be sent or received. */
export interface ChainSegment {
  /** The wallet's address on its own chain. */
  address?: string;
  /** Where the bridge leads, for an outside chain. */
  wallet?: BridgeCoinWallet;
}

/** By chain key: the wallet's own chain, then those that the bridge reaches. */
export type ChainSegmentMap = ReadonlyMap<string, ChainSegment>;

export function useCrossChainSegments() {
  const { key: ownKey, address } = useDispatch()(getOwnChain());
  const coin = useSelector(activeCoinSelector);
  const bridged = coin?.allowBridge ? coin.wallets : [];
  const segments: ChainSegmentMap = new Map<string, ChainSegment>([
    [ownKey, { address }],
    ...bridged.map((wallet) => [wallet.chain, { wallet }] as const),
  ]);

  const [chosenKey, setChosenKey] = useState(ownKey);
  const { dropCheck, ...gate } = useCheckTier2KYCVerified(() => setChosenKey(ownKey));
  const setActiveSegmentKey = (key: string) => {
    dropCheck();
    setChosenKey(key);
  };
  // A later screen may have changed the token to one that the bridge takes elsewhere.
  const activeSegmentKey = segments.has(chosenKey) ? chosenKey : ownKey;
  return { segments, activeSegmentKey, setActiveSegmentKey, ...gate };
}
