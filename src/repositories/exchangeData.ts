import { appService } from '@/services/appService';
import type {
  ChartPoint,
  ChartQuery,
  DexMarket,
  SyncedResponse,
  TokenListEntry,
} from '@/types/assets';
import { objToQueryString } from './queryString';
import { readAnswer } from './readAnswer';
import { readOr } from './readOr';

// What the exchange and the explorer of the Norvix networks tell every family. None of it fails:
// without an answer there is nothing to show.

/** For large answers. */
const LONG_TIMEOUT_MS = 60_000;

const nothing = { sync: 0, data: [] };

/** Whether an answer stands in for one that did not come. */
export const isUnanswered = ({ sync, data }: SyncedResponse<unknown>): boolean =>
  sync === nothing.sync && data.length === 0;

/** The prices of a pair of tokens, such as "NVX_XUSDC". */
export const fetchCharts = ({
  interval,
  from,
  to,
  symbol,
  limit,
}: ChartQuery): Promise<SyncedResponse<ChartPoint>> =>
  readOr(nothing, 'Fetching charts error', () => {
    const query = objToQueryString({ interval, from, to, symbol, limit });
    return readAnswer(`${appService.constants.CHARTS_URL}?${query}`, ({ chart }) => chart);
  });

export const fetchMarkets = (): Promise<SyncedResponse<DexMarket>> =>
  readOr(nothing, 'Fetching dex markets error', () =>
    readAnswer(appService.constants.DEX_MARKETS_URL, ({ markets }) => markets, {
      timeout: LONG_TIMEOUT_MS,
    }),
  );

/** The tokens of the wallet's network with their prices. */
export const fetchTokens = (): Promise<TokenListEntry[]> =>
  readOr([], 'Fetching tokens error', () =>
    readAnswer(`${appService.constants.TOKENS_URL}`, ({ tokenList }) => tokenList, {
      timeout: LONG_TIMEOUT_MS,
    }),
  );
