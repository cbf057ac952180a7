import type { Page } from '@playwright/test';
import { seeds } from '../sandbox/seeds';
import { logInBeforeStart, unlock } from './logInBeforeStart';
import { enableReports, lastCode } from './signUpSteps';
import { button, clipboardOf, enterPin, pressBack, typeWhenIdle } from './steps';
import { expect, storageOf, test } from './wallet';

async function openSettings(page: Page): Promise<void> {
  await unlock(page);
  await page.getByRole('tab', { name: 'Settings' }).click();
}

test('new terms must be accepted or declined, with e-mail and code if the service asks', async ({
  page,
  sandbox,
  errors,
  look,
}) => {
  errors.expect(/users\/login/);
  await sandbox.run('identity.change', 'norvix', 'alice', { privacyPolicy: false, email: null });
  await enableReports(page);
  await unlock(page);
  const title = page.getByTestId('modal-title');
  const submit = page.getByTestId('modal-button');
  await expect(title).toHaveText('Updated terms & policies');
  // Only the dialog's own buttons close it.
  await pressBack(page);
  await page.keyboard.press('Escape');
  await page.mouse.click(10, 10);
  await look('new terms');

  // Leaving the PIN screen does not accept the terms.
  await submit.click();
  await page.getByTestId('PinCode-Title').waitFor();
  await pressBack(page);
  await submit.click();
  await enterPin(page);
  await expect(submit).toBeDisabled();
  await page.getByTestId('modal-email-input').fill('alice@mail.example');
  await look('new terms e-mail');
  await submit.click();
  await enterPin(page);
  await page.getByTestId('modal-code-input').fill('000000');
  await submit.click();
  await enterPin(page);
  await expect(page.getByText('Verification code is invalid')).toBeVisible();
  await page.getByTestId('modal-code-input').fill((await lastCode(sandbox)).replace(/^.../, '$& '));
  await submit.click();
  await enterPin(page);
  await expect(page.getByRole('dialog', { name: /send you notifications/ })).toBeVisible();
  await expect(title).toHaveCount(0);
  expect(await sandbox.run('identity.member', 'norvix', 'alice')).toMatchObject({
    privacyPolicy: true,
  });
});

test('declining the terms logs the user out, but a service that is down locks nobody out', async ({
  page,
  sandbox,
  errors,
}) => {
  errors.expect(/503|identity/);
  await sandbox.run('identity.change', 'norvix', 'alice', { termsOfService: false });
  await sandbox.fault('norvix/identity*', { status: 503 });
  await unlock(page);
  await expect(page.getByText('Network error occurred')).toBeVisible();
  await page.getByRole('tab', { name: 'Settings' }).click();

  await sandbox.fault('norvix/identity*', null);
  await sandbox.fault('norvix/identity/v1/users', { path: '/me', status: 503 });
  await page.reload();
  await enterPin(page);
  await page.getByTestId('modal-button').click();
  await enterPin(page);
  await page.getByRole('tab', { name: 'Settings' }).click();
  await expect(button(page, 'Backup Wallet')).toBeVisible();

  // The acceptance was not recorded, so the next start asks again.
  await sandbox.run('identity.change', 'norvix', 'alice', { email: null });
  await page.reload();
  await enterPin(page);
  await page.getByTestId('modal-button').click();
  await enterPin(page);
  // Somebody without access to the mailbox can still use the wallet.
  await expect(page.getByTestId('modal-title')).toHaveText('Email is Required');
  await page.getByTestId('modal-cross-button').click();
  await page.getByRole('tab', { name: 'Settings' }).click();
  await expect(button(page, 'Backup Wallet')).toBeVisible();

  await page.reload();
  await enterPin(page);
  await page.getByTestId('modal-cross-button').click();
  await expect(page.getByTestId('StartScreen-Import_Button')).toBeVisible();
});

