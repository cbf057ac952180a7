import { fireEvent, render, screen } from '@testing-library/react';
import { useState } from 'react';
import { expect, test } from 'vitest';
import { screenForTests } from '@/hooks/screenForTests';
import { removeLeadingZeros, truncateDecimalDigits } from '@/lib/numbers/typedAmount';
import { Keyboard } from './Keyboard';

/** The test id of the key 0 ends in "number". */
const key = (name: string) =>
  screen.getByTestId(`SelectAmount-KeyboardButton-${name === '0' ? 'number' : name}`);

/** Stores the typed amount in the same way as the screens. */
function Host({ start, precision }: { start: string; precision?: number }) {
  const [amount, setAmount] = useState(start);
  return (
    <>
      <output>{amount}</output>
      <Keyboard
        value={truncateDecimalDigits(amount, precision || 4)}
        precision={precision}
        onValueChange={(value) => setAmount(removeLeadingZeros(value))}
      />
    </>
  );
}

test.each([
  ['0', undefined, '5', '5'],
  ['0', undefined, 'dot 5', '0.5'],
  ['', undefined, 'dot 5', '.5'],
  ['1', undefined, '0 0', '100'],
  ['1.234', undefined, '5 6', '1.2345'],
  ['1.234', 0, '5 6', '1.2345'],
  ['3.1', 2, '4 1', '3.14'],
  ['1', 1, 'dot 2 3', '1.2'],
  ['12.', undefined, 'dot 3 dot 4', '12.34'],
  ['12.', undefined, 'backspace backspace backspace backspace', '0'],
  ['1.2345', undefined, 'backspace 6', '1.2346'],
])('from %j, with the precision %s, the keys "%s" lead to %j', (start, precision, keys, end) => {
  render(<Host start={start} precision={precision} />);
  for (const name of keys.split(' ')) fireEvent.click(key(name));
  expect(screen.getByRole('status').textContent).toBe(end);
});

test('two thumbs type each key once, though no browser makes a click of their touches', () => {
  render(<Host start="0" />);
  const fingers = ['1', '7', '3'].map((name, identifier) => ({ identifier, target: key(name) }));
  fingers.forEach((finger, i) => {
    const touches = fingers.slice(0, i + 1);
    fireEvent.touchStart(finger.target, { touches, changedTouches: [finger] });
  });
  for (const finger of fingers) {
    fireEvent.touchEnd(finger.target, { touches: [], changedTouches: [finger] });
  }
  expect(screen.getByRole('status').textContent).toBe('173');
});

test("the computer's keyboard types only while the keypad's screen has the focus", () => {
  const { wrapper, focus, blur } = screenForTests();
  render(<Host start="0" />, { wrapper });
  const type = (name: string, modifiers = {}) =>
    fireEvent.keyDown(document.body, { key: name, ...modifiers });
  for (const name of ['1', ',', '5', '7', 'Backspace', 'a', 'Enter']) type(name);
  // Somebody who types fast releases the keys late, and in any order.
  for (const name of ['7', '5', '1']) fireEvent.keyUp(document.body, { key: name });
  type('0', { ctrlKey: true });
  blur();
  type('9');
  focus();
  type('2');
  expect(screen.getByRole('status').textContent).toBe('1.52');
});
