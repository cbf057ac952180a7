import type { Locator, Page } from '@playwright/test';
import { seeds } from '../sandbox/seeds';
import { openHome } from './sending';

/** From the start of the app to the page of one of somebody's assets. */
export async function openAsset(page: Page, name: string, target = 'android', seed = seeds.alice) {
  await openHome(page, target, seed);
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
