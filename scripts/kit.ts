import path from 'node:path';
import { type BrowserContext, chromium, type Page } from '@playwright/test';
import { findBrowser } from './browser.mjs';
import { browserBundle, root } from './bundle';
import { servePages, type Target } from './pages';
import { chosenSettings } from './settings';

const targets = ['android', 'ios', 'web'] as const;

/** The port of the first target; 0 takes free ones. */
async function serveKit(firstPort: number) {
  const { settings } = chosenSettings();
  const app = await browserBundle('kit');
  const serve = (target: Target, index: number) =>
    servePages({ target, settings, app, port: firstPort && firstPort + index });
  return Promise.all(targets.map(serve));
}

/** A story page that is longer than the screen is shown whole. */
async function showWhole(page: Page): Promise<void> {
  const list = page.getByTestId('Kit-Page');
  if (!(await list.isVisible())) return;
  const height = await list.evaluate((element) => element.scrollHeight);
  await page.setViewportSize({ width: 420, height: Math.max(800, height) });
}

async function picture(context: BrowserContext, target: Target, name: string): Promise<void> {
  const page = await context.newPage();
  page.on('pageerror', (error) => console.log(`${target} ${name}: ${error.stack}`));
  page.on('console', (line) => {
    if (line.type() === 'error') console.log(`${target} ${name}: ${line.text()}`);
  });
  await page.goto(`/${name}`, { waitUntil: 'networkidle' });
  await showWhole(page);
  await page.waitForTimeout(600); // what slides or fades in has come to rest
  const file = path.join('dist/screens/kit', target, `${name}.png`);
  await page.screenshot({ path: path.join(root, file) });
  console.log(file);
}

/** Takes a picture of every named widget ("Button") or state ("Sheet/Open") on every target. */
async function look(names: string[]): Promise<void> {
  const servers = await serveKit(0);
  const browser = await chromium.launch({ executablePath: findBrowser() });
  const viewport = { width: 420, height: 800 };
  const pictures = targets.map(async (target, index) => {
    const baseURL = servers[index]?.origin;
    const context = await browser.newContext({ baseURL, viewport, deviceScaleFactor: 2 });
    for (const name of names) await picture(context, target, name);
  });
  await Promise.all(pictures);
  await browser.close();
  for (const server of servers) await server.stop();
}

async function start(): Promise<void> {
  const servers = await serveKit(Number(process.env.PORT || 4110));
  console.log('\nThe widgets, as they are now. Open them in a browser:\n');
  for (const [index, { origin }] of servers.entries()) {
    console.log(`  ${targets[index]?.padEnd(9)}${origin}`);
  }
  console.log('\nCtrl+C stops it.');
}

const names = process.argv.slice(2);
(names.length > 0 ? look(names) : start()).catch((error) => {
  console.error(error.message);
  process.exit(1);
});
