/*
 * Sends, receives and moves coins on Norvix, EVM and Tavro networks and checks how the history on
 * the page of the asset shows it. A payment goes through the flow of `sending` up to the
 * confirmation, `confirm` signs it and returns to the home, and `newest` then reads the first row
 * until it has the expected text. `expectRecent` opens that row to check its time. Dates on both
 * sides depend on ZONE, which the browser gets as its own zone.
 */
import { formatAddress } from '@libs/tavro-client/kit/addresses';
import type { Page } from '@playwright/test';
import { evmAddresses } from '../sandbox/evm/addresses';
import { tavroSeeds } from '../sandbox/tavro/seeds';
import { chooseAsset, textsOf } from './assetPage';
import { chooseNetwork, logInBeforeStartOn } from './evmWallet';
import { openHome, sending } from './sending';
import { enterPin, pressHeaderBack, shown } from './steps';
import { logInOnTavro } from './tavroWallet';
import { expect, test } from './wallet';

// 11 hours behind UTC, so that a time that is read in the wrong zone does not look recent.
const ZONE = 'Pacific/Pago_Pago';
test.use({ timezoneId: ZONE });

const FRIEND = formatAddress('X', 'tavro', 'ab'.repeat(20));

const history = (page: Page) => shown(page, /TransferItem$/);
/**
 * Returns a function instead of a promise, because `expect.poll` has to read the rows again on
 * each try. With no rows the result is undefined, which equals no expected text, so the poll goes
 * on.
 */
const newest = (page: Page) => async () => (await textsOf(history(page)))[0];
/**
 * Runs in Node, where `timezoneId` has no effect, so the zone has to be passed here. On a machine
 * in UTC the date would otherwise be a day ahead of ZONE from midnight until 11 o'clock.
 */
const today = () =>
  new Date().toLocaleDateString('en-US', {
    timeZone: ZONE,
    month: '2-digit',
    day: 'numeric',
    year: 'numeric',
  });

/** Confirms a payment and returns to the home. */
async function confirm(page: Page): Promise<void> {
  await sending(page).send.click();
  await enterPin(page);
  await page.getByRole('button', { name: 'Return to Wallet' }).click();
}

/** Checks that the newest entry is a few minutes old at most, in the time zone of the device. */
async function expectRecent(page: Page): Promise<void> {
  await history(page).first().click();
  const sheet = page.getByTestId('TransferInfoModal');
  const date = (await sheet.getByRole('heading').textContent()) ?? '';
  // Parsed in the page and not in Node: a text without a zone is read as local time, and only the
  // browser runs in ZONE. An empty heading gives NaN, which fails the comparison below.
  const age = await page.evaluate((text) => Date.now() - Date.parse(text), date);
  // The absolute value also rejects a time that lies too far in the future.
  expect(Math.abs(age)).toBeLessThan(5 * 60_000);
  await page.keyboard.press('Escape');
}

test('Norvix: a payment from the page of a token appears in its history', async ({ page }) => {
  const flow = sending(page);
  await openHome(page);
  await chooseAsset(page, 'Bitcoin');
  await shown(page, 'ActionsButtons-Send').click();
  await flow.toAccount('nora');
  await flow.enter('0.00000123');
  await confirm(page);
  await chooseAsset(page, 'Bitcoin');
  // The dollar value is rounded to cents while the amount keeps its eight decimals: at a price of
  // 50,000 dollars, 0.00000123 XBTC are worth 0.0615.
  await expect
    .poll(newest(page))
    .toBe(`Nora Newman | -$0.06 | @nora, ${today()} | 0.00000123 XBTC`);
  await expectRecent(page);
});

test('EVM: a coin from the markets is sent, and the payment appears in its history', async ({
  page,
  sandbox,
  look,
}) => {
  const { alice, nora, bruno } = evmAddresses;
  const flow = sending(page);
  await logInBeforeStartOn(page, 'ethereum');
  await page.goto('/');
  await enterPin(page);
  await page.getByRole('tab', { name: 'Markets' }).click();
  await shown(page, 'RowItem-Wrapper-Ethereum').click();
  // An older entry is there before the payment, so the poll below succeeds only once the new one
  // is at the top.
  await expect(history(page).first()).toBeVisible();
  await shown(page, 'ActionsButtons-Send').click();
  await flow.toAddress(nora);
  // This is 10^17 + 1 wei. A floating-point number cannot hold the last digit and would turn the
  // amount into 0.1, so the row proves that it stays exact.
  await flow.enter('0.100000000000000001');
  await confirm(page);
  await chooseAsset(page, 'Ethereum');
  const recognisable = (address: string) => `${address.slice(0, 10)}...${address.slice(-8)}`;
  const sent = `${recognisable(nora)} | -$250.00 | ${today()} | 0.100000000000000001 ETH`;
  await expect.poll(newest(page)).toBe(sent);
  await expectRecent(page);

  const call = (...args: unknown[]) => sandbox.run('evm.call', 'ethereum', ...args);
  // With the account impersonated, the node accepts a transaction from bruno without his
  // signature, so this has to come first.
  await call('anvil_impersonateAccount', bruno);
  // 10^16 wei are 0.01 ETH, passed as 0x2386f26fc10000. The 0.1 ETH above were worth 250 dollars,
  // so these are worth 25.
  const value = `0x${(10n ** 16n).toString(16)}`;
  await call('eth_sendTransaction', { from: bruno, to: alice, value });
  const received = `${recognisable(bruno)} | +$25.00 | ${today()} | 0.01 ETH`;
  await expect.poll(newest(page), { timeout: 40_000 }).toBe(received);
  await look('evm history');

  await page.reload();
  await enterPin(page);
  await chooseAsset(page, 'Ethereum');
  await expect
    .poll(async () => (await textsOf(history(page))).slice(0, 2))
    .toEqual([received, sent]);

  // The wallet started on Ethereum, without the code of Norvix staking, which the switch must load.
  await pressHeaderBack(page);
  // Playwright's click on the coin may have scrolled the home, which then shows no menu of networks.
  await page.mouse.move(210, 400);
  await page.mouse.wheel(0, -2000);
  await chooseNetwork(page, 'NVX Network');
  await enterPin(page);
  await chooseAsset(page, 'NVX Network');
  await shown(page, 'ActionsButtons-Stake').click();
  await expect(page.getByText('STEP 1 OF 2')).toBeVisible();
});

