import type { NftAssetRecord } from '@/types/nft';
import type { SendNFTItem } from '@/types/nftRoutes';

export const prepareNFTItem = (asset: NftAssetRecord): SendNFTItem => ({
  collectionName: asset.collection?.collection_name ?? '',
  assetName: asset.template_mint,
  assetId: asset.asset_id,
  img: asset.template?.immutable_data.image,
  video: asset.template?.immutable_data.video,
});
