import type { Locator, Page } from '@playwright/test';
import { seeds } from '../sandbox/seeds';
import { logInBeforeStart, passkey, unlock } from './logInBeforeStart';
import { dragMouse } from './pointer';
import { button, enterPin, pressHeaderBack, tokens, totalBalance } from './steps';
import { expect, test } from './wallet';

/** Returns the texts of the list's first rows, from top to bottom. */
const rowsOf = (page: Page, count: number): Promise<string[]> =>
  tokens(page)
    .locator('[data-testid^="RowItem-Wrapper"]')
    .evaluateAll((rows) =>
      rows
        .map((row) => ({
          y: row.getBoundingClientRect().y,
          texts: [...row.querySelectorAll('[data-testid^="RowItem-"]')].map((t) => t.textContent),
        }))
        .sort((a, b) => a.y - b.y)
        .map(({ texts }) => texts.join(' | ')),
    )
    .then((rows) => rows.slice(0, count));

const expectRows = (page: Page, rows: string[]) =>
  expect.poll(() => rowsOf(page, rows.length)).toEqual(rows);

test('assets are sorted by value, with the right totals in every currency', async ({
  page,
  sandbox,
  look,
}) => {
  // bruno also has 985 XUSDC and 8,000 NVX, of which 1,750 are staked and 250 are being unstaked.
  await sandbox.run('norvix.transfer', 'norvix', 'alice', 'bruno', '0.00100000 XBTC');
  await unlock(page, seeds.bruno);
  await expect(totalBalance(page)).toHaveText('$1,195.00');
  await expectRows(page, [
    'USD Coin | $985.00 | $1.00 | 985 XUSDC',
    'NVX Network | $160.00 | $0.02 | 8,000 NVX',
    'Bitcoin | $50.00 | $50,000.00 | 0.001 XBTC',
    'Ethereum | $0.00 | $2,500.00 | 0 XETH',
  ]);

  await page.getByRole('tab', { name: 'Settings' }).click();
  await page.getByRole('button', { name: 'Currency USD' }).click();
  await page.getByTestId('SelectRow-EUR').click();
  await pressHeaderBack(page);
  await sandbox.run('prices.set', 'eosio.token', 'NVX', 0.2);
  await page.getByRole('tab', { name: 'Wallet' }).click();
  await expect(totalBalance(page)).toHaveText('€956.00'); // × 0.8
  await dragMouse(page, [210, 400], [210, 560]); // refreshes
  await expect(totalBalance(page)).toHaveText('€2,108.00');
  await expectRows(page, [
    'NVX Network | €1,280.00 | €0.16 | 8,000 NVX',
    'USD Coin | €788.00 | €0.80 | 985 XUSDC',
    'Bitcoin | €40.00 | €40,000.00 | 0.001 XBTC',
  ]);
  await expect(page.getByText('Tokens balance')).toBeVisible(); // the top of the page is in view
  await look('home in euros');
});

test('zero balances can be hidden, and stay hidden', async ({ page, look }) => {
  await unlock(page, seeds.nora);
  await expect(totalBalance(page)).toHaveText('$0.00');
  await expectRows(page, ['NVX Network | $0.00 | $0.02 | 0 NVX']);
  await look('home of a newcomer');

  await page.getByRole('button', { name: 'Preferences' }).click();
  await page.getByRole('menuitem', { name: 'Hide zero balance tokens' }).click();
  await expect(tokens(page).getByText('NVX Network')).toHaveCount(0);
  await page.reload();
  await enterPin(page);
  await expect(totalBalance(page)).toHaveText('$0.00');
  await expect(tokens(page).getByText('NVX Network')).toHaveCount(0);
  await tokens(page).getByRole('button', { name: 'Show zero balance tokens' }).click();
  await expect(tokens(page).getByText('NVX Network')).toBeVisible();
});

