import { expect, test } from './wallet';

for (const target of ['android', 'ios', 'web'] as const) {
  test.describe(target, () => {
    test.use({ target });

    test('the splash screen opens, and stays while the wallet starts', async ({
      page,
      sandbox,
      look,
    }) => {
      await sandbox.fault('*', { hang: true });
      await page.goto('/');
      await expect(page.getByTestId('SplashScreen-Wrapper')).toBeVisible();
      await look('splash');
    });
  });
}
