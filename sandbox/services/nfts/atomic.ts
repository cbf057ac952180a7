/*
 * Answers queries about NFTs and their market from the sandbox's chain and a table of prices for
 * templates. Each network gets a base service, one for assets and one for the market. Their
 * handlers take the chain and prices from the request's world, select the matching rows, put them
 * in order, cut out the requested page and only then build the records. The answers are wrapped in
 * the same success envelope, and units of a price are written as strings.
 */
import type { Chain } from '../../norvix/chain';
import { baseService, type Service, type ServiceRequest } from '../../service';
import { perNetwork } from '../perNetwork';
import { queryNumber, routes } from '../routes';
import type { NftPrice, NftPrices } from './prices';
import {
  type AssetRow,
  assetRecord,
  assetsOf,
  collectionRecord,
  findAsset,
  templateIds,
  templateRecord,
} from './records';
import { type Sale, salesOf } from './sales';

const success = (data: unknown) => ({ success: true, data, query_time: Date.now() });

/** Returns the requested page of a list. The first page is 1. */
function pageOf<T>(list: T[], query: URLSearchParams): T[] {
  // Page 2 with a limit of 100 begins at index 100 and ends before 200. A page after the last one
  // is empty.
  const limit = queryNumber(query, 'limit', 100);
  const first = (queryNumber(query, 'page', 1) - 1) * limit;
  return list.slice(first, first + limit);
}

/** Returns each distinct value with the number of its occurrences. */
function countValues<T>(values: T[]): [value: T, count: number][] {
  // A Map keeps the order of insertion, so the values come back in the order in which they first
  // occur.
  const counts = new Map<T, number>();
  for (const value of values) counts.set(value, (counts.get(value) ?? 0) + 1);
  return [...counts];
}

/** Counts an account's assets by collection and by template. The API writes counts as strings. */
function summary(chain: Chain, account: string) {
  const held = assetsOf(chain, account);
  // The counts by template carry no collection, so this map supplies it. It relies on a template
  // belonging to a single collection; if rows disagreed, the last one would win.
  const collectionOf = new Map(held.map((row) => [row.template_id, row.collection_name]));
  return {
    collections: countValues(held.map((row) => row.collection_name)).map(([name, count]) => ({
      collection: collectionRecord(chain, name),
      assets: String(count),
    })),
    templates: countValues(held.map((row) => row.template_id)).map(([id, count]) => ({
      collection_name: collectionOf.get(id),
      template_id: String(id),
      assets: String(count),
    })),
    assets: String(held.length),
  };
}

function templates(chain: Chain, query: URLSearchParams) {
  const collection = query.get('collection_name') ?? '';
  // Without "ids" this is undefined and all templates of the collection pass, while "ids=3,7"
  // gives [3, 7]. The conversion matters because includes would not find the number 3 among
  // strings.
  const wanted = query.get('ids')?.split(',').map(Number);
  const ids = templateIds(chain, collection).filter((id) => !wanted || wanted.includes(id));
  return pageOf(ids.reverse(), query).map((id) => templateRecord(chain, collection, id));
}

function assets(chain: Chain, query: URLSearchParams) {
  const owner = query.get('owner') ?? '';
  // A missing parameter falls back to the row's own value, so its comparison succeeds and does not
  // restrict the result.
  const matches = (row: AssetRow) =>
    (query.get('collection_name') ?? row.collection_name) === row.collection_name &&
    Number(query.get('template_id') ?? row.template_id) === row.template_id;
  const found = assetsOf(chain, owner).filter(matches);
  if (query.get('order') !== 'asc') found.reverse();
  // Records are built for the rows of this page only, after sorting and paging.
  return pageOf(found, query).map((row) => assetRecord(chain, owner, row));
}

/**
 * Both medians carry the same number, since the sandbox knows one price for each template. The
 * units are a bigint, which JSON.stringify cannot write, so they become strings.
 */
const priceFields = ({ units, symbol, contract, precision }: NftPrice) => ({
  token_symbol: symbol,
  token_contract: contract,
  token_precision: precision,
  median: String(units),
  suggested_median: String(units),
});

/** Returns the price of each template whose assets are for sale. */
function offers(chain: Chain, prices: NftPrices, query: URLSearchParams) {
  const collection = query.get('collection_name') ?? '';
  // flatMap drops a template without a price, because an empty array adds nothing, and paging then
  // counts only the templates that are on offer.
  const found = templateIds(chain, collection).flatMap((id) => {
    const price = prices.of(id);
    if (!price) return [];
    // Separates the medians from the fields of the token, because this answer nests the token in
    // an object of its own.
    const { median, suggested_median, ...token } = priceFields(price);
    const template = templateRecord(chain, collection, id);
    return { assets: [{ template, prices: [{ median, suggested_median, token }] }] };
  });
  return pageOf(found, query);
}

