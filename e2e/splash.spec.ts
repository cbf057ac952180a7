import { expect, test } from './wallet';

for (const target of ['android', 'ios', 'web'] as const) {
  test.describe(target, () => {
    test.use({ target });

    test('the splash screen opens', async ({ page, look }) => {
      await page.goto('/');
      await expect(page.getByTestId('SplashScreen-Wrapper')).toBeVisible();
      await look('splash');
    });
  });
}
