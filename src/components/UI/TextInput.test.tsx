import { fireEvent, render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { bugReporter } from '@/services/reporting/bugReporter';
import { TextInput } from './TextInput';

const change = vi.fn();
const shown = (id: string) => screen.queryByTestId(`TextInput-${id}`) !== null;

test.each([
  [{ value: '' }, 'none'],
  [{ value: 'a' }, 'CrossIcon'],
  [{ value: 'a', isValid: true }, 'TickIcon'],
  [{ value: 'a', isValid: true, withScanner: true }, 'none'],
])('with %o the validity icon is %s', (props, icon) => {
  render(<TextInput {...props} withValidityIcon handleInputChange={change} />);
  expect(['CrossIcon', 'TickIcon'].filter(shown).join() || 'none').toBe(icon);
});

test('a string is shown as one error, and a list as one error for each entry', () => {
  const field = (errorMessages?: string | string[]) => (
    <TextInput value="" handleInputChange={change} errorMessages={errorMessages} />
  );
  const { rerender } = render(field('Too short'));
  const errors = () => screen.queryAllByRole('alert').map(({ textContent }) => textContent);
  const hasList = () => shown('ErrorMessage');
  expect([errors(), hasList()]).toEqual([['Too short'], false]);
  rerender(field(['Too short', 'Taken']));
  expect([errors(), hasList()]).toEqual([['Too short', 'Taken'], true]);
  rerender(field([]));
  expect([errors(), hasList()]).toEqual([[], true]);
  rerender(field(''));
  expect([errors(), hasList()]).toEqual([[], false]);
});

test('the scanner button works only while the field can be edited', () => {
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

test('a field is masked in bug reports as soon as it gets `withPrivateView`', () => {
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
