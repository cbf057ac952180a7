/*
 * Checks the short period after a payment's result appears, in which presses are ignored, using
 * fake timers to move past it. Leaving by Enter or Back must work only afterwards, and a result
 * that disappears within that period must be repeated in a dialog.
 */
import { act, fireEvent, render } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { screenForTests } from '@/hooks/screenForTests';
import { currentConfirm } from '@/services/feedback/confirmAlert';
import { DarkPaymentResult } from './PaymentResult';

afterEach(() => void vi.useRealTimers());

test('a press that was meant for the button that pays does not close the result', () => {
  vi.useFakeTimers();
  const leave = vi.fn();
  const { wrapper } = screenForTests();
  const { getByRole } = render(
    <DarkPaymentResult title="Sent" buttonTitle="Return" onLeave={leave} />,
    { wrapper },
  );
  // While the guard is active, an element that is not a button follows the button inside the same
  // parent.
  const isCovered = () => getByRole('button').parentElement?.lastElementChild?.role !== 'button';
  function pressEnterAndBack() {
    fireEvent.keyPress(document.body, { key: 'Enter', charCode: 13 });
    act(() => void previewPhone?.pressBack());
  }
  pressEnterAndBack();
  expect(leave).not.toHaveBeenCalled();
  expect(isCovered()).toBe(true);

  act(() => void vi.advanceTimersByTime(700));
  pressEnterAndBack();
  // Enter and Back each leave once, which makes two calls.
  expect(leave).toHaveBeenCalledTimes(2);
  expect(isCovered()).toBe(false);
});

// The two durations lie on either side of the moment when the result starts to accept presses.
test.each([
  ['a dialog tells of a result that was closed unread', 300, 'Sent'],
  ['a result that was read needs no dialog', 700, undefined],
])('%s', (_, shownFor, told) => {
  vi.useFakeTimers();
  const { wrapper } = screenForTests();
  const result = <DarkPaymentResult title="Sent" buttonTitle="Return" onLeave={vi.fn()} />;
  const { unmount } = render(result, { wrapper });
  act(() => void vi.advanceTimersByTime(shownFor));
  unmount();
  expect(currentConfirm.get()?.title).toBe(told);
  // The dialog's state is shared between the cases, so it is cleared before the next one expects
  // no dialog.
  currentConfirm.close();
  currentConfirm.closed();
});
