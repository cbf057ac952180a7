// The schemas of web services' responses, as far as the wallet reads them. Other members are kept
// unchanged. zod takes long to load, so `readResponse` loads this file with the first response.
import { readEachRow, withoutGaps } from '@libs/http/rows';
import { type ZodType, z } from 'zod';
import { AMOUNT_PRECISION } from '@/services/networks/constants/amounts';
import {
  type ChartPoint,
  type CurrencyRates,
  type DexMarket,
  NO_PRICE,
  type OpenCoin,
  type SyncedResponse,
  type TokenListEntry,
} from '@/types/assets';
import type {
  NftAccountSummary,
  NftAssetRecord,
  NftAssetSaleRecord,
  NftCollectionRecord,
  NftInventoryEntry,
  NftSaleRecord,
  NftTemplatePrice,
  NftTemplateRecord,
  NftTemplateSale,
} from '@/types/nft';

const string = z.string();
const number = z.number();
/**
 * Reads a member that services omit, or set to null, if its value is unknown. It expects null, because `catch` costs an
 * exception, and a stranger can send thousands of tokens without a price.
 */
export const orUndefined = <Value>(value: ZodType<Value>) =>
  z.preprocess((known) => known ?? undefined, value.optional()).catch(undefined);
/** Some services write numbers as strings. */
const numeric = z.union([number, string.trim().min(1).transform(Number).pipe(number)]);
const numberOrZero = numeric.catch(0);
/** A price or a rate. The maximum is above every real value, and keeps the product of two values finite. */
const positivePrice = numeric.pipe(number.positive().max(1e18));
const precision = numeric.pipe(z.int().min(0).max(18));

/**
 * Reads a list, and replaces unreadable entries with undefined. It fails if no entry is readable. Each unreadable value
 * costs an exception, and a million of them, which are only 2 MB long, would freeze the app at each start. So a list has
 * a limit if strangers cannot make it longer. In the balances of an account they could hide its tokens behind theirs.
 */
const listWithGaps = <Entry>(entry: ZodType<Entry>, maxEntries?: number) =>
  z.array(z.unknown()).transform((entries, context) => {
    try {
      return readEachRow(entries.slice(0, maxEntries), (value) => entry.parse(value));
    } catch (error) {
      context.addIssue({ code: 'custom', message: String((error as Error).cause) });
      return z.NEVER;
    }
  });

/** Reads a list without its unreadable entries, so that one of them does not hide the others. */
export const listOf = <Entry>(entry: ZodType<Entry>, maxEntries?: number) =>
  listWithGaps(entry, maxEntries).transform(withoutGaps);

/** The names of the validators on the Tavro P-Chain. */
export const validatorNames = z.object({
  validators: listOf(z.object({ id: string, name: string }), 10_000),
});

// Tokens and the exchange

const token: ZodType<TokenListEntry> = z.looseObject({
  symbol: string,
  account: orUndefined(string),
  chain: orUndefined(string),
  rank: orUndefined(number),
  metadata: z.looseObject({ name: orUndefined(string), logo: orUndefined(string) }).catch({}),
  // Balances contain their own decimals, so a token without a readable supply can still be listed.
  supply: z.looseObject({ precision }).catch({ precision: AMOUNT_PRECISION }),
  price: z
    .looseObject({
      usd: positivePrice.catch(0),
      change_24hr: numberOrZero,
      marketcap_usd: positivePrice.catch(0),
      volume_usd_24h: positivePrice.catch(0),
    })
    .catch(NO_PRICE),
});

export const tokenList = listOf(token, 10_000);

const marketToken = z.looseObject({ code: string });

const synced = <Entry>(entry: ZodType<Entry>): ZodType<SyncedResponse<Entry>> =>
  z.looseObject({ sync: numberOrZero, data: listOf(entry, 10_000) });

export const markets = synced<DexMarket>(
  z.looseObject({ bid_token: marketToken, ask_token: marketToken }),
);

export const chart = synced<ChartPoint>(
  z.looseObject({ time: z.union([number, string]), close: numeric.pipe(number.min(0)) }),
);

// Currencies and the bridge

export const currencyRates: ZodType<CurrencyRates> = z
  .record(string, z.unknown())
  .transform((rates) =>
    Object.fromEntries(
      Object.entries(rates)
        .slice(0, 1000)
        .flatMap(([code, value]) => {
          const { data: rate } = positivePrice.safeParse(value);
          return rate ? [[code, rate]] : [];
        }),
    ),
  );

