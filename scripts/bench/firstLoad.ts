import { gzipSync } from 'node:zlib';
import { type Browser, chromium, type Response } from '@playwright/test';
import { startSandbox } from '../../sandbox/server';
import { findBrowser } from '../browser.mjs';
import { browserBundle } from '../bundle';
import { servePages } from '../pages';

interface FirstLoad {
  kilobytes: number;
  milliseconds: number;
}

/** An expression for the page. */
type IsOpen = string;

const shows = (testID: string) => `document.querySelector('[data-testid="${testID}"]')`;

/** The first screen that a visitor can use is drawn behind the splash screen, which goes then. */
const walletIsOpen = `!${shows('SplashScreen-Wrapper')} && document.body?.textContent.includes('Get Started')`;
const blankIsOpen = shows('Blank');

/** The page takes the time itself, after the frame: asking it from outside adds up to a pause. */
const watch = (isOpen: IsOpen) => `globalThis.openedAt = new Promise((resolve) => {
  const look = () => (${isOpen})
    ? setTimeout(() => resolve(performance.now()))
    : requestAnimationFrame(look);
  requestAnimationFrame(look);
})`;

/** Opens a page as a newcomer on a phone would: nothing cached, a quarter of this machine's speed. */
async function open(browser: Browser, address: string, isOpen: IsOpen): Promise<FirstLoad> {
  const context = await browser.newContext({ viewport: { width: 420, height: 800 } });
  const page = await context.newPage();
  const scripts: Response[] = [];
  const count = (response: Response) => {
    if (response.request().resourceType() === 'script') scripts.push(response);
  };
  page.on('response', count);
  const session = await context.newCDPSession(page);
  await session.send('Emulation.setCPUThrottlingRate', { rate: 4 });

  await page.addInitScript(watch(isOpen));
  await page.goto(address, { waitUntil: 'commit' });
  const milliseconds = await page.evaluate<number>('openedAt');
  page.off('response', count); // What comes now is loaded in advance.

  // Only now: the page's own thread hands them over, which would count as its time.
  const bodies = await Promise.all(scripts.map((script) => script.body()));
  await context.close();
  const bytes = bodies.reduce((sum, body) => sum + gzipSync(body, { level: 9 }).length, 0);
  return { kilobytes: bytes / 1000, milliseconds };
}

const median = (values: number[]) =>
  [...values].sort((a, b) => a - b)[Math.floor(values.length / 2)] ?? 0;

async function measure() {
  const sandbox = await startSandbox();
  const browser = await chromium.launch({ executablePath: findBrowser() });
  const apps = [];
  for (const [kind, isOpen] of [
    ['preview', walletIsOpen],
    ['blank', blankIsOpen],
  ] as const) {
    const page = await servePages({
      target: 'web',
      settings: sandbox.settings,
      app: await browserBundle(kind),
    });
    apps.push({ page, isOpen, loads: [] as FirstLoad[] });
  }
  // In turns, so that what else the machine does meets both alike.
  for (let round = 0; round < 9; round++) {
    for (const { page, isOpen, loads } of apps)
      loads.push(await open(browser, page.origin, isOpen));
  }
  await browser.close();
  await sandbox.stop();
  const [wallet, blank] = apps.map(({ page, loads }) => {
    page.stop();
    return {
      kilobytes: median(loads.map((load) => load.kilobytes)),
      milliseconds: median(loads.map((load) => load.milliseconds)),
    };
  });
  if (!wallet || !blank) throw new Error('Nothing was measured.');
  return { wallet, blank };
}

let measured: ReturnType<typeof measure> | undefined;

/** The first load of the wallet and of a blank app of the same stack, measured once a run. */
export function firstLoads(): ReturnType<typeof measure> {
  measured ??= measure();
  return measured;
}
