import { pathPart } from '@libs/chain-api/urlBuilder';
import { ATOMIC_ASSETS } from '@/types/chains';
import type {
  NftAccountSummary,
  NftAssetRecord,
  NftAssetSaleRecord,
  NftInventoryEntry,
  NftPage,
  NftSaleRecord,
  NftTemplateRecord,
  NftTemplateSale,
} from '@/types/nft';
import { objToQueryString } from '../webServices/queryString';
import { readResponse } from '../webServices/readResponse';
import { RepositoryNorvix } from './repositoryNorvix';

/**
 * Reads NFTs. The first page is 1. Every method throws if its service fails, because an empty list would mean
 * that there are no NFTs.
 */
export class NFTRepository extends RepositoryNorvix {
  /** Returns a URL of the NFT index, which knows the owner of each NFT. */
  private indexUrl(path: string): string {
    return `${this.constants.ATOMICASSETS_API}/${ATOMIC_ASSETS}/v1/${path}`;
  }

  /** Returns a URL of the NFT market, which knows prices and sales. */
  private marketUrl(path: string): string {
    return `${this.constants.ATOMICASSETS_API}/atomicmarket/v1/${path}`;
  }

  /** Returns how many NFTs the account holds, by collection and by template. */
  async getCollections(account: string): Promise<NftAccountSummary> {
    const url = this.indexUrl(`accounts/${pathPart(account)}`);
    return (await readResponse(url, ({ nftSummary }) => nftSummary)).data;
  }

  async getCollectionTemplates(
    collection_name: string,
    ids: readonly (string | number)[],
    page: number,
    limit: number,
  ): Promise<NftPage<NftTemplateRecord>> {
    const query = objToQueryString({ page, limit, collection_name, ids: ids.join(',') });
    const url = this.indexUrl(`templates?${query}`);
    return (await readResponse(url, ({ nftTemplates }) => nftTemplates)).data;
  }

  /** Returns the account's NFTs of one template. */
  async getNFTTemplateAssets(
    owner: string,
    collection_name: string,
    templateId: string,
    page = 1,
    limit = 100,
  ): Promise<NftPage<NftAssetRecord>> {
    const query = objToQueryString({
      page,
      limit,
      owner,
      collection_name,
      template_id: Number(templateId),
      sort: 'asset_id',
      order: 'asc',
    });
    const url = this.indexUrl(`assets?${query}`);
    return (await readResponse(url, ({ nftAssets }) => nftAssets)).data;
  }

  async getTemplatesPrices(
    collection_name: string,
    symbol: string,
    page: number,
    limit: number,
  ): Promise<NftPage<NftTemplateSale>> {
    const query = objToQueryString({ collection_name, symbol, page, limit });
    const url = this.marketUrl(`sales/templates?${query}`);
    return (await readResponse(url, ({ nftTemplateSales }) => nftTemplateSales)).data;
  }

  /** Returns the sales in which the account took part. */
  async getCollectionActivity(
    account: string,
    collection_name: string,
    page: number,
    limit: number,
    sort = 'sale_id',
    order = 'desc',
  ): Promise<NftPage<NftSaleRecord>> {
    const query = objToQueryString({ collection_name, account, page, limit, sort, order });
    const url = this.marketUrl(`sales?${query}`);
    return (await readResponse(url, ({ nftSales }) => nftSales)).data;
  }

  /** Returns the value of the account's NFTs by collection. */
  async getInventory(account: string): Promise<NftInventoryEntry[] | undefined> {
    const url = this.marketUrl(`prices/inventory/${pathPart(account)}`);
    return (await readResponse(url, ({ nftInventory }) => nftInventory)).data?.collections;
  }

  async getNFTAssetHistory(assetId: string): Promise<NftAssetSaleRecord[]> {
    const url = this.marketUrl(`assets/${pathPart(assetId)}/sales`);
    return (await readResponse(url, ({ nftAssetSales }) => nftAssetSales)).data;
  }
}
