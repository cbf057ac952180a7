import type { Locator, Page } from '@playwright/test';
import { seeds } from '../sandbox/seeds';
import { lookAround } from './pointer';
import { openHome } from './sending';

/** Starts the app and opens the page of an asset. */
export async function openAsset(page: Page, name: string, target = 'android', seed = seeds.alice) {
  await openHome(page, target, seed);
  await chooseAsset(page, name);
}

export async function chooseAsset(page: Page, name: string): Promise<void> {
  await page.getByRole('tabpanel', { name: 'Tokens' }).getByText(name, { exact: true }).click();
  await lookAround(page);
}

/** Returns the texts of each row, joined with " | ". In browsers a text is a `div` with a `dir`. */
export const textsOf = (rows: Locator): Promise<string[]> =>
  rows.evaluateAll((all) =>
    all.map((row) =>
      [...row.querySelectorAll('div[dir]')].map((text) => text.textContent).join(' | '),
    ),
  );
