/*
 * Checks the settings screen: choosing a currency and a network, signing out, and which rows each
 * target offers. Each test prepares a logged-in wallet before it opens the app. On Android the PIN
 * comes first after each start, so `openSettings` is called again after a reload or a change of
 * network. What must survive is checked on the screen after a restart or directly in the browser's
 * storage.
 */
import type { Page } from '@playwright/test';
import { seeds } from '../sandbox/seeds';
import { logInBeforeStart, passkey } from './logInBeforeStart';
import { enterPin, pressHeaderBack, tab } from './steps';
import { expect, storageOf, test } from './wallet';

/**
 * A row's name contains its current value, as in `Currency USD`, so finding a row can also check
 * the setting. Part of the name is enough for a match.
 */
const row = (page: Page, name: string) => page.getByRole('button', { name });

/** Enters the PIN and opens the settings. */
async function openSettings(page: Page): Promise<void> {
  await enterPin(page);
  await tab(page, 'Settings').click();
  await expect(page.getByTestId('Settings-Header-Actor')).toHaveText('@alice');
}

test('the currency can be searched for and chosen, and is kept after a restart', async ({
  page,
  look,
}) => {
  await logInBeforeStart(page);
  await page.goto('/');
  await openSettings(page);
  await expect(page.getByTestId('Settings-Header-Name')).toHaveText('Alice Meadows');
  // The other tabs must be hidden, not only covered: otherwise the keyboard would reach them.
  await expect(page.getByTestId('WalletHeader-Balance')).toBeHidden();
  await look('settings');

  await row(page, 'Currency USD').click();
  // The search must find a currency by its symbol, not only by its code.
  await page.getByTestId('Search-bar').fill('€');
  await page.getByTestId('SelectRow-EUR').click();
  await expect(page.getByTestId('SelectRow-EUR')).toBeChecked();
  await page.getByTestId('Search-bar').fill('');
  await expect(page.getByTestId('SelectRow-USD')).not.toBeChecked();
  // Clearing the search must bring back the full list, with the former choice in view and no
  // longer ticked.
  await expect(page.getByTestId('SelectRow-USD')).toBeInViewport();
  await look('currencies');
  await pressHeaderBack(page);
  await expect(row(page, 'Currency EUR')).toBeVisible();

  // The reload drops what is only in memory, so the currency shown afterwards comes from storage.
  await page.reload();
  await openSettings(page);
  await expect(row(page, 'Currency EUR')).toBeVisible();
});

test('the settings switch the network, and can hide the test networks unless one is open', async ({
  page,
  look,
}) => {
  const network = (name: string) => page.getByTestId(`SelectRow-${name}`);
  const testNetworks = page.getByTestId('Network-testnetSwitch');
  await logInBeforeStart(page);
  await page.goto('/');
  await openSettings(page);
  await row(page, 'Chain NVX Network').click();
  await testNetworks.click();
  await expect(network('norvix-test')).toHaveCount(0);
  // The switch is turned on again, because the test network has to be listed for the next step.
  await testNetworks.click();
  // A double press must switch the network only once.
  await network('norvix-test').dblclick();

  // The app asks for the PIN again after the network has changed.
  await openSettings(page);
  await row(page, 'Chain NVX Network Testnet').click();
  await expect(network('norvix-test')).toBeChecked();
  // While a test network is open it cannot be hidden. The press only brings an explanation, and
  // the switch stays on.
  await testNetworks.click();
  await expect(page.getByText('To disable test networks, please switch')).toBeVisible();
  await expect(testNetworks).toBeChecked();
  await look('networks');
  await network('norvix').click();

  await openSettings(page);
  await expect(row(page, 'Chain NVX Network')).toBeVisible();
});

test('signing out forgets the accounts, but not the keys, the PIN and the preferences', async ({
  page,
}) => {
  await logInBeforeStart(page);
  await page.goto('/');
  await openSettings(page);
  await row(page, 'Currency').click();
  // Another currency than the initial USD is chosen, so that a preference reset by signing out
  // would be noticed.
  await page.getByTestId('SelectRow-GBP').click();
  await pressHeaderBack(page);
  // Picks the stored entries of the simulated key store. They are compared as a whole before and
  // after signing out, so a changed entry fails the test as surely as a missing one.
  const keysOf = async () =>
    Object.entries(await storageOf(page)).filter(([name]) => name.startsWith('previewVault:'));
  const keys = await keysOf();
  await row(page, 'Sign Out').click();

  const login = page.getByTestId('StartScreen-Import_Button');
  await expect(login).toBeVisible();
  const saved = JSON.parse((await storageOf(page))['persist:root'] ?? '');
  expect(saved.account.value.currentAuth).toBeUndefined();
  expect(saved.settings.value.currentCurrency).toBe('GBP');
  expect(await keysOf()).toEqual(keys);

  await page.reload();
  await login.click();
  // The app asks for the existing PIN instead of a new one, which shows that signing out has kept
  // it.
  await expect(page.getByTestId('PinCode-Title')).toHaveText('Enter Your PIN');
  await page.evaluate(() => previewPhone?.pressBack());
  await expect(login).toBeVisible();

  await login.click();
  // The PIN opens the stored keys, so alice is offered again without her phrase being typed. The
  // button below still leads to the entry of another phrase.
  await enterPin(page);
  await expect(page.getByTestId('UserItem-Touchable')).toContainText('@alice');
  await page.getByTestId('AccountsListWithAuth_Import-Button').click();
  await expect(page.getByTestId('WelcomeBack-SubmitButton')).toBeVisible();
});

const rowsOf = async (page: Page): Promise<string[]> => {
  const rows = page.getByTestId('Settings-Container').locator('[role=button], [role=switch]');
  // `allInnerTexts` does not wait, so the last row must be there before the texts are read. Line
  // breaks within a row become single spaces, which turns a label and its value into `Currency
  // USD`.
  await expect(rows.last()).toHaveText('Sign Out');
  return rows.allInnerTexts().then((texts) => texts.map((text) => text.replace(/\s+/g, ' ')));
};

const support = ['Contact Us', 'Request Account Deletion', 'Terms & Conditions', 'Sign Out'];
/**
 * These groups are shared by both lists below. The comparisons cover the order too, so a row that
 * moves or appears on one target fails the test.
 */
const preferences = ['Profile Settings', 'Currency USD', 'Language English', 'Chain NVX Network'];

test.describe('on an iPhone', () => {
  test.use({ target: 'ios' });

  test('the settings have no switch for biometrics, because there is no PIN', async ({
    page,
    look,
  }) => {
    await logInBeforeStart(page);
    await page.goto('/');
    await tab(page, 'Settings').click();
    expect(await rowsOf(page)).toEqual([
      'Invite Friends',
      ...preferences,
      'Notifications',
      'Backup Wallet',
      'Linked Websites',
      ...support,
    ]);
    await look('settings');
  });
});

test.describe('in the browser', () => {
  test.use({ target: 'web' });

  test('the settings list only what works in a browser', async ({ page, look }) => {
    await logInBeforeStart(page, seeds.alice, passkey);
    await page.goto('/settings');
    // Compared with the iPhone's list, the rows for invitations, notifications, the backup and
    // linked websites are absent.
    expect(await rowsOf(page)).toEqual([...preferences, ...support]);
    await expect(page.getByText(/^Tolvane Wallet v \d+\.\d+\.\d+$/)).toBeVisible();
    await look('settings');
  });
});
