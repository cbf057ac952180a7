import { readOr } from '@libs/http/readOr';
import { appService } from '@/services/appService';
import type {
  ChartPoint,
  ChartQuery,
  DexMarket,
  SyncedResponse,
  TokenListEntry,
} from '@/types/assets';
import { objToQueryString } from './webServices/queryString';
import { readResponse } from './webServices/readResponse';

// The data of the Norvix networks' exchange and explorer, which all families use. No function throws: after
// a failure it returns an empty response.

/** The timeout for large responses. */
const LONG_TIMEOUT_MS = 60_000;

const NO_RESPONSE = { sync: 0, data: [] };

/** Returns whether this is the replacement for a failed response. */
export const isFallbackResponse = ({ sync, data }: SyncedResponse<unknown>): boolean =>
  sync === NO_RESPONSE.sync && data.length === 0;

/** Returns the prices of a pair of tokens, such as "NVX_XUSDC". */
export const fetchCharts = ({
  interval,
  from,
  to,
  symbol,
  limit,
}: ChartQuery): Promise<SyncedResponse<ChartPoint>> =>
  readOr(NO_RESPONSE, 'Fetching charts error', () => {
    const query = objToQueryString({ interval, from, to, symbol, limit });
    return readResponse(`${appService.constants.CHARTS_URL}?${query}`, ({ chart }) => chart);
  });

export const fetchMarkets = (): Promise<SyncedResponse<DexMarket>> =>
  readOr(NO_RESPONSE, 'Fetching dex markets error', () =>
    readResponse(appService.constants.DEX_MARKETS_URL, ({ markets }) => markets, {
      timeout: LONG_TIMEOUT_MS,
    }),
  );

/** Returns the tokens of the wallet's network with their prices. */
export const fetchTokens = (): Promise<TokenListEntry[]> =>
  readOr([], 'Fetching tokens error', () =>
    readResponse(`${appService.constants.TOKENS_URL}`, ({ tokenList }) => tokenList, {
      timeout: LONG_TIMEOUT_MS,
    }),
  );
