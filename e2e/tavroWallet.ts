import type { Page } from '@playwright/test';
import { nameSheet } from './evmWallet';
import { choosePin, totalBalance } from './steps';
import { expect } from './wallet';

/** Confirms every dialog of the simulated phone from the next load of the page on. */
export const confirmPhoneDialogs = (page: Page) =>
  page.addInitScript(() => {
    // The script also runs in the frame of a web view, which may have no storage.
    if (self === top) localStorage.setItem('previewPhone', '{"answer":"yes"}');
  });

/** Sets the answer to every dialog of the simulated phone from now on. */
export const setPhoneDialogAnswer = (page: Page, answer: 'yes' | 'ask') =>
  page.evaluate((text) => localStorage.setItem('previewPhone', text), JSON.stringify({ answer }));

/** Opens the app and logs in with a phrase or a key. On Android the PIN becomes 123456. */
export async function logInOnTavro(page: Page, secret: string, chainName = 'tavro'): Promise<void> {
  await page.addInitScript((name) => {
    if (!localStorage.getItem('chainName')) localStorage.setItem('chainName', name);
  }, chainName);
  await page.goto('/');
  await page.getByTestId('StartScreen-Import_Button').click();
  if (!secret.includes(' ')) await page.getByRole('tab', { name: 'Private Key' }).click();
  // Both fields are visible while the tabs slide, so the field is found by its placeholder.
  const hint = secret.includes(' ') ? 'mnemonic recovery phrase' : 'Private key';
  await page.getByPlaceholder(hint).fill(secret);
  await page.getByTestId('WelcomeBack-SubmitButton').click();
  if (await page.evaluate(() => globalThis.walletPage?.target === 'android')) {
    await choosePin(page);
  }
  await nameSheet(page).getByRole('button', { name: 'Close' }).click();
  await expect(nameSheet(page)).toHaveCount(0);
  await expect(totalBalance(page)).toBeVisible();
}
