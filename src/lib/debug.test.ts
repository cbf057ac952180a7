import { afterEach, expect, test, vi } from 'vitest';
import { installLogger } from './debug';

const before = globalThis.debug;
afterEach(() => {
  globalThis.debug = before;
  vi.restoreAllMocks();
});

test('the log is written only in development, and an error while writing it is not thrown', () => {
  const written = vi.spyOn(console, 'error').mockImplementation(() => {
    throw new Error('unprintable');
  });

  installLogger(true);
  expect(() => debug.error('Error while login', { code: 1 })).not.toThrow();
  expect(written).toHaveBeenCalledExactlyOnceWith('Error while login', { code: 1 });

  installLogger(false);
  debug.error('Error while login');
  expect(written).toHaveBeenCalledOnce();
});