/** Decodes a QR code from a screenshot, as a camera would. */
async function scan(page: Page, code: Locator): Promise<string> {
  const screenshot = (await code.screenshot()).toString('base64');
  const pixels = await page.evaluate(async (base64) => {
    const bytes = Uint8Array.from(atob(base64), (char) => char.charCodeAt(0));
    const bitmap = await createImageBitmap(new Blob([bytes]));
    const context = new OffscreenCanvas(bitmap.width, bitmap.height).getContext('2d');
    context?.drawImage(bitmap, 0, 0);
    const image = context?.getImageData(0, 0, bitmap.width, bitmap.height);
    return { width: bitmap.width, height: bitmap.height, data: [...(image?.data ?? [])] };
  }, screenshot);
  const { decodeQR } = await import('qr/decode.js');
  return decodeQR({ ...pixels, data: Uint8Array.from(pixels.data) });
}

test("a payment to the QR code's address arrives, and does not move the row in view", async ({
  page,
  sandbox,
  look,
}) => {
  await unlock(page);
  await expect(totalBalance(page)).toBeVisible();
  await page.getByRole('button', { name: 'Receive' }).click();
  await page.getByTestId('Tokens-List').getByText('Tavro DAO').waitFor();
  await look('pick a token');
  await page.getByPlaceholder('Search').fill('qor');
  await expect(page.getByTestId('Tokens-List').getByText('USD Coin')).toHaveCount(0);
  await page.getByTestId('Tokens-List').getByText('Tavro DAO').click();

  await expect(page.getByRole('heading', { name: 'Receive QOR' })).toBeVisible();
  const code = page.getByTestId('ReceiveAsset_QR_code_wrapper');
  await expect(code).toBeInViewport({ ratio: 1 });
  const address = await scan(page, code);
  await expect(page.getByTestId('ReceiveAsset_AddressText')).toHaveText(address);
  await look('receive');
  await pressHeaderBack(page);
  await page.getByRole('button', { name: 'Close' }).click();

  const row = tokens(page).getByTestId('RowItem-Wrapper-Tavro DAO');
  await expect(row).toContainText('310 QOR');
  await page.mouse.move(210, 600);
  await page.mouse.wheel(0, 320);
  await page.waitForTimeout(400); // until the header has stopped moving
  const position = await row.boundingBox();
  // This moves NVX above USD Coin at the wallet's next automatic refresh.
  await sandbox.run('norvix.transfer', 'norvix', 'bruno', address, '6000.0000 NVX');
  await sandbox.run('prices.set', 'eosio.token', 'NVX', 1);
  await expect(totalBalance(page)).not.toHaveText('$11,699.31');
  await expect(tokens(page).getByText('18,140.3286 NVX')).toBeAttached();
  await page.waitForTimeout(500);
  expect(await row.boundingBox()).toEqual(position);
});

test('the token picker shows balances that arrive late, and scrolls to the top for a search', async ({
  page,
}) => {
  let release = () => {};
  const released = new Promise<void>((resolve) => {
    release = resolve;
  });
  await page.route(/light-api/, (route) => released.then(() => route.continue()));
  await unlock(page);
  await page.getByRole('button', { name: 'Receive' }).click();
  const picker = page.getByTestId('Tokens-List');
  const coin = picker.getByTestId('RowItem-Wrapper-USD Coin');
  await expect(coin).toContainText('—');
  release();
  await expect(coin).toContainText('7,295 XUSDC');

  await page.mouse.move(210, 600);
  await page.mouse.wheel(0, 1500);
  await expect(coin).not.toBeInViewport();
  await page.getByPlaceholder('Search').fill('s');
  await expect(coin).toBeInViewport({ ratio: 1 });
});

