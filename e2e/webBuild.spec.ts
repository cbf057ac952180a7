import { browserBundle } from '../scripts/bundle';
import { servePages } from '../scripts/pages';
import { expect, test } from './wallet';

const phoneOf = () => typeof globalThis.previewPhone;

test('no page can turn the web build for users into a phone', async ({ page, world }) => {
  const { settings } = world.sandbox;
  const app = await browserBundle('users');
  const webBuild = await servePages({ target: 'android', settings, app });

  await page.goto(webBuild.origin);
  await expect(page.getByRole('button', { name: 'Get Started' })).toBeVisible();
  expect(await page.evaluate(phoneOf)).toBe('undefined');

  await page.goto('/');
  await expect(page.getByTestId('StartScreen-Wrapper')).toBeVisible();
  expect(await page.evaluate(phoneOf)).toBe('object');
  await webBuild.stop();
});