test('notifications that were switched off stay off until the phone blocks and allows them again', async ({
  page,
  sandbox,
}) => {
  const returnWithNotifications = (notifications: 'granted' | 'blocked') =>
    page.evaluate(async (notifications) => {
      previewPhone?.configure({ permissions: { notifications } });
      for (const value of ['hidden', 'visible']) {
        Object.defineProperty(document, 'visibilityState', { value, configurable: true });
        document.dispatchEvent(new Event('visibilitychange'));
      }
      await new Promise((resolve) => setTimeout(resolve, 100));
    }, notifications);
  await enableReports(page);
  await unlock(page);
  await button(page, 'Allow').click();
  await page.getByRole('tab', { name: 'Settings' }).click();
  const toggle = page.getByRole('switch', { name: 'Notifications' });
  await expect(toggle).toBeChecked();
  await toggle.click();
  await returnWithNotifications('granted');
  await expect(toggle).not.toBeChecked();

  await sandbox.run('identity.change', 'norvix', 'alice', { termsOfService: false });
  await page.reload();
  await enterPin(page);
  await page.getByTestId('modal-button').click();
  await enterPin(page);
  await expect(page.getByTestId('modal-title')).toHaveCount(0);
  await page.getByRole('tab', { name: 'Settings' }).click();
  // The card has just closed, and what follows its closing has to be over.
  await page.evaluate(() => new Promise((resolve) => setTimeout(resolve, 500)));
  await expect(toggle).not.toBeChecked();

  await returnWithNotifications('blocked');
  await returnWithNotifications('granted');
  await expect(toggle).toBeChecked();

  await returnWithNotifications('blocked');
  await toggle.click();
  await expect(page.getByRole('dialog', { name: /in the phone's settings/ })).toBeVisible();
  await expect(toggle).not.toBeChecked();
});

test('the backup needs a typed sentence and the PIN, and cannot be captured in screenshots', async ({
  page,
  look,
}) => {
  const isShielded = () => page.evaluate(() => previewPhone?.isScreenProtected);
  await openSettings(page);
  await button(page, 'Backup Wallet').click();
  const field = page.getByTestId('EnterBackupPhrase-Input');
  const reveal = page.getByTestId('EnterBackupPhrase-Confirm_button');
  const sentence = 'I will never give my private key to anyone else';
  await expect(field).toHaveAttribute('autocapitalize', 'sentences');
  await field.fill(sentence.toLowerCase());
  await field.press('Enter');
  await expect(reveal).toBeDisabled();
  await field.fill(`${sentence}  `);
  await look('backup warning');

  await reveal.click();
  await page.getByTestId('PinCode-Title').waitFor();
  await typeWhenIdle(page, '654321');
  await pressBack(page);
  await expect(field).toHaveValue(`${sentence}  `);
  await expect(page.getByTestId('BackupWallet-Wrapper')).toHaveCount(0);

  await reveal.click();
  await enterPin(page);
  await expect(page.getByTestId('BackupWallet-Mnemonic')).toHaveText(seeds.alice.phrase);
  await expect(page.getByTestId('BackupWallet-PrivateKey')).toHaveText(/^PVT_K1_/);
  await expect(page.getByText('the private key alone does not open')).toBeVisible();
  await expect(page.getByTestId('BackupWallet-Desc')).toBeVisible();
  expect(await isShielded()).toBe(true);
  await look('backup');
  await page.getByRole('tab', { name: 'Wallet' }).click();
  await expect.poll(isShielded).toBe(false);
  await expect(page.getByTestId('BackupWallet-Mnemonic')).toHaveCount(0);
});

test('the backup does not open later if the user leaves while its key is read', async ({
  page,
}) => {
  await openSettings(page);
  await button(page, 'Backup Wallet').click();
  const field = page.getByTestId('EnterBackupPhrase-Input');
  await field.fill('I will never give my private key to anyone else');
  await field.press('Enter');
  // The first decryption checks the PIN. The second, which reads the key, waits for `release`.
  await page.evaluate(() => {
    const decrypt = crypto.subtle.decrypt.bind(crypto.subtle);
    const released = new Promise((release) => Object.assign(globalThis, { release }));
    let calls = 0;
    crypto.subtle.decrypt = async (...args) => {
      if (++calls > 1) await released;
      return decrypt(...args);
    };
  });
  await enterPin(page);
  await page.getByRole('tab', { name: 'Wallet' }).click();
  await page.evaluate('release()');
  await expect(page.getByTestId('BackupWallet-Wrapper')).toHaveCount(0);
});

test('saving the profile writes only the name or the photo to the chain, whichever has changed', async ({
  page,
  errors,
  look,
}) => {
  errors.expect(/push_transaction|name is too long/);
  await openSettings(page);
  await expect(page.getByTestId('Settings-Header-Name')).toHaveText('Alice Meadows');
  await button(page, 'Profile Settings').click();
  const name = page.getByTestId('ProfileSettings-NameInput');
  const save = page.getByTestId('ProfileSettings-SaveButton');
  // Without emoji and outer blanks, the first text is the old name, and the second is empty.
  for (const text of [' Alice Meadows 🎉', '🎉 🎉']) {
    await name.fill(text);
    await expect(save).toBeDisabled();
  }
  await name.fill('A'.repeat(61));
  await save.click();
  await enterPin(page);
  await expect(page.getByRole('alert')).toContainText('name is too long');
  await name.fill('Alice Meadows');

  await button(page, 'Change photo').click();
  const chooser = page.waitForEvent('filechooser');
  await button(page, 'A file of this computer …').click();
  await (await chooser).setFiles({
    name: 'a.png',
    mimeType: 'image/png',
    buffer: Buffer.from('no'),
  });
  await expect(page.getByRole('alert')).toContainText('cannot be used as a photo');

  // This photo has twelve million pixels, and must be made smaller.
  await button(page, 'Change photo').click();
  await button(page, 'Sunset').click();
  const pushed = page.waitForRequest('**/push_transaction');
  await save.click();
  await enterPin(page);
  await expect(page.getByText('Profile has been updated')).toBeVisible();
  await look('profile');
  await expect(save).toBeDisabled();
  const { packed_trx } = (await pushed).postDataJSON();
  const sent = Buffer.from(packed_trx, 'hex').toString('latin1');
  expect(sent).toContain('/9j/'); // the beginning of a JPEG image in Base64
  expect(sent).not.toContain('Alice Meadows');
  expect(sent.length).toBeLessThan(30_000);
});

test('contacts are found and invited, once access is allowed', async ({ page, look }) => {
  await openSettings(page);
  const invite = button(page, 'Invite Friends');
  for (let refusals = 0; refusals < 2; refusals++) {
    await invite.click();
    await button(page, "Don't allow").click();
  }
  await button(page, 'Open settings').click();
  await button(page, 'Allow the camera, photos, contacts and notifications').click();
  await button(page, 'Back to the app').click();
  await page.evaluate(() => previewPhone?.configure({ contactCount: 5000 }));

  await invite.click();
  await expect(page.getByTestId('ContactItem-1')).toContainText('Anna Berg');
  await button(page, 'Email').click();
  await expect(page.getByRole('dialog', { name: 'Mail' })).toContainText(/assets\. http/);
  await button(page, 'Done').click();
  await button(page, 'More...').click();
  await expect(page.getByRole('dialog', { name: 'Share' })).toContainText(/assets\. http/);
  await button(page, 'Done').click();
  await button(page, 'Copy Link').click();
  await expect.poll(() => clipboardOf(page)).toMatch(/^Download .* assets\. http/);
  await page.getByTestId('ContactItem-2').getByRole('button').click();
  await expect(page.getByRole('dialog', { name: 'Message +12005550101' })).toBeVisible();
  await button(page, 'Done').click();
  await expect(page.getByTestId('ContactItem-1')).toHaveCount(0);
  expect((await storageOf(page)).invitedContactsIDs).toBe('["2"]');

  await invite.click();
  await expect(page.getByTestId('ContactItem-2').getByRole('button')).toBeDisabled();
  await expect(button(page, 'Email')).toBeInViewport();
  await look('invitations');
  await page.getByTestId('ContactItem-3').hover();
  await page.mouse.wheel(0, 20_000);
  await page.getByPlaceholder('Search').fill('ann');
  await expect(page.getByTestId('ContactItem-1')).toBeInViewport();
  await page.getByPlaceholder('Search').fill('2495550199');
  await expect(page.getByTestId('ContactItem-5000')).toBeInViewport();
});

test.describe('on an iPhone', () => {
  test.use({ target: 'ios' });

  test('the user is told if the phone does not hold the key to back up', async ({ page }) => {
    await logInBeforeStart(page);
    await page.goto('/');
    await page.getByRole('tab', { name: 'Settings' }).click();
    await page.evaluate(() => {
      previewPhone?.configure({ answer: 'yes' });
      const items = Object.keys(localStorage).filter((name) => name.includes('swift:item-'));
      for (const name of items) localStorage.removeItem(name);
    });
    await button(page, 'Backup Wallet').click();
    const field = page.getByTestId('EnterBackupPhrase-Input');
    await field.fill('I will never give my private key to anyone else');
    await field.press('Enter');
    await expect(page.getByText('Key not found in keychain')).toBeVisible();
    await expect(field).toBeVisible();
  });
});
