import { expect, test } from 'vitest';
import { settings } from '@/settings/settings';
import type { ChainName } from '@/types/chains';
import { ERequestStatusType } from '@/types/enums';
import type { Action } from '../createAction';
import { setCurrentCurrencyActionCreator } from '../settings/actions';
import {
  setStakeQuantityActionCreator,
  setUnstakeInfoUpdateStatusActionCreator,
} from '../staking/actions';
import {
  resetAssetsActionCreator,
  setAccountAssetsActionCreator,
  setAllTokensActionCreator,
  setTokensInitLoadStatusActionCreator,
  setTokensUpdateStatusActionCreator,
} from '../tokens/actions';
import { hasTotalSelector, needsRefreshSelector } from './dataAvailability';
import { selectNetwork, stateAfter } from './testState';

const { pending, success, error } = ERequestStatusType;
const token = {
  symbol: 'ETH',
  metadata: {},
  supply: { precision: 18 },
  price: { usd: 2500, change_24hr: 0, marketcap_usd: 0, volume_usd_24h: 0 },
};
const balances = setAccountAssetsActionCreator([]);
const prices = setAllTokensActionCreator([token]);
const pricesOfZero = setAllTokensActionCreator([{ ...token, price: { ...token.price, usd: 0 } }]);
const usdc = { ...token, symbol: 'USDC', account: '0xc0' };
const listWithoutCoin = setAllTokensActionCreator([usdc]);
const coinWithoutPrice = setAllTokensActionCreator([...pricesOfZero.payload, usdc]);
const contract = settings.bridge.tokenContracts['ZRD-TAVROL2'];
const ownToken = (amount: string, usd: number) => [
  setAccountAssetsActionCreator([{ symbol: 'ZRD', contract, amount, decimals: 8 }]),
  setAllTokensActionCreator([
    token,
    { ...token, symbol: 'ZRD', account: contract, price: { ...token.price, usd } },
  ]),
];
const stake = setStakeQuantityActionCreator({ quantity: '0', decimals: 9 });
const refund = setUnstakeInfoUpdateStatusActionCreator(success);

test.each<[ChainName, string, boolean, Action[]]>([
  ['ethereum', 'balances and prices', true, [balances, prices]],
  ['ethereum', 'a token list without any price', false, [balances, pricesOfZero]],
  // On test networks no token has a price.
  ['tavro-test', 'a token list without any price', true, [balances, pricesOfZero, stake]],
  ['ethereum', 'a token list that lacks ETH', false, [balances, listWithoutCoin]],
  ['ethereum', 'a token list in which ETH has no price', false, [balances, coinWithoutPrice]],
  ['ethereum', 'only prices', false, [prices]],
  ['ethereum', 'only balances', false, [balances]],
  [
    'ethereum',
    'balances that were reset for another account',
    false,
    [balances, prices, resetAssetsActionCreator()],
  ],
  [
    'ethereum',
    'no exchange rate',
    false,
    [balances, prices, setCurrentCurrencyActionCreator('EUR')],
  ],
  ['tavrol2', 'its own token and a price for it', true, ownToken('5', 0.4)],
  ['tavrol2', 'no price for its own token', false, ownToken('5', 0)],
  ['tavrol2', 'no price for a token that is not held', true, ownToken('0', 0)],
  ['tavro', 'no data about the stake', false, [balances, prices]],
  ['tavro', 'all data', true, [balances, prices, stake]],
  ['norvix', 'no data about a refund', false, [balances, prices, stake]],
  ['norvix', 'all data', true, [balances, prices, stake, refund]],
])('on %s with %s, the total is known: %s', (network, _what, expected, actions) => {
  selectNetwork(network);
  expect(hasTotalSelector(stateAfter(actions))).toBe(expected);
});

test('a refresh is needed after a failed load, until the next load succeeds', () => {
  selectNetwork('ethereum');
  const load = setTokensInitLoadStatusActionCreator;
  const update = setTokensUpdateStatusActionCreator;
  const steps = [load(pending), load(success), update(error), update(pending), load(success)];
  const needed = steps.map((_, i) =>
    needsRefreshSelector(stateAfter([balances, prices, ...steps.slice(0, i + 1)])),
  );
  expect(needed).toEqual([false, false, true, true, false]);
});
