import type { Page } from '@playwright/test';
import { formatEther, parseEther } from 'ethers';
import type { SandboxControl } from '../sandbox/control';
import { evmAddresses } from '../sandbox/evm/addresses';
import { evmTokens } from '../sandbox/evm/tokens';
import { type Seed, seeds } from '../sandbox/seeds';
import { disconnectAfterBroadcast, logInBeforeStartOn } from './evmWallet';
import { sending } from './sending';
import { enterPin, totalBalance } from './steps';
import { expect, test } from './wallet';

const { alice, nora } = evmAddresses;

async function openEthereum(page: Page, seed?: Seed) {
  const flow = sending(page);
  await logInBeforeStartOn(page, 'ethereum', seed);
  await page.goto('/');
  await enterPin(page);
  await expect(totalBalance(page)).toContainText('$');
  return flow;
}

const ethereumBalance = (sandbox: SandboxControl) => async (address: string, symbol?: string) =>
  BigInt(await sandbox.run<string>('evm.balance', 'ethereum', address, symbol));

/** Waits for the fee on the amount screen, and returns it in wei. */
async function shownFee({ fee }: ReturnType<typeof sending>): Promise<bigint> {
  await expect(fee).toContainText('ETH');
  return parseEther(/[\d.]+/.exec(await fee.innerText())?.[0] ?? '');
}

test('the exact amounts of coins and tokens arrive, for the fee that was shown', async ({
  page,
  sandbox,
  look,
}) => {
  const balance = ethereumBalance(sandbox);
  const flow = await openEthereum(page);
  let etherBalance = parseEther('2.487316204918375162');

  for (const [name, amount, symbol, units] of [
    ['Ethereum', '0.123456789012345678', undefined, 123456789012345678n],
    ['USD Coin', '12.345678', 'USDC', 12_345_678n],
    ['Festival Ticket', '1', 'TICKET', 1n],
  ] as const) {
    await flow.open(name);
    await flow.toAddress(nora);
    await flow.type(amount);
    const fee = await shownFee(flow);
    await look(`evm amount of ${name}`);
    await flow.next.click();
    await expect(flow.send).toBeVisible();
    await look(`evm confirmation of ${name}`);
    await flow.send.click();
    await enterPin(page);
    await expect(flow.result).toContainText(`${amount} ${symbol ?? 'ETH'}`);
    await look(`evm result of ${name}`);
    expect(await balance(nora, symbol)).toBe(units);
    const paidFee = etherBalance - (symbol ? 0n : units) - (await balance(alice));
    // A token's transfer is shown with its maximum fee, and usually costs less.
    if (symbol) expect(paidFee > fee / 3n && paidFee < fee).toBe(true);
    else expect(paidFee).toBe(fee);
    etherBalance = await balance(alice);
    await page.getByTestId('Result-ReturnButton').click();
  }
  await expect(page.getByText('1,187.654322 USDC')).toBeVisible();
  await expect(page.getByText('2 TICKET')).toBeVisible();

  await flow.open('Ethereum');
  await flow.row(nora).click();
  await flow.max.click();
  const fee = await shownFee(flow);
  await flow.next.click();
  await flow.send.click();
  await enterPin(page);
  await expect(flow.result).toContainText(`${formatEther(etherBalance - fee)} ETH`);
  expect(await balance(alice)).toBe(0n);

  await page.reload();
  await enterPin(page);
  await expect(page.getByText('0 ETH', { exact: true })).toBeVisible();
});

test('a token with a hostile name does not disturb the layout, and can be opened', async ({
  page,
  look,
}) => {
  await page.setViewportSize({ width: 320, height: 568 });
  // U+202E reverses the text after it, so that "CDSU" would read "USDC".
  const odd = JSON.stringify(`\u202e${'CDSU\n'.repeat(99)}`);
  await page.route(/token-balances/, async (route) => {
    const response = await route.fetch();
    const text = (await response.text()).replaceAll('"USDC"', odd);
    // Every JavaScript object has a property with the name "constructor".
    await route.fulfill({ response, body: text.replaceAll('"TICKET"', '"constructor"') });
  });
  const flow = await openEthereum(page);
  await expect(page.getByText('constructor')).toBeVisible();
  await expect(page.locator('body')).not.toContainText('\u202e');
  await look('evm home with odd tokens');
  await flow.open('USD Coin');
  await flow.toAddress(nora);
  await flow.type('1');
  await look('evm amount of an odd token');
  await flow.next.click();
  await expect(flow.send).toBeInViewport({ ratio: 1 });
  await expect(page.getByText(nora)).toBeInViewport({ ratio: 1 });
  await look('evm confirmation of an odd token');

  await page.goto('/');
  await enterPin(page);
  await page.getByText('Festival Ticket').click();
  await expect(page.getByRole('button', { name: 'Send' })).toBeVisible();
  await look('evm page of an odd token');
});

