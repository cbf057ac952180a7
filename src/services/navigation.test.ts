/*
 * Runs the back-button guard on fake timers, which move the animation frame and the 200 ms window
 * by hand. The guard is module state that outlives a test, so both timed tests let the window pass
 * before they end.
 */
import { expect, test, vi } from 'vitest';
import { leaveScreen, navigate, safelyGoBack } from './navigation';

test('two quick presses on an Android back button go back one screen', () => {
  vi.useFakeTimers();
  const goBack = vi.fn();
  const navigation = { canGoBack: () => true, goBack };

  safelyGoBack(navigation)();
  expect(goBack).not.toHaveBeenCalled(); // `goBack` is called in the next frame.
  vi.advanceTimersByTime(100);
  safelyGoBack(navigation)(); // The header has a new handler, as after a render.
  vi.advanceTimersByTime(150);
  expect(goBack).toHaveBeenCalledTimes(1);

  // 250 ms after the first press its window is over, so this press counts again.
  safelyGoBack(navigation)();
  vi.advanceTimersByTime(250);
  expect(goBack).toHaveBeenCalledTimes(2);
  vi.useRealTimers();
});

test('a PIN screen closes only once, even right after another screen was left', () => {
  vi.useFakeTimers();
  const screen = () => ({ canGoBack: () => true, goBack: vi.fn() });
  const before = screen();
  const pin = screen();
  const beneath = screen();
  safelyGoBack(before)();
  vi.advanceTimersByTime(150);
  leaveScreen(pin);
  vi.advanceTimersByTime(100);
  // At 250 ms the timer of `before` has fired, but it left the guard alone because that already
  // held `pin`. So this second close and the press on `beneath` are both ignored.
  leaveScreen(pin);
  safelyGoBack(beneath)();
  vi.advanceTimersByTime(250);
  expect([before, pin, beneath].map(({ goBack }) => goBack.mock.calls.length)).toEqual([1, 1, 0]);
  vi.useRealTimers();
});

test('without an earlier screen or a navigator nothing happens', () => {
  const goBack = vi.fn();
  safelyGoBack({ canGoBack: () => false, goBack })();
  safelyGoBack(undefined)();
  navigate('Main');
  expect(goBack).not.toHaveBeenCalled();
});
