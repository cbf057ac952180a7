/*
 * Fetches the markets from the repository, groups them by bid token and dispatches the groups to
 * the store. `loadDexMarkets` wraps `getDexMarkets` in a pending and a success status; the latter
 * can also be dispatched alone.
 */
import { isFallbackResponse } from '@/repositories/exchangeData';
import type { DexMarket } from '@/types/assets';
import { ERequestStatusType } from '@/types/enums';
import { runLoad } from '../runLoad';
import type { StoreOperation } from '../state';
import {
  setDexMarketsActionCreator,
  setDexMarketsInitLoadStatusActionCreator,
  setDexMarketsUpdateStatusActionCreator,
} from './actions';

/**
 * Loads the markets of the exchange. The status is "success" even if the exchange is down, since then only
 * the price charts are missing.
 */
export const loadDexMarkets =
  (isUpdate = false): StoreOperation<Promise<void>> =>
  async (dispatch) => {
    const setStatus = isUpdate
      ? setDexMarketsUpdateStatusActionCreator
      : setDexMarketsInitLoadStatusActionCreator;
    dispatch(setStatus(ERequestStatusType.pending));
    await dispatch(getDexMarkets());
    dispatch(setStatus(ERequestStatusType.success));
  };

/** Loads the markets without setting a status. */
export const getDexMarkets =
  (): StoreOperation<Promise<void>> =>
  async (dispatch, _getState, { repositories }) => {
    await runLoad({
      read: () => repositories.markets.fetchMarkets(),
      store: (response) => {
        // A fallback response leaves the markets already in the state untouched.
        if (isFallbackResponse(response)) return;
        dispatch(setDexMarketsActionCreator(groupByBid(response.data)));
      },
      failure: 'Error fetching dex markets',
    });
  };

/**
 * Keeps the input order within a group: markets a, b, c with the bid tokens NVX, QVB, NVX become
 * NVX: [a, c] and QVB: [b]. An empty list gives an empty object.
 */
function groupByBid(markets: readonly DexMarket[]): Record<string, DexMarket[]> {
  const groups = new Map<string, DexMarket[]>();
  for (const market of markets) {
    const { code } = market.bid_token;
    const group = groups.get(code);
    if (group) group.push(market);
    else groups.set(code, [market]);
  }
  return Object.fromEntries(groups);
}
