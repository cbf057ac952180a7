import { seeds } from '../sandbox/seeds';
import { heavyImports, readChunkReport } from '../scripts/loading';
import { unlock } from './logInBeforeStart';
import { expect, test } from './wallet';

// The build checks only static imports. This test finds an `import()` that runs too early.
test('a Norvix user downloads no heavy library before the balances show', async ({ page }) => {
  const requested = new Set<string>();
  page.on('request', (request) => requested.add(new URL(request.url()).pathname));
  await unlock(page, seeds.bruno);
  await expect(page.getByTestId('WalletHeader-Balance')).toHaveText('$1,145.00');

  const { graph, chunks } = readChunkReport(process.env.E2E_BUNDLE ?? '');
  // A chunk with several entries is shared, and does not tell which of them was imported.
  const opened = chunks
    .filter(({ file, entries }) => entries.length === 1 && requested.has(`/${file}`))
    .flatMap(({ entries }) => entries);
  expect(opened).toContain('src/navigation/MainStack.tsx');
  expect(heavyImports(graph, opened)).toEqual([]);
});

test('scripts that failed to load are fetched again by Refresh', async ({ page, errors }) => {
  errors.expect(/ERR_FAILED|Loading module/);
  let isDown = false;
  await page.route(/\.js$/, (route) => (isDown ? route.abort() : route.continue()));
  // Every script fails except the first, which is already loaded.
  page.on('domcontentloaded', () => {
    isDown = true;
  });
  await page.goto('/');
  await page.getByTestId('StartScreen-Import_Button').click();
  const refresh = page.getByTestId('ErrorScreen-RefreshButton');
  await refresh.waitFor();
  isDown = false;
  await refresh.click();
  await expect(page.getByTestId('WelcomeBack-SubmitButton')).toBeVisible();
});
