/*
 * Checks the wallet on the Tavro networks: balances, receiving addresses, a start while services
 * fail, switching between two wallets, and the derivation path that decides which address a phrase
 * opens. Tests log in through the screens with logInOnTavro, or prepare a log-in with
 * logInBeforeStartOn before the first page.goto. Access to keys is confirmed with the PIN on
 * Android and with the phone's dialogs on iOS. Reloads show what is kept, and removing the stored
 * keys must lead back to the log-in.
 */
import type { Page } from '@playwright/test';
import { evmAddresses } from '../sandbox/evm/addresses';
import { tavroSeeds } from '../sandbox/tavro/seeds';
import { chooseNetwork, logInBeforeStartOn, nameSheet } from './evmWallet';
import {
  button,
  enterPin,
  pressHeaderBack,
  shortened,
  switcher,
  tokens,
  totalBalance,
} from './steps';
import { confirmPhoneDialogs, logInOnTavro, setPhoneDialogAnswer } from './tavroWallet';
import { expect, storageOf, test } from './wallet';

const { tara, theo } = tavroSeeds;

/**
 * Deletes just the entries with ':item-' in their name. The rest of the storage stays, so the app
 * still lists its accounts but no longer finds their keys.
 */
const removeStoredKeys = (page: Page) =>
  page.evaluate(() => {
    // Object.keys returns a finished list, so removing entries inside the loop skips none.
    for (const name of Object.keys(localStorage)) {
      if (name.includes(':item-')) localStorage.removeItem(name);
    }
  });

test('a phrase of 24 words opens the chains of both Tavro networks, and is not stored as plain text', async ({
  page,
  look,
}) => {
  await logInOnTavro(page, tara.secret);
  await expect(tokens(page).getByText('500 TAVRO')).toBeVisible();
  await expect(tokens(page).getByText('45 TAVRO')).toBeVisible();
  await look('tavro home');

  await page.getByRole('button', { name: 'Receive' }).click();
  await look('tavro receive picker');
  await page.getByTestId('Tokens-List').getByText('X-Chain').click();
  // The image's name contains the encoded address, whose prefix tells both chain and network:
  // X-tavro1 here, P-pelko1 after the change to the testnet.
  await expect(page.getByRole('img', { name: /^QR: X-tavro1/ })).toBeVisible();
  await look('tavro receive');

  await page.reload();
  await enterPin(page);
  await chooseNetwork(page, 'Tavro Testnet');
  // The PIN is asked for twice: after the reload, and again for the change of network.
  await enterPin(page);
  await page.getByRole('button', { name: 'Receive' }).click();
  await page.getByTestId('Tokens-List').getByText('P-Chain').click();
  await expect(page.getByRole('img', { name: /^QR: P-pelko1/ })).toBeVisible();
  // The first 12 characters are enough to find a plain copy of the phrase inside any stored value.
  expect(JSON.stringify(await storageOf(page))).not.toContain(tara.secret.slice(0, 12));
});

test('a start without network leaves the user signed in', async ({
  page,
  sandbox,
  errors,
  look,
}) => {
  errors.expect(/503|Error fetching/);
  await logInOnTavro(page, theo.secret);
  await expect(totalBalance(page)).toHaveText('$400.00');
  // The faults begin after a complete log-in, so the reload has to rely on what the app stored.
  await sandbox.fault('*', { status: 503 });
  await page.reload();
  await enterPin(page);
  await expect(switcher(page)).toContainText('0x');
  await look('tavro offline');

  // There is no reload after this: the balance must come back by itself.
  await sandbox.fault('*', null);
  await expect(totalBalance(page)).toHaveText('$400.00');
});

test.describe('on an iPhone', () => {
  test.use({ target: 'ios', viewport: { width: 320, height: 600 } });
  // Runs before the log-in of each test, so that no dialog of the phone is left waiting for an
  // answer.
  test.beforeEach(({ page }) => confirmPhoneDialogs(page));

  test('the switcher opens either of two wallets, and says if a key is missing', async ({
    page,
    errors,
    look,
  }) => {
    errors.expect('Error while switching account');
    await logInOnTavro(page, tara.secret);
    // Read while Tara's wallet is open. The text later picks her row in the switcher and, by
    // exclusion, the other one.
    const tarasAddress = await switcher(page).innerText();
    await look('tavro home narrow');
    await switcher(page).click();
    await page.getByTestId('AuthButtons-import').click();
    await page.getByRole('tab', { name: 'Private Key' }).click();
    // The form's inputs share a test id. The last one takes the private key; the log-in with a
    // phrase fills the first.
    await page.getByTestId('WelcomeBack-TextInput').last().fill(theo.secret);
    await page.getByTestId('WelcomeBack-SubmitButton').click();
    // Closed without entering a name, so that the new account keeps being shown by its address.
    await nameSheet(page).getByRole('button', { name: 'Close' }).click();
    await expect(totalBalance(page)).toHaveText('$400.00');

    await switcher(page).click();
    await expect(page.getByTestId('UserItem-Touchable')).toHaveCount(2);
    await look('tavro switcher');
    await page.getByTestId('UserItem-Touchable').filter({ hasText: tarasAddress }).click();
    await expect(tokens(page).getByText('500 TAVRO')).toBeVisible();
    await expect(switcher(page)).toHaveText(tarasAddress);

    // The switcher's sheet must be gone before the switcher is pressed again.
    await expect(page.getByRole('dialog')).toHaveCount(0);
    // The open wallet is Tara's, so the missing key shows only when the other account is chosen.
    await removeStoredKeys(page);
    await switcher(page).click();
    await page.getByTestId('UserItem-Touchable').filter({ hasNotText: tarasAddress }).click();
    await expect(page.getByText('Error while switching account')).toBeVisible();
    await button(page, 'OK').click();
    await expect(page.getByTestId('WelcomeBack-SubmitButton')).toBeVisible();
  });

  test('if the key is missing when the derivation path is changed, the log-in opens', async ({
    page,
    look,
  }) => {
    await logInBeforeStartOn(page, 'tavro');
    await page.goto('/');
    await page.getByRole('tab', { name: 'Settings' }).click();
    await page.getByRole('button', { name: /^Key Derivation Path/ }).click();
    await expect(page.getByRole('dialog')).toBeVisible();
    await look('derivation card narrow');
    await page.getByRole('button', { name: 'Close' }).click();
    // Removed as late as possible: the log-in and the settings work with the key present, and the
    // change of path is the first step to miss it.
    await removeStoredKeys(page);
    await page.getByRole('radio', { name: "m/44'/60'/0'/0/0" }).click();
    await expect(page.getByText('No private key found in keychain You will be')).toBeVisible();
    await page.getByRole('button', { name: 'OK' }).click();
    await expect(page.getByTestId('WelcomeBack-SubmitButton')).toBeVisible();
  });
});

