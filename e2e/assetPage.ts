import type { Locator, Page } from '@playwright/test';
import { type Seed, seeds } from '../sandbox/seeds';
import { signedIn } from './signedIn';
import { expect } from './wallet';

export async function enterPin(page: Page): Promise<void> {
  await expect(page.getByTestId('PinCode-Title')).toHaveText('Enter Your PIN');
  await page.keyboard.type('123456');
}

/** From the start of the app on Android to the page of one of somebody's assets. */
export async function openAsset(page: Page, name: string, seed: Seed = seeds.alice): Promise<void> {
  await signedIn(page, seed);
  await page.goto('/');
  await enterPin(page);
  await chooseAsset(page, name);
}

export const chooseAsset = (page: Page, name: string): Promise<void> =>
  page.getByRole('tabpanel', { name: 'Tokens' }).getByText(name, { exact: true }).click();

/** The texts of each of the rows, in their order and with " | " between them. */
export const textsOf = (rows: Locator): Promise<string[]> =>
  rows.evaluateAll((all) =>
    all.map((row) =>
      [...row.querySelectorAll('div[dir]')].map((text) => text.textContent).join(' | '),
    ),
  );
