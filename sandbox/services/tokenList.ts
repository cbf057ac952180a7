/*
 * Combines the listed tokens with a configurable number of invented ones, and describes each with
 * price, supply and market value. Prices come from the price table and supplies from the chain's
 * current state, so a change to either shows in the next call.
 */
import { parseAmount, symbolToKey } from '../norvix/amounts';
import type { Chain } from '../norvix/chain';
import { stat } from '../norvix/contracts/token';
import { LISTED_TOKENS, type ListedToken, type Prices } from './prices';

/** Invents tokens of one contract, for tests of long lists. colin owns the first 500 of them. */
function createExtraTokens({
  extraTokenCount: count,
  extraTokenVolume: volume,
}: Prices): ListedToken[] {
  const letter = (n: number) => String.fromCharCode(65 + (Math.floor(n) % 26));
  return Array.from({ length: count }, (_, i) => {
    // Index 0 gives TAA, 27 gives TBB and 676 gives TBAA. Symbols stay unique below 26 * 26 * 26
    // tokens.
    const extraLetter = i < 26 * 26 ? '' : letter(i / (26 * 26));
    const symbol = `T${extraLetter}${letter(i / 26)}${letter(i)}`;
    // Runs from -10 to 10 in steps of 0.5.
    const change = (i % 41) / 2 - 10;
    return {
      contract: 'manytokens',
      symbol,
      name: `Token ${symbol.slice(1)}`,
      usd: (1 + (i % 97)) / 1000,
      change,
      volume,
    };
  });
}

/** Lists the tokens of a network with their prices, as the explorer does. */
export function listTokens(chain: Chain, prices: Prices, origin: string) {
  return [...LISTED_TOKENS, ...createExtraTokens(prices)].map(
    ({ contract, symbol, name, usd: defaultUsd, change, volume }, i) => {
      // A price of 0 is kept; the default replaces a missing one.
      const usd = prices.usd(contract, symbol) ?? defaultUsd;
      const supply = chain.row(contract, stat, symbolToKey(symbol), symbol)?.supply;
      // A token without a stat row counts as having no supply, with four decimals.
      const { units, precision } = parseAmount(supply ?? `0.0000 ${symbol}`);
      const circulating = Number(units) / 10 ** precision;
      return {
        account: contract,
        symbol,
        rank: i + 1,
        metadata: { name, logo: `${origin}/images/tokens/${contract}/${symbol}.svg` },
        supply: { precision, circulating },
        price: {
          usd,
          change_24hr: change,
          marketcap_usd: Math.round(usd * circulating),
          volume_usd_24h: volume,
        },
      };
    },
  );
}
