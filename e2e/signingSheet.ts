import type { Page } from '@playwright/test';
import { expect } from './wallet';

export const sheet = (page: Page) => page.getByTestId('SigningRequestModal');
export const authorize = (page: Page) => page.getByTestId('AuthorizeButton_button');
export const close = (page: Page) => page.getByTestId('HeadControls_closeButton');
export const warning = (page: Page) => page.getByTestId('VerifyInfoBox');
export const openLink = (page: Page, link: string) =>
  page.evaluate((url) => previewPhone?.openLink(url), link);

export async function typePin(page: Page): Promise<void> {
  await expect(page.getByTestId('PinCode-Title')).toBeVisible();
  await expect(page.getByTestId('SplashScreen-Wrapper')).toHaveCount(0);
  await page.keyboard.type('123456');
  await expect(page.getByTestId('PinCode-Title')).toHaveCount(0);
}

/** Holds the code up, as a camera sees it many times, until something shows. */
export async function scan(page: Page, code: string, result = sheet(page)): Promise<void> {
  await expect(async () => {
    await page.evaluate((text) => previewPhone?.showCode(text), code);
    await expect(result).toBeVisible({ timeout: 1000 });
  }).toPass();
}
