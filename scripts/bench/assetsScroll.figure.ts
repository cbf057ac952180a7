/*
 * Compares the frame rate of the wallet's home, while its long list of assets scrolls, with that
 * of an empty page. The tokens are added before the wallet opens, and both pages are measured one
 * after the other in the same browser.
 */
import { chromium } from '@playwright/test';
import { seeds } from '../../sandbox/seeds';
import { startSandbox } from '../../sandbox/server';
import type { Figure } from '../bench';
import { findBrowser } from '../browser.mjs';
import { scrollList } from './collapsingHeader.figure';
import { openPhone } from './openWallet';

export default async function assetsScroll(): Promise<Figure> {
  const sandbox = await startSandbox();
  await sandbox.control.run('prices.addTokens', 500); // colin owns them.
  const browser = await chromium.launch({ executablePath: findBrowser() });
  const blank = await browser.newPage({ viewport: { width: 420, height: 800 } });
  const emptyPageRate = await blank.evaluate(scrollList);
  const { page, stop } = await openPhone(browser, sandbox, seeds.colin);
  await page.keyboard.type('123456');
  // `scrollList` would also return a rate for a page without a list, so the home must be open
  // first.
  await page.getByTestId('WalletHeader-Balance').waitFor();
  const value = await page.evaluate(scrollList);
  await browser.close();
  await stop();
  await sandbox.stop();
  return {
    name: "500 assets scroll on the wallet's home",
    value,
    unit: 'frames a second',
    reference: { name: 'an empty page', value: emptyPageRate },
  };
}
