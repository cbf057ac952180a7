import { forgetFailedNodes } from '@libs/chain-api/failedNodes';
import { afterAll, beforeEach } from 'vitest';
import { lastPayments } from '@/repositories/payments/lastPayments';
import { startSandbox } from './server';

// Each test file has its own sandbox. The settings must be set before the first module of the app loads.
const sandbox = await startSandbox();
globalThis.walletPage = { target: 'android', settings: sandbox.settings };

beforeEach(() => {
  forgetFailedNodes();
  lastPayments.clear();
});
afterAll(() => sandbox.stop());