/** The list also describes each coin and chain, but for that the wallet has its own records. */
export const openCoins: ZodType<OpenCoin[]> = listOf(
  z.object({
    coin: string,
    allowBridge: orUndefined(z.boolean()),
    wallets: listOf(
      z.object({ network: string, hasWithdrawMemo: orUndefined(z.boolean()) }),
      20,
    ).catch([]),
  }),
  1000,
);

// NFTs. Counts and ids are strings.

const count = string.regex(/^\d{1,15}$/);

const collection: ZodType<NftCollectionRecord> = z
  .looseObject({
    collection_name: string,
    name: orUndefined(string),
    img: orUndefined(string),
    contract: orUndefined(string),
    author: orUndefined(string),
    data: orUndefined(z.object({ description: orUndefined(string) })),
  })
  .transform((record) => ({ ...record, name: record.name || record.collection_name }));

const template: ZodType<NftTemplateRecord> = z.looseObject({
  template_id: string,
  contract: orUndefined(string),
  immutable_data: z
    .looseObject({
      name: orUndefined(string),
      image: orUndefined(string),
      video: orUndefined(string),
      desc: orUndefined(string),
    })
    .catch({}),
  collection: orUndefined(collection),
});

const asset: ZodType<NftAssetRecord> = z.looseObject({
  asset_id: string,
  owner: orUndefined(string),
  template_mint: orUndefined(string),
  name: orUndefined(string),
  template: orUndefined(template),
  collection: orUndefined(collection),
  data: orUndefined(z.record(string, z.unknown())),
});

const tokenOfPrice = { token_symbol: string, token_precision: precision };
const median = z.union([number.min(0), string.regex(/^\d+(\.\d+)?$/)]);

const price: ZodType<NftTemplatePrice> = z.looseObject({
  suggested_median: median,
  token: z.looseObject({ ...tokenOfPrice, token_contract: orUndefined(string) }),
});

const templateSale: ZodType<NftTemplateSale> = z.looseObject({
  assets: listOf(
    z.looseObject({
      template: orUndefined(z.looseObject({ template_id: string })),
      prices: orUndefined(listOf(price)),
    }),
  ),
});

const sale: ZodType<NftSaleRecord> = z.looseObject({
  sale_id: string,
  offer_id: orUndefined(string),
  seller: orUndefined(string),
  buyer: orUndefined(string),
  created_at_time: string,
  assets: listOf(asset),
  price: z.looseObject({ amount: string, ...tokenOfPrice }),
});

const assetSale: ZodType<NftAssetSaleRecord> = z.looseObject({
  sale_id: string,
  price: string,
  block_time: string,
  ...tokenOfPrice,
  buyer: string,
  seller: orUndefined(string),
});

const inventoryEntry: ZodType<NftInventoryEntry> = z.looseObject({
  collection,
  prices: listOf(
    z.looseObject({ ...tokenOfPrice, token_contract: string, suggested_median: median }),
  ),
});

const summary: ZodType<NftAccountSummary> = z.looseObject({
  collections: listOf(z.looseObject({ collection, assets: count })),
  // Anybody can send the account an asset without a template. Its row must not make the summary unreadable.
  templates: listOf(
    z.looseObject({ collection_name: string, template_id: string.nullable(), assets: count }),
  ).transform((rows) =>
    rows.flatMap(({ template_id, ...row }) => (template_id ? { ...row, template_id } : [])),
  ),
  // The service returns null, or the number 0, for a sum without rows.
  assets: z.coerce
    .string()
    .regex(/^\d{1,15}$/)
    .catch('0'),
});

export const nftSummary = z.object({ data: summary });

/** Reads a page. Its list keeps its length, because a shorter page counts as the last one. */
const pageOf = <Entry>(entry: ZodType<Entry>) => z.object({ data: listWithGaps(entry) });

export const nftTemplates = pageOf(template);
export const nftAssets = pageOf(asset);
export const nftTemplateSales = pageOf(templateSale);
export const nftSales = pageOf(sale);
export const nftAssetSales = z.object({ data: listOf(assetSale) });
export const nftInventory = z.object({
  data: z.object({ collections: listOf(inventoryEntry) }).optional(),
});
