/*
 * Answers the exchange's requests for candles, markets and past actions from the state of the
 * sandbox. The handlers for markets and history read the chain of the network in their path, while
 * the chart takes its prices from the world as a whole.
 */
import { baseService, type Service, type ServiceRequest } from '../../service';
import { perNetwork } from '../perNetwork';
import { queryNumber, routes } from '../routes';
import { candles } from './chart';
import { findActions, findTransaction } from './history';
import { listMarkets, MARKETS } from './markets';

/** How many seconds the exchange's data are behind the chain. Responses contain this number. */
const sync = 1;

function chart({ query, world }: ServiceRequest) {
  const now = world.clock.now();
  const symbol = query.get('symbol') ?? '';
  // The two codes have to be in the order that MARKETS uses: "NVX_QVB" is known and "QVB_NVX" is
  // not. An unknown symbol gives an empty chart, not an error.
  if (!MARKETS.some((pair) => pair.join('_') === symbol)) return { sync, data: [] };
  // Date.parse returns NaN for a missing or unreadable date. `||` replaces that with the default,
  // whereas `??` would let it through.
  const to = Date.parse(query.get('to') ?? '') || now;
  const from = Date.parse(query.get('from') ?? '') || 0;
  const limit = queryNumber(query, 'limit', 500);
  const interval = query.get('interval') ?? '1D';
  return { sync, data: candles(world.prices, now, { symbol, interval, from, to, limit }) };
}

/** The exchange's services. They are separate, so that each can fail alone in tests. */
export const dexServices: Service[] = Object.values(
  perNetwork((network): Service[] => {
    const base = `${network}/dex-api`;
    return [
      baseService(base),
      { name: `${base}/dex/v1/chart`, handle: routes({ 'GET /ohlcv': chart }) },
      {
        name: `${base}/dex/v1/markets`,
        handle: routes({
          'GET /all': ({ world }) => ({ sync, data: listMarkets(world.norvix[network]) }),
        }),
      },
      {
        name: `${base}/dex/v1/history`,
        handle: routes({
          'GET /actions': ({ world, query }) => findActions(world.norvix[network], query),
          'GET /transaction': ({ world, query }) =>
            findTransaction(world.norvix[network], query.get('trx_id') ?? ''),
        }),
      },
    ];
  }),
).flat();
