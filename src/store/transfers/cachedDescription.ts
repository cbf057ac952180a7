import type { RepositoriesTavro } from '@/types/repositories';

/** What a Tavro asset is called, if the node has described it already. */
export function cachedDescription(
  tokens: RepositoriesTavro['tokens'] | undefined,
  assetId: string,
) {
  try {
    return tokens?.getAssetDescriptionSync(assetId);
  } catch {
    return undefined;
  }
}
