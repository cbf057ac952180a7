/*
 * Takes deposits and withdrawals through the bridge between Norvix and other chains and checks who
 * may use it. The tests unlock the wallet with `openWallet` and choose a chain with
 * `flow.segment`, while `sandbox` plays the servers: it fails or delays requests, moves its clock,
 * changes the user's permission and tells what has arrived. What the app must already find at its
 * start, such as a fake clock or a location, is set before `openWallet`.
 */
import type { Page } from '@playwright/test';
import { unlock } from './logInBeforeStart';
import { sending } from './sending';
import {
  copyWith,
  enterPin,
  expectShared,
  expectToOpen,
  pressBack,
  pressHeaderBack,
  shown,
} from './steps';
import { expect, test } from './wallet';

const USDC = 'USD Coin';
const STELLAR_ADDRESS = 'GBH4TZYZ4IRCPO44CBOLFUHULU2WGALXTAVESQA6432MBJMABBB4GIYI';

async function openWallet(page: Page) {
  const flow = sending(page);
  await unlock(page);
  return flow;
}

test('one PIN is enough to create all deposit addresses, and they stay the same after a restart', async ({
  page,
  sandbox,
  errors,
  look,
}) => {
  const flow = await openWallet(page);
  // A locator is evaluated anew at each use, so this one also serves for other tokens and after
  // the reload. It matches one element for a plain address and two when there is a memo.
  const values = page.getByTestId('ReceiveAsset_AddressText');
  await flow.open(USDC, 'Receive');
  await expect(values).toHaveText(['alice']);
  // The account already has an address on Stellar.
  await flow.segment('Stellar').click();
  await expect(values).toHaveText(['GSANDBOXALICE7QJ3X5N2USDCDEPOSIT', '40127']);
  await expect(page.getByText('Memo (Required)')).toBeVisible();
  await look('deposit address');
  await page.getByText('Share address').click();
  await expectShared(page, 'Share', /DEPOSIT\s+Memo: 40127\s+Address and memo are both required/);
  expect(await copyWith(page.getByTestId('ReceiveAsset_CopyButton').last())).toBe('40127');

  const chooseOther = async (token: string) => {
    await pressHeaderBack(page);
    await page.getByTestId(`RowItem-Wrapper-${token}`).filter({ visible: true }).click();
  };
  await chooseOther('NVX Network');
  await flow.segment('Binance (BEP20)').click();
  await expect(shown(page, 'PinCode-Title')).toBeVisible();
  await pressBack(page);
  await expect(page.getByText(/: Your account has to sign the request/)).toBeVisible();
  await page.getByRole('button', { name: 'Refresh' }).click();
  await enterPin(page);
  await expect(values).toHaveText([/^0x/]);
  const made = await values.allInnerTexts();

  await page.reload();
  await enterPin(page);
  await flow.open('NVX Network', 'Receive');
  await flow.segment('Binance (BEP20)').click();
  // No PIN is entered between the choice of the chain and this check, so the address has to be
  // found again without a new signature.
  await expect(values).toHaveText(made);
  await chooseOther('Tavro DAO');
  errors.expect(/500|Error while sending to server/);
  // Only the first request fails, so that Refresh finds a working server.
  await sandbox.fault('explorer-api*', { status: 500, path: '/address/generate', times: 1 });
  await flow.segment('Tavro L2').click();
  await expect(page.getByText('Could not generate address for Tavro L2')).toBeVisible();
  await look('no deposit address');
  await sandbox.takeRequests(); // clears the list
  await page.getByRole('button', { name: 'Refresh' }).click();
  await enterPin(page);
  await expect(values).toHaveText([/^.{20,}$/]);
  // The failed request was cleared from the list, so this one shows that Refresh has asked the
  // server again.
  expect((await sandbox.requests()).map(({ path }) => path)).toContain('/address/generate');
});

