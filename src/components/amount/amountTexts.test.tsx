/*
 * Checks how the two amount hooks turn token amounts into the chosen currency. Each case fills a
 * real store with one coin, its price and the exchange rates, then renders both hooks inside a
 * provider and compares their texts.
 */
import { renderHook } from '@testing-library/react';
import Big from 'big.js';
import type { ReactNode } from 'react';
import { Provider } from 'react-redux';
import { expect, test } from 'vitest';
import { setActiveAssetActionCreator } from '@/store/activeAsset/actions';
import { configureStore } from '@/store/configureStore';
import { selectNetwork } from '@/store/selectors/testState';
import {
  setAvailableCurrenciesActionCreator,
  setCurrentCurrencyActionCreator,
} from '@/store/settings/actions';
import { setAccountAssetsActionCreator, setAllTokensActionCreator } from '@/store/tokens/actions';
import type { RepositorySet } from '@/types/repositories';
import { useAmountFormatter, useTokenSendTexts } from './amountTexts';

/**
 * Calls both hooks in one render, so that they read the same store state. The order of the results
 * must match the expected array.
 */
const useTexts = () => [
  useAmountFormatter('2', 18, 'TOKEN').secondaryAmount,
  useTokenSendTexts(new Big(2), new Big('0.01')).feeText,
];

// At 2500 dollars, 2 ETH are worth 5,000 and the fee of 0.01 ETH is worth 25. Divided by 80,000,
// these give 0.0625 and 0.0003125 BTC. With a price of 0, the amount shows a dash and the fee
// leaves out its value.
test.each([
  [2500, 'USD', '≈ $ 5,000.00', '0.01 ETH ≈ $25.00'],
  [2500, 'BTC', '≈ ₿ 0.0625', '0.01 ETH ≈ ₿0.0003125'],
  [0, 'USD', '≈ $ —', '0.01 ETH'],
])(
  'at a price of %i dollars the value of an amount in %s is shown as "%s", and the fee as "%s"',
  (usd, currency, worth, fee) => {
    selectNetwork('ethereum');
    const { store } = configureStore({} as RepositorySet);
    // Spread into the token and the balance and also set as the active asset, so the three entries
    // agree on symbol and chain.
    const coin = { symbol: 'ETH', chain: 'ethereum' };
    const price = { usd, change_24hr: 0, marketcap_usd: 0, volume_usd_24h: 0 };
    store.dispatch(
      setAllTokensActionCreator([{ ...coin, metadata: {}, supply: { precision: 18 }, price }]),
    );
    store.dispatch(setAccountAssetsActionCreator([{ ...coin, amount: '1', decimals: 18 }]));
    store.dispatch(setActiveAssetActionCreator(coin));
    // Rates are units per dollar, so one BTC costs 80,000 dollars here.
    store.dispatch(setAvailableCurrenciesActionCreator({ USD: 1, BTC: 1 / 80_000 }));
    store.dispatch(setCurrentCurrencyActionCreator(currency));
    const wrapper = ({ children }: { children: ReactNode }) => (
      <Provider store={store}>{children}</Provider>
    );
    expect(renderHook(useTexts, { wrapper }).result.current).toEqual([worth, fee]);
  },
);
