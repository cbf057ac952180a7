/*
 * Tests the staking section through its rendered page and a real store. `showSection` selects the
 * network, fills a new store with the given actions and renders, so a case is defined by its
 * actions, and an action left out stands for data that has not loaded. The cases cover the
 * countdown of a refund, the text of the rewards row and the messages that follow a press.
 */
import { act, fireEvent, render, screen } from '@testing-library/react';
import { Provider } from 'react-redux';
import { afterEach, expect, test, vi } from 'vitest';
import { screenForTests } from '@/hooks/screenForTests';
import { ONE_DAY } from '@/lib/time';
import { toast } from '@/services/feedback/toast';
import { setActiveAssetActionCreator } from '@/store/activeAsset/actions';
import { configureStore } from '@/store/configureStore';
import type { Action } from '@/store/createAction';
import { selectNetwork } from '@/store/selectors/testState';
import {
  setDelegatorActionCreator,
  setStakeQuantityActionCreator,
  setUnstakeInfoActionCreator,
} from '@/store/staking/actions';
import type { UnstakeInfo } from '@/store/staking/state';
import { setAssetsTransfersActionCreator } from '@/store/transfers/actions';
import type { RepositorySet } from '@/types/repositories';
import type { VoterRow } from '@/types/staking';
import { StakingSection } from './StakingSection';

// This also runs after a failed test, so fake timers and the spy on the toast cannot leak into the
// next one.
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

/**
 * Returns the mock that the section received as `reload`, so that a test can count its calls.
 */
function showSection(network: 'norvix' | 'tavro', ...actions: Action[]) {
  selectNetwork(network);
  // The repository set holds nothing but the family, which the cast hides from the compiler. A
  // case that needs a repository's method has to supply it.
  const { store } = configureStore({ family: network.toUpperCase() } as RepositorySet);
  for (const action of actions) store.dispatch(action);
  const reload = vi.fn();
  const section = (
    <Provider store={store}>
      <StakingSection reload={reload} />
    </Provider>
  );
  render(section, { wrapper: screenForTests().wrapper });
  return reload;
}

test('when a refund is due, its countdown disappears and the page reloads once', async () => {
  // The clock starts two seconds before a full day has passed since the request, which is the 0:02
  // expected below.
  vi.useFakeTimers({ now: Date.parse('2026-03-05T10:00:00Z') + ONE_DAY - 2000 });
  // The request time names no zone, but it must mean the same instant as the UTC time above for
  // the countdown to match. 50000 units with 4 decimals are the 5 NVX in the row.
  const refund = { quantity: '50000', decimals: 4, requestTime: '2026-03-05T10:00:00' };
  const reload = showSection(
    'norvix',
    setActiveAssetActionCreator({ symbol: 'NVX', contract: 'eosio.token' }),
    setUnstakeInfoActionCreator(refund as UnstakeInfo),
  );
  // A function, because the text has to be read again after time has moved on.
  const row = () => screen.getByTestId('RowItem-Wrapper-Unstaking').textContent;
  expect(row()).toContain('5 NVX / Claim in 0:02');
  expect(reload).not.toHaveBeenCalled();
  // Five seconds lead three seconds past the due time, so a reload that repeated on later ticks
  // would be counted too.
  await act(() => vi.advanceTimersByTimeAsync(5000));
  expect(row()).toContain('5 NVX / Claim Now');
  expect(reload).toHaveBeenCalledOnce();
});

const nvx = setActiveAssetActionCreator({ symbol: 'NVX', contract: 'eosio.token' });
const pChain = { symbol: 'TAVRO', chain: 'P' };
const tavro = setActiveAssetActionCreator(pChain);
/**
 * Dispatching undefined records that there is no delegator. Without this action the rewards are
 * still unknown, and the row shows a dash.
 */
const noRewards = setDelegatorActionCreator(undefined);
/**
 * On Tavro an empty history plays the same part: it has loaded and contains no reward.
 */
const noHistory = setAssetsTransfersActionCreator({ ...pChain, transfers: [] });

test.each([
  ['norvix', '-', [nvx]],
  ['norvix', '0 NVX', [nvx, noRewards]],
  ['tavro', '-', [tavro]],
  ['tavro', '0 TAVRO', [tavro, noHistory]],
] as const)(
  'on %s the rewards are shown as "%s": a dash until they are loaded, zero if there are none',
  (network, text, actions) => {
    showSection(network, ...actions);
    const row = screen.getByTestId('RowItem-Wrapper-Staking Rewards');
    // No case puts prices into the store, so the value column is a dash even where the amount is
    // zero.
    const valueWithoutPrices = '-';
    expect(row.textContent).toBe(`Staking Rewards${text}${valueWithoutPrices}`);
  },
);

const voterWith = (isqualified: number) =>
  setDelegatorActionCreator({ isqualified, claimamount: 0, lastclaim: 0 } as VoterRow);

/**
 * The quantity is in the smallest units: "5" is 0.0005 NVX, which is little but still a stake.
 */
const staked = (quantity: string) => setStakeQuantityActionCreator({ quantity, decimals: 4 });

// The last two cases have the same voter and differ only in the stake, so the advice to vote must
// depend on something being staked.
test.each([
  ['while the rewards are not known', 'Network error', [nvx]],
  ['without a stake', 'No staking rewards to claim', [nvx, noRewards]],
  ['on the day of the stake', 'No staking rewards to claim', [nvx, voterWith(1)]],
  ['with too few votes', 'you must select 4 block producers', [nvx, staked('5'), voterWith(0)]],
  ['after all was unstaked', 'No staking rewards to claim', [nvx, staked('0'), voterWith(0)]],
])('Claim says why there is nothing to claim %s', async (_case, text, actions) => {
  const showError = vi.spyOn(toast, 'error').mockReturnValue('');
  showSection('norvix', ...actions);
  fireEvent.click(screen.getByTestId('claim-button'));
  // The message can appear after the click has returned, so the test waits for it. The Tavro test
  // below expects it at once.
  await vi.waitFor(() => expect(showError).toHaveBeenCalledWith(expect.stringContaining(text)));
});

test.each([
  ['without a delegation', 'You do not have any pending rewards', [tavro, noHistory]],
  ['before the history has loaded', 'Network error', [tavro]],
])(
  'on Tavro, a press on Staked %s shows "%s", and there is no Claim button',
  (_case, text, actions) => {
    const showError = vi.spyOn(toast, 'error').mockReturnValue('');
    showSection('tavro', ...actions);
    fireEvent.click(screen.getByText('Staked'));
    expect(showError).toHaveBeenCalledWith(expect.stringContaining(text));
    // `queryByTestId` returns null for a missing element, where `getByTestId` would throw.
    expect(screen.queryByTestId('claim-button')).toBeNull();
  },
);
