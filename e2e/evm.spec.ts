import { evmAddresses } from '../sandbox/evm/addresses';
import { seeds } from '../sandbox/seeds';
import { chooseNetwork, logInBeforeStartOn, nameSheet } from './evmWallet';
import { logInBeforeStart, unlock } from './logInBeforeStart';
import { enterPin, shortened, switcher, tokens, totalBalance } from './steps';
import { expect, storageOf, test } from './wallet';

test('a Norvix user goes to Ethereum, names the account, restarts, and goes back', async ({
  page,
  look,
}) => {
  await unlock(page);
  await chooseNetwork(page, 'Ethereum');
  await enterPin(page);

  const field = page.getByTestId('EnterAccountNameModal-Input');
  const save = page.getByTestId('EnterAccountNameModal-Button');
  await expect(field).toBeFocused();
  await page.keyboard.type('Savnigs');
  await page.getByTestId('EnterAccountNameModal-Clear_Button').click();
  await expect(save).toBeDisabled();
  await field.fill('Savings');
  await look('evm account name');
  await save.click();
  await expect(nameSheet(page)).toHaveCount(0);
  await expect(totalBalance(page)).toHaveText('$10,423.52');
  await expect(switcher(page)).toHaveText(shortened(evmAddresses.alice));
  await look('evm home');

  await page.getByRole('button', { name: 'Receive' }).click();
  await page.getByText('USD Coin').last().click();
  await expect(page.getByRole('img', { name: `QR: ${evmAddresses.alice}` })).toBeVisible();
  await look('evm receive');

  await page.reload();
  await enterPin(page);
  await expect(totalBalance(page)).toHaveText('$10,423.52');
  await page.getByRole('tab', { name: 'Settings' }).click();
  await expect(page.getByTestId('Settings-Header-Name')).toHaveText('Savings');
  await look('evm settings');
  await page.getByRole('tab', { name: 'Wallet' }).click();

  await chooseNetwork(page, 'NVX Network');
  await enterPin(page);
  await expect(switcher(page)).toHaveText('alice');
  await expect(tokens(page).getByText('310 QOR')).toBeVisible();
  await expect(tokens(page).getByText('2.487316 ETH')).toHaveCount(0);
});

test('a second EVM wallet is imported and chosen, and no key is stored in plain text', async ({
  page,
  look,
}) => {
  await logInBeforeStartOn(page, 'ethereum');
  await page.goto('/');
  await enterPin(page);
  await switcher(page).click();
  await page.getByTestId('AuthButtons-import').click();
  await page.getByRole('tab', { name: 'Private Key' }).click();
  await page.getByTestId('WelcomeBack-TextInput').last().fill(seeds.carol.privateKey);
  await page.getByTestId('WelcomeBack-SubmitButton').click();
  await enterPin(page);
  await page.getByTestId('EnterAccountNameModal-Input').fill('Travel');
  await page.keyboard.press('Enter');
  await expect(totalBalance(page)).toHaveText('$50.00');
  await expect(switcher(page)).toHaveText(shortened(evmAddresses.carol));

  await switcher(page).click();
  await expect(page.getByTestId('UserItem-Touchable')).toHaveCount(2);
  await expect(page.getByTestId('UserItem-Touchable').first()).toContainText('Travel');
  await look('evm switcher');
  await page.getByText('@alice').click();
  await enterPin(page);
  await expect(totalBalance(page)).toHaveText('$10,423.52');
  await expect(switcher(page)).toHaveText(shortened(evmAddresses.alice));
  expect(JSON.stringify(await storageOf(page))).not.toMatch(/PVT_K1|[0-9a-f]{64}/);
});

test('a node that is down at the start leaves the user signed in', async ({
  page,
  sandbox,
  errors,
  look,
}) => {
  errors.expect(/503|Error fetching tokens/);
  await sandbox.fault('evm/ethereum', { status: 503 });
  await logInBeforeStartOn(page, 'ethereum');
  await page.goto('/');
  await enterPin(page);
  await expect(switcher(page)).toHaveText(shortened(evmAddresses.alice));
  const retry = tokens(page).getByRole('button', { name: 'Refresh' }).last();
  await expect(page.getByText('Network error occurred.')).toBeVisible();
  await look('evm node down');
  await sandbox.fault('evm/ethereum', null);
  await retry.click();
  await expect(totalBalance(page)).toHaveText('$10,423.52');
});

test.describe('on an iPhone', () => {
  test.use({ target: 'ios' });

  test('one phrase has one address on all six networks, and the wallet asks for a name only once', async ({
    page,
    sandbox,
    look,
  }) => {
    const networks = [
      ['Tavro L2', 'tavrol2', 'ETH', '$13,055.23'],
      ['Tavro L2 Testnet', 'tavrol2-test', 'ETH', '$4,205.23'],
      ['Ethereum', 'ethereum', 'ETH', '$17,955.23'],
      ['Sepolia ETH', 'sepolia', 'SETH', '$4,205.23'],
      ['Optimism', 'optimism', 'ETH', '$22,955.23'],
      ['Sepolia OP', 'optimism-sepolia', 'OETH', '$4,205.23'],
    ] as const;
    await logInBeforeStart(page);
    await page.goto('/');
    for (const [i, [label, network, symbol, total]] of networks.entries()) {
      // Each node has a different balance, which shows that the right one was asked.
      const wei = `0x${(BigInt(35 + 10 * i) * 10n ** 17n).toString(16)}`;
      await sandbox.run('evm.call', network, 'anvil_setBalance', evmAddresses.alice, wei);
      await chooseNetwork(page, label);
      await page.getByRole('button', { name: 'Touch the sensor' }).click();
      if (i === 0) await nameSheet(page).getByRole('button', { name: 'Close' }).click();
      await expect(tokens(page).getByText(`${3.5 + i} ${symbol}`)).toBeVisible();
      await expect(totalBalance(page)).toHaveText(total);
      await expect(switcher(page)).toHaveText(shortened(evmAddresses.alice));
      await expect(nameSheet(page)).toHaveCount(0);
      await look(`evm ${network}`);
    }
  });
});
