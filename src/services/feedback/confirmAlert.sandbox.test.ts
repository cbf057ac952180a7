/*
 * Checks, on the phone branch and with a mocked system alert, that the count of open dialogs stays
 * right after a replacement.
 */
import { Alert } from 'react-native';
import { expect, test, vi } from 'vitest';
import { currentConfirm } from './confirmAlert';
import { inform } from './inform';

vi.mock('@/platform/target', async (original) => ({
  ...(await original<object>()),
  inBrowser: false,
}));

test('a dialog that has replaced another one on Android counts as open until it is closed', () => {
  const alert = vi.spyOn(Alert, 'alert').mockReturnValue();
  inform('Unfinished move', '');
  inform('Your transaction was sent', '');
  const [first, second] = alert.mock.calls;
  // The replaced dialog reports onDismiss, which lowers the count from 2 to 1.
  first?.[3]?.onDismiss?.();
  expect(currentConfirm.isAnyOpen()).toBe(true);
  second?.[2]?.[0]?.onPress?.();
  expect(currentConfirm.isAnyOpen()).toBe(false);
  alert.mockRestore();
});
