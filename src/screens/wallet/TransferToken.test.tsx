import { initializeConstants } from '@libs/bridge/wrapConstants';
import { NavigationContext } from '@react-navigation/native';
import { cleanup, fireEvent, render, screen } from '@testing-library/react';
import type { ComponentProps, ReactElement } from 'react';
import { Provider } from 'react-redux';
import { expect, test, vi } from 'vitest';
import { AssetToken } from '@/components/tokens/AssetToken';
import { appService } from '@/services/appService';
import { configureStore } from '@/store/configureStore';
import { assetsTokensSelector } from '@/store/selectors/assets';
import { selectNetwork } from '@/store/selectors/testState';
import type { WalletAsset } from '@/store/selectors/walletAsset';
import { setAccountAssetsActionCreator } from '@/store/tokens/actions';
import type { RepositorySet } from '@/types/repositories';
import { ETokenActionTypes } from '@/types/routes';
import { TransferToken } from './TransferToken';

type Navigation = ComponentProps<typeof NavigationContext.Provider>['value'];

function openWallet(network: 'tavro' | 'norvix') {
  selectNetwork(network);
  const { store } = configureStore({ family: network.toUpperCase() } as RepositorySet);
  const navigation = { navigate: vi.fn(), push: vi.fn() };
  function show(row?: ReactElement) {
    cleanup();
    render(
      <NavigationContext value={navigation as unknown as Navigation}>
        <Provider store={store}>{row}</Provider>
      </NavigationContext>,
    );
  }
  return { store, show, ...navigation };
}

function openPicker() {
  const { store, show, navigate, push } = openWallet('tavro');
  const held = (chain: string) => ({ symbol: 'TAVRO', chain, amount: '5', decimals: 9 });
  store.dispatch(setAccountAssetsActionCreator([held('X'), held('P')]));
  function pick(chain: string, type?: ETokenActionTypes) {
    const token = assetsTokensSelector(store.getState()).find((asset) => asset.chain === chain);
    show(token && <TransferToken token={token} type={type} />);
    fireEvent.click(screen.getByText(`Tavro ${chain}-Chain`));
  }
  return { store, pick, navigate, push };
}

test('a move between the Tavro chains keeps the source as the token that is sent', () => {
  const { store, pick, navigate, push } = openPicker();
  pick('P'); // without an action a press chooses nothing
  expect(store.getState().activeAsset.symbol).toBeUndefined();

  const { crossChainSwapSource, crossChainSwapDestination } = ETokenActionTypes;
  pick('X', crossChainSwapSource);
  const destinationPicker = { title: 'Destination Chain', actionType: crossChainSwapDestination };
  expect(push).toHaveBeenCalledExactlyOnceWith('Tokens', destinationPicker);

  pick('P', crossChainSwapDestination);
  const move = { initialRoute: 'SelectAmount', chain: 'X', recipient: { acc: 'P' } };
  expect(navigate).toHaveBeenCalledExactlyOnceWith('SendAsset', move);
  expect(store.getState().activeAsset).toMatchObject({ symbol: 'TAVRO', chain: 'X' });
});

test('an unknown action throws an error and opens no screen', () => {
  const { pick, navigate, push } = openPicker();
  const errors: string[] = [];
  const note = (event: ErrorEvent) => {
    event.preventDefault();
    errors.push(event.message);
  };
  window.addEventListener('error', note, { once: true });
  pick('X', 'Burn' as ETokenActionTypes);
  expect(errors).toEqual(['Curren chain is not supported']);
  expect([...navigate.mock.calls, ...push.mock.calls]).toEqual([]);
});

test.each([
  [{ contract: 'norvix.swaps', name: 'BTCUSD pool' }, 'Liquidity Token'],
  [{ contract: 'xtokens', name: 'Bitcoin' }, 'Bitcoin'],
  [{ contract: 'xtokens', name: '' }, 'BTC'],
])('%o is called "%s" on the home screen and in the token picker', (named, title) => {
  const { show } = openWallet('norvix');
  vi.spyOn(appService.wallet, 'wrapConstants', 'get').mockReturnValue(
    initializeConstants('norvix'),
  );
  const token = { symbol: 'BTC', amount: '1', decimals: 8, price: 0, ...named } as WalletAsset;
  show(<AssetToken token={token} />);
  screen.getByTestId(`RowItem-Wrapper-${title}`);
  show(<TransferToken token={token} />);
  screen.getByTestId(`RowItem-Wrapper-${title}`);
  // This fails if the row shows the symbol twice.
  screen.getByText('BTC');
});
