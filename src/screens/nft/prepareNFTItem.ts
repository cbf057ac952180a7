import type { NftAssetRecord } from '@/types/nft';
import type { SendNFTItem } from '@/types/nftRoutes';
import { mintTitle } from './NftRow';

export const prepareNFTItem = (asset: NftAssetRecord): SendNFTItem => ({
  collectionName: asset.collection?.collection_name ?? '',
  assetName: mintTitle(asset.name, asset.template_mint),
  assetId: asset.asset_id,
  img: asset.template?.immutable_data.image,
  video: asset.template?.immutable_data.video,
});
