import { fireEvent, render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { bugReporter } from '@/services/reporting/bugReporter';
import { TextInput } from './TextInput';

const change = vi.fn();
const shown = (id: string) => screen.queryByTestId(`TextInput-${id}`) !== null;

test.each([
  [{ value: '' }, ''],
  [{ value: 'a' }, 'CrossIcon'],
  [{ value: 'a', isValid: true }, 'TickIcon'],
  [{ value: 'a', isValid: true, withScanner: true }, ''],
])('the validity mark of %o', (props, mark) => {
  render(<TextInput {...props} withValidityIcon handleInputChange={change} />);
  expect(['CrossIcon', 'TickIcon'].filter(shown).join()).toBe(mark);
});

test('one error, several, none', () => {
  const field = (errorMessages?: string | string[]) => (
    <TextInput value="" handleInputChange={change} errorMessages={errorMessages} />
  );
  const { rerender } = render(field('Too short'));
  const errors = () => screen.queryAllByRole('alert').map(({ textContent }) => textContent);
  expect([errors(), shown('ErrorMessage')]).toEqual([['Too short'], false]);
  rerender(field(['Too short', 'Taken']));
  expect([errors(), shown('ErrorMessage')]).toEqual([['Too short', 'Taken'], true]);
  rerender(field([]));
  expect([errors(), shown('ErrorMessage')]).toEqual([[], true]);
  rerender(field(''));
  expect([errors(), shown('ErrorMessage')]).toEqual([[], false]);
});

test('a locked field keeps its scanner shut', () => {
  const scan = vi.fn();
  const field = (editable: boolean) => (
    <TextInput
      value="a"
      handleInputChange={change}
      editable={editable}
      withScanner
      onScannerPress={scan}
    />
  );
  const { rerender } = render(field(false));
  fireEvent.click(screen.getByLabelText('Scan QR Code'));
  expect(scan).not.toHaveBeenCalled();
  rerender(field(true));
  fireEvent.click(screen.getByLabelText('Scan QR Code'));
  expect(scan).toHaveBeenCalledOnce();
});

test('a secret is masked in bug reports from the moment it is one', () => {
  const mask = vi.spyOn(bugReporter, 'addPrivateView').mockReturnValue();
  const field = (withPrivateView: boolean) => (
    <TextInput value="a" handleInputChange={change} withPrivateView={withPrivateView} />
  );
  const { rerender } = render(field(false));
  expect(mask).not.toHaveBeenCalled();
  rerender(field(true));
  expect(mask).toHaveBeenCalledExactlyOnceWith(screen.getByRole('textbox'));
  expect(screen.getByRole('textbox').getAttribute('spellcheck')).toBe('false');
  mask.mockRestore();
});
