import type Big from 'big.js';
import { useEffect, useState } from 'react';
import { displayNumberAsAsset } from '@/lib/numbers/display';
import { AMOUNT_PRECISION } from '@/services/networks/constants/amounts';
import { useRepositories } from '@/store/hooks';
import { cachedDescription } from '@/store/transfers/cachedDescription';
import { EBlockchains } from '@/types/chains';
import { useGenuineAsset } from './useGenuineAsset';

/**
 * Formats an amount, given in whole units, with the symbol of its asset. The string is empty until
 * the node has described the asset.
 */
export function useTavroSymbolAmount(amount: Big, assetId: string): string {
  const repositories = useRepositories();
  const tokens = repositories.family === EBlockchains.TAVRO ? repositories.tokens : undefined;
  const description = cachedDescription(tokens, assetId);
  const { symbol } = useGenuineAsset(assetId, description?.symbol);
  const isKnown = description !== undefined;
  const [, setDescribed] = useState('');
  useEffect(() => {
    if (isKnown || !assetId) return;
    // The response fills the cache that the next render reads.
    tokens?.getAssetDescription(assetId).then(
      () => setDescribed(assetId),
      () => {},
    );
  }, [tokens, assetId, isKnown]);
  if (!description) return '';
  const { denomination = AMOUNT_PRECISION } = description;
  return displayNumberAsAsset(amount, symbol, denomination, true);
}
