/*
 * Measures how smoothly a list of 5,000 contacts scrolls while somebody types in its search field.
 * The preview phone gets its contacts before the wallet is unlocked, and an empty page in the same
 * browser gives the rate to compare with.
 */
import { chromium } from '@playwright/test';
import { startSandbox } from '../../sandbox/server';
import type { Figure } from '../bench';
import { findBrowser } from '../browser.mjs';
import { scrollList } from './collapsingHeader.figure';
import { openPhone } from './openWallet';

export default async function contacts(): Promise<Figure> {
  const sandbox = await startSandbox();
  const browser = await chromium.launch({ executablePath: findBrowser() });
  const blank = await browser.newPage({ viewport: { width: 420, height: 800 } });
  const emptyPageRate = await blank.evaluate(scrollList);
  const { page, stop } = await openPhone(browser, sandbox);
  await page.evaluate(() => previewPhone?.configure({ answer: 'yes', contactCount: 5000 }));
  await page.keyboard.type('123456');
  await page.getByRole('tab', { name: 'Settings' }).click();
  await page.getByRole('button', { name: 'Invite Friends' }).click();
  await page.getByTestId('ContactItem-1').waitFor();
  // The keys pressed below go to whichever element has the focus.
  await page.getByPlaceholder('Search').focus();
  const search = async () => {
    // Eight keys held for 450 ms each take 3.6 seconds, which fits in the 4 seconds that
    // `scrollList` runs.
    for (const key of [...'ann', 'Backspace', 'Backspace', 'Backspace', '5', 'Backspace']) {
      await page.keyboard.press(key, { delay: 450 });
    }
  };
  const [value] = await Promise.all([page.evaluate(scrollList), search()]);
  await browser.close();
  await stop();
  await sandbox.stop();
  return {
    name: '5,000 contacts scroll while they are searched',
    value,
    unit: 'frames a second',
    reference: { name: 'an empty page', value: emptyPageRate },
  };
}
