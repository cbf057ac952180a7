import type { Page } from '@playwright/test';
import type { SandboxControl } from '../sandbox/control';
import { seeds } from '../sandbox/seeds';
import { chooseAsset, openAsset, textsOf } from './assetPage';
import { logInBeforeStart, passkey } from './logInBeforeStart';
import { dragFinger } from './pointer';
import { enterPin, expectToOpen } from './steps';
import { expect, test } from './wallet';

// 14 hours ahead of UTC: a time that is read in the wrong zone lands on another day.
const ZONE = 'Pacific/Kiritimati';
test.use({ timezoneId: ZONE });

const transfers = (page: Page) => page.getByTestId('RowItem-Wrapper-TransferItem');
const labels = (page: Page) => page.getByTestId('PriceChart-Label');
const crosshair = (page: Page) => page.getByTestId('PriceChart-Crosshair');

/** Makes the exchange respond with these prices, one for each hour from 5 March 2026, 10:00 UTC. */
const setChart = (sandbox: SandboxControl, closes: number[]) =>
  sandbox.fault('norvix/dex-api/dex/v1/chart', {
    status: 200,
    contentType: 'application/json',
    body: JSON.stringify({
      sync: 1,
      data: closes.map((close, hour) => ({ time: `2026-03-05T${10 + hour}:00:00`, close })),
    }),
  });

/** Turns off the timers that refresh data, from the next load of the page on. */
const stopTimedRefreshes = (page: Page) =>
  page.addInitScript(() => {
    const original = setInterval;
    Object.assign(globalThis, {
      setInterval: (callback: () => void, delay: number) =>
        delay < 15_000 ? original(callback, delay) : 0,
    });
  });

test('the history shows payments, and keeps them while the indexers are behind', async ({
  page,
  sandbox,
  errors,
  look,
}) => {
  const memo = `<b>${'x'.repeat(249)}</b>`;
  await sandbox.run('norvix.transfer', 'norvix', 'alice', 'bruno', '12.345678 XUSDC', memo);
  await sandbox.run('norvix.transfer', 'norvix', 'bruno', 'alice', '0.500000 XUSDC');
  const now = new Date(await sandbox.run<number>('time'));
  const day = now.toLocaleDateString('en-US', {
    timeZone: ZONE,
    month: '2-digit',
    day: 'numeric',
    year: 'numeric',
  });
  const newest = [
    `Bruno Keller | +$0.50 | @bruno, ${day} | 0.5 XUSDC`,
    `Bruno Keller | -$12.35 | @bruno, ${day} | 12.345678 XUSDC`,
  ];
  const shown = async () => (await textsOf(transfers(page))).slice(0, 2);
  await openAsset(page, 'USD Coin');
  await expect.poll(shown).toEqual(newest);
  await look('asset history');

  await transfers(page).nth(1).click();
  const sheet = page.getByTestId('TransferInfoModal');
  await expect(sheet).toContainText('You sent $12.35 to Bruno Keller');
  const hour = now.toLocaleTimeString('en-US', { timeZone: ZONE, hour: '2-digit' }).slice(0, 2);
  await expect(sheet.getByRole('heading')).toContainText(` ${hour}:`);
  await expect(sheet.getByText(memo)).toBeInViewport({ ratio: 1 });
  await look('transfer sheet');
  await expectToOpen(sheet.getByText('View On Explorer'), /\/tx\/[0-9a-f]{64}$/);
  await page.keyboard.press('Escape');
  await expectToOpen(page.getByText('View full history on explorer'), /\/account\/alice$/);

  // After a restart the history comes from the device's storage.
  errors.expect(/Error fetching transfers/);
  const setDelay = async (blocksBehind: number) => {
    for (const name of ['norvix/hyperion', 'norvix/hyperion2'])
      await sandbox.run('indexer.set', name, { blocksBehind, queryTime: 5 });
  };
  await setDelay(600);
  await stopTimedRefreshes(page);
  await page.reload();
  await enterPin(page);
  await chooseAsset(page, 'USD Coin');
  const notice = page.getByTestId('Transfers-RefreshNotice');
  await expect(notice).toBeVisible();
  await expect.poll(shown).toEqual(newest);
  await look('asset history outdated');
  await setDelay(0);
  await notice.getByText('Refresh').click();
  await expect(notice).toBeHidden();

  await sandbox.run('norvix.transfer', 'norvix', 'bruno', 'alice', '0.250000 XUSDC');
  await expect(async () => {
    await dragFinger(page, [210, 480], [210, 680]);
    await expect(transfers(page).first()).toContainText('0.25 XUSDC', { timeout: 2000 });
  }).toPass();
  await page.getByTestId('AssetDetailHeader').getByText('Receive').click();
  await expect(page.getByRole('heading', { name: 'Receive XUSDC' })).toBeVisible();
});

