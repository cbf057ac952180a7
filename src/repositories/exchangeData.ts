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

// Prices, markets and tokens from the exchange and the explorer of the Norvix networks. All wallets use them,
// including those of Tavro and EVM networks. After a failure these functions return an empty response, and do
// not throw.

/** The timeout for large responses. */
const LONG_TIMEOUT_MS = 60_000;

const EMPTY_RESPONSE = { sync: 0, data: [] };

/** Returns whether the response is empty because the request has failed. */
export const isFallbackResponse = ({ sync, data }: SyncedResponse<unknown>): boolean =>
  sync === EMPTY_RESPONSE.sync && data.length === 0;

/** Returns the prices of a pair of tokens, such as "NVX_XUSDC". */
export const fetchCharts = ({
  interval,
  from,
  to,
  symbol,
  limit,
}: ChartQuery): Promise<SyncedResponse<ChartPoint>> =>
  readOr(EMPTY_RESPONSE, 'Fetching charts error', () => {
    const query = objToQueryString({ interval, from, to, symbol, limit });
    return readResponse(`${appService.constants.CHARTS_URL}?${query}`, ({ chart }) => chart);
  });

export const fetchMarkets = (): Promise<SyncedResponse<DexMarket>> =>
  readOr(EMPTY_RESPONSE, 'Fetching dex markets error', () =>
    readResponse(appService.constants.DEX_MARKETS_URL, ({ markets }) => markets, {
      timeout: LONG_TIMEOUT_MS,
    }),
  );

/** Returns the listed tokens with their prices. Each network has its own URL. */
export const fetchTokens = (url: string): Promise<TokenListEntry[]> =>
  readOr([], 'Fetching tokens error', () =>
    readResponse(url, ({ tokenList }) => tokenList, { timeout: LONG_TIMEOUT_MS }),
  );
