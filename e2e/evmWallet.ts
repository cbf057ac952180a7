import type { Page } from '@playwright/test';
import type { Seed } from '../sandbox/seeds';
import { logInBeforeStart } from './logInBeforeStart';

export const nameSheet = (page: Page) => page.getByRole('dialog', { name: 'Account Name' });

/** Chooses a network in the menu above the balance. */
export async function chooseNetwork(page: Page, name: string): Promise<void> {
  await page.getByTestId('DropdownView-Button').first().click();
  await page.getByRole('menuitem', { name, exact: true }).click();
}

/** Stores a log-in on this network, so that the next `page.goto` opens the wallet there. */
export async function logInBeforeStartOn(
  page: Page,
  chainName: string,
  seed?: Seed,
): Promise<void> {
  await logInBeforeStart(page, seed);
  await page.addInitScript((name) => {
    if (localStorage.getItem('chainName')) return;
    localStorage.setItem('chainName', name);
    // Otherwise the sheet that asks for the account's name would open.
    const saved = localStorage.getItem('persist:root') ?? '';
    const changed = saved.replaceAll('"permission"', '"shouldNotAskAccountName":true,"permission"');
    localStorage.setItem('persist:root', changed);
  }, chainName);
}

/**
 * Breaks the connection to Ethereum's node as soon as it has received a transaction, so that the wallet cannot
 * look that transaction up. Returns the function that restores the connection.
 */
export async function disconnectAfterBroadcast(page: Page): Promise<() => void> {
  let isConnected = true;
  await page.route('**/evm/ethereum**', async (route) => {
    if (isConnected && route.request().postData()?.includes('eth_sendRawTransaction')) {
      isConnected = false;
      await route.fetch();
    }
    await (isConnected ? route.fallback() : route.abort());
  });
  return () => {
    isConnected = true;
  };
}
