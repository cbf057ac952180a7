import { cleanup } from '@testing-library/react';
import { afterEach } from 'vitest';
import settings from './settings/sandbox.json';

globalThis.debug = { log: () => {}, error: () => {} };
globalThis.walletPage ??= { target: 'android', settings };

// Test files share one module graph per worker (isolate: false), so each test leaves nothing behind.
afterEach(() => {
  cleanup();
  history.replaceState(null, '', '/');
  localStorage.clear();
});
