import { tokenContracts } from '../../norvix/genesis';
import { LISTED_TOKENS, type Prices } from '../prices';

const MINUTE_MS = 60_000;
const DAY_MS = 24 * 60 * MINUTE_MS;

/** The durations of the intervals that are written with a letter. The others are numbers of minutes, as "15". */
const INTERVALS_MS: Record<string, number> = { '1D': DAY_MS, '1W': 7 * DAY_MS };

/** The share by which a price typically changes in a day. */
const VOLATILITY = 0.035;
const STABLECOIN_VOLATILITY = 0.0004;

/**
 * The offset that makes the prices end at the current one fades towards the past: this much earlier, about a
 * third of it is left.
 */
const PRICE_DECAY_MS = 30 * DAY_MS;

/** Returns a pseudo-random number between -1 and 1, always the same for the same arguments. */
function noise(seed: number, i: number): number {
  let bits = Math.imul(seed ^ (i | 0), 0x9e3779b1) ^ Math.imul(i | 0, 0x85ebca6b);
  bits = Math.imul(bits ^ (bits >>> 15), 0x2c1b3ca5);
  bits = Math.imul(bits ^ (bits >>> 12), 0x297a2d39);
  return ((bits ^ (bits >>> 15)) >>> 0) / 2 ** 31 - 1;
}

/** Adds up waves with periods from two minutes to a year. The longer ones are higher, as in real prices. */
function randomWalk(seed: number, time: number): number {
  let sum = 0;
  for (let period = 2 * MINUTE_MS, i = 1; period < 700 * DAY_MS; period *= 2.3, i++) {
    const position = time / period;
    const start = Math.floor(position);
    const progress = position - start;
    const smooth = progress * progress * (3 - 2 * progress);
    const from = noise(seed + i, start);
    sum += (from + (noise(seed + i, start + 1) - from) * smooth) * Math.sqrt(period / DAY_MS);
  }
  return sum;
}

/** Returns a function that invents past prices. They match the current price and its change in 24 hours. */
function priceHistory(prices: Prices, symbol: string, now: number) {
  const contract = tokenContracts.get(symbol) ?? '';
  const change = LISTED_TOKENS.find((t) => t.symbol === symbol && t.contract === contract)?.change;
  const usd = prices.usd(contract, symbol) ?? 0;
  const seed = [...symbol].reduce((sum, letter) => sum * 31 + letter.charCodeAt(0), 7);
  const volatility = Math.abs(usd - 1) < 0.01 ? STABLECOIN_VOLATILITY : VOLATILITY;
  const path = (time: number) => volatility * randomWalk(seed, time);

  // These offsets make the path pass through the current price and the price of a day ago.
  const nowOffset = -path(now);
  const dayOffset = -Math.log(1 + (change ?? 0) / 100) - path(now - DAY_MS);
  return (time: number): number => {
    const age = (now - time) / DAY_MS;
    const offset =
      age < 1
        ? nowOffset + (dayOffset - nowOffset) * age
        : dayOffset * Math.exp(-(now - DAY_MS - time) / PRICE_DECAY_MS);
    return usd * Math.exp(path(time) + offset);
  };
}

interface Query {
  symbol: string;
  interval: string;
  from: number;
  to: number;
  limit: number;
}

/** Returns the candles that begin between `from` and `to`. The newest one may be unfinished. */
export function candles(prices: Prices, now: number, { symbol, interval, ...query }: Query) {
  const [bid = '', ask = ''] = symbol.split('_');
  const bidPrice = priceHistory(prices, bid, now);
  const askPrice = priceHistory(prices, ask, now);
  const price = (time: number) => Number((bidPrice(time) / askPrice(time)).toPrecision(5));

  const length = INTERVALS_MS[interval] ?? Number(interval) * MINUTE_MS;
  const to = Math.min(query.to, now);
  const last = Math.floor(to / length);
  const first = Math.max(Math.ceil(query.from / length), last - query.limit + 1);
  return Array.from({ length: Math.max(0, last - first + 1) }, (_, i) => {
    const time = (first + i) * length;
    const end = Math.min(time + length, now);
    const samples = [0, 0.25, 0.5, 0.75, 1].map((share) => price(time + (end - time) * share));
    const volume = Math.round(1e6 * (1.2 + noise(length, first + i)));
    return {
      time,
      open: samples[0] as number,
      high: Math.max(...samples),
      low: Math.min(...samples),
      close: samples[4] as number,
      volume,
      volume_bid: volume / 2,
      count: Math.ceil(volume / 50_000),
    };
  });
}