test('the chart has the right labels, and a crosshair for mouse, finger and keys', async ({
  page,
  sandbox,
  look,
}) => {
  await openAsset(page, 'NVX Network');
  await page.getByRole('tab', { name: 'Price Chart' }).click();
  const area = page.getByTestId('PriceChart-Selection');
  for (const period of ['1D', '1Y', '1M']) {
    await page.getByRole('radio', { name: period }).click();
    await area.hover({ position: { x: 180, y: 100 } });
    await look(`chart ${period}`);
  }

  await setChart(sandbox, [0.02, 0.0456, 0.0123, 0.03]);
  await page.getByRole('radio', { name: '1W' }).click();
  const grid = ['0.0456', '0.0401', '0.0345', '0.029', '0.0234', '0.0179', '0.0123'];
  await expect(labels(page)).toHaveText(grid);
  await expect(page.getByTestId('PriceChart-Price')).toHaveText('$0.0200');
  await expect(crosshair(page)).toHaveCSS('opacity', '0');

  const { x = 0, y = 0, width = 0 } = (await area.boundingBox()) ?? {};
  await page.mouse.move(x + width * 0.3, y + 100);
  await expect(crosshair(page)).toHaveCSS('opacity', '1');
  await expect(crosshair(page)).toHaveText('0.045603/6/2026 01:00');
  await page.mouse.move(0, 0);
  await expect(crosshair(page)).toHaveCSS('opacity', '0');

  // This drag is long enough for a swipe to the other tab, which must not happen.
  await dragFinger(page, [x + 5, y + 100], [x + width - 5, y + 100]);
  await expect(page.getByTestId('PriceChart-Value')).toHaveText('0.03');
  await expect(page.getByTestId('PriceChart-Value')).toBeVisible();
  await expect(page.getByRole('tab', { name: 'Price Chart', selected: true })).toBeVisible();

  await area.focus();
  await page.keyboard.press('Home');
  await page.keyboard.press('ArrowRight');
  await page.keyboard.press('ArrowRight');
  await expect(area).toHaveAttribute('aria-valuetext', '0.0123, 03/6/2026 02:00');
  await expect(crosshair(page)).toHaveCSS('opacity', '1');

  // The price is in the chosen currency. The grid stays in QVB, the currency of the pair.
  await page.getByRole('tab', { name: 'Settings' }).click();
  await page.getByRole('button', { name: 'Currency USD' }).click();
  await page.getByTestId('SelectRow-EUR').click();
  await page.getByRole('tab', { name: 'Wallet' }).click();
  await expect(page.getByTestId('PriceChart-Price')).toHaveText('€0.0160');
  await expect(labels(page)).toHaveText(grid);

  // NVX is traded for XUSDC, too, but only pairs with QVB have a chart.
  await page.getByRole('button', { name: 'NVX/QVB' }).click();
  const pairs = page.getByRole('menuitem');
  await expect(pairs).toHaveText(['NVX/QVB']);
  await pairs.click();
  await expect(pairs).toHaveCount(0);
  await expect(labels(page)).toHaveText(grid);
});

