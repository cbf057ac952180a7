import { act, render } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { setVisibility } from '@/platform/device/visibilityForTests';
import { AuthorizeButton } from './AuthorizeButton';

afterEach(() => void vi.useRealTimers());

test('a touch does not count if the user has only just come back to a sheet that opened meanwhile', () => {
  vi.useFakeTimers();
  setVisibility('hidden');
  const { getByTestId } = render(<AuthorizeButton isWaiting={false} onPress={() => {}} />);
  const button = getByTestId('AuthorizeButton_button');
  const isCovered = () => button.parentElement?.lastElementChild !== button;
  act(() => void vi.advanceTimersByTime(60_000));
  expect(isCovered()).toBe(true);
  act(() => setVisibility('visible'));
  act(() => void vi.advanceTimersByTime(699));
  expect(isCovered()).toBe(true);
  act(() => void vi.advanceTimersByTime(1));
  expect(isCovered()).toBe(false);
});

test('a touch does not count right after the fee has appeared', () => {
  vi.useFakeTimers();
  const { getByTestId, rerender } = render(<AuthorizeButton isWaiting onPress={() => {}} />);
  const isCovered = () => {
    const button = getByTestId('AuthorizeButton_button');
    return button.parentElement?.lastElementChild !== button;
  };
  act(() => void vi.advanceTimersByTime(5000));
  rerender(<AuthorizeButton isWaiting={false} onPress={() => {}} />);
  act(() => void vi.advanceTimersByTime(699));
  expect(isCovered()).toBe(true);
  act(() => void vi.advanceTimersByTime(1));
  expect(isCovered()).toBe(false);
});

test('the button says that a payment is sent, whatever the site calls itself', () => {
  const { getByTestId } = render(
    <AuthorizeButton isPayment isWaiting={false} onPress={() => {}} />,
  );
  expect(getByTestId('AuthorizeButton_button').textContent).toBe('Send now');
});
