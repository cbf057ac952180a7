import { gzipSync } from 'node:zlib';
import { median } from '@libs/bridge/median';
import { type Browser, chromium, type Response } from '@playwright/test';
import { startSandbox } from '../../sandbox/server';
import { findBrowser } from '../browser.mjs';
import { browserBundle } from '../bundle';
import { servePages } from '../pages';

interface FirstLoad {
  kilobytes: number;
  milliseconds: number;
}

/** A JavaScript expression that is evaluated in the page. */
type IsOpen = string;

const elementWith = (testID: string) => `document.querySelector('[data-testid="${testID}"]')`;

/** The first screen is rendered behind the splash screen, and can be used when that has disappeared. */
const walletIsOpen = `!${elementWith('SplashScreen-Wrapper')} && document.body?.textContent.includes('Get Started')`;
const blankIsOpen = elementWith('Blank');

/** Returns a script that measures the time in the page itself, since polling from outside adds a delay. */
const timingScript = (isOpen: IsOpen) => `globalThis.openedAt = new Promise((resolve) => {
  const check = () => (${isOpen})
    ? setTimeout(() => resolve(performance.now()))
    : requestAnimationFrame(check);
  requestAnimationFrame(check);
})`;

/** Opens a page as on a new phone, with an empty cache and a quarter of this machine's speed. */
async function open(browser: Browser, url: string, isOpen: IsOpen): Promise<FirstLoad> {
  const context = await browser.newContext({ viewport: { width: 420, height: 800 } });
  const page = await context.newPage();
  const scripts: Response[] = [];
  const collectScript = (response: Response) => {
    if (response.request().resourceType() === 'script') scripts.push(response);
  };
  page.on('response', collectScript);
  const session = await context.newCDPSession(page);
  await session.send('Emulation.setCPUThrottlingRate', { rate: 4 });

  await page.addInitScript(timingScript(isOpen));
  await page.goto(url, { waitUntil: 'commit' });
  const milliseconds = await page.evaluate<number>('openedAt');
  page.off('response', collectScript); // Later scripts are only preloaded.

  // The bodies are read only after the measurement, because reading them keeps the page's thread busy.
  const bodies = await Promise.all(scripts.map((script) => script.body()));
  await context.close();
  const bytes = bodies.reduce((sum, body) => sum + gzipSync(body, { level: 9 }).length, 0);
  return { kilobytes: bytes / 1000, milliseconds };
}

async function measure() {
  const sandbox = await startSandbox();
  const browser = await chromium.launch({ executablePath: findBrowser() });
  const apps = [];
  for (const [kind, isOpen] of [
    ['preview', walletIsOpen],
    ['blank', blankIsOpen],
  ] as const) {
    const server = await servePages({
      target: 'web',
      settings: sandbox.settings,
      app: await browserBundle(kind),
    });
    apps.push({ server, isOpen, loads: [] as FirstLoad[] });
  }
  // The two apps alternate, so that other load on the machine affects both alike.
  for (let run = 0; run < 9; run++) {
    for (const { server, isOpen, loads } of apps)
      loads.push(await open(browser, server.origin, isOpen));
  }
  await browser.close();
  await sandbox.stop();
  const [wallet, blank] = apps.map(({ server, loads }) => {
    server.stop();
    return {
      kilobytes: median(loads.map((load) => load.kilobytes)),
      milliseconds: median(loads.map((load) => load.milliseconds)),
    };
  });
  if (!wallet || !blank) throw new Error('Nothing was measured.');
  return { wallet, blank };
}

let measured: ReturnType<typeof measure> | undefined;

/** Measures the first load of the wallet and of a blank app with the same libraries, or returns the last result. */
export function measureFirstLoads(): ReturnType<typeof measure> {
  measured ??= measure();
  return measured;
}
