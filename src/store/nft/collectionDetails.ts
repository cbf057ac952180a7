import { withoutGaps } from '@libs/http/rows';
import { getErrorMessage } from '@/lib/errors';
import type { NftPage, NftTemplatePrice, NftTemplateRecord, NftTemplateSale } from '@/types/nft';
import { createSameAccountCheck } from '../createSameAccountCheck';
import { runLoad } from '../runLoad';
import {
  nftCollectionActivitySelector,
  nftCollectionItemsSelector,
  nftCollectionTemplatesIds,
} from '../selectors/nft';
import { NFT_TEMPLATE_PRICES_SYMBOL } from '../selectors/nftPrices';
import type { StoreOperation } from '../state';
import {
  setCollectionActivityActionCreator,
  setCollectionActivityHasMoreActionCreator,
  setCollectionActivityLoadMoreStatusActionCreator,
  setCollectionActivityPageActionCreator,
  setCollectionActivityUpdateStatusActionCreator,
  setCollectionItemsActionCreator,
  setCollectionItemsLoadStatusActionCreator,
  setCollectionItemsUpdateStatusActionCreator,
  setMoreCollectionActivityActionCreator,
} from './actions';
import { NFT_ACTIVITY_LOAD_LIMIT, NFT_TEMPLATES_LOAD_LIMIT } from './limits';
import { nftSource } from './nftSource';
import { loadNFTCollections } from './operations';

/** Loads what the screen of a collection shows: the account's items, and the sales in which it took part. */
export const loadCollectionDetails =
  (collectionName?: string): StoreOperation<Promise<void>> =>
  async (dispatch) => {
    if (!collectionName) return;
    await Promise.all([
      dispatch(loadCollectionItems(collectionName)),
      dispatch(loadMoreCollectionActivity(collectionName, true)),
    ]);
  };

/** Loads those templates of a collection of which the account holds assets, with their prices. */
export const loadCollectionItems =
  (collectionName: string, isUpdate = false): StoreOperation<Promise<void>> =>
  async (dispatch, getState, { repositories }) => {
    const source = nftSource(getState, repositories);
    if (!source) return;
    const { nft } = source;
    const limit = NFT_TEMPLATES_LOAD_LIMIT;
    const setStatus = isUpdate
      ? setCollectionItemsUpdateStatusActionCreator
      : setCollectionItemsLoadStatusActionCreator;
    await runLoad({
      isCurrent: createSameAccountCheck(getState),
      setStatus: (status) => dispatch(setStatus({ collectionName, status })),
      read: async () => {
        // Users often refresh the list because they have received or sent an NFT.
        if (isUpdate) await dispatch(loadNFTCollections(true));
        const ids = nftCollectionTemplatesIds(getState(), collectionName);
        if (ids.length === 0) return [];
        const [templates, sales] = await Promise.all([
          fetchWhileHasMore(
            (page) => nft.getCollectionTemplates(collectionName, ids, page, limit),
            limit,
          ),
          fetchWhileHasMore(
            (page) =>
              nft.getTemplatesPrices(collectionName, NFT_TEMPLATE_PRICES_SYMBOL, page, limit),
            limit,
          ).catch((error) => {
            debug.error('Fetching template prices error', getErrorMessage(error));
            return undefined;
          }),
        ]);
        if (sales) return mergeTemplatesWithPrices(templates, sales);
        const known = nftCollectionItemsSelector(getState(), collectionName).list ?? [];
        const knownPrices = new Map(known.map((item) => [item.template_id, item.price]));
        return templates.map((template) => ({
          ...template,
          price: knownPrices.get(template.template_id),
        }));
      },
      store: (items) => dispatch(setCollectionItemsActionCreator({ collectionName, items })),
      failure: 'Error fetching NFTs',
    });
  };

