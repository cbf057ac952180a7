import type { NftAssetRecord } from '@/types/nft';
import type { SendNFTItem } from '@/types/nftRoutes';

export const prepareNFTItem = (asset: NftAssetRecord): SendNFTItem => ({
  collectionName: asset.collection?.collection_name ?? '',
  // The send flow names an asset by its number within the template.
  assetName: asset.template_mint,
  assetId: asset.asset_id,
  img: asset.template?.immutable_data.image,
  video: asset.template?.immutable_data.video,
});
