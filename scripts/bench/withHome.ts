import { chromium, type Page } from '@playwright/test';
import type { SandboxControl } from '../../sandbox/control';
import { startSandbox } from '../../sandbox/server';
import { findBrowser } from '../browser.mjs';
import { scrollList } from './collapsingHeader.figure';
import { openPhone } from './openWallet';

interface Home {
  page: Page;
  control: SandboxControl;
  /** Returns the frames per second of an empty page in the same browser, as a reference value. */
  measureEmptyPage(): Promise<{ name: string; value: number }>;
}

/** Runs a measurement on alice's home screen, in a sandbox that `prepare` has changed. */
export async function withHome<Result>(
  prepare: (control: SandboxControl) => Promise<unknown>,
  measure: (home: Home) => Promise<Result>,
): Promise<Result> {
  const sandbox = await startSandbox();
  await prepare(sandbox.control);
  const browser = await chromium.launch({ executablePath: findBrowser() });
  const { page, stop } = await openPhone(browser, sandbox);
  try {
    await page.keyboard.type('123456');
    await page.getByTestId('WalletHeader-Balance').waitFor();
    const measureEmptyPage = async () => ({
      name: 'an empty page',
      value: await (await browser.newPage()).evaluate(scrollList),
    });
    return await measure({ page, control: sandbox.control, measureEmptyPage });
  } finally {
    await browser.close();
    await stop();
    await sandbox.stop();
  }
}
