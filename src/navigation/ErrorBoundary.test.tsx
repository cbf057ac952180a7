import { NavigationContext } from '@react-navigation/native';
import { act, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { ErrorBoundary } from './ErrorBoundary';

afterEach(() => vi.restoreAllMocks());

function Broken(): never {
  throw new Error('Broken');
}

test.each([true, false])(
  'the error page has a Close button only if the user can go back: %s',
  async (canGoBack) => {
    vi.spyOn(console, 'error').mockImplementation(() => {});
    vi.spyOn(debug, 'error').mockImplementation(() => {});
    const goBack = vi.fn();
    const focusedScreen = { isFocused: () => true, addListener: () => () => {} };
    render(
      <NavigationContext value={{ ...focusedScreen, canGoBack: () => canGoBack, goBack } as never}>
        <ErrorBoundary>
          <Broken />
        </ErrorBoundary>
      </NavigationContext>,
    );
    const close = screen.queryByTestId('ErrorScreen-CloseButton');
    expect(close !== null).toBe(canGoBack);
    await act(async () => void (close && fireEvent.click(close)));
    expect(goBack).toHaveBeenCalledTimes(canGoBack ? 1 : 0);
  },
);