test('without prices no value is shown as zero, and a token can still be bought', async ({
  page,
  sandbox,
  errors,
  look,
}) => {
  errors.expect(/503|[Ff]etching/);
  await sandbox.fault('explorer-api*', { status: 503 });
  // The tokens' names come from the explorer, too, so the test looks for the balance.
  await openAsset(page, '0.04085 XBTC');
  await expect(page.getByTestId('TransfersHeader-Balance')).toHaveText('—');
  await expect(transfers(page).first()).toHaveText(/^Carol Winter-0.00125 XBTC@carol, [\d/]+$/);
  await look('asset without prices');
  await page.getByRole('tab', { name: 'Price Chart' }).click();
  await expect(page.getByTestId('PriceChart-Price')).toHaveText('$ -');

  await page.getByTestId('AssetDetailHeader').getByText('Buy').click();
  const purchase = page.context().waitForEvent('page');
  await page.getByTestId('TavroPayInfoModal-ContinueButton').click();
  await expect(await purchase).toHaveURL(/&wallet-address=alice&base-currency=\w+$/);
});

test.describe('on a narrow screen', () => {
  test.use({ target: 'web', viewport: { width: 320, height: 640 } });

  test('charts with extreme prices stay readable, and the page says if the exchange is down', async ({
    page,
    sandbox,
    errors,
    look,
  }) => {
    await logInBeforeStart(page, seeds.alice, passkey);
    await page.goto('/');
    await chooseAsset(page, 'Bitcoin');
    await expect(transfers(page)).toHaveCount(2);
    await look('asset narrow');
    await page.getByRole('tab', { name: 'Price Chart' }).click();
    await page.mouse.move(160, 400);
    await page.mouse.wheel(0, 400);
    const charts: [period: string, closes: number[], top: string, middle: string][] = [
      ['1H', [5], '', '5'],
      ['1W', [2.5, 2.5, 2.5], '', '2.5'],
      ['1M', [1e-12, 7e-12, 3e-12], '7e-12', '4e-12'],
      ['1Y', [1e12, 4e11], '1000000000000', '700000000000'],
      ['ALL', [], '0', '0'],
    ];
    for (const [period, closes, top, middle] of charts) {
      await setChart(sandbox, closes);
      await page.getByRole('radio', { name: period }).click();
      await expect(labels(page).nth(3)).toHaveText(middle);
      await expect(labels(page).first()).toHaveText(top);
      await look(`chart narrow ${period}`);
    }

    errors.expect(/503|charts/);
    await sandbox.fault('norvix/dex-api/dex/v1/chart', { status: 503 });
    await page.getByRole('radio', { name: '1W' }).click();
    await expect(page.getByRole('alert')).toContainText('Network error');
    await expect(labels(page).nth(3)).toHaveText('2.5'); // the chart that was loaded before
  });
});

for (const target of ['ios', 'web'] as const) {
  test.describe(target, () => {
    test.use({ target });

    test('a token that is chosen in the markets opens with its chart', async ({ page, look }) => {
      await logInBeforeStart(page, seeds.nora, target === 'web' ? passkey : undefined);
      await page.goto('/');
      await page.getByRole('tab', { name: 'Markets' }).click();
      const rows = page
        .getByTestId('MarketsList')
        .locator('[data-testid^="RowItem-Wrapper"]:visible');
      await expect(rows.first()).toContainText('NVX Network');
      await look('markets');

      await page.getByTestId('MarketsList-Search').fill('bitC');
      await expect(rows.first()).toHaveText(
        /^Bitcoin\$50,000\.00XBTC · \$[\d.]+[KMB]-?\d+\.\d\d%$/,
      );
      await rows.first().click();
      await expect(page.getByRole('tab', { name: 'Price Chart', selected: true })).toBeVisible();
      await expect(page.getByTestId('TransfersHeader-SecondaryBalance')).toHaveText('0 XBTC');
      await expect(page.getByTestId('PriceChart-Selection')).toBeVisible();
      await look('chart from markets');
      await page.getByRole('tab', { name: 'Transactions' }).click();
      await expect(page.getByText('No transactions found')).toBeVisible();
      await look('asset without history');

      // The open page is reused for the next token.
      await page.getByRole('tab', { name: 'Markets' }).click();
      await page.getByTestId('MarketsList-Search').fill('xeth');
      await rows.first().click();
      await expect(page.getByRole('button', { name: 'XETH/QVB' })).toBeVisible();
      await page.getByTestId('Transfers-back-button').click();
      await expect(page.getByTestId('WalletHeader-Balance')).toBeVisible();
    });
  });
}
