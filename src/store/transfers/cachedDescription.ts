import type { RepositoriesTavro } from '@/types/repositories';

/** Returns the name and decimals of a Tavro asset, if a node has already been asked for them. */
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
