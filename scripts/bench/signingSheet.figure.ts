import { chromium } from '@playwright/test';
import { median } from '../../libs/bridge/median';
import { NorvixSite } from '../../sandbox/requester/norvixSite';
import { startSandbox } from '../../sandbox/server';
import type { Figure } from '../bench';
import { findBrowser } from '../browser.mjs';
import { countRoundTrips } from './countRoundTrips';
import { LATENCY_MS, openPhone, setLatency } from './openWallet';

const RUNS = 5;

/** One round trip asks for the newest block, and one for the block that the transaction refers to. */
const MIN_ROUND_TRIPS = 2;

/** This is a little longer than the time for which the scanner ignores codes after it has read one. */
const SCANNER_PAUSE_MS = 2200;

export default async function signingSheet(): Promise<Figure> {
  const sandbox = await startSandbox();
  const { control, origin, settings } = sandbox;
  const site = new NorvixSite(origin, settings.norvix.norvix.chainId);
  const { link } = await site.ask({ action: site.payment('1.0000 NVX') });
  const browser = await chromium.launch({ executablePath: findBrowser() });
  const { page, stop } = await openPhone(browser, sandbox);
  await page.evaluate(() => previewPhone?.configure({ permissions: { camera: 'granted' } }));
  await page.keyboard.type('123456');
  await page.getByRole('tab', { name: 'Scan QR Code' }).click();
  await page.getByTestId('Scanner').waitFor();
  await setLatency(control, LATENCY_MS);

  const times: number[] = [];
  const roundTrips: number[] = [];
  for (let run = 0; run < RUNS; run++) {
    await page.waitForTimeout(SCANNER_PAUSE_MS);
    await control.takeRequests(); // This clears the log of requests.
    const time = await page.evaluate(async (code) => {
      const start = performance.now();
      previewPhone?.showCode(code);
      while (!document.querySelector('[data-testid=TransactionAction]')) {
        await new Promise(requestAnimationFrame);
      }
      return performance.now() - start;
    }, link);
    times.push(time);
    roundTrips.push(countRoundTrips(await control.requests()));
    await page.getByTestId('HeadControls_closeButton').click();
  }
  await browser.close();
  await stop();
  await sandbox.stop();
  return {
    name: `From a scanned link to its sheet: ${Math.min(...roundTrips)} round trips of ${LATENCY_MS} ms`,
    value: median(times),
    unit: 'ms',
    reference: {
      name: `${MIN_ROUND_TRIPS} round trips alone`,
      value: MIN_ROUND_TRIPS * LATENCY_MS,
    },
  };
}
