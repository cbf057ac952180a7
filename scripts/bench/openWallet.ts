import { type Browser, chromium, type Page } from '@playwright/test';
import { logInBeforeStart } from '../../e2e/logInBeforeStart';
import { median } from '../../libs/bridge/median';
import type { SandboxControl } from '../../sandbox/control';
import { type Seed, seeds } from '../../sandbox/seeds';
import { type Sandbox, startSandbox } from '../../sandbox/server';
import { findBrowser } from '../browser.mjs';
import { browserBundle } from '../bundle';
import { servePages } from '../pages';
import { countRoundTrips } from './countRoundTrips';

/** The time that each service takes to respond. */
export const LATENCY_MS = 100;
const RUNS = 7;

/** Gives each service its own host, as in reality, because browsers limit the parallel requests to one host. */
const withOwnHosts = (settings: WalletSettings): WalletSettings =>
  JSON.parse(
    JSON.stringify(settings).replace(
      /127\.0\.0\.1(:\d+(?:\/[\w-]+)*\/([\w-]+))/g,
      '$2.localhost$1',
    ),
  );

export const setLatency = async (control: SandboxControl, delay: number): Promise<void> => {
  await control.fault('*', { delay });
};

interface Opening {
  /** The milliseconds from the opening of the app to the PIN screen. */
  pinScreen: number;
  /** The milliseconds from the PIN, which is typed at once, until the total and the rows are rendered. */
  balances: number;
  roundTrips: number;
}

/** Runs in the page. Returns the time after the first frame that contains all these elements. */
async function untilRendered(...testIDs: string[]): Promise<number> {
  do {
    await new Promise(requestAnimationFrame);
  } while (!testIDs.every((id) => document.querySelector(`[data-testid="${id}"]`)));
  await new Promise((resolve) => setTimeout(resolve));
  return performance.now();
}

/** Runs in the page from its start, because Playwright looks for an element only every 20 to 500 ms. */
async function unlockAtOnce(
  untilRenderedInPage: typeof untilRendered,
): Promise<Omit<Opening, 'roundTrips'>> {
  const pinScreen = await untilRenderedInPage('PinCode-Title');
  for (const key of '123456') {
    document.dispatchEvent(new KeyboardEvent('keydown', { key }));
    await Promise.resolve();
  }
  const balances = await untilRenderedInPage('WalletHeader-Balance', 'RowItem-leftTitle');
  return { pinScreen, balances: balances - pinScreen };
}

async function open(page: Page, control: SandboxControl): Promise<Opening> {
  await control.takeRequests(); // This clears the log of requests.
  await page.reload({ waitUntil: 'commit' });
  const times = await page.evaluate<Omit<Opening, 'roundTrips'>>('opening');
  // Requests to the node are left out. The wallet sends it seven at once, of which a browser delays the last.
  const needed = (await control.requests()).filter(
    ({ service, end }) => end && /^(documents|explorer-api|norvix\/light-api)/.test(service),
  );
  return { ...times, roundTrips: countRoundTrips(needed) };
}

/** Opens the app of a user who is already signed in, and waits for the PIN screen. */
export async function openPhone(browser: Browser, sandbox: Sandbox, seed?: Seed) {
  const settings = withOwnHosts(sandbox.settings);
  const server = await servePages({ target: 'android', settings, app: await browserBundle() });
  const page = await browser.newPage({ viewport: { width: 420, height: 800 } });
  await logInBeforeStart(page, seed);
  await page.goto(server.origin);
  await page.getByTestId('PinCode-Title').waitFor();
  return { page, stop: server.stop };
}

async function measure() {
  const sandbox = await startSandbox();
  const browser = await chromium.launch({ executablePath: findBrowser() });
  const { control } = sandbox;
  const { page, stop } = await openPhone(browser, sandbox, seeds.alice);
  await page.addInitScript(`globalThis.opening = (${unlockAtOnce})(${untilRendered})`);
  const withoutLatency: Opening[] = [];
  const withLatency: Opening[] = [];
  // Runs with and without latency alternate, so that other load on the machine affects both alike.
  for (let run = 0; run < RUNS; run++) {
    await setLatency(control, 0);
    withoutLatency.push(await open(page, control));
    await setLatency(control, LATENCY_MS);
    withLatency.push(await open(page, control));
  }
  await browser.close();
  await stop();
  await sandbox.stop();
  const medians = (openings: Opening[]): Opening => ({
    pinScreen: median(openings.map((opening) => opening.pinScreen)),
    balances: median(openings.map((opening) => opening.balances)),
    // On a busy machine independent requests may run one after the other, so the minimum is taken.
    roundTrips: Math.min(...openings.map((opening) => opening.roundTrips)),
  });
  return { withoutLatency: medians(withoutLatency), withLatency: medians(withLatency) };
}

let measured: ReturnType<typeof measure> | undefined;

/** Measures how fast the wallet opens, with and without latency of the services, or returns the last result. */
export function measureOpenings(): ReturnType<typeof measure> {
  measured ??= measure();
  return measured;
}
