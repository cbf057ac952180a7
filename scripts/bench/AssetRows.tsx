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

const LISTED = 5000;
const HELD = 500;
const ON_SCREEN = 12;
const RUNS = 200;

const nameOf = (i: number) => ({ symbol: `TOKEN${i}`, contract: `contract${i % 700}` });

const listed = Array.from({ length: LISTED }, (_, i) => ({
  symbol: nameOf(i).symbol,
  account: nameOf(i).contract,
  rank: (i * 7919) % LISTED,
  metadata: { name: `Token ${i}`, logo: '' },
  supply: { precision: 4 },
  price: { usd: (LISTED - i) / 8, change_24hr: 1, marketcap_usd: 1e6, volume_usd_24h: 1e4 },
}));

/** Returns balances as a response contains them: every record is new, but only the first amount changes. */
const balances = (run: number) =>
  Array.from({ length: HELD }, (_, i) => ({
    ...nameOf((i * LISTED) / HELD),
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
    .tokens.slice(0, ON_SCREEN)
    .map((asset) => <Row key={asset.symbol} asset={asset} />);

async function prepareStore() {
  await appService.initialize();
  const store = configureStore({
    reducer: getRootReducer(),
    middleware: (defaults) => defaults({ immutableCheck: false, serializableCheck: false }),
  });
  store.dispatch(setAllTokensActionCreator(listed));
  store.dispatch(setAccountAssetsActionCreator(balances(0)));
  return store;
}

type Store = Awaited<ReturnType<typeof prepareStore>>;

/** Returns the median time in microseconds until React has rendered what an action changes. */
function measure(actions: number, act: (run: number) => void): number {
  const times = Array.from({ length: RUNS }, (_, run) => {
    const start = performance.now();
    for (let i = 0; i < actions; i++) flushSync(() => act(run));
    return ((performance.now() - start) * 1000) / actions;
  });
  return times.sort((a, b) => a - b)[RUNS / 2] ?? Number.NaN;
}

function measureBoth(store: Store) {
  const shown = () => document.body.textContent;
  const before = shown();
  const balance = measure(1, (run) => store.dispatch(setAccountAssetsActionCreator(balances(run))));
  const after = shown();
  const unrelated = measure(100, (attemptsCount) =>
    store.dispatch(setEntryAttemptActionCreator({ attemptsCount })),
  );
  if (before === after || shown() !== after) throw new Error('The rows show something else');
  return JSON.stringify({ balance, unrelated });
}

/** Renders the first rows of a wallet with thousands of tokens, then measures how fast they follow the state. */
export function App() {
  const [store, setStore] = useState<Store>();
  const [result, setResult] = useState<string>();
  useEffect(() => {
    prepareStore().then((prepared) => {
      setStore(prepared);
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
