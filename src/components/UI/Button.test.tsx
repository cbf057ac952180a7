/*
 * Presses `Button` in two ways: with Enter from anywhere on its screen, and with a click on the
 * button itself. Only the click respects `disabled`, so each way has its own test. Within a test
 * the call count of one mock carries over from step to step, so the order of the steps matters.
 */
import { act, fireEvent, render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { screenForTests } from '@/hooks/screenForTests';
import { CoveredContext } from '@/hooks/useReceivesKeyPresses';
import { Button } from './Button';

/**
 * React ignores a `keypress` event whose `charCode` is 0, so the code is given as well as the
 * key's name.
 */
const pressEnter = (on: Element = document.body, options = {}) =>
  fireEvent.keyPress(on, { key: 'Enter', charCode: 13, ...options });

// Enter calls `onPress` even while the button is disabled: `onPress` itself checks whether it may run.
test('Enter submits once for each press, even if the button is disabled, and only on the focused screen', () => {
  const { wrapper, focus, blur } = screenForTests();
  const submit = vi.fn();
  const screenWith = ({ isCovered }: { isCovered: boolean }) => (
    <CoveredContext value={isCovered}>
      <input title="Amount" />
      <textarea title="Memo" />
      <Button title="Back" onPress={() => {}} />
      <Button title="Send" onPress={submit} withEnterSubmit disabled />
    </CoveredContext>
  );
  const { rerender } = render(screenWith({ isCovered: false }), { wrapper });

  pressEnter();
  expect(submit).toHaveBeenCalledExactlyOnceWith();
  pressEnter(screen.getByTitle('Amount'));
  expect(submit).toHaveBeenCalledTimes(2);

  // From here on the count must stay at 2.
  pressEnter(document.body, { repeat: true });
  // A button and a field with several lines handle Enter themselves.
  pressEnter(screen.getByRole('button', { name: 'Back' }));
  pressEnter(screen.getByTitle('Memo'));
  blur();
  pressEnter();
  // The screen gets its focus back first, so that only the cover can stop the next Enter.
  focus();
  rerender(screenWith({ isCovered: true }));
  pressEnter();
  expect(submit).toHaveBeenCalledTimes(2);
});

test('a press counts while the button loads, but not while it is disabled', async () => {
  const press = vi.fn();
  const { rerender } = render(<Button title="Send" testID="Send" onPress={press} isLoading />);
  screen.getByTestId('Send-Loader');
  // The async `act` lets updates and promises that the click starts finish before the next check.
  const click = () => act(async () => void fireEvent.click(screen.getByTestId('Send')));
  await click();
  expect(press).toHaveBeenCalledExactlyOnceWith();
  rerender(<Button title="Send" testID="Send" onPress={press} disabled />);
  await click();
  expect(press).toHaveBeenCalledOnce();
});
