/*
 * Keeps the state of a `Checkbox` in a parent, as the component requires, and switches it by
 * mouse, Space and Enter in turn.
 */
import { render, screen } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { useState } from 'react';
import { expect, test } from 'vitest';
import { Checkbox } from './Checkbox';

function Host() {
  const [isChecked, setChecked] = useState(true);
  return <Checkbox title="Remember" isChecked={isChecked} onPress={() => setChecked(!isChecked)} />;
}

test('a checkbox can be switched by mouse, Enter and Space', async () => {
  render(<Host />);
  const user = userEvent.setup();
  // The element is looked up on each call, so the result reflects the latest render.
  const state = () =>
    screen.getByRole('checkbox', { name: 'Remember' }).getAttribute('aria-checked');
  expect(state()).toBe('true');
  await user.click(screen.getByText('Remember'));
  expect(state()).toBe('false');
  await user.tab();
  await user.keyboard(' ');
  expect(state()).toBe('true');
  await user.keyboard('{Enter}');
  expect(state()).toBe('false');
});