// Both phones run the same steps and differ in how the user confirms or refuses the use of the
// key.
for (const target of ['android', 'ios'] as const) {
  test.describe(target, () => {
    test.use({ target });

    test('a Norvix phrase has its Ethereum address on Tavro, and another one after the derivation path is changed', async ({
      page,
      look,
    }) => {
      // On iOS this does nothing, because the phone's dialogs take the place of the PIN.
      const enterPinIfAsked = async () => target === 'android' && enterPin(page);
      const row = page.getByRole('button', { name: /^Key Derivation Path/ });
      const card = page.getByRole('dialog', { name: 'Choosing Derivation Path' });
      const otherPath = page.getByRole('radio', { name: "m/44'/60'/0'/0/0" });
      if (target === 'ios') await confirmPhoneDialogs(page);
      await logInBeforeStartOn(page, 'tavro');
      await page.goto('/');
      await enterPinIfAsked();
      // The shortened form keeps 5 characters at the start and 3 at the end, so an address of 42
      // characters becomes 11 with the dots.
      await expect(switcher(page)).toHaveText(shortened(evmAddresses.alice));
      await expect(totalBalance(page)).toHaveText('$230.00');

      await page.getByRole('tab', { name: 'Settings' }).click();
      await row.click();
      await expect(card).toBeVisible();
      await page.keyboard.press('Escape'); // must not close the card
      await look('derivation card');
      await card.getByRole('button', { name: 'Continue' }).click();
      // First the change is refused, with Back at the PIN or Cancel in the phone's dialog. The
      // default path must then still be chosen.
      if (target === 'android') {
        await otherPath.click();
        await expect(page.getByTestId('PinCode-Title')).toBeVisible();
        await page.evaluate(() => globalThis.previewPhone?.pressBack());
      } else {
        // With 'ask' the dialog waits for the test's own press. It is set back to 'yes'
        // afterwards, because the later steps on iOS expect to be confirmed without one.
        await setPhoneDialogAnswer(page, 'ask');
        await otherPath.click();
        await page.getByRole('button', { name: 'Cancel' }).click();
        await setPhoneDialogAnswer(page, 'yes');
      }
      await expect(page.getByRole('radio', { name: '(default)' })).toBeChecked();
      await otherPath.click();
      await enterPinIfAsked();
      await expect(otherPath).toBeChecked();
      // These two checks wait until a different address is displayed. innerText does not wait for
      // a change, so reading it earlier could return the old address.
      await expect(switcher(page)).toHaveText(/^0x/);
      await expect(switcher(page)).not.toHaveText(shortened(evmAddresses.alice));
      const otherAddress = await switcher(page).innerText();
      await look('derivation path');
      await pressHeaderBack(page);
      await expect(row).toContainText("m/44'/60'/0'/0/0");

      // On another phone the phrase alone would open the empty default path.
      await button(page, 'Backup Wallet').click();
      const sentence = 'I will never give my private key to anyone else';
      await page.getByTestId('EnterBackupPhrase-Input').fill(sentence);
      await page.getByTestId('EnterBackupPhrase-Confirm_button').click();
      await enterPinIfAsked();
      await expect(page.getByTestId('BackupWallet-TavroPath')).toHaveText("m/44'/60'/0'/0/0");
      await look('backup with derivation path');

      // The same address after a restart shows that the chosen path was stored, not merely held in
      // memory.
      await page.reload();
      await enterPinIfAsked();
      await expect(switcher(page)).toHaveText(otherAddress);
      await page.getByRole('tab', { name: 'Wallet' }).click();
      // The default path held $230.00, so $0.00 shows that the balance also follows the path.
      await expect(totalBalance(page)).toHaveText('$0.00');
      await page.getByRole('tab', { name: 'Settings' }).click();
      await row.click();
      // Going back to the default must give the first address again: a change of path loses
      // nothing.
      await page.getByRole('radio', { name: '(default)' }).click();
      await enterPinIfAsked();
      await expect(switcher(page)).toHaveText(shortened(evmAddresses.alice));
    });
  });
}
