import { CommonActions, TabRouter } from '@react-navigation/native';
import { expect, test } from 'vitest';
import { EScreens } from '@/types/screens';
import { leavesMainToRoot } from './mainSlot';

const { Main, MainTab, Settings, Wallet } = EScreens;
const names = {
  routeNames: [Wallet, Main, Settings],
  routeParamList: {},
  routeGetIdList: {},
};
const original = TabRouter({});
const router = leavesMainToRoot(original);
const state = original.getInitialState(names);

test.each([
  ['a call of the signed-in part', CommonActions.navigate(Main, { onEnterSuccess: () => {} })],
  [
    'a new beginning there',
    CommonActions.reset({
      index: 0,
      routes: [{ name: Main, state: { routes: [{ name: MainTab }] } }],
    }),
  ],
])('%s passes the tabs', (_what, action) => {
  expect(original.getStateForAction(state, action, names)).not.toBeNull();
  expect(router.getStateForAction(state, action, names)).toBeNull();
});

test('other tabs open as ever', () => {
  const next = router.getStateForAction(state, CommonActions.navigate(Settings), names);
  expect(next).toMatchObject({ index: 2 });
});
