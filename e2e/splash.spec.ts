import { logInBeforeStart } from './logInBeforeStart';
import { expect, test } from './wallet';

for (const target of ['android', 'ios', 'web'] as const) {
  test.describe(target, () => {
    test.use({ target });

    test('the splash screen opens, and stays while the wallet starts', async ({ page, look }) => {
      await logInBeforeStart(page);
      await page.route('**/MainStack-*.js', () => {}); // never gets a response
      await page.goto('/', { waitUntil: 'commit' });
      await expect(page.getByTestId('SplashScreen-Wrapper')).toBeVisible();
      await look('splash');
    });
  });
}
