import { NavigationContext } from '@react-navigation/native';
import { fireEvent, render, screen } from '@testing-library/react';
import { Provider } from 'react-redux';
import { expect, onTestFinished, test, vi } from 'vitest';
import { CollapsibleTabs } from '@/components/UI/tabs/CollapsibleTabs';
import { toast } from '@/services/feedback/toast';
import { tavroPayService } from '@/services/networks/tavroPayService';
import { setActiveAssetActionCreator } from '@/store/activeAsset/actions';
import { configureStore } from '@/store/configureStore';
import { selectNetwork } from '@/store/selectors/testState';
import { setMinStakeAmountsActionCreator } from '@/store/staking/actions';
import { setAccountAssetsActionCreator } from '@/store/tokens/actions';
import type { RepositorySet } from '@/types/repositories';
import { ActionsButtons } from './ActionsButtons';

const tooLittle = 'You must have at least 25 TAVRO on the P chain to become a delegator.';

test.each([
  ['25000000000', '25000000000', ['TavroStaking']],
  ['24999999999', '25000000000', [tooLittle]],
  ['25000000000', '', []],
])('with a balance of %s and a minimum of "%s", Stake leads to %j', (amount, minimum, outcome) => {
  selectNetwork('tavro');
  const reaction = vi.fn();
  vi.spyOn(toast, 'error').mockImplementation(reaction);
  vi.spyOn(tavroPayService, 'init').mockReturnValue(new Promise(() => {}));
  onTestFinished(() => void vi.restoreAllMocks());
  const { store } = configureStore({ family: 'TAVRO' } as RepositorySet);
  const asset = { symbol: 'TAVRO', chain: 'P' };
  store.dispatch(setActiveAssetActionCreator(asset));
  store.dispatch(setAccountAssetsActionCreator([{ ...asset, amount, decimals: 9 }]));
  store.dispatch(
    setMinStakeAmountsActionCreator({ minDelegatorStake: minimum, minValidatorStake: '1' }),
  );
  render(
    <Provider store={store}>
      <NavigationContext value={{ navigate: reaction } as never}>
        <CollapsibleTabs tabs={[]} header={<ActionsButtons />} />
      </NavigationContext>
    </Provider>,
  );

  expect(screen.getByTestId('ActionsButtons').textContent).toBe('ReceiveStake');
  fireEvent.click(screen.getByText('Stake'));
  expect(reaction.mock.calls.flat()).toEqual(outcome);
});
