import type { Page } from '@playwright/test';
import type { Seed } from '../sandbox/seeds';
import { signedIn } from './signedIn';

export const nameSheet = (page: Page) => page.getByRole('dialog', { name: 'Account Name' });

/** In the menu above the balance. */
export async function chooseNetwork(page: Page, name: string): Promise<void> {
  await page.getByTestId('DropdownView-Button').first().click();
  await page.getByRole('menuitem', { name, exact: true }).click();
}

/** The next page opens on this network, for someone who was there before. */
export async function signedInOn(page: Page, chainName: string, seed?: Seed): Promise<void> {
  await signedIn(page, seed);
  await page.addInitScript((name) => {
    if (localStorage.getItem('chainName')) return;
    localStorage.setItem('chainName', name);
    const saved = localStorage.getItem('persist:root') ?? '';
    const asked = saved.replaceAll('"permission"', '"shouldNotAskAccountName":true,"permission"');
    localStorage.setItem('persist:root', asked);
  }, chainName);
}
