import type { Page } from '@playwright/test';
import { logInBeforeStart } from './logInBeforeStart';
import { enterPin, pinTitle, startScreen, typeWhenIdle } from './steps';
import { expect, storageOf, test } from './wallet';

const KEY_LIST = 'previewVault:norvixsdk.secure_keys:keys';

/** Opens the wallet of a signed-in user, with some items of the storage replaced or removed. */
async function openWith(page: Page, items: Record<string, string | null>): Promise<void> {
  await logInBeforeStart(page);
  await page.addInitScript((changes) => {
    for (const [name, text] of Object.entries(changes)) {
      if (text === null) localStorage.removeItem(name);
      else localStorage.setItem(name, text);
    }
  }, items);
  await page.goto('/');
  await expect(page.getByTestId('SplashScreen-Wrapper')).toHaveCount(0);
}

test('a user whose key is missing at the start is signed out', async ({ page }) => {
  await openWith(page, { [KEY_LIST]: null });
  await expect(startScreen(page)).toBeVisible();
  await expect(pinTitle(page)).toHaveCount(0);
});

test('keys that cannot be read do not count as a wrong PIN', async ({ page, errors, look }) => {
  errors.expect(/damaged|cannot be read/);
  await openWith(page, { [KEY_LIST]: '["PUB_K1_lost", 7' });
  await expect(pinTitle(page)).toHaveText('Enter Your PIN');
  // Six wrong PINs would lock the keypad.
  for (let tries = 0; tries < 7; tries++) {
    await typeWhenIdle(page, '123456');
    await expect(page.getByTestId('PinCode-Cells')).toHaveAccessibleName('0 / 6');
  }
  const toast = page.getByText('The list of stored keys is damaged').last();
  await expect(toast).toBeVisible();
  await look('keys unreadable');
  // It would cover the keys if it were at the bottom, where toasts usually are.
  const [toastBox, titleBox] = [await toast.boundingBox(), await pinTitle(page).boundingBox()];
  expect(toastBox?.y).toBeLessThan(titleBox?.y ?? 0);

  const { authSequence = '' } = await storageOf(page);
  const keys = JSON.stringify(JSON.parse(authSequence)[0].keys);
  await page.evaluate(([name, text]) => localStorage.setItem(name, text), [
    KEY_LIST,
    keys,
  ] as const);
  await typeWhenIdle(page, '123456');
  await expect(page.getByRole('tab', { name: 'Wallet' })).toBeVisible();
});

test('a new PIN does not open the wallet if its keys are missing', async ({ page, errors }) => {
  errors.expect(/damaged/);
  // The list of keys is unreadable until the PIN screen shows, and missing after that.
  await page.addInitScript((list) => {
    const read = Storage.prototype.getItem;
    Storage.prototype.getItem = function (name) {
      if (name !== list) return read.call(this, name);
      return document.querySelector('[data-testid="PinCode-Title"]') ? null : '[';
    };
  }, KEY_LIST);
  await openWith(page, {});
  for (const question of ['Set a PIN', 'Confirm PIN']) {
    await expect(pinTitle(page)).toHaveText(question);
    await typeWhenIdle(page, '999999');
  }
  await expect(startScreen(page)).toBeVisible();
});

test('saved fields of the wrong type log the user out, but delete no key', async ({
  page,
  errors,
}) => {
  errors.expect(/broken|cannot be read/);
  const odd = { actor: 'alice', keys: 'PUB_K1_1' };
  const account = { value: { currentAuth: odd, allAuths: 7 }, pictures: [] };
  await openWith(page, {
    'persist:root': JSON.stringify({ account }),
    authSequence: JSON.stringify([odd]),
  });
  // The phone still has the key, so the log-in asks for the PIN and not for a phrase.
  await page.getByTestId('StartScreen-Import_Button').click();
  await enterPin(page);
  await expect(page.getByTestId('UserItem-Touchable').first()).toContainText('@alice');
});
