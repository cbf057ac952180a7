import { chromium, type Page } from '@playwright/test';
import { sending } from '../../e2e/sending';
import { enterPin } from '../../e2e/steps';
import { median } from '../../libs/bridge/median';
import { startSandbox } from '../../sandbox/server';
import { findBrowser } from '../browser.mjs';
import { LATENCY_MS, openPhone } from './openWallet';

const RUNS = 5;

/** Returns the number of frames between the press of a digit and the change of the amount on the screen. */
const timeKey = (page: Page) =>
  page.evaluate(async () => {
    const amount = document.querySelector('[data-testid="EnteredAmount-Amount"]');
    const before = amount?.textContent;
    await new Promise(requestAnimationFrame);
    document.dispatchEvent(new KeyboardEvent('keydown', { key: '1' }));
    let frames = 0;
    do {
      await new Promise(requestAnimationFrame);
      frames += 1;
    } while (amount?.textContent === before);
    return frames;
  });

/** Measures the parts of a payment in milliseconds. It must be called before the PIN is typed. */
const timePayment = (page: Page) =>
  page.evaluate(async () => {
    let lastDigitAt = 0;
    performance.clearResourceTimings();
    document.addEventListener('keydown', (event) => (lastDigitAt = event.timeStamp), true);
    await new Promise<void>((resolve) => {
      new MutationObserver(() => {
        if (document.querySelector('[data-testid="Result-Wrapper"]')) resolve();
      }).observe(document.body, { childList: true, subtree: true });
    });
    const end = performance.now();
    const [broadcast] = performance
      .getEntriesByType('resource')
      .filter(({ name }) => name.endsWith('/push_transaction'));
    const { startTime = Number.NaN, duration = Number.NaN } = broadcast ?? {};
    return { signing: startTime - lastDigitAt, afterSigning: end - startTime, roundTrip: duration };
  });

async function measure() {
  const sandbox = await startSandbox();
  const browser = await chromium.launch({ executablePath: findBrowser() });
  const { page, stop } = await openPhone(browser, sandbox);
  const flow = sending(page);
  await enterPin(page);
  await flow.open('NVX Network');
  await sandbox.control.fault('norvix/node*', { delay: LATENCY_MS });
  const runs = [];
  for (let run = 0; run < RUNS; run++) {
    await flow.toAccount('bruno');
    await flow.next.waitFor();
    const frames = await timeKey(page);
    await flow.next.click();
    await flow.send.click();
    await page.getByTestId('PinCode-Title').waitFor();
    const timing = timePayment(page);
    await enterPin(page);
    runs.push({ frames, ...(await timing) });
    await page.getByTestId('Result-SendButton').click();
  }
  await browser.close();
  await stop();
  await sandbox.stop();
  return runs;
}

let measured: ReturnType<typeof measure> | undefined;

/** Returns the median of one measured value of several payments on Android. Later calls use the same payments. */
export async function medianOfPayments(value: 'frames' | 'signing' | 'afterSigning' | 'roundTrip') {
  measured ??= measure();
  return median((await measured).map((run) => run[value]));
}
