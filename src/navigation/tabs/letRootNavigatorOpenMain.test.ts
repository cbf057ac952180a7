import { CommonActions, TabRouter } from '@react-navigation/native';
import { expect, test } from 'vitest';
import { EScreens } from '@/types/screens';
import { letRootNavigatorOpenMain } from './letRootNavigatorOpenMain';

const { Main, MainTab, Settings, Wallet } = EScreens;
const options = {
  routeNames: [Wallet, Main, Settings],
  routeParamList: {},
  routeGetIdList: {},
};
const original = TabRouter({});
const router = letRootNavigatorOpenMain(original);
const state = original.getInitialState(options);

test.each([
  ['navigation to the signed-in part', CommonActions.navigate(Main, { onEnterSuccess: () => {} })],
  [
    'a reset to the signed-in part',
    CommonActions.reset({
      index: 0,
      routes: [{ name: Main, state: { routes: [{ name: MainTab }] } }],
    }),
  ],
])('the tab router lets the root navigator handle %s', (_what, action) => {
  expect(original.getStateForAction(state, action, options)).not.toBeNull();
  expect(router.getStateForAction(state, action, options)).toBeNull();
});

test('the tab router opens the other tabs', () => {
  const next = router.getStateForAction(state, CommonActions.navigate(Settings), options);
  expect(next).toMatchObject({ index: 2 });
});
