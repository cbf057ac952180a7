import { MnemonicWallet } from '@libs/tavro-client/kit/mnemonicWallet';
import { MainnetConfig, setNetworkAsync } from '@libs/tavro-client/kit/network';
import { SingletonWallet } from '@libs/tavro-client/kit/singletonWallet';
import type { TavroWallet } from '@libs/tavro-client/kit/wallet';
import { setTavroSettings } from '@libs/tavro-client/networkParameters';
import type { Page } from '@playwright/test';
import { tavroSeeds } from '../sandbox/tavro/seeds';
import { sending } from './sending';
import { enterPin, pressBack } from './steps';
import { confirmPhoneDialogs, logInOnTavro } from './tavroWallet';
import { expect, test } from './wallet';

const { tara, theo } = tavroSeeds;
/** One TAVRO in nano-TAVRO, the smallest unit of the X-Chain and the P-Chain. */
const COIN = 1_000_000_000n;
/** Converts nano-TAVRO to wei, the smallest unit of the C-Chain. */
const wei = (nanoTavro: bigint) => nanoTavro * 1_000_000_000n;

test.beforeEach(async ({ servers }) => {
  setTavroSettings(servers.sandbox.settings.tavro);
  await setNetworkAsync(MainnetConfig);
});

/** Reads the balances of all three chains in wei, as another device with the same secret would. */
async function balancesOf(wallet: TavroWallet) {
  await Promise.all([wallet.updateUtxosX(), wallet.updateUtxosP(), wallet.updateAvaxBalanceC()]);
  const { X, P, C } = wallet.getAvaxBalance();
  return { X: wei(X.unlocked.value), P: wei(P.unlocked.value), C: C.value };
}

function onTavro(page: Page) {
  const flow = sending(page);
  const pick = (chain: string) =>
    page
      .getByTestId('Tokens-List')
      .filter({ visible: true })
      .last()
      .getByText(`${chain}-Chain`)
      .click();
  return {
    ...flow,
    async openSend(chain: string) {
      await page.getByTestId('ActionsButtons-Send').click();
      await pick(chain);
    },
    async openMove(source: string, destination: string) {
      await page.getByRole('button', { name: 'Cross-Chain' }).click();
      await pick(source);
      await expect(page.getByText('Destination Chain')).toBeVisible();
      await pick(destination);
    },
    async finish() {
      await expect(flow.result).toBeVisible();
      await page.getByRole('button', { name: 'Return to Wallet' }).click();
    },
  };
}

test('after two payments and three moves the balances and fees add up to the initial balance', async ({
  page,
  sandbox,
  look,
}) => {
  const own = MnemonicWallet.fromMnemonic(tara.secret);
  const friend = new SingletonWallet(theo.secret);
  const start = await balancesOf(own);
  const flow = onTavro(page);
  const confirm = async (name: string) => {
    await look(`tavro ${name} confirmation`);
    await flow.send.click();
    await enterPin(page);
    await expect(flow.result).toBeVisible();
    await look(`tavro ${name} result`);
    await flow.finish();
  };
  await logInOnTavro(page, tara.secret);

  await flow.openSend('X');
  await expect(flow.segment('X-Chain')).toBeDisabled();
  await flow.toAddress(friend.getAddressP());
  await expect(page.getByText('You can only send to other X addresses.')).toBeVisible();
  await look('tavro recipient');
  await flow.toAddress(friend.getAddressX());
  await flow.enter('12.5');
  await expect(page.getByTestId('Confirmation-Wrapper')).toContainText(friend.getAddressX());
  await flow.memo.fill('Für die Bücher');
  await confirm('X');
  const sent = await sandbox.run<object[]>('tavro.transactions', 'tavro');
  expect(sent.at(-1)).toMatchObject({ what: 'X TRANSFER', memo: 'Für die Bücher' });

  await flow.openSend('C');
  await flow.toAddress(`C-${friend.getAddressC()}`);
  await flow.enter('1.000000000000000001');
  await confirm('C');

  for (const [source, destination, amount] of [
    ['X', 'P', '30'],
    ['P', 'C', '20'],
    ['C', 'X', '10.000000001'],
  ] as const) {
    await flow.openMove(source, destination);
    await flow.type(amount);
    await expect(flow.next).toBeEnabled();
    await look(`tavro ${source} to ${destination} amount`);
    await flow.next.click();
    await confirm(`${source} to ${destination}`);
  }

  // These fees are in nano-TAVRO. On the C-Chain a payment costs 32.5 gwei for a unit of gas, and a move
  // 31.25 gwei. The source of a move also pays the fee of the import.
  const fixed = 1_000_000n;
  const sendOnC = 682_500n;
  const importOnC = 39_875n;
  const exportOnC = 39_907n;
  expect(await balancesOf(own)).toEqual({
    X: start.X + wei(-12_500_000_000n - 30n * COIN + 10_000_000_001n - 3n * fixed),
    P: start.P + wei(30n * COIN - 20n * COIN - fixed - importOnC),
    C: start.C - 1n + wei(-COIN + 20n * COIN - 10_000_000_001n - sendOnC - exportOnC - fixed),
  });
  expect(await balancesOf(friend)).toMatchObject({
    X: wei(112_500_000_000n),
    C: wei(11n * COIN) + 1n,
  });
  await expect(page.getByRole('tabpanel', { name: 'Tokens' })).toContainText('467.497 TAVRO');
  await look('tavro home after moves');
});