/** Must be called after assets of these collections were sent, since open screens may still list them. */
export const reloadAfterTransfer =
  (collectionNames: readonly string[]): StoreOperation<Promise<void>> =>
  async (dispatch) => {
    const names = [...new Set(collectionNames)];
    for (const collectionName of names) {
      dispatch(setCollectionItemsActionCreator({ collectionName, items: [] }));
    }
    await dispatch(loadNFTCollections(true));
    await Promise.all(names.map((name) => dispatch(loadCollectionItems(name))));
  };

/** Reads all pages of a list. The first page that is not full is the last one. */
export async function fetchWhileHasMore<Entry>(
  readPage: (page: number) => Promise<NftPage<Entry> | undefined>,
  limit: number,
): Promise<Entry[]> {
  const entries: Entry[] = [];
  for (let page = 1; ; page++) {
    const more = (await readPage(page)) ?? [];
    entries.push(...withoutGaps(more));
    if (more.length !== limit) return entries;
  }
}

/** Adds to each template its price in XUSDC, or else in the first token that it is sold for. */
export function mergeTemplatesWithPrices(
  templates: readonly NftTemplateRecord[],
  sales: readonly NftTemplateSale[],
): NftTemplateRecord[] {
  const priceById = new Map<string | undefined, NftTemplatePrice | undefined>();
  for (const { assets } of sales) {
    const { template, prices = [] } = assets[0] ?? {};
    const id = template?.template_id;
    const preferred = prices.find(({ token }) => token.token_symbol === NFT_TEMPLATE_PRICES_SYMBOL);
    if (!priceById.has(id)) priceById.set(id, preferred ?? prices[0]);
  }
  return templates.map((template) => ({
    ...template,
    price: priceById.get(template.template_id) ?? null,
  }));
}

/**
 * Loads the next page of the sales in which the account took part, or with `isRefresh` the first page again.
 */
export const loadMoreCollectionActivity =
  (collectionName: string, isRefresh = false): StoreOperation<Promise<void>> =>
  async (dispatch, getState, { repositories }) => {
    const source = nftSource(getState, repositories);
    if (!source) return;
    const activity = () => nftCollectionActivitySelector(getState(), collectionName);
    const { page: lastPage = 0, hasMore } = activity();
    if (!isRefresh && lastPage > 0 && !hasMore) return;
    const page = isRefresh ? 1 : lastPage + 1;

    const limit = NFT_ACTIVITY_LOAD_LIMIT;
    const setStatus = isRefresh
      ? setCollectionActivityUpdateStatusActionCreator
      : setCollectionActivityLoadMoreStatusActionCreator;
    await runLoad({
      isCurrent: createSameAccountCheck(getState),
      setStatus: (status) => dispatch(setStatus({ collectionName, status })),
      read: () => source.nft.getCollectionActivity(source.actor, collectionName, page, limit),
      store: (rows) => {
        const sales = withoutGaps(rows);
        const { page: storedPage = 0, list: known = [] } = activity();
        // Sales never disappear, so an empty first page comes from a service that is not up to date.
        const isPlausible = sales.length > 0 || known.length === 0;
        // If the list was refreshed in the meantime, this page would leave a gap in it.
        const isNextPage = page === storedPage + 1;
        const canStore = isRefresh ? isPlausible : isNextPage;
        if (!canStore) return;
        const hasMore = rows.length === limit;
        dispatch(setCollectionActivityHasMoreActionCreator({ collectionName, hasMore }));
        dispatch(setCollectionActivityPageActionCreator({ collectionName, page }));
        if (isRefresh) {
          dispatch(setCollectionActivityActionCreator({ collectionName, list: sales }));
        } else {
          // New sales push older ones to the next page, where they would appear twice.
          const ids = new Set(known.map(({ sale_id }) => sale_id));
          const list = sales.filter(({ sale_id }) => !ids.has(sale_id));
          dispatch(setMoreCollectionActivityActionCreator({ collectionName, list }));
        }
      },
      failure: 'Error fetching collection activity',
    });
  };
