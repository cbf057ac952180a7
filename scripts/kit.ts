import path from 'node:path';
import { type BrowserContext, chromium, type Page } from '@playwright/test';
import { findBrowser } from './browser.mjs';
import { browserBundle, root } from './bundle';
import { startMetro } from './metro';
import { servePages } from './pages';
import { chosenSettings } from './settings';

const targets = ['android', 'ios', 'web'] as const;
type Target = (typeof targets)[number];

const args = process.argv.slice(2);
const chosenTargets = targets.filter((target) => args.includes(target));
const names = args.filter((arg) => !targets.some((target) => target === arg));

const firstPort = Number(process.env.PORT || 4110);
const origins = targets.map((_, index) => `http://localhost:${firstPort + index}`);

/** Serves the widgets, and updates the open pages at every saved change. */
async function serve(): Promise<void> {
  const { settings } = chosenSettings();
  const app = startMetro(firstPort + targets.length, { WALLET_BUILD: 'kit' });
  console.log('\nThe widgets. Open them in a browser:\n');
  for (const [index, target] of targets.entries()) {
    const { origin } = await servePages({ target, settings, app, port: firstPort + index });
    console.log(`  ${target.padEnd(9)}${origin}`);
  }
  console.log('\nCtrl+C stops it.');
}

/** Returns whether `npm run kit` is already running. If so, its server is used and nothing is bundled. */
const isServed = () =>
  fetch(`${origins[0]}/page.js`).then(
    (response) => response.ok,
    () => false,
  );

/** Enlarges the viewport until a long page of states fits. */
async function fitViewport(page: Page): Promise<void> {
  const list = page.getByTestId('Kit-Page');
  if (!(await list.isVisible())) return;
  const height = await list.evaluate((element) => element.scrollHeight);
  await page.setViewportSize({ width: 420, height: Math.max(800, height) });
}

async function capture(context: BrowserContext, target: Target, name: string): Promise<void> {
  const page = await context.newPage();
  page.on('pageerror', (error) => console.log(`${target} ${name}: ${error.stack}`));
  page.on('console', (line) => {
    if (line.type() === 'error') console.log(`${target} ${name}: ${line.text()}`);
  });
  await page.goto(`/${name}`);
  await page.getByTestId('Kit-Ready').waitFor({ state: 'attached' });
  await fitViewport(page);
  await page.waitForTimeout(600); // By then the opening animations have ended.
  const file = path.join('dist/screens/kit', target, `${name}.png`);
  await page.screenshot({ path: path.join(root, file) });
  console.log(file);
}

/** Takes a screenshot of every named widget or state, on the named targets or on all. */
async function captureAll(): Promise<void> {
  const isRunning = await isServed();
  const app = isRunning ? '' : await browserBundle('kit');
  const { settings } = chosenSettings();
  const browser = await chromium.launch({ executablePath: findBrowser() });
  const viewport = { width: 420, height: 800 };

  const captures = targets.map(async (target, index) => {
    if (chosenTargets.length > 0 && !chosenTargets.includes(target)) return;
    const server = isRunning ? undefined : await servePages({ target, settings, app });
    const baseURL = server?.origin ?? origins[index];
    const context = await browser.newContext({ baseURL, viewport, deviceScaleFactor: 2 });
    for (const name of names) await capture(context, target, name);
    await server?.stop();
  });
  await Promise.all(captures);
  await browser.close();
}

// Without these handlers a signal would end only this process, and leave Metro running.
for (const signal of ['SIGINT', 'SIGTERM']) process.on(signal, () => process.exit());

(names.length > 0 ? captureAll() : serve()).catch((error) => {
  console.error(error.message);
  process.exit(1);
});
