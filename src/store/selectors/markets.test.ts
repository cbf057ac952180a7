import { expect, test } from 'vitest';
import { convertStatToMarketToken } from '@/services/networks/evmNativeCoin';
import type { DexMarket, TokenListEntry } from '@/types/assets';
import type { ChainName } from '@/types/chains';
import { setDexMarketsActionCreator } from '../markets/actions';
import {
  setAvailableCurrenciesActionCreator,
  setCurrentCurrencyActionCreator,
} from '../settings/actions';
import {
  setAccountAssetsActionCreator,
  setAllTokensActionCreator,
  setTokensUpdateStatusActionCreator,
} from '../tokens/actions';
import { marketPairsBySymbolSelector } from './dexMarkets';
import {
  divideTokensByRisk,
  marketsSelector,
  marketsTokensSelector,
  marketTokenByExtendedAssetSelector,
  marketTokenBySymbolAndContractSelector,
} from './marketTokens';
import { nativeAssetSelector, nativeAssetWithMarketInfoSelector } from './nativeAsset';
import { allCurrenciesExtendedSelector, currentCurrencyInfoSelector } from './settings';
import { selectNetwork, stateAfter } from './testState';

const listed = (symbol: string, account?: string, volume = 5000, usd = 1): TokenListEntry => ({
  symbol,
  account,
  metadata: {},
  supply: { precision: 4 },
  price: { usd, change_24hr: 0, marketcap_usd: 100, volume_usd_24h: volume },
});

test.each<[ChainName, string[]]>([
  ['norvix', ['NVX', 'BRIM', 'QOR', 'ZRD', 'ETH']],
  ['tavro', ['TAVRO', 'ZRD', 'QOR', 'ETH', 'NVX', 'BRIM']],
  ['tavrol2', ['ETH', 'ZRD', 'QOR', 'TAVRO', 'NVX', 'BRIM']],
])('%s lists its main tokens first, and only Norvix hides imitations', (network, order) => {
  selectNetwork(network);
  const tokens = [
    listed('ZRD'),
    listed('QOR', 'xtokens'),
    listed('ETH'),
    listed('TAVRO', 'somebody'),
    listed('NVX', 'eosio.token'),
    listed('BRIM', 'brim.token'),
  ];
  const state = stateAfter([setAllTokensActionCreator(tokens)]);
  expect(marketsTokensSelector(state).map(({ symbol }) => symbol)).toEqual(order);
});

test.each([
  [-1, 1],
  [100, 1e308],
  [1e300, 1],
])('a price of %d at an exchange rate of %d counts as unknown', (usd, rate) => {
  selectNetwork('norvix');
  const state = stateAfter([
    setAvailableCurrenciesActionCreator({ USD: rate }),
    setAllTokensActionCreator([listed('GOLD', 'a', 0, usd)]),
  ]);
  expect(marketsTokensSelector(state)).toMatchObject([{ price: 0 }]);
});

test('prices have no rounding errors, and belong to one symbol and contract', () => {
  selectNetwork('norvix');
  const state = stateAfter([
    setCurrentCurrencyActionCreator('INR'),
    setAvailableCurrenciesActionCreator({ INR: 100 }),
    setAllTokensActionCreator([listed('GOLD', 'a', 0, 0.57), listed('GOLD', 'b', 0, 1)]),
  ]);
  const price = (symbol: string, contract: string) => [
    marketTokenBySymbolAndContractSelector(symbol, contract)(state)?.price,
    marketTokenByExtendedAssetSelector({ quantity: { symbol: { code: symbol } }, contract })(state)
      .price,
  ];
  expect(price('GOLD', 'a')).toEqual([57, 57]); // 0.57 * 100 is 56.99999999999999
  expect(price('GOLD', 'b')).toEqual([100, 100]);
  expect(price('GOLD', 'c')).toEqual([undefined, undefined]);
});