test('EVM: a long amount does not cut the address, which tells a thief from a friend', async ({
  page,
  sandbox,
}) => {
  const noPrice = { coin_image: null, coin_price: null };
  await page.route('**/stats', (route) => route.fulfill({ json: noPrice }));
  const { alice: to, bruno: from } = evmAddresses;
  await sandbox.run('evm.call', 'ethereum', 'anvil_impersonateAccount', from);
  // 1 wei is 0.000000000000000001 ETH, so the amount needs all 18 decimals and competes with the
  // address for the width of the row.
  await sandbox.run('evm.call', 'ethereum', 'eth_sendTransaction', { from, to, value: '0x1' });
  await logInBeforeStartOn(page, 'ethereum');
  await page.goto('/');
  await enterPin(page);
  await chooseAsset(page, 'Ethereum');
  await expect(history(page).first()).toContainText('+0.0000');
  const address = history(page).first().getByTestId('RowItem-leftTitle');
  // `scrollWidth` exceeds `clientWidth` when the text does not fit, so a difference of 0 means
  // that the address is shown whole.
  expect(await address.evaluate((text) => text.scrollWidth - text.clientWidth)).toBe(0);
});

test('Tavro: payments and both halves of a move appear in the history, even after a restart without the indexer', async ({
  page,
  sandbox,
  errors,
  look,
}) => {
  const flow = sending(page);
  const back = () => pressHeaderBack(page);
  await logInOnTavro(page, tavroSeeds.tara.secret);
  await page.getByRole('tab', { name: 'Markets' }).click();
  await shown(page, /^RowItem-Wrapper-/)
    .filter({ hasText: 'TAVRO ·' })
    .click();
  await expect(page.getByRole('heading', { name: 'Tavro X-Chain' })).toBeVisible();
  await page.getByRole('tab', { name: 'Transactions' }).click();
  await expect(
    history(page).filter({ hasText: /Received.*from X-.*\+[\d.]+ TAVRO/ }),
  ).not.toHaveCount(0);
  await shown(page, 'ActionsButtons-Send').click();
  await flow.toAddress(FRIEND);
  await flow.enter('12.000000001');
  await confirm(page);
  await chooseAsset(page, 'Tavro X-Chain');
  // `toHaveText` joins the texts of the row without a separator, unlike `textsOf`, hence `Sentto`.
  // At 2.50 dollars a coin, 12.000000001 TAVRO round to $30.00.
  await expect(history(page).first()).toHaveText(
    `${today()}Sentto ${FRIEND}-12.000000001 TAVRO$30.00`,
  );
  await expectRecent(page);
  await back();

  await page.getByRole('button', { name: 'Cross-Chain' }).click();
  await shown(page, 'Tokens-List').getByText('X-Chain').click();
  await expect(page.getByText('Destination Chain')).toBeVisible();
  await shown(page, 'Tokens-List').last().getByText('P-Chain').click();
  await flow.enter('30');
  await confirm(page);

  // The export also pays the fee of the import.
  const expectBothHalves = async () => {
    // Needs the home to be open and ends on the page of the P-Chain, on which the checks after the
    // first call rely.
    await chooseAsset(page, 'Tavro X-Chain');
    await expect.poll(newest(page)).toBe(`${today()} | Cross-Chain Send | -30.001 TAVRO | $75.00`);
    await look('tavro history X');
    await back();
    await chooseAsset(page, 'Tavro P-Chain');
    await expect.poll(newest(page)).toBe(`${today()} | Cross-Chain Receive | +30 TAVRO | $75.00`);
  };
  await expectBothHalves();
  await expect(shown(page, 'ActionsButtons-Send')).toHaveCount(0);
  await expect(shown(page, 'Transfers-Stats')).toContainText(/Staked[\d,.]+ TAVRO/);
  await look('tavro stats');
  await history(page).filter({ hasText: 'Reward Pending' }).hover();
  await page.mouse.wheel(0, 300);
  const reward = history(page).filter({ hasText: 'Total reward in USD' });
  await reward.hover();
  await look('tavro history P');
  await reward.click();
  await page.getByText('View On Explorer').hover();
  await look('tavro reward sheet');

  errors.expect(/503|Error fetching/);
  await sandbox.fault('tavro/indexer', { status: 503 });
  await page.reload();
  await enterPin(page);
  // The indexer now answers with 503 and the reload has emptied the page's memory, so both rows
  // have to come from another source.
  await expectBothHalves();
  await expect(shown(page, 'Transfers-RefreshNotice')).toBeVisible();
});

test('Tavro: who misses a payment on the page of the C-Chain learns that only the explorer lists it', async ({
  page,
}) => {
  await logInOnTavro(page, tavroSeeds.theo.secret);
  await chooseAsset(page, 'Tavro C-Chain');
  await expect(page.getByText(/^Payments on the C-Chain are not listed here/)).toBeVisible();
});
