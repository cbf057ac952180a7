import { fireEvent, render, screen } from '@testing-library/react';
import { expect, test } from 'vitest';
import { Keyboard } from '../UI/Keyboard';
import { useStakeAmount } from './useStakeAmount';

function Host() {
  const { amount, setAmount, keypad } = useStakeAmount('4750.1234');
  return (
    <>
      <output>{amount}</output>
      <button type="button" data-testid="max" onClick={() => setAmount('8000.5')} />
      <Keyboard {...keypad} />
    </>
  );
}

test.each([
  ['1 2 backspace', '1'],
  ['dot 5', '0.5'],
  ['backspace backspace 9', '4750.129'],
  ['1 backspace 2', '2'],
  ['1 max 2 3', '23'],
  ['1 max backspace backspace 3', '80003'],
])('the first digit replaces an amount that was not typed: "%s" leads to %s', (keys, end) => {
  render(<Host />);
  for (const name of keys.split(' ')) {
    fireEvent.click(
      screen.getByTestId(name === 'max' ? name : `SelectAmount-KeyboardButton-${name}`),
    );
  }
  expect(screen.getByRole('status').textContent).toBe(end);
});
