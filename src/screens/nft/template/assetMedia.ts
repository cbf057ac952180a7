import type { NftAssetRecord } from '@/types/nft';

const asString = (value: unknown) => (typeof value === 'string' ? value : undefined);

/** Returns the media hashes among an asset's attributes, which may have values of any type. */
export const assetMedia = ({ data }: Partial<NftAssetRecord>) => ({
  image: asString(data?.image),
  video: asString(data?.video),
});
