import { useRepositories } from '@/store/hooks';
import { EBlockchains, TAVRO_SYMBOL } from '@/types/chains';

/**
 * Tells whether an asset is the real TAVRO, and returns the symbol to show. Anybody can create an asset with the same
 * symbol, which is then replaced by the beginning of the asset's id.
 */
export function useGenuineAsset(assetId: string, symbol = '') {
  const repositories = useRepositories();
  const isTavro =
    repositories.family === EBlockchains.TAVRO && repositories.tokens.isPrimaryAsset(assetId);
  // Letters of other alphabets can look like those of TAVRO, and some characters are invisible.
  const latin = symbol.toUpperCase().replaceAll('0', 'O');
  const canMislead = latin.includes(TAVRO_SYMBOL) || /[^ -~]/.test(symbol);
  return { isTavro, symbol: !isTavro && canMislead ? assetId.slice(0, 4) : symbol };
}