/** Returns the total value of an account's assets in each collection in which one has a price. */
function inventory(chain: Chain, prices: NftPrices, account: string) {
  const held = assetsOf(chain, account);
  // Only the distinct names are needed here; the counts are ignored.
  return countValues(held.map((row) => row.collection_name)).flatMap(([collection]) => {
    // Adds up the units separately for each token symbol, since amounts in different tokens cannot
    // be summed. Two assets at 5 and 7 units of the same token give 12.
    const sums = new Map<string, NftPrice>();
    // The loop visits each asset, not each template, so two assets of one template count twice.
    for (const row of held.filter((row) => row.collection_name === collection)) {
      const price = prices.of(row.template_id);
      const sum = price && sums.get(price.symbol);
      if (price) sums.set(price.symbol, { ...price, units: price.units + (sum?.units ?? 0n) });
    }
    // A collection in which no asset has a price is left out instead of appearing with an empty
    // list.
    if (sums.size === 0) return [];
    return {
      collection: collectionRecord(chain, collection),
      prices: [...sums.values()].map(priceFields),
    };
  });
}

/** Returns the sales of an account or a collection, newest first unless the query asks for "asc". */
function sales(chain: Chain, prices: NftPrices, query: URLSearchParams) {
  const account = query.get('account');
  const collection = query.get('collection_name');
  // An account matches as seller or as buyer. If the query names both an account and a collection,
  // a sale must match both.
  const found = salesOf(chain, prices).filter(
    (sale) =>
      (!account || sale.seller === account || sale.buyer === account) &&
      (!collection || sale.collection === collection),
  );
  if (query.get('order') !== 'asc') found.reverse();
  return pageOf(found, query).map((sale) => {
    const { token_symbol, token_contract, token_precision } = priceFields(sale.price);
    // The sandbox keeps one id and one time for a sale, so they fill both the sale and offer ids
    // and both the creation and update times.
    return {
      sale_id: String(sale.id),
      offer_id: String(sale.id),
      state: 3, // sold
      seller: sale.seller,
      buyer: sale.buyer,
      collection_name: sale.collection,
      created_at_time: String(sale.time),
      updated_at_time: String(sale.time),
      assets: [findAsset(chain, sale.asset)],
      price: {
        amount: String(sale.price.units),
        token_symbol,
        token_contract,
        token_precision,
        median: null,
      },
    };
  });
}

/**
 * The history of a single asset uses a flat form: the price is a string beside the token's fields,
 * and not an object as in the list of sales.
 */
const assetSale = ({ id, time, price, seller, buyer }: Sale) => ({
  sale_id: String(id),
  price: String(price.units),
  block_time: String(time),
  seller,
  buyer,
  token_symbol: price.symbol,
  token_contract: price.contract,
  token_precision: price.precision,
  auction_id: null,
  buyoffer_id: null,
});

/** The NFTs of each network, and the market where they are sold. */
export const atomicServices: Service[] = Object.values(
  perNetwork((network): Service[] => {
    // The three services share this prefix, for example "norvix/atomic" and
    // "norvix/atomic/atomicmarket".
    const base = `${network}/atomic`;
    // The world is read from each request and not captured when the services are built, so the
    // same handlers work for any world.
    const chainOf = ({ world }: ServiceRequest) => world.norvix[network];
    const pricesOf = ({ world }: ServiceRequest) => world.nftPrices[network];
    return [
      baseService(base),
      {
        name: `${base}/atomicassets`,
        handle: routes({
          'GET /v1/accounts/*': (request, account = '') =>
            success(summary(chainOf(request), account)),
          'GET /v1/templates': (request) => success(templates(chainOf(request), request.query)),
          'GET /v1/assets': (request) => success(assets(chainOf(request), request.query)),
        }),
      },
      {
        name: `${base}/atomicmarket`,
        handle: routes({
          'GET /v1/sales/templates': (request) =>
            success(offers(chainOf(request), pricesOf(request), request.query)),
          'GET /v1/sales': (request) =>
            success(sales(chainOf(request), pricesOf(request), request.query)),
          'GET /v1/prices/inventory/*': (request, account = '') =>
            success({ collections: inventory(chainOf(request), pricesOf(request), account) }),
          'GET /v1/assets/*/sales': (request, id) =>
            success(
              salesOf(chainOf(request), pricesOf(request))
                .filter(({ asset }) => asset === id)
                .map(assetSale)
                .reverse(),
            ),
        }),
      },
    ];
  }),
).flat();
