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
const noPrice = setAllTokensActionCreator([{ ...token, price: { ...token.price, usd: 0 } }]);
const usdc = { ...token, symbol: 'USDC', account: '0xc0' };
const noCoin = setAllTokensActionCreator([usdc]);
const freeCoin = setAllTokensActionCreator([...noPrice.payload, usdc]);
const contract = settings.bridge.tokenContracts['ZRD-TAVROL2'];
const ownToken = (amount: string, usd: number) => [
  setAccountAssetsActionCreator([{ symbol: 'ZRD', contract, amount, decimals: 8 }]),
  setAllTokensActionCreator([
    token,
    { ...token, symbol: 'ZRD', account: contract, price: { ...token.price, usd } },
  ]),
];
const stake = setStakeQuantityActionCreator({ quantity: '0', decimals: 9 });
const unstake = setUnstakeInfoUpdateStatusActionCreator(success);

test.each<[ChainName, string, Action[], boolean]>([
  ['ethereum', 'balances and prices', [balances, prices], true],
  ['ethereum', 'a list without any price', [balances, noPrice], false],
  ['tavro-test', 'a list without any price', [balances, noPrice, stake], true],
  ['ethereum', 'no price of its coin', [balances, noCoin], false],
  ['ethereum', 'a coin that is listed without a price', [balances, freeCoin], false],
  ['ethereum', 'prices alone', [prices], false],
  ['ethereum', 'balances alone', [balances], false],
  [
    'ethereum',
    'balances of another account',
    [balances, prices, resetAssetsActionCreator()],
    false,
  ],
  ['ethereum', 'no rate', [balances, prices, setCurrentCurrencyActionCreator('EUR')], false],
  ['tavrol2', 'its own token', ownToken('5', 0.4), true],
  ['tavrol2', 'no price of its own token', ownToken('5', 0), false],
  ['tavrol2', 'no price of a token that is not held', ownToken('0', 0), true],
  ['tavro', 'no stake', [balances, prices], false],
  ['tavro', 'all', [balances, prices, stake], true],
  ['norvix', 'nothing of the refund', [balances, prices, stake], false],
  ['norvix', 'all', [balances, prices, stake, unstake], true],
])('on %s there is a total with %s: %#', (network, _what, actions, expected) => {
  selectNetwork(network);
  expect(hasTotalSelector(stateAfter(actions))).toBe(expected);
});

test('a refresh is needed after a failure, until the next load ends well', () => {
  selectNetwork('ethereum');
  const first = setTokensInitLoadStatusActionCreator;
  const update = setTokensUpdateStatusActionCreator;
  const steps = [first(pending), first(success), update(error), update(pending), first(success)];
  const needed = steps.map((_, i) =>
    needsRefreshSelector(stateAfter([balances, prices, ...steps.slice(0, i + 1)])),
  );
  expect(needed).toEqual([false, false, true, true, false]);
});
