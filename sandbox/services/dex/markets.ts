/*
 * Describes the traded pairs for one network, taking each token's precision from its supply on
 * that network's chain.
 */
import { parseAmount, symbolToKey } from '../../norvix/amounts';
import type { Chain } from '../../norvix/chain';
import { stat } from '../../norvix/contracts/token';
import { tokenContracts } from '../../norvix/genesis';

/** The pairs that are traded. Most are priced in QVB, which is worth a dollar. */
export const MARKETS: readonly [bid: string, ask: string][] = [
  ...['NVX', 'XBTC', 'XETH', 'QOR', 'TAVRO', 'BRIM', 'XDOGE', 'XXRP', 'XLTC', 'XUSDC'].map(
    (bid): [string, string] => [bid, 'QVB'],
  ),
  ['NVX', 'XUSDC'],
  ['XETH', 'XBTC'],
];

export function listMarkets(chain: Chain) {
  // The precision is the number of decimals in the supply: "1000.0000 NVX" gives 4 and thus a
  // multiplier of 10000. A token without a row on the chain gets a supply of zero without
  // decimals.
  const token = (code: string) => {
    const contract = tokenContracts.get(code) ?? '';
    const supply = chain.row(contract, stat, symbolToKey(code), code)?.supply ?? `0 ${code}`;
    const { precision } = parseAmount(supply);
    return { code, precision, contract, multiplier: 10 ** precision };
  };
  // The ids follow the order of MARKETS, so NVX_QVB is 1 and NVX_XUSDC is 11. Inserting a pair
  // before others changes their ids.
  return MARKETS.map(([bid, ask], i) => ({
    market_id: i + 1,
    symbol: `${bid}_${ask}`,
    status_code: 1,
    type: 'spot',
    maker_fee: 0.001,
    taker_fee: 0.001,
    order_min: 10,
    bid_token: token(bid),
    ask_token: token(ask),
  }));
}
