import type { RepositoriesTavro } from '@/types/repositories';

/** Returns the name and the decimals of a Tavro asset if they are cached, without a request. */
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
