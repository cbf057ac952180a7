import { tokenContracts } from '../../norvix/genesis';
import { LISTED_TOKENS, type Prices } from '../prices';

const MINUTE = 60_000;
const DAY = 24 * 60 * MINUTE;

/** The lengths of candles by their names; all other names are numbers of minutes. */
const LENGTHS: Record<string, number> = { '1D': DAY, '1W': 7 * DAY };

/** How much a token's price moves in a day. */
const RESTLESS = 0.035;
const STABLE = 0.0004;

/** After so long an old price is what it is, whatever the token is worth today. */
const MEMORY = 30 * DAY;

/** A number between -1 and 1 that is always the same for the same two numbers. */
function noise(seed: number, i: number): number {
  let bits = Math.imul(seed ^ (i | 0), 0x9e3779b1) ^ Math.imul(i | 0, 0x85ebca6b);
  bits = Math.imul(bits ^ (bits >>> 15), 0x2c1b3ca5);
  bits = Math.imul(bits ^ (bits >>> 12), 0x297a2d39);
  return ((bits ^ (bits >>> 15)) >>> 0) / 2 ** 31 - 1;
}

/** Waves of all lengths between minutes and years, the longer the higher, as prices have them. */
function wander(seed: number, time: number): number {
  let sum = 0;
  for (let period = 2 * MINUTE, i = 1; period < 700 * DAY; period *= 2.3, i++) {
    const place = time / period;
    const start = Math.floor(place);
    const way = place - start;
    const smooth = way * way * (3 - 2 * way);
    const from = noise(seed + i, start);
    sum += (from + (noise(seed + i, start + 1) - from) * smooth) * Math.sqrt(period / DAY);
  }
  return sum;
}

/** What a token cost at each moment up to now. Today's price and the last day's change are given. */
function priceHistory(prices: Prices, symbol: string, now: number) {
  const contract = tokenContracts.get(symbol) ?? '';
  const change = LISTED_TOKENS.find((t) => t.symbol === symbol && t.contract === contract)?.change;
  const usd = prices.usd(contract, symbol) ?? 0;
  const seed = [...symbol].reduce((sum, letter) => sum * 31 + letter.charCodeAt(0), 7);
  const unrest = Math.abs(usd - 1) < 0.01 ? STABLE : RESTLESS;
  const path = (time: number) => unrest * wander(seed, time);

  const nowOff = -path(now);
  const dayOff = -Math.log(1 + (change ?? 0) / 100) - path(now - DAY);
  return (time: number): number => {
    const age = (now - time) / DAY;
    const off =
      age < 1 ? nowOff + (dayOff - nowOff) * age : dayOff * Math.exp(-(now - DAY - time) / MEMORY);
    return usd * Math.exp(path(time) + off);
  };
}

interface Query {
  symbol: string;
  interval: string;
  from: number;
  to: number;
  limit: number;
}

/** Candles from the first that begins after `from` to the one that is still growing. */
export function candles(prices: Prices, now: number, { symbol, interval, ...query }: Query) {
  const [bid = '', ask = ''] = symbol.split('_');
  const bidPrice = priceHistory(prices, bid, now);
  const askPrice = priceHistory(prices, ask, now);
  const price = (time: number) => Number((bidPrice(time) / askPrice(time)).toPrecision(5));

  const length = LENGTHS[interval] ?? Number(interval) * MINUTE;
  const to = Math.min(query.to, now);
  const last = Math.floor(to / length);
  const first = Math.max(Math.ceil(query.from / length), last - query.limit + 1);
  return Array.from({ length: Math.max(0, last - first + 1) }, (_, i) => {
    const time = (first + i) * length;
    const end = Math.min(time + length, now);
    const within = [0, 0.25, 0.5, 0.75, 1].map((way) => price(time + (end - time) * way));
    const volume = Math.round(1e6 * (1.2 + noise(length, first + i)));
    return {
      time,
      open: within[0] as number,
      high: Math.max(...within),
      low: Math.min(...within),
      close: within[4] as number,
      volume,
      volume_bid: volume / 2,
      count: Math.ceil(volume / 50_000),
    };
  });
}
