import type { Page } from '@playwright/test';
import type { SandboxControl } from '../sandbox/control';
import { evmAddresses } from '../sandbox/evm/addresses';
import { seeds } from '../sandbox/seeds';
import { logInBeforeStartOn } from './evmWallet';
import { logInBeforeStart, passkey, unlock } from './logInBeforeStart';
import { lastCode, signUpSteps } from './signUpSteps';
import {
  button,
  enterPin,
  pinTitle,
  pressBack,
  pressHeaderBack,
  switcher,
  totalBalance,
} from './steps';
import { expect, test } from './wallet';

// Users who add an account stay signed in to their own until the new one opens.

const { alice, bruno } = seeds;
const terms = (page: Page) => page.getByTestId('TermsOfService-SubmitButton');
const submit = (page: Page) => page.getByTestId('WelcomeBack-SubmitButton');

async function add(page: Page, name: 'Create' | 'Import'): Promise<void> {
  await switcher(page).click();
  await button(page, name).click();
  await expect(name === 'Create' ? terms(page) : submit(page)).toBeVisible();
}

async function typePhrase(page: Page, phrase: string): Promise<void> {
  await page.getByTestId('WelcomeBack-TextInput').filter({ visible: true }).fill(phrase);
  await submit(page).click();
}

test('going back from "Create" and "Import" opens the wallet again, without the PIN', async ({
  page,
}) => {
  await unlock(page);
  for (const name of ['Create', 'Import'] as const) {
    await add(page, name);
    await pressHeaderBack(page);
    await expect(switcher(page)).toHaveText('alice');
    await add(page, name);
    await pressBack(page);
    await expect(totalBalance(page)).toBeVisible();
  }
});

test('a log-in that is broken off leaves the address of the open EVM wallet', async ({ page }) => {
  await logInBeforeStartOn(page, 'ethereum');
  await page.goto('/');
  await enterPin(page);
  await add(page, 'Import');
  await typePhrase(page, bruno.phrase);
  await expect(pinTitle(page)).toBeVisible();
  await pressBack(page);
  await pressHeaderBack(page);
  await button(page, 'Receive').click();
  await page.getByTestId('Tokens-List').getByText('Ethereum').first().click();
  await expect(page.getByText(evmAddresses.alice)).toBeVisible();
});

test.describe('in the browser build', () => {
  test.use({ target: 'web' });

  async function signUp(page: Page, sandbox: SandboxControl): Promise<void> {
    const steps = signUpSteps(page);
    await add(page, 'Create');
    await steps.terms();
    await steps.names('wilma', 'Wilma');
    await steps.withoutPasskey('wilma@mail.example');
    await steps.code(await lastCode(sandbox));
    await page.getByTestId('AccountCreated-SubmitButton').click();
    await expect(switcher(page)).toHaveText('wilma');
  }

  test('going back keeps the typed key, and another account opens without data of the first', async ({
    page,
  }) => {
    await page.goto('/');
    await button(page, 'Get Started').click();
    await page.getByTestId('StartScreen-Import_Button').click();
    await typePhrase(page, alice.phrase);
    await expect(switcher(page)).toHaveText('alice');
    for (const name of ['Create', 'Import'] as const) {
      await add(page, name);
      await page.goBack();
      await expect(switcher(page)).toHaveText('alice');
      await page.goForward();
      await expect(name === 'Create' ? terms(page) : submit(page)).toBeVisible();
      await pressHeaderBack(page);
      await expect(switcher(page)).toHaveText('alice');
    }
    await page.getByRole('tab', { name: 'Devices' }).click();
    await expect(page.getByText('Forgotten when you sign out')).toBeVisible();

    await add(page, 'Import');
    await typePhrase(page, bruno.phrase);
    await expect(switcher(page)).toHaveText('bruno');
    await expect(page.getByText('0.04085 XBTC')).toHaveCount(0);
    await page.goBack();
    await expect(switcher(page)).toHaveText('bruno');
  });

  test('a reload during the sign-up opens the wallet, and the new account opens at its end', async ({
    page,
    sandbox,
    errors,
  }) => {
    errors.expect(/get_account\)|"wilma" is not found|users\/create\)|Error creating account/);
    await logInBeforeStart(page, alice, passkey);
    await page.goto('/');
    await add(page, 'Create');
    await signUpSteps(page).terms();
    await page.reload();
    await expect(switcher(page)).toHaveText('alice');

    await signUp(page, sandbox);
    await page.goBack();
    await expect(switcher(page)).toHaveText('wilma');
    await expect(page).not.toHaveURL(/signup/);
  });

  test('after the sign-up and a return to the first account, going back stays in the wallet', async ({
    page,
    sandbox,
    errors,
  }) => {
    errors.expect(/get_account\)|"wilma" is not found|users\/create\)|Error creating account/);
    await page.goto('/');
    await button(page, 'Get Started').click();
    await page.getByTestId('StartScreen-Import_Button').click();
    await typePhrase(page, alice.phrase);
    await expect(switcher(page)).toHaveText('alice');
    await signUp(page, sandbox);
    await switcher(page).click();
    await page.getByText('@alice').filter({ visible: true }).last().click();
    await expect(switcher(page)).toHaveText('alice');
    await page.goBack();
    await expect(switcher(page)).toHaveText('alice');
    await expect(page).not.toHaveURL(/signup/);
  });
});
