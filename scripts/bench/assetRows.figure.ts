/*
 * Serves the `rows` bundle, opens it in a browser and turns the two times that the page reports
 * about itself into a figure. The page does all the timing, so the speed of the connection to the
 * browser has no influence.
 */
import { chromium } from '@playwright/test';
import type { Figure } from '../bench';
import { findBrowser } from '../browser.mjs';
import { browserBundle } from '../bundle';
import { servePages } from '../pages';
import { chosenSettings } from '../settings';

export default async function assetRows(): Promise<Figure> {
  const { settings } = chosenSettings();
  const server = await servePages({ target: 'web', settings, app: await browserBundle('rows') });
  const browser = await chromium.launch({ executablePath: findBrowser() });
  try {
    const page = await browser.newPage();
    await page.goto(server.origin);
    // `innerText` waits for the element, which appears only when the page has finished measuring.
    const { balance, unrelated } = JSON.parse(await page.getByTestId('Result').innerText());
    return {
      name: 'From a new balance to its row on screen, 5,000 tokens listed and 500 held',
      value: balance,
      unit: 'µs',
      reference: { name: 'an action that concerns no row', value: unrelated },
    };
  } finally {
    await browser.close();
    await server.stop();
  }
}
