import { chromium } from '@playwright/test';
import { median } from '../../libs/bridge/median';
import { NorvixSite } from '../../sandbox/requester/norvixSite';
import { startSandbox } from '../../sandbox/server';
import type { Figure } from '../bench';
import { findBrowser } from '../browser.mjs';
import { LATENCY, openPhone, setLatency } from './openWallet';
import { rounds } from './rounds';

const RUNS = 5;

/** The newest block, then the one that the transaction quotes. The requester is looked up meanwhile. */
const FORCED_ROUNDS = 2;

/** Milliseconds for which the scanner rests after a code, and a little more. */
const REST = 2200;

export default async function signingSheet(): Promise<Figure> {
  const sandbox = await startSandbox();
  const { control, origin, settings } = sandbox;
  const site = new NorvixSite(origin, settings.norvix.norvix.chainId);
  const { link } = await site.ask({ action: site.payment('1.0000 NVX') });
  const browser = await chromium.launch({ executablePath: findBrowser() });
  const { page, stop } = await openPhone(browser, sandbox);
  await page.evaluate(() => previewPhone?.enrol({ permissions: { camera: 'granted' } }));
  await page.keyboard.type('123456');
  await page.getByRole('tab', { name: 'Scan QR Code' }).click();
  await page.getByTestId('Scanner').waitFor();
  await setLatency(control, LATENCY);

  const [times, depths]: [number[], number[]] = [[], []];
  for (let run = 0; run < RUNS; run++) {
    await page.waitForTimeout(REST);
    await control.requests(true);
    const time = await page.evaluate(async (code) => {
      const start = performance.now();
      previewPhone?.showCode(code);
      while (!document.querySelector('[data-testid=TransactionAction]')) {
        await new Promise(requestAnimationFrame);
      }
      return performance.now() - start;
    }, link);
    times.push(time);
    depths.push(rounds(await control.requests()));
    await page.getByTestId('HeadControls_closeButton').click();
  }
  await browser.close();
  await stop();
  await sandbox.stop();
  return {
    name: `From a scanned link to its sheet: ${Math.min(...depths)} rounds of ${LATENCY} ms`,
    value: median(times),
    unit: 'ms',
    beside: { name: `${FORCED_ROUNDS} bare round trips`, value: FORCED_ROUNDS * LATENCY },
  };
}
