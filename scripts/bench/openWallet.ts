import { type Browser, chromium, type Page } from '@playwright/test';
import { signedIn } from '../../e2e/signedIn';
import { median } from '../../libs/bridge/median';
import type { SandboxControl } from '../../sandbox/control';
import { type Seed, seeds } from '../../sandbox/seeds';
import { type Sandbox, startSandbox } from '../../sandbox/server';
import { findBrowser } from '../browser.mjs';
import { browserBundle } from '../bundle';
import { servePages } from '../pages';
import { rounds } from './rounds';

/** Milliseconds that each service takes to answer. */
export const LATENCY = 100;
const RUNS = 7;

/** Browsers ask one host a few things at a time, and the sandbox is one. Outside each service has its own. */
const withHosts = (settings: WalletSettings): WalletSettings =>
  JSON.parse(
    JSON.stringify(settings).replace(
      /127\.0\.0\.1(:\d+(?:\/[\w-]+)*\/([\w-]+))/g,
      '$2.localhost$1',
    ),
  );

/** The document that may send the wallet to other hosts sends it nowhere. */
const noOtherHosts = JSON.stringify({
  rpcEndpoints: [],
  actionsRpcEndpoints: [],
  lightEndpoints: [],
  hyperionEndpoints: [],
});

export const setLatency = async (control: SandboxControl, delay: number): Promise<void> => {
  await control.fault('*', { delay });
  await control.fault('documents', { delay, body: noOtherHosts });
};

interface Opening {
  /** Milliseconds from the opening of the app. */
  pinScreen: number;
  /** Milliseconds from the PIN, which is typed at once, until the total and the rows are drawn. */
  balances: number;
  rounds: number;
}

/** Runs in the page: the end of the first frame that shows them all. */
async function drawn(...testIDs: string[]): Promise<number> {
  do await new Promise(requestAnimationFrame);
  while (!testIDs.every((id) => document.querySelector(`[data-testid="${id}"]`)));
  await new Promise((resolve) => setTimeout(resolve));
  return performance.now();
}

/** Runs in the page from its start: Playwright looks for an element only every 20 to 500 ms. */
async function unlockAtOnce(whenDrawn: typeof drawn): Promise<Omit<Opening, 'rounds'>> {
  const pinScreen = await whenDrawn('PinCode-Title');
  for (const key of '123456') {
    document.dispatchEvent(new KeyboardEvent('keydown', { key }));
    await Promise.resolve();
  }
  const balances = await whenDrawn('WalletHeader-Balance', 'RowItem-leftTitle');
  return { pinScreen, balances: balances - pinScreen };
}

async function open(page: Page, control: SandboxControl): Promise<Opening> {
  await control.requests(true);
  await page.reload({ waitUntil: 'commit' });
  const times = await page.evaluate<Omit<Opening, 'rounds'>>('opening');
  // Without the node: it is asked seven things at once, and a browser sends it six of them first.
  const needed = (await control.requests()).filter(
    ({ service, end }) => end && /^(documents|explorer-api|norvix\/light-api)/.test(service),
  );
  return { ...times, rounds: rounds(needed) };
}

/** The wallet of someone who has signed in on this phone before. */
export async function openPhone(browser: Browser, sandbox: Sandbox, seed?: Seed) {
  const settings = withHosts(sandbox.settings);
  const server = await servePages({ target: 'android', settings, app: await browserBundle() });
  const page = await browser.newPage({ viewport: { width: 420, height: 800 } });
  await signedIn(page, seed);
  await page.goto(server.origin);
  await page.getByTestId('PinCode-Title').waitFor();
  return { page, stop: server.stop };
}

async function measure() {
  const sandbox = await startSandbox();
  const browser = await chromium.launch({ executablePath: findBrowser() });
  const { control } = sandbox;
  const { page, stop } = await openPhone(browser, sandbox, seeds.alice);
  await page.addInitScript(`globalThis.opening = (${unlockAtOnce})(${drawn})`);
  const near: Opening[] = [];
  const far: Opening[] = [];
  // In turns, so that what else the machine does meets both alike.
  for (let run = 0; run < RUNS; run++) {
    await setLatency(control, 0);
    near.push(await open(page, control));
    await setLatency(control, LATENCY);
    far.push(await open(page, control));
  }
  await browser.close();
  await stop();
  await sandbox.stop();
  const of = (openings: Opening[]): Opening => ({
    pinScreen: median(openings.map((opening) => opening.pinScreen)),
    balances: median(openings.map((opening) => opening.balances)),
    // A busy machine lets requests follow one another that wait for none.
    rounds: Math.min(...openings.map((opening) => opening.rounds)),
  });
  return { near: of(near), far: of(far) };
}

let measured: ReturnType<typeof measure> | undefined;

/** Openings with services at hand and with distant ones, measured once a run. */
export function openings(): ReturnType<typeof measure> {
  measured ??= measure();
  return measured;
}
