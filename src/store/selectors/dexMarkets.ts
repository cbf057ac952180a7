import { weakMapMemoize } from 'reselect';
import type { DexMarket } from '@/types/assets';
import type { RootState } from '../state';

/** Only the pairs with this token have a price chart. */
const QUOTE = 'QVB';
const NO_DATA: Record<string, DexMarket[]> = {};
const NO_MARKETS: DexMarket[] = [];

/** Returns the markets by the code of their bid token. */
export const marketsSelector = ({ markets }: RootState) => markets.data ?? NO_DATA;

export const marketBySymbolSelector = (symbol: string) => (state: RootState) => {
  const markets = marketsSelector(state);
  // Anybody can issue a token with a symbol such as "constructor".
  return (Object.hasOwn(markets, symbol) && markets[symbol]) || NO_MARKETS;
};

const toPairs = weakMapMemoize((markets: DexMarket[]) =>
  markets
    .filter(({ ask_token }) => ask_token.code === QUOTE)
    .map(({ bid_token }) => `${bid_token.code}_${QUOTE}`),
);

/** Returns the market pairs of a token that have a price chart, such as "NVX_QVB". */
export const marketPairsBySymbolSelector = (symbol: string) => (state: RootState) =>
  toPairs(marketBySymbolSelector(symbol)(state));
