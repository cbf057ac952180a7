import { forgetFailedNodes } from '@libs/chain-api/nodeClient';
import { afterAll, beforeEach } from 'vitest';
import { startSandbox } from './server';

// The file's own world. The settings must be in place before the first module of the app loads.
const sandbox = await startSandbox();
globalThis.walletPage = { target: 'android', settings: sandbox.settings };

beforeEach(forgetFailedNodes);
afterAll(() => sandbox.stop());
