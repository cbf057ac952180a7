import path from 'node:path';
import { defineConfig } from '@playwright/test';
import { findBrowser } from '../scripts/browser.mjs';

// Several runs at once must not delete each other's results. The workers inherit this id.
process.env.E2E_RUN ??= String(process.pid);

export default defineConfig({
  testDir: __dirname,
  outputDir: path.join(__dirname, '../dist/browser-tests', process.env.E2E_RUN),
  globalSetup: path.join(__dirname, 'setup.ts'),
  fullyParallel: true,
  workers: '75%',
  // These timeouts are long, so that no test fails on a busy machine.
  timeout: 240_000,
  expect: { timeout: 30_000 },
  forbidOnly: Boolean(process.env.CI),
  reporter: 'list',
  use: {
    actionTimeout: 45_000,
    viewport: { width: 420, height: 800 },
    hasTouch: true,
    contextOptions: { reducedMotion: 'reduce' },
    // Screenshots and snapshots of every step would take almost half of the run's time.
    trace: process.env.TRACE
      ? 'on'
      : { mode: 'retain-on-failure', screenshots: false, snapshots: false },
    screenshot: 'only-on-failure',
    launchOptions: {
      executablePath: findBrowser(),
      args: [
        '--disable-background-networking',
        '--disable-component-update',
        '--disable-sync',
        // A page lives for seconds only, so optimising its code costs more than it saves.
        '--js-flags=--no-opt --invocation-count-for-maglev=5000 --single-threaded-gc',
      ],
    },
  },
});
