import { forgetFailedNodes } from '@libs/chain-api/failedNodes';
import { afterAll, beforeEach } from 'vitest';
import { startSandbox } from './server';

// Each test file has its own sandbox. The settings must be set before the first module of the app loads.
const sandbox = await startSandbox();
globalThis.walletPage = { target: 'android', settings: sandbox.settings };

beforeEach(async () => {
  const { lastPayments } = await import('@/repositories/payments/lastPayments');
  lastPayments.clear();
  forgetFailedNodes();
});
afterAll(() => sandbox.stop());
