import { weakMapMemoize } from 'reselect';
import type { DexMarket } from '@/types/assets';
import type { RootState } from '../state';

const QUOTE = 'QVB';
const NO_DATA: Record<string, DexMarket[]> = {};
const NO_MARKETS: DexMarket[] = [];

/** By the code of the bid token. */
export const marketsSelector = ({ markets }: RootState) => markets.data ?? NO_DATA;

/** The symbol can be a stranger's, such as "constructor". */
export const marketBySymbolSelector = (symbol: string) => (state: RootState) => {
  const markets = marketsSelector(state);
  return (Object.hasOwn(markets, symbol) && markets[symbol]) || NO_MARKETS;
};

const toPairs = weakMapMemoize((markets: DexMarket[]) =>
  markets
    .filter(({ ask_token }) => ask_token.code === QUOTE)
    .map(({ bid_token }) => `${bid_token.code}_${QUOTE}`),
);

/** The pairs that have a price chart: "NVX_QVB". */
export const marketPairsBySymbolSelector = (symbol: string) => (state: RootState) =>
  toPairs(marketBySymbolSelector(symbol)(state));
