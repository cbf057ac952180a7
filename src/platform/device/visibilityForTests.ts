import { act } from '@testing-library/react';
import { vi } from 'vitest';

/** Simulates that the user leaves the app or comes back to it. */
export function setVisibility(value: 'visible' | 'hidden'): void {
  Object.defineProperty(document, 'visibilityState', { value, configurable: true });
  document.dispatchEvent(new Event('visibilitychange'));
}

/** Simulates that the user comes back to the app after `ms`. The clock then stands still until the mocks are restored. */
export function leaveAppFor(ms: number): void {
  const start = Date.now();
  act(() => setVisibility('hidden'));
  vi.spyOn(Date, 'now').mockReturnValue(start + ms);
  act(() => setVisibility('visible'));
}
