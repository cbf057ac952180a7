import { browserBundle } from '../scripts/bundle';
import { servePages } from '../scripts/pages';
import { chosenSettings } from '../scripts/settings';
import type { Target } from '../src/platform/target';
import { test as walletTest } from './wallet';

/** A test of widgets by themselves: `page.goto('/Sheet/WithList')` opens a state of kit/stories. */
export const test = walletTest.extend<object, { kit: Record<Target, string> }>({
  kit: [
    // biome-ignore lint/correctness/noEmptyPattern: Playwright reads the names of the fixtures here
    async ({}, use) => {
      const { settings } = chosenSettings();
      const app = await browserBundle('kit');
      const serve = (target: Target) => servePages({ target, settings, app });
      const [android, ios, web] = await Promise.all([serve('android'), serve('ios'), serve('web')]);
      await use({ android: android.origin, ios: ios.origin, web: web.origin });
      await Promise.all([android, ios, web].map((server) => server.stop()));
    },
    { scope: 'worker' },
  ],
  baseURL: ({ kit, target }, use) => use(kit[target]),
});

export { expect } from './wallet';
