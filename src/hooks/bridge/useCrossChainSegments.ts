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
  /** The bridge's record of the coin on this chain. The wallet's own chain has none. */
  wallet?: BridgeCoinWallet;
}

/** The chains by their keys: the wallet's own one first, then those that the bridge reaches. */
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
  const { cancelCheck, ...kycCheck } = useCheckTier2KYCVerified(() => setChosenKey(ownKey));
  const setActiveSegmentKey = (key: string) => {
    cancelCheck();
    setChosenKey(key);
  };
  // The user may have changed the active asset on a later screen, and with it the possible chains.
  const activeSegmentKey = segments.has(chosenKey) ? chosenKey : ownKey;
  return { segments, activeSegmentKey, setActiveSegmentKey, ...kycCheck };
}
