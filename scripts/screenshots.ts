/*
 * Takes a picture of each entry of `screens` and joins them in one PNG strip. A sandbox supplies
 * the settings, and `servePages` serves the browser bundle with them as the Android target.
 * `capture` opens each screen on a page of its own and returns the picture as an `img` tag with a
 * data URL. The tags fill a blank page, whose `main` element is the final picture. Browser, page
 * server and sandbox are stopped even if a capture fails.
 */
import path from 'node:path';
import { type Browser, chromium, type Page } from '@playwright/test';
import { chooseAsset } from '../e2e/assetPage';
import { nfts } from '../e2e/nfts';
import { lookAround } from '../e2e/pointer';
import { openHome, sending } from '../e2e/sending';
import { startSandbox } from '../sandbox/server';
import { findBrowser } from './browser.mjs';
import { browserBundle, root } from './bundle';
import { servePages } from './pages';

/**
 * In CSS pixels: the scale factor of 2 in `capture` makes each picture 780 by 1600 pixels.
 */
const SCREEN = { width: 390, height: 800 };

/** Each function opens one of the README's screens from alice's home. */
const screens: ((page: Page) => Promise<unknown>)[] = [
  async () => {},
  async (page) => {
    await chooseAsset(page, 'NVX Network');
    await page.getByRole('tab', { name: 'Price Chart' }).click();
    await lookAround(page); // A click on something that still moves into view would scroll the page.
    await page.getByRole('radio', { name: '1M' }).click();
  },
  async (page) => {
    const flow = sending(page);
    await flow.open('USD Coin');
    await flow.toAccount('carol');
    await flow.type('24.5');
  },
  async (page) => {
    await nfts(page).tab('NFTs').click();
    await nfts(page).openTemplate('Harbour Light', 'Morning Fog');
  },
  (page) => chooseAsset(page, 'NVX Network'),
];

/**
 * `browser.newPage` creates a new browser context, so no storage carries over from the screen
 * before.
 */
async function capture(browser: Browser, baseURL: string, open: (page: Page) => Promise<unknown>) {
  const page = await browser.newPage({ baseURL, viewport: SCREEN, deviceScaleFactor: 2 });
  await openHome(page);
  await open(page);
  // The pointer leaves the element clicked last, which would otherwise be captured in its hover
  // state.
  await page.mouse.move(0, 0);
  await page.waitForTimeout(3000); // By then all images have loaded and all transitions have ended.
  const image = await page.screenshot();
  await page.close();
  return `<img src="data:image/png;base64,${image.toString('base64')}">`;
}

/** Writes docs/screens.png from the running app. */
async function screenshots() {
  const [sandbox, app] = await Promise.all([startSandbox(), browserBundle()]);
  const pages = await servePages({ target: 'android', settings: sandbox.settings, app });
  const browser = await chromium.launch({ executablePath: findBrowser() });
  try {
    const images = [];
    // One after the other, since all screens use the same sandbox; this order is also the order in
    // the strip.
    for (const open of screens) images.push(await capture(browser, pages.origin, open));
    const strip = await browser.newPage();
    await strip.setContent(`<style>
      body { margin: 0 }
      main { display: flex; width: max-content; gap: 24px; padding: 32px; background: #e8eaee }
      img { width: 340px; border: 7px solid #0b0b0d; border-radius: 32px; background: #0b0b0d }
    </style><main>${images.join('')}</main>`);
    await strip.locator('main').screenshot({ path: path.join(root, 'docs/screens.png') });
  } finally {
    await Promise.all([browser.close(), pages.stop(), sandbox.stop()]);
  }
}

screenshots();
