/*
 * Opens a grid of 1,000 NFTs once and collects what three figures need: the images requested at
 * the start, the frame rates and the heap. The grid is scrolled in two parts, and the second
 * continues where the first stopped. The result is kept as a promise, so all callers in a process
 * share one measurement.
 */
import { chromium } from '@playwright/test';
import { seeds } from '../../sandbox/seeds';
import { startSandbox } from '../../sandbox/server';
import { findBrowser } from '../browser.mjs';
import { scrollList } from './collapsingHeader.figure';
import { openPhone } from './openWallet';

const ITEMS = 1000;

/** Runs in the page. Scrolls the grid down at 3,000 pixels per second, for a distance or to its end. */
async function scrollDown(distance: number) {
  const grid = document.querySelector('[data-testid=NftCollection-Items]');
  const list = [grid, ...(grid?.querySelectorAll('div') ?? [])].find(
    (element) => element && getComputedStyle(element).overflowY === 'auto',
  );
  if (!list) throw new Error('The page has no grid.');
  const goal = list.scrollTop + distance;
  const start = performance.now();
  let now = start;
  let lastMove = start;
  let frames = 0;
  let framesAtLastMove = 0;
  // A distance beyond the end never reaches its goal. The loop then stops after 2 seconds without
  // movement, which also gives the grid time to add more rows.
  while (list.scrollTop < goal && now - lastMove < 2000) {
    await new Promise(requestAnimationFrame);
    const before = list.scrollTop;
    const elapsed = performance.now() - now;
    now += elapsed;
    // The step follows the time that has passed, so a slow frame scrolls further: 16.7 ms give 51
    // pixels.
    list.scrollTop += Math.ceil(3 * elapsed);
    frames += 1;
    // The browser limits `scrollTop` to the end of the list, so only a real change counts as a
    // move.
    if (list.scrollTop > before) {
      lastMove = now;
      framesAtLastMove = frames;
    }
  }
  // Leaves out the wait at the end: 1,200 frames until a last move after 20 seconds are 60 per
  // second.
  return { framesPerSecond: (1000 * framesAtLastMove) / (lastMove - start) };
}

async function measure() {
  const sandbox = await startSandbox();
  await sandbox.control.run('nfts.growFarRanges', ITEMS);
  const browser = await chromium.launch({ executablePath: findBrowser() });
  const blank = await browser.newPage({ viewport: { width: 420, height: 800 } });
  const emptyPageRate = await blank.evaluate(scrollList);
  const { page, stop } = await openPhone(browser, sandbox, seeds.colin);
  try {
    await page.keyboard.type('123456');
    await page.getByRole('tab', { name: 'NFTs' }).click();
    await page.getByText('Far Ranges').click();
    await page.getByTestId('NftCollection-Items').getByTestId('NftListItem').first().waitFor();
    // Gives the images of the opened grid time to be requested before they are counted.
    await page.waitForTimeout(1000);
    const requests = await sandbox.control.requests();
    const imagesAtStart = requests.filter(({ path }) => /width=180.*QmRange/.test(path)).length;

    const client = await page.context().newCDPSession(page);
    const megabytes = async () => {
      // Without this, garbage that is still waiting to be collected would count as used.
      await client.send('HeapProfiler.collectGarbage');
      return (await client.send('Runtime.getHeapUsage')).usedSize / 1e6;
    };
    // The order matters: each heap size is read after its own scroll.
    const early = { ...(await page.evaluate(scrollDown, 10_000)), megabytes: await megabytes() };
    const late = { ...(await page.evaluate(scrollDown, 1e9)), megabytes: await megabytes() };
    // This is the last NFT of the grid.
    await page.getByText('Amber Ridge', { exact: true }).waitFor();
    return { itemCount: ITEMS, emptyPageRate, imagesAtStart, early, late };
  } finally {
    await browser.close();
    await stop();
    await sandbox.stop();
  }
}

let measured: ReturnType<typeof measure> | undefined;

/** Measures one scroll through a grid of 1,000 NFTs, or returns the last result. */
export function measureNftGrid(): ReturnType<typeof measure> {
  measured ??= measure();
  return measured;
}
