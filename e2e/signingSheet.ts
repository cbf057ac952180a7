import type { Page } from '@playwright/test';
import { expect } from './wallet';

export const sheet = (page: Page) => page.getByTestId('SigningRequestModal');
export const authorizeButton = (page: Page) => page.getByTestId('AuthorizeButton_button');
export const scrollToEnd = (page: Page) =>
  sheet(page).evaluate((node) => {
    for (const view of node.querySelectorAll('*')) view.scrollTop = view.scrollHeight;
  });
/** Reads the request to its end, without which the wallet does not authorise it, and presses the button. */
export async function authorize(page: Page): Promise<void> {
  await authorizeButton(page).click({ trial: true });
  await scrollToEnd(page);
  await authorizeButton(page).click();
}
export const closeButton = (page: Page) => page.getByTestId('HeadControls_closeButton');
/** Removes the linked site whose request the sheet shows. */
export const disconnectButton = (page: Page) => page.getByTestId('HeadControls_disconnectButton');
export const warning = (page: Page) => page.getByTestId('VerifyInfoBox');

/** Shows a code to the camera again and again, as a real camera sees it, until `result` is visible. */
export async function scan(page: Page, code: string, result = sheet(page)): Promise<void> {
  await expect(async () => {
    await page.evaluate((text) => previewPhone?.showCode(text), code);
    await expect(result).toBeVisible({ timeout: 1000 });
  }).toPass();
}
