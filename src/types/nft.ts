export interface NftCollectionRecord {
  collection_name: string;
  name: string;
  img?: string;
  contract?: string;
  author?: string;
  data?: { description?: string };
}

export interface NftCollectionEntry {
  collection: NftCollectionRecord;
  /** The number of the account's assets in the collection, as a decimal string. */
  assets: string;
}

export interface NftTemplateHolding {
  collection_name: string;
  template_id: string;
  assets: string;
}

export interface NftAccountSummary {
  collections: NftCollectionEntry[];
  templates: NftTemplateHolding[];
  assets: string;
}

export interface NftInventoryPrice {
  token_symbol: string;
  token_contract: string;
  token_precision: number;
  /** The price in the token's smallest unit. */
  suggested_median: number | string;
}

export interface NftInventoryEntry {
  collection: NftCollectionRecord;
  prices: NftInventoryPrice[];
}

export interface NftTemplatePrice {
  suggested_median: number | string;
  token: { token_symbol: string; token_precision: number; token_contract?: string };
}

export interface NftTemplateRecord {
  template_id: string;
  contract?: string;
  immutable_data: { name?: string; image?: string; video?: string; desc?: string } & Record<
    string,
    unknown
  >;
  collection?: NftCollectionRecord;
  /** The price is null if nobody offers the template, and undefined if the market has not responded. */
  price?: NftTemplatePrice | null;
}

export interface NftTemplateSale {
  assets: { template?: { template_id: string }; prices?: NftTemplatePrice[] }[];
}

export interface NftAssetRecord {
  asset_id: string;
  owner?: string;
  template_mint?: string;
  name?: string;
  template?: NftTemplateRecord;
  collection?: NftCollectionRecord;
  data?: Record<string, unknown>;
}

export interface NftSaleRecord {
  sale_id: string;
  offer_id?: string;
  seller?: string;
  buyer?: string;
  created_at_time: string;
  assets: NftAssetRecord[];
  price: { amount: string; token_symbol: string; token_precision: number };
}

export interface NftAssetSaleRecord {
  sale_id: string;
  price: string;
  block_time: string;
  token_symbol: string;
  token_precision: number;
  buyer: string;
  seller?: string;
}

/** An unreadable entry is undefined instead of missing, so that a full page is still recognised as full. */
export type NftPage<Entry> = (Entry | undefined)[];