test('the confirmation shows the symbol and decimals of the contract, not of the explorer', async ({
  page,
  sandbox,
  errors,
  look,
}) => {
  errors.expect('Error in method "readTokenSymbol"');
  // The explorer reports the contract of WBTC as that of USDC.
  let decimals = '6';
  await page.route(/token-balances/, async (route) => {
    const claimed = { type: 'ERC-20', symbol: 'USDC', name: 'USD Coin', decimals };
    const token = { ...claimed, address_hash: evmTokens.WBTC.address };
    await route.fulfill({ response: await route.fetch(), json: [{ token, value: '5000000' }] });
  });
  const flow = await openEthereum(page);
  await flow.open('USD Coin');
  await flow.toAddress(nora);
  await flow.type('0.01');
  await expect(page.getByText('The token has 8 decimals, not 6.')).toBeVisible();
  await expect(flow.next).toBeDisabled();

  decimals = '8';
  await page.reload();
  await enterPin(page);
  await flow.open('USD Coin');
  await flow.toAddress(nora);
  await flow.enter('0.01');
  await expect(flow.send).toBeVisible();
  await look('evm confirmation of a renamed token');
  await expect(page.getByTestId('Confirmation-Wrapper')).not.toContainText('USD');
  await flow.send.click();
  await enterPin(page);
  await expect(flow.result).toContainText('0.01 WBTC');
  expect(await ethereumBalance(sandbox)(nora, 'WBTC')).toBe(1_000_000n);
});

test('the coin can be sent while the explorer is down', async ({ page, sandbox, errors, look }) => {
  errors.expect(/503/);
  await sandbox.fault('evm-explorer/ethereum', { status: 503 });
  const flow = sending(page);
  await logInBeforeStartOn(page, 'ethereum');
  await page.goto('/');
  await enterPin(page);
  await expect(page.getByText('2.487316 ETH')).toBeVisible();
  await expect(page.getByTestId('WalletHome-RefreshNotice')).toBeVisible();
  await expect(totalBalance(page)).toHaveText('—');
  await look('evm explorer down');

  await flow.open('Ethereum');
  await flow.toAddress(nora);
  await flow.type('1');
  await shownFee(flow);
  await look('evm amount without prices');
  await flow.next.click();
  await flow.send.click();
  await enterPin(page);
  await expect(flow.result).toContainText('1 ETH');
  expect(await ethereumBalance(sandbox)(nora)).toBe(parseEther('1'));
});

test('a payment that cannot succeed is stopped before the confirmation, with its reason', async ({
  page,
  sandbox,
  errors,
  look,
}) => {
  errors.expect('Error in method "getFeeData"');
  const { bruno } = evmAddresses;
  const flow = await openEthereum(page, seeds.bruno);
  await flow.open('Silent Token');
  const withWrongChecksum = nora.replace(/[a-f]/, (letter) => letter.toUpperCase());
  for (const text of ['alice', withWrongChecksum]) {
    await flow.toAddress(text);
    await expect(page.getByText(/not a valid/)).toBeVisible();
  }
  await look('evm wrong checksum');
  await flow.toAddress(nora);
  await flow.type('1');
  await expect(page.getByText(/contract does not allow this transfer/).first()).toBeVisible();
  await expect(flow.next).toBeDisabled();
  await look('evm token that refuses');

  const node = (...call: unknown[]) => sandbox.run('evm.call', 'ethereum', ...call);
  await node('evm_setAutomine', false);
  await node('anvil_impersonateAccount', bruno);
  await node('eth_sendTransaction', { from: bruno, to: nora, value: '0x1' });
  await page.reload();
  await enterPin(page);
  await flow.open('Ethereum');
  await flow.toAddress(nora);
  await flow.type('0.1');
  await expect(page.getByText('You have a pending transaction.')).toBeVisible();
  await expect(flow.next).toBeDisabled();
  await look('evm pending');
});

test('a token cannot be sent without coins for the gas, and the user can choose another', async ({
  page,
  look,
}) => {
  const flow = await openEthereum(page, seeds.carol);
  await flow.open('USD Coin');
  await flow.toAddress(nora);
  await flow.type('5');
  await expect(page.getByText('Not enough ETH for the fee to send USDC')).toBeVisible();
  await expect(flow.next).toBeDisabled();
  await look('evm no gas');

  await page.getByText(/ USDC available$/).click();
  const offered = page.getByRole('dialog', { name: 'Tokens' });
  await expect(offered.getByText('Ethereum')).toBeVisible();
  await expect(offered.getByText('USD Coin')).toHaveCount(0);
  await offered.getByText('Ethereum').click();
  await expect(flow.amount).toHaveText('5 ETH');
  await expect(page.getByText('Not enough ETH tokens')).toHaveCount(0);
});

test.describe('on a small iPhone', () => {
  test.use({ target: 'ios', viewport: { width: 320, height: 640 } });

  test('after a lost response the next press finds the payment', async ({
    page,
    sandbox,
    errors,
    look,
  }) => {
    errors.expect(/ERR_FAILED|Error in method/);
    const flow = sending(page);
    await logInBeforeStartOn(page, 'ethereum');
    await page.goto('/');
    await page.getByRole('button', { name: 'Touch the sensor' }).click();
    await page.evaluate(() => previewPhone?.configure({ answer: 'yes' }));
    const reconnect = await disconnectAfterBroadcast(page);
    await flow.open('Chainlink');
    await flow.toAddress(nora);
    await flow.enter('1.5');
    await flow.send.click();
    await expect(page.getByText('Outcome unknown')).toBeVisible();
    await look('evm unconfirmed');
    reconnect();
    await flow.send.click();
    await expect(flow.result).toContainText('1.5 LINK');
    expect(await ethereumBalance(sandbox)(nora, 'LINK')).toBe(parseEther('1.5'));
  });
});
