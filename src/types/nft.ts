/** The number of assets that the account has, as a decimal string. */
type AssetCount = string;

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
  assets: AssetCount;
}

export interface NftTemplateHolding {
  collection_name: string;
  template_id: string;
  assets: AssetCount;
}

export interface NftAccountSummary {
  collections: NftCollectionEntry[];
  templates: NftTemplateHolding[];
  assets: AssetCount;
}

export interface NftInventoryPrice {
  token_symbol: string;
  token_contract: string;
  token_precision: number;
  /** The price in the token's smallest unit. */
  suggested_median: number | string;
}

/** The value of the account's assets in one collection, in each token that has a price for them. */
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

/** A template on the market with its price in each token. Only the first of `assets` is read. */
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

/** A sale in the activity of a collection. */
export interface NftSaleRecord {
  sale_id: string;
  offer_id?: string;
  seller?: string;
  buyer?: string;
  created_at_time: string;
  assets: NftAssetRecord[];
  price: { amount: string; token_symbol: string; token_precision: number };
}

/** A sale in the history of a single asset. */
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