test('while the services are down, the wallet says so and shows the saved balances', async ({
  page,
  sandbox,
  errors,
  look,
}) => {
  errors.expect(/./);
  await sandbox.fault('*', { status: 503 });
  await unlock(page);
  await expect(page.getByRole('alert')).toHaveText('Something went wrong');
  await expect(totalBalance(page)).toHaveText('—');
  await look('nothing loaded');
  await page.getByTestId('ActionsButtons-Receive').click();
  await expect(page.getByTestId('Tokens-Failure')).toBeVisible();
  await look('no token to receive');
  await page.getByRole('button', { name: 'Close' }).click();

  await sandbox.fault('*', null);
  await sandbox.fault('explorer-api*', { status: 503 });
  await page.getByTestId('AssetsList-Failure').getByRole('button', { name: 'Refresh' }).click();
  await expect(tokens(page).getByText('7,295 XUSDC')).toBeVisible();
  await expect(totalBalance(page)).toHaveText('—'); // without prices the total is unknown, and not $0.00
  await look('no prices');

  await sandbox.fault('*', null);
  const notice = page.getByTestId('WalletHome-RefreshNotice');
  await notice.getByRole('button', { name: 'Refresh' }).click();
  await expect(totalBalance(page)).toHaveText('$11,699.31');
  await expect(notice).toHaveCount(0);

  await sandbox.fault('*', { status: 503 });
  await dragMouse(page, [210, 400], [210, 560]);
  await expect(notice).toBeVisible();
  await expect(totalBalance(page)).toHaveText('$11,699.31');
  await expect(tokens(page).getByText('7,295 XUSDC')).toBeVisible();
  await look('saved balances');

  await page.getByRole('tab', { name: 'Markets' }).click();
  const markets = page.getByTestId('MarketsList');
  await expect(page.getByTestId('Markets-RefreshNotice')).toBeVisible();
  await expect(markets).toContainText('$50,000.00');
  await sandbox.run('prices.set', 'xtokens', 'XBTC', 60_000);
  await sandbox.fault('*', null);
  await dragMouse(page, [210, 300], [210, 460]);
  await expect(markets).toContainText('$60,000.00');
  await expect(page.getByTestId('Markets-RefreshNotice')).toHaveCount(0);
});

for (const [target, actions, key] of [
  ['ios', ['Send', 'Receive', 'Buy'], undefined],
  ['web', ['Send', 'Receive', 'Buy', 'Swap'], passkey],
] as const) {
  test.describe(target, () => {
    test.use({ target });

    test('the home has the right buttons, and Receive shows the address', async ({
      page,
      look,
    }) => {
      await logInBeforeStart(page, seeds.alice, key);
      await page.goto('/');
      await expect(totalBalance(page)).toHaveText('$11,699.31');
      await expect(page.getByTestId('ActionsButtons').getByRole('button')).toHaveText([...actions]);
      await look('home');
      await page.getByRole('button', { name: 'Receive' }).click();
      await page.getByTestId('Tokens-List').getByText('USD Coin').click();
      await expect(page.getByTestId('ReceiveAsset_AddressText')).toHaveText('alice');
      await look('receive');
    });
  });
}

test.describe('in the browser', () => {
  test.use({ target: 'web' });

  test('the website for purchases gets the open account, after a notice that can be switched off', async ({
    page,
  }) => {
    await logInBeforeStart(page, seeds.alice, passkey);
    await page.goto('/');
    const buy = page.getByRole('button', { name: 'Buy' });
    await buy.click();
    await page.getByRole('checkbox').click();
    await page.getByRole('button', { name: 'Cancel' }).click();
    await expect(page.getByRole('dialog')).toHaveCount(0);

    const opened = page.waitForEvent('popup');
    await buy.click();
    await expect(await opened).toHaveURL(/\/tolvane\?wallet-network=norvix&wallet-address=alice$/);
    // Otherwise the website could replace the wallet by a copy that asks for the recovery phrase.
    expect(await (await opened).evaluate(() => opener)).toBeNull();
    await (await opened).close();

    // The home also links to these sites.
    const swap = page.waitForEvent('popup');
    await button(page, 'Swap').click();
    await expect(await swap).toHaveURL(/\/sites\/swap$/);
    await (await swap).close();
    const explorer = page.waitForEvent('popup');
    await button(page, 'Preferences').click();
    await page.getByText('View On Explorer').click();
    await expect(await explorer).toHaveURL(/\/account\/alice$/);
  });
});
