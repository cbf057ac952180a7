import { chromium } from '@playwright/test';
import type { Figure } from '../bench';
import { findBrowser } from '../browser.mjs';
import { browserBundle } from '../bundle';
import { servePages } from '../pages';
import { chosenSettings } from '../settings';

/** Runs in the page. Returns the frames per second while its longest list, if it has any, scrolls down and up. */
export async function scrollList(): Promise<number> {
  const elements = [...document.querySelectorAll('*')];
  const byHeight = elements.sort((a, b) => b.scrollHeight - a.scrollHeight);
  const list = byHeight.find((element) => getComputedStyle(element).overflowY === 'auto');
  const start = performance.now();
  let seconds = 0;
  let frames = 0;
  while (seconds < 4) {
    await new Promise(requestAnimationFrame);
    frames += 1;
    seconds = (performance.now() - start) / 1000;
    // The list scrolls 3,000 pixels per second, and returns each second to the top, where the header moves.
    if (list) list.scrollTop = 3000 * (0.5 - Math.abs((seconds % 1) - 0.5));
  }
  return frames / seconds;
}

export default async function collapsingHeader(): Promise<Figure> {
  const { settings } = chosenSettings();
  const app = await browserBundle('kit');
  const server = await servePages({ target: 'android', settings, app });
  const browser = await chromium.launch({ executablePath: findBrowser() });
  try {
    const page = await browser.newPage({ viewport: { width: 420, height: 800 } });
    const emptyPageRate = await page.evaluate(scrollList);
    await page.goto(`${server.origin}/CollapsibleTabs/WalletHome`);
    await page.getByText('Token 1', { exact: true }).waitFor();
    return {
      name: 'The header collapses and opens while 500 rows scroll',
      value: await page.evaluate(scrollList),
      unit: 'frames a second',
      reference: { name: 'an empty page', value: emptyPageRate },
    };
  } finally {
    await browser.close();
    await server.stop();
  }
}
