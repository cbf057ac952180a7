import { act, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { appService } from '@/services/appService';
import { currentConfirm } from '@/services/feedback/confirmAlert';
import { ENVXTavroKeyDerivation } from '@/types/keyDerivation';
import { EScreens } from '@/types/screens';
import { DerivationPath } from './DerivationPath';

const auths = vi.hoisted(() => ({
  onSelectAccount: vi.fn(() => new Promise(() => {})),
}));
const leaveTabsFor = vi.hoisted(() => vi.fn());
vi.mock('@/services/navigation', () => ({ leaveTabsFor }));
vi.mock('@/hooks/useAuths', () => ({ useAuths: () => auths }));
vi.mock('@/store/hooks', () => ({ useSelector: () => ({ keys: ['0x1'] }) }));
vi.mock('./DerivationPathModal', () => ({ DerivationPathModal: () => null }));
afterEach(() => vi.useRealTimers());

test('if the wallet has not opened a minute after a path was chosen, an alert says so and leads to the log-in', async () => {
  await appService.initialize();
  await appService.settingsManager.setNVXDerivationActive(true);
  vi.useFakeTimers();
  render(<DerivationPath />);
  fireEvent.click(screen.getByText(ENVXTavroKeyDerivation.Backup));

  await act(() => vi.advanceTimersByTimeAsync(59_000));
  expect(auths.onSelectAccount).toHaveBeenCalledOnce();
  expect(currentConfirm.get()).toBeUndefined();
  await act(() => vi.advanceTimersByTimeAsync(2_000));
  expect(currentConfirm.get()?.description).toContain('The operation has timed out.');
  currentConfirm.get()?.buttons[0]?.onPress?.();
  expect(leaveTabsFor).toHaveBeenCalledWith(EScreens.ImportAccount);
});
