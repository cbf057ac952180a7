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
  /** How many of the account's assets lie in the collection, as decimal text. */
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
  /** In the token's smallest unit. */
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
  /** Null when nobody offers the template, undefined when the market has not told. */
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

/** An entry that cannot be read leaves a gap, so that a full page is still known to be full. */
export type NftPage<Entry> = (Entry | undefined)[];