test('the markets screen keeps its tokens when an update fails', () => {
  selectNetwork('norvix');
  const loaded = stateAfter([setAllTokensActionCreator([listed('GOLD', 'a')])]);
  const failed = stateAfter([setTokensUpdateStatusActionCreator('error')], loaded);
  const tokens = marketsTokensSelector(loaded);
  expect(marketsSelector(failed)).toEqual({ tokens, updateStatus: 'error' });
});

test("hardly traded tokens are high-risk, except for the network's main tokens", () => {
  selectNetwork('norvix');
  const tokens = [
    listed('A', 'a', 1000),
    listed('B', 'b', 1000.5),
    listed('NVX', 'eosio.token', 0),
  ];
  const market = marketsTokensSelector(stateAfter([setAllTokensActionCreator(tokens)]));
  const { lowRiskTokens, highRiskTokens } = divideTokensByRisk(market);
  const symbols = [lowRiskTokens, highRiskTokens].map((list) => list.map(({ symbol }) => symbol));
  expect(symbols).toEqual([['NVX', 'B'], ['A']]);
});

test('a currency without a known rate has only its name, and some have no symbol', () => {
  selectNetwork('norvix');
  const rates = setAvailableCurrenciesActionCreator({ JPY: 150, CHF: 0.9 });
  const current = (code: string) =>
    currentCurrencyInfoSelector(stateAfter([rates, setCurrentCurrencyActionCreator(code)]));
  expect([current('JPY'), current('CHF'), current('GBP'), current('')]).toEqual([
    { name: 'JPY', multiplier: 150, symbol: '¥', precision: 0 },
    { name: 'CHF', multiplier: 0.9 },
    { name: 'GBP' },
    { name: 'USD', multiplier: 1, symbol: '$', precision: 2 },
  ]);
  expect(Object.keys(allCurrenciesExtendedSelector(stateAfter([rates])))).toEqual(['JPY', 'CHF']);
});

test('only pairs with QVB have a chart', () => {
  selectNetwork('norvix');
  const market = (bid: string, ask: string) =>
    ({ bid_token: { code: bid }, ask_token: { code: ask } }) as DexMarket;
  const data = { NVX: [market('NVX', 'QOR'), market('NVX', 'QVB')] };
  const state = stateAfter([setDexMarketsActionCreator(data)]);
  const pairs = marketPairsBySymbolSelector('NVX')(state);
  expect(pairs).toEqual(['NVX_QVB']);
  // A screen creates a new selector at each render.
  expect(marketPairsBySymbolSelector('NVX')(state)).toBe(pairs);
  for (const other of ['BRIM', 'constructor']) {
    expect(marketPairsBySymbolSelector(other)(state)).toEqual([]);
  }
});

test("an EVM network's own coin has the price that the explorer reports, except on a test network", () => {
  selectNetwork('ethereum');
  const stats = { coin_image: null, coin_price: '2500.5', market_cap: '3e11' };
  expect(convertStatToMarketToken(stats, 'sepolia').price.usd).toBe(0);
  const coin = convertStatToMarketToken(stats, 'ethereum');
  expect(coin.metadata).toEqual({ name: 'Ethereum', logo: expect.stringContaining('http') });
  const asset = { symbol: 'ETH', chain: 'ethereum', amount: '2000000000000000000', decimals: 18 };
  const state = stateAfter([
    setAllTokensActionCreator([coin]),
    setAccountAssetsActionCreator([
      { ...asset, contract: '0xfake', chain: undefined, tokenType: 'ERC-20' },
      { ...asset, tokenType: 'Native' },
    ]),
  ]);
  expect(nativeAssetWithMarketInfoSelector(state)).toMatchObject({
    ...asset,
    name: 'Ethereum',
    price: 2500.5,
    currentCurrencyAmount: { currency: 'USD', amount: '5001000000000000000000' },
  });
  expect(nativeAssetSelector(stateAfter([]))).toBeUndefined();
  expect(nativeAssetWithMarketInfoSelector(stateAfter([]))).toBeUndefined();
});
