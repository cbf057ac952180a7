import { useRepositories } from '@/store/hooks';
import { EBlockchains, TAVRO_SYMBOL } from '@/types/chains';

/**
 * Anybody can create an asset, call it TAVRO and send the wallet millions of it. Only the coin itself
 * has its price and its symbol; an imitation goes by the beginning of its id.
 */
export function useGenuineAsset(assetId: string, symbol = '') {
  const repositories = useRepositories();
  const isTavro =
    repositories.family === EBlockchains.TAVRO && repositories.tokens.isPrimaryAsset(assetId);
  const isImitation = !isTavro && symbol.toUpperCase().includes(TAVRO_SYMBOL);
  return { isTavro, symbol: isImitation ? assetId.slice(0, 4) : symbol };
}
