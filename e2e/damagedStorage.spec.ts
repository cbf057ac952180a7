import type { Page } from '@playwright/test';
import { signedIn } from './signedIn';
import { enterPin, pinTitle, startScreen, typeOnKeypad } from './steps';
import { expect, storageOf, test } from './wallet';

const LIST = 'previewVault:norvixsdk.secure_keys:keys';

/** Opens the wallet of somebody who is signed in, with some items replaced or gone. */
async function openWith(page: Page, items: Record<string, string | null>): Promise<void> {
  await signedIn(page);
  await page.addInitScript((changes) => {
    for (const [name, text] of Object.entries(changes)) {
      if (text === null) localStorage.removeItem(name);
      else localStorage.setItem(name, text);
    }
  }, items);
  await page.goto('/');
  await expect(page.getByTestId('SplashScreen-Wrapper')).toHaveCount(0);
}

test('a saved account whose key is gone is signed out', async ({ page }) => {
  await openWith(page, { [LIST]: null });
  await expect(startScreen(page)).toBeVisible();
  await expect(pinTitle(page)).toHaveCount(0);
});

test('keys that cannot be read make no PIN wrong', async ({ page, errors, look }) => {
  errors.expect(/damaged|cannot be read/);
  await openWith(page, { [LIST]: '["PUB_K1_lost", 7' });
  await expect(pinTitle(page)).toHaveText('Enter Your PIN');
  for (let tries = 0; tries < 7; tries++) {
    await typeOnKeypad(page, '123456');
    await expect(page.getByTestId('PinCode-Cells')).toHaveAccessibleName('0 / 6');
  }
  await expect(page.getByText('The list of stored keys is damaged').last()).toBeVisible();
  await look('keys unreadable');

  const { authSequence = '' } = await storageOf(page);
  const keys = JSON.stringify(JSON.parse(authSequence)[0].keys);
  await page.evaluate(([name, text]) => localStorage.setItem(name, text), [LIST, keys] as const);
  await typeOnKeypad(page, '123456');
  await expect(page.getByRole('tab', { name: 'Wallet' })).toBeVisible();
});

test('no PIN opens the wallet when the keys turn out to be gone after the start', async ({
  page,
  errors,
}) => {
  errors.expect(/damaged/);
  // Unreadable until the PIN screen is there, and empty from then on.
  await page.addInitScript((list) => {
    const read = Storage.prototype.getItem;
    Storage.prototype.getItem = function (name) {
      if (name !== list) return read.call(this, name);
      return document.querySelector('[data-testid="PinCode-Title"]') ? null : '[';
    };
  }, LIST);
  await openWith(page, {});
  for (const question of ['Set a PIN', 'Confirm PIN']) {
    await expect(pinTitle(page)).toHaveText(question);
    await typeOnKeypad(page, '999999');
  }
  await expect(startScreen(page)).toBeVisible();
});

test('members of the wrong type cost the log-in, and no key', async ({ page, errors }) => {
  errors.expect(/broken|cannot be read/);
  const odd = { actor: 'alice', keys: 'PUB_K1_1' };
  const account = { value: { currentAuth: odd, allAuths: 7 }, pictures: [] };
  await openWith(page, {
    'persist:root': JSON.stringify({ account }),
    authSequence: JSON.stringify([odd]),
  });
  await page.getByTestId('StartScreen-Import_Button').click();
  await enterPin(page);
  await expect(page.getByTestId('UserItem-Touchable').first()).toContainText('@alice');
});
