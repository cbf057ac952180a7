/*
 * Measures in a browser how quickly rows of assets follow a change of the Redux state. The store
 * is filled with 5,000 generated tokens and 500 balances, and the first 12 assets are rendered
 * from it. After a pause, actions are dispatched one by one and each is rendered at once: first
 * new balances, then an action that must leave the rows alone. Both medians appear as JSON in the
 * element `Result`, which stays absent if a check throws.
 */
import { median } from '@libs/bridge/median';
import { configureStore } from '@reduxjs/toolkit';
import { memo, useEffect, useState } from 'react';
import { flushSync } from 'react-dom';
import { Text, View } from 'react-native';
import { Provider } from 'react-redux';
import { appService } from '@/services/appService';
import { setEntryAttemptActionCreator } from '@/store/entryAttempts/actions';
import { useSelector } from '@/store/hooks';
import { getRootReducer } from '@/store/rootReducer';
import {
  currentAssetTotalBalanceInCurrentCurrencySelector,
  currentAssetTotalBalanceSelector,
} from '@/store/selectors/assetRowTexts';
import { assetsSelector } from '@/store/selectors/assets';
import type { WalletAsset } from '@/store/selectors/walletAsset';
import { setAccountAssetsActionCreator, setAllTokensActionCreator } from '@/store/tokens/actions';

const LISTED_TOKENS = 5000;
const HELD_TOKENS = 500;
const VISIBLE_ROWS = 12;
const RUNS = 200;

/**
 * Symbols are unique, but contracts are shared: tokens 0, 700 and 1,400 all belong to `contract0`.
 */
const tokenId = (i: number) => ({ symbol: `TOKEN${i}`, contract: `contract${i % 700}` });

/**
 * 7919 and 5,000 have no common factor, so each rank from 0 to 4,999 occurs once: token 1 gets
 * 2,919. Prices fall from 625 dollars to 0.125.
 */
const listedTokens = Array.from({ length: LISTED_TOKENS }, (_, i) => ({
  symbol: tokenId(i).symbol,
  account: tokenId(i).contract,
  rank: (i * 7919) % LISTED_TOKENS,
  metadata: { name: `Token ${i}`, logo: '' },
  supply: { precision: 4 },
  price: { usd: (LISTED_TOKENS - i) / 8, change_24hr: 1, marketcap_usd: 1e6, volume_usd_24h: 1e4 },
}));

/** Returns the balances of a new response. Every object in it is new, but only the first amount has changed. */
const balancesOfRun = (run: number) =>
  Array.from({ length: HELD_TOKENS }, (_, i) => ({
    ...tokenId((i * LISTED_TOKENS) / HELD_TOKENS),
    amount: String(i === 0 ? 200_000_000 + run : 123_456_789 + i),
    decimals: 4,
  }));

const Row = memo(({ asset }: { asset: WalletAsset }) => (
  <Text>
    {asset.symbol}
    {useSelector((state) => currentAssetTotalBalanceSelector(state, asset))}
    {useSelector((state) => currentAssetTotalBalanceInCurrentCurrencySelector(state, asset))}
  </Text>
));

const Rows = () =>
  useSelector(assetsSelector)
    .tokens.slice(0, VISIBLE_ROWS)
    .map((asset) => <Row key={asset.symbol} asset={asset} />);

async function prepareStore() {
  await appService.initialize();
  const store = configureStore({
    reducer: getRootReducer(),
    // These checks would walk through the large state at each dispatch and be timed with it.
    middleware: (defaults) => defaults({ immutableCheck: false, serializableCheck: false }),
  });
  store.dispatch(setAllTokensActionCreator(listedTokens));
  store.dispatch(setAccountAssetsActionCreator(balancesOfRun(0)));
  return store;
}

type Store = Awaited<ReturnType<typeof prepareStore>>;

/** Returns the median time in microseconds from dispatching an action until React has rendered the change. */
function measure(actionsPerRun: number, dispatch: (run: number) => void): number {
  const times = Array.from({ length: RUNS }, (_, run) => {
    const start = performance.now();
    // Without `flushSync` React could render after the clock is read, or render several of the
    // actions together.
    for (let i = 0; i < actionsPerRun; i++) flushSync(() => dispatch(run));
    // Milliseconds become microseconds per action: 100 actions in 2 ms give 2 * 1000 / 100 = 20.
    return ((performance.now() - start) * 1000) / actionsPerRun;
  });
  return median(times);
}

function measureBoth(store: Store) {
  // The result is rendered only after both measurements, so until then it cannot alter this text.
  const shownText = () => document.body.textContent;
  const before = shownText();
  const balance = measure(1, (run) =>
    store.dispatch(setAccountAssetsActionCreator(balancesOfRun(run))),
  );
  const after = shownText();
  // One such action is too fast for the browser's clock.
  const unrelated = measure(100, (attemptsCount) =>
    store.dispatch(setEntryAttemptActionCreator({ attemptsCount })),
  );
  if (before === after) throw new Error('The rows did not show the new balance.');
  if (shownText() !== after) throw new Error('An unrelated action has changed the rows.');
  return JSON.stringify({ balance, unrelated });
}

/** Renders the first rows of a list with thousands of tokens, then measures how fast they follow the state. */
export function App() {
  const [store, setStore] = useState<Store>();
  const [result, setResult] = useState<string>();
  useEffect(() => {
    prepareStore().then((prepared) => {
      setStore(prepared);
      // The rows need time to render first, or `before` would be read from a page without them.
      setTimeout(() => setResult(measureBoth(prepared)), 500);
    });
  }, []);
  return (
    <View>
      {store && (
        <Provider store={store}>
          <Rows />
        </Provider>
      )}
      {result && <Text testID="Result">{result}</Text>}
    </View>
  );
}