test('a withdrawal reaches the bridge, even after its first quote has run out', async ({
  page,
  sandbox,
  errors,
  look,
}) => {
  // After a refusal the wallet asks the nodes for the transaction, and they do not know it.
  errors.expect(/400|push_transaction|get_transaction/);
  // The clock must be replaced before the app loads, so that `fastForward` below also reaches the
  // timers set at the start.
  await page.clock.install();
  const flow = await openWallet(page);
  await flow.open(USDC);
  await flow.segment('Ethereum').click();
  await flow.toAddress(`0x${'b0'.repeat(20)}`);
  await flow.enter('10');
  await expect(page.getByText('supported by your exchange')).toBeVisible();
  await pressHeaderBack(page);
  await pressHeaderBack(page);
  await flow.segment('Stellar').click();
  // The address typed for Ethereum must not be carried over to another chain.
  await expect(flow.address).toHaveValue('');
  await flow.toAddress('two words');
  await expect(page.getByText('This is not a valid Stellar address')).toBeVisible();
  await look('withdrawal address');
  // The prefix has to be removed: the record of the bridge below holds the bare address.
  await flow.toAddress(`stellar:${STELLAR_ADDRESS}`);
  // Only tokens that the bridge can send to Stellar are offered.
  await page.getByText(/ XUSDC available$/).click();
  const offered = page.getByRole('dialog', { name: 'Tokens' }).getByTestId('RowItem-leftTitle');
  await expect(offered).toHaveText([USDC, 'Stellar']);
  await offered.first().click();
  await flow.max.click();
  await expect(flow.fee).toHaveText('Fee: 0.1 XUSDC');
  await look('withdrawal amount');
  await flow.next.click();
  await look('withdrawal confirmation');

  // Server and browser have separate clocks. Both move on by 11 minutes, since otherwise they
  // would disagree on the age of the quote.
  await sandbox.advance(11 * 60_000);
  await page.clock.fastForward(11 * 60_000);
  // The memo shares its 256 bytes with the address.
  await flow.memo.fill('7'.repeat(182));
  // The address and what surrounds it take 75 of the 256 bytes, 56 of them the address itself.
  // That leaves 181, so 182 digits are one too many.
  await expect(page.getByText('it can hold 181 bytes')).toBeVisible();
  await expect(flow.send).toBeDisabled();
  await look('withdrawal memo too long');
  // An Arabic-Indic four, a Latin two, a zero-width space and blanks around them: the bridge must
  // receive this as `42`.
  await flow.memo.fill(' ٤2\u200b ');
  // The browser repeats the request, and the bridge refuses the second one.
  await sandbox.fault('explorer-api/norvix-wrap-public2', { path: '/withdraw', twice: true });
  await flow.send.click();
  await enterPin(page);
  await expect(flow.result).toContainText(STELLAR_ADDRESS);
  await look('withdrawal result');
  // `toMatchObject` also compares the length of the list, so a second withdrawal would fail here.
  expect(await sandbox.run('bridge.withdrawals', 'norvix')).toMatchObject([
    { address: STELLAR_ADDRESS, memo: '42', coin: 'USDC' },
  ]);
  expect(await sandbox.run('norvix.balance', 'norvix', 'alice', 'XUSDC')).toBe('0.000000 XUSDC');

  // Without the memo, which is on the exchange's page beside the address, the next payment would be lost.
  await page.getByTestId('Result-SendButton').click();
  await flow.segment('Stellar').click();
  await look('withdrawal to an exchange again');
  await expect(flow.row(STELLAR_ADDRESS)).toBeHidden();
});

test('the bridge stays closed while the permission is checked, and every refusal leads back to Norvix', async ({
  page,
  sandbox,
  look,
}) => {
  const flow = await openWallet(page);
  const setBridge = (bridge: string) =>
    sandbox.run('identity.change', 'norvix', 'alice', { features: { bridge } });
  await flow.open(USDC);

  await setBridge('NEEDS_KYC');
  let respond = () => {};
  // The executor runs at once, so `respond` is the real `resolve` before the route is set. The
  // route holds requests back until it is called. As the promise then stays resolved, later
  // requests pass without delay.
  const held = new Promise<void>((resolve) => {
    respond = resolve;
  });
  await page.route('**/available-features', (route) => held.then(() => route.continue()));
  await flow.segment('Stellar').click();
  await flow.address.fill(STELLAR_ADDRESS);
  await flow.address.press('Enter');
  await expect(page.getByRole('button', { name: 'Select Amount' })).toBeDisabled();
  respond();
  await expect(page.getByText('Identification Required')).toBeVisible();
  await look('bridge gate');
  await expectToOpen(page.getByRole('button', { name: 'Start Process' }), /\/sites\/kyc/);
  await expect(flow.segment('NVX Network')).toBeChecked();

  // FALSE is a clear refusal, and MAYBE a value that must count as a failed check and not as a
  // permission. Each round has to end on NVX Network, so that the click on Ethereum is a change
  // again.
  for (const [bridge, text, leave] of [
    ['FALSE', 'Unauthorized Access', () => page.getByRole('button', { name: 'Cancel' }).click()],
    ['MAYBE', 'Unable to check KYC', () => page.keyboard.press('Escape')],
  ] as const) {
    await setBridge(bridge);
    await flow.segment('Ethereum').click();
    await expect(page.getByText(text)).toBeVisible();
    await leave();
    await expect(flow.segment('NVX Network')).toBeChecked();
  }
});

test('the bridge is closed in New York', async ({ page, sandbox }) => {
  await sandbox.run('identity.setLocation', { country_code: 'US', region_code: 'NY' });
  const flow = await openWallet(page);
  await flow.open(USDC, 'Receive');
  await flow.segment('Ethereum').click();
  await expect(page.getByText('NY residents are not allowed')).toBeVisible();
  await expect(flow.segment('NVX Network')).toBeChecked();
});

test('a Norvix account that is found late is not used after the user has chosen another chain', async ({
  page,
  sandbox,
}) => {
  const flow = await openWallet(page);
  await flow.open(USDC);
  // This account has no profile, so the wallet first looks it up on the chain.
  await flow.search.fill('atomicassets');
  await expect(flow.row('atomicassets')).toBeVisible();
  // Slows the nodes down so that the chain is changed while the lookup is still running.
  await sandbox.fault('norvix/node*', { delay: 1000 });
  await sandbox.takeRequests(); // clears the list
  await flow.row('atomicassets').click();
  await flow.segment('Stellar').click();
  // Looks for a lookup that has ended, not merely begun. Before its answer, the check that no
  // `next` button appears would prove nothing.
  const isLookedUp = async () =>
    (await sandbox.requests()).some(({ path, end }) => path.endsWith('/get_account') && end);
  await expect.poll(isLookedUp, { timeout: 10_000 }).toBe(true);
  await expect(flow.address).toBeVisible();
  await expect(flow.next).toHaveCount(0);
});
