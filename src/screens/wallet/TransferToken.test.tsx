import { NavigationContext } from '@react-navigation/native';
import { fireEvent, render, screen } from '@testing-library/react';
import type { ComponentProps } from 'react';
import { Provider } from 'react-redux';
import { expect, test, vi } from 'vitest';
import { configureStore } from '@/store/configureStore';
import { assetsTokensSelector } from '@/store/selectors/assets';
import { goLive } from '@/store/selectors/testState';
import { setAccountAssetsActionCreator } from '@/store/tokens/actions';
import type { RepositorySet } from '@/types/repositories';
import { ETokenActionTypes } from '@/types/routes';
import { TransferToken } from './TransferToken';

type Navigation = ComponentProps<typeof NavigationContext.Provider>['value'];

test('a move between the Tavro chains keeps the source as the token that is sent', () => {
  goLive('tavro');
  const { store } = configureStore({ family: 'TAVRO' } as RepositorySet);
  const held = (chain: string) => ({ symbol: 'TAVRO', chain, amount: '5', decimals: 9 });
  store.dispatch(setAccountAssetsActionCreator([held('X'), held('P')]));
  const navigate = vi.fn();
  const push = vi.fn();
  const navigation: unknown = { navigate, push };
  const pick = (chain: string, type?: ETokenActionTypes) => {
    const token = assetsTokensSelector(store.getState()).find((asset) => asset.chain === chain);
    const { unmount } = render(
      <NavigationContext value={navigation as Navigation}>
        <Provider store={store}>{token && <TransferToken token={token} type={type} />}</Provider>
      </NavigationContext>,
    );
    fireEvent.click(screen.getByText(`Tavro ${chain}-Chain`));
    unmount();
  };

  pick('P');
  expect(store.getState().activeAsset.symbol).toBeUndefined();

  const { crossChainSwapSource, crossChainSwapDestination } = ETokenActionTypes;
  pick('X', crossChainSwapSource);
  const second = { title: 'Destination Chain', actionType: crossChainSwapDestination };
  expect(push).toHaveBeenCalledExactlyOnceWith('Tokens', second);

  pick('P', crossChainSwapDestination);
  const move = { initialRoute: 'SelectAmount', chain: 'X', recipient: { acc: 'P' } };
  expect(navigate).toHaveBeenCalledExactlyOnceWith('SendAsset', move);
  expect(store.getState().activeAsset).toMatchObject({ symbol: 'TAVRO', chain: 'X' });
});
