import type { Page } from '@playwright/test';
import { evmAddresses } from '../sandbox/evm/addresses';
import { signedIn } from './signedIn';
import { expect, test } from './wallet';

async function enterPin(page: Page) {
  await expect(page.getByTestId('PinCode-Title')).toBeVisible();
  await page.keyboard.type('123456');
}

test('probe', async ({ page, look }) => {
  await signedIn(page);
  await page.goto('/');
  await enterPin(page);
  await page.getByTestId('DropdownView-Button').getByText('NVX Network').click();
  await look('evm menu');
  await page.getByText('Ethereum', { exact: true }).last().click();
  await enterPin(page);
  await expect(page.getByTestId('EnterAccountNameModal-Input')).toBeFocused();
  await page.keyboard.type('Savings');
  await page.waitForTimeout(600);
  await look('evm account name');
  await page.keyboard.press('Enter');
  await expect(page.getByText('USD Coin')).toBeVisible();
  await page.waitForTimeout(600);
  await look('evm home');
  await page.getByText('Receive').click();
  await page.waitForTimeout(900);
  await look('evm receive');
  await expect(page.getByText(evmAddresses.alice)).toBeVisible();
});