test('a failed import does not repeat the export, and interrupted moves are completed only if the user agrees', async ({
  page,
  sandbox,
  errors,
  look,
}) => {
  errors.expect(/takes no transactions/);
  const flow = onTavro(page);
  const moveUntilItFails = async () => {
    await sandbox.run('tavro.submitFaults', 'tavro', 'P', 'refused');
    await flow.openMove('X', 'P');
    await flow.enter('5');
    await flow.send.click();
    await enterPin(page);
    await expect(page.getByText('have not arrived yet')).toBeVisible();
  };
  await logInOnTavro(page, theo.secret);

  await moveUntilItFails();
  const offer = page.getByRole('dialog', { name: 'Unfinished move' });
  const reopen = async () => {
    await page.reload();
    await enterPin(page);
    await expect(offer).toContainText('5 TAVRO (P-Chain)');
  };
  await reopen();
  await look('tavro unfinished move');
  await offer.getByRole('button', { name: 'Cancel' }).click();
  await expect(offer).toHaveCount(0);
  for (const name of ['Markets', 'Wallet', 'Settings'])
    await page.getByRole('tab', { name }).click();
  await expect(offer).toHaveCount(0);

  await reopen();
  await offer.getByRole('button', { name: 'Continue' }).click();
  await expect(page.getByTestId('PinCode-Title')).toBeVisible();
  // Nothing is imported before the PIN is entered: the 5 TAVRO and the fee of their import still wait.
  expect(await sandbox.run('tavro.notYetImported', 'tavro')).toBe('5001000000');
  await enterPin(page);
  await expect(page.getByText('5 TAVRO (P-Chain) Your transaction was sent')).toBeVisible();
  await expect(page.getByRole('tabpanel', { name: 'Tokens' })).toContainText('55 TAVRO');
  await moveUntilItFails();
  await expect(page.getByText('Your coins have left the X-Chain and are safe')).toBeVisible();
  await look('tavro import failed');
  await flow.send.click();
  await flow.finish();

  // The offer is shown again after leaving the screen, because other coins are waiting this time.
  await moveUntilItFails();
  await expect(async () => {
    await pressBack(page);
    await expect(offer).toBeVisible({ timeout: 2000 });
  }).toPass({ timeout: 30_000 });
  await offer.getByRole('button', { name: 'Continue' }).click();
  await enterPin(page);
  await expect(page.getByRole('tabpanel', { name: 'Tokens' })).toContainText('65 TAVRO');
  expect(await balancesOf(new SingletonWallet(theo.secret))).toMatchObject({
    X: wei(85n * COIN - 6_000_000n),
    P: wei(65n * COIN),
  });
});

test.describe('on an iPhone', () => {
  test.use({ target: 'ios' });
  test.beforeEach(({ page }) => confirmPhoneDialogs(page));

  test('MAX moves the whole C-Chain balance, and any amount must leave enough for the fee', async ({
    page,
  }) => {
    const flow = onTavro(page);
    await logInOnTavro(page, theo.secret);
    await flow.openMove('C', 'X');
    await flow.type('10');
    await expect(page.getByText('too little for the fee of 0.001039907 TAVRO')).toBeVisible();
    await expect(flow.next).toBeDisabled();
    await flow.max.click();
    await flow.next.click();
    await flow.send.click();
    await flow.finish();
    expect(await balancesOf(new SingletonWallet(theo.secret))).toMatchObject({
      X: wei(110n * COIN - 1_039_907n),
      C: 0n,
    });
  });
});
