import type { Page } from '@playwright/test';
import { seeds } from '../sandbox/seeds';
import { logInBeforeStart, passkey } from './logInBeforeStart';
import { button, choosePin, enterPin, pinTitle, switcher, tab, waitUntilIdle } from './steps';
import { expect, storageOf, test } from './wallet';

const { alice, bruno, carol, stranger } = seeds;

const field = (page: Page) => page.getByTestId('WelcomeBack-TextInput').filter({ visible: true });
const submit = (page: Page) => page.getByTestId('WelcomeBack-SubmitButton');
const logIn = (page: Page) => page.getByTestId('StartScreen-Import_Button');
const account = (page: Page, name: string) =>
  page.getByTestId('UserItem-Touchable').filter({ hasText: new RegExp(`@${name}$`) });

async function begin(page: Page): Promise<void> {
  await page.goto('/');
  await logIn(page).click();
}

async function enter(page: Page, secret: string): Promise<void> {
  await field(page).fill(secret);
  await submit(page).click();
}

test('a cancelled log-in stores nothing', async ({ page }) => {
  await begin(page);
  await enter(page, `  ${alice.phrase}\n`);
  await expect(pinTitle(page)).toHaveText('Set a PIN');
  await page.evaluate(() => previewPhone?.pressBack());
  await expect(field(page)).toHaveValue(`  ${alice.phrase}\n`);
  expect(await page.evaluate(() => previewPhone?.isScreenProtected)).toBe(true);

  await submit(page).click();
  await expect(pinTitle(page)).toHaveText('Set a PIN');
  await page.reload();
  await logIn(page).click();
  await expect(field(page)).toHaveValue('');
  // "skill" is a word of alice's phrase.
  expect(JSON.stringify(await storageOf(page))).not.toMatch(/skill|PUB_K1/);
});

test('one key can belong to several accounts', async ({ page, look }) => {
  await begin(page);
  await page.getByRole('tab', { name: 'Private Key' }).click();
  await page.evaluate(() => previewPhone?.configure({ answer: 'yes' }));
  await page.getByText('Scan QR Code').click();
  const scanner = page.getByRole('dialog', { name: 'Scan QR Code' });
  await expect(scanner).toBeVisible();
  await waitUntilIdle(page);
  await look('key scanner');
  // The second code must be ignored.
  await page.evaluate((key) => {
    previewPhone?.showCode(` ${key}\n`);
    previewPhone?.showCode('another');
  }, carol.privateKey);
  await expect(scanner).toHaveCount(0);
  await expect(field(page)).toHaveValue(carol.privateKey);
  await submit(page).click();
  await choosePin(page);

  await expect(page.getByText('It looks like you have multiple accounts')).toBeVisible();
  await look('several accounts');

  // The key is stored by now, so after a restart the PIN is enough.
  await page.reload();
  await logIn(page).click();
  await enterPin(page);
  await account(page, 'carolbakery').click();
  await expect(switcher(page)).toHaveText('carolbakery');

  await switcher(page).click();
  await look('account switcher');
  await account(page, 'carolsavings').click();
  await expect(switcher(page)).toHaveText('carolsavings');
  await expect(page.getByText('0.31 XBTC')).toBeVisible();

  // After another key is added, the accounts are listed in the order of their last use.
  await switcher(page).click();
  await page.getByTestId('AuthButtons-import').click();
  await enter(page, alice.phrase);
  await enterPin(page);
  await expect(switcher(page)).toHaveText('alice');
  await switcher(page).click();
  await expect(page.getByTestId('UserItem-Touchable')).toHaveText([
    /@alice/,
    /@carolsavings/,
    /@carolbakery/,
    /@carol$/,
  ]);
  const refresh = page.waitForRequest(/get_accounts_by_authorizers/);
  await page.getByTestId('AuthButtons-refresh').click();
  await refresh;
  await expect(page.getByTestId('UserItem-Touchable')).toHaveCount(4);
});

test('accounts that were not found for the stored keys can be looked up again', async ({
  page,
  sandbox,
  errors,
}) => {
  errors.expect(/500|Error while fetching accounts/);
  await logInBeforeStart(page, bruno);
  // The phone still has the key, but the app has forgotten its account.
  await page.addInitScript(() => {
    for (const item of ['persist:root', 'authSequence']) localStorage.removeItem(item);
  });
  await page.goto('/');
  await sandbox.fault('norvix/node*', { status: 500 });
  await logIn(page).click();
  await enterPin(page);
  await expect(page.getByText('Your accounts were not found. Check your connection')).toBeVisible();

  // With a good connection the message must not blame the connection.
  await sandbox.fault('norvix/node*', null);
  const request = '**/get_accounts_by_authorizers';
  await page.route(request, (route) => route.fulfill({ json: { accounts: [] } }));
  await page.getByText('Refresh').click();
  await expect(page.getByText('has no account here yet')).toBeVisible();
  await expect(page.getByText('may be on another network')).toBeVisible();
  await page.unroute(request);
  await page.getByText('Refresh').click();
  await account(page, 'bruno').click();
  await expect(switcher(page)).toHaveText('bruno');
});

test('a listed account opens with the key that has replaced its own', async ({ page, sandbox }) => {
  await logInBeforeStart(page, bruno);
  await page.addInitScript(
    ([current = '', replaced = '']) => {
      if (sessionStorage.getItem('replaced')) return;
      sessionStorage.setItem('replaced', 'yes');
      localStorage.removeItem('persist:root');
      const accounts = localStorage.getItem('authSequence') ?? '';
      localStorage.setItem('authSequence', accounts.replace(current, replaced));
    },
    [bruno.publicKey, carol.publicKey],
  );
  const path = '/v1/chain/get_accounts_by_authorizers';
  await sandbox.fault('norvix/node*', { path, delay: 1000 });
  await page.goto('/');
  await logIn(page).click();
  await enterPin(page);
  await expect(account(page, 'bruno')).toBeVisible();
  const savedAccounts = () => page.evaluate(() => localStorage.getItem('authSequence'));
  await expect.poll(savedAccounts).toContain(bruno.publicKey);
  await account(page, 'bruno').click();
  await expect(switcher(page)).toHaveText('bruno');
  expect(await savedAccounts()).toContain(bruno.publicKey);
});

test("the whole field for a phrase is visible above a small phone's keyboard", async ({ page }) => {
  await begin(page);
  // The keyboard leaves 390 pixels. It covers the navigation bar, for whose 24 pixels the preview still leaves room.
  await page.setViewportSize({ width: 360, height: 390 + 24 });
  await field(page).click();
  await expect(field(page)).toBeInViewport({ ratio: 1 });
});

test('mistakes in a phrase or key are explained, and can be corrected', async ({
  page,
  errors,
  look,
}) => {
  errors.expect('Error while login');
  await begin(page);
  await expect(submit(page)).toBeDisabled();
  const { phrase, privateKey, publicKey } = bruno;
  const mistakes = [
    [phrase.replace('gadget', 'gadjet'), 'Word 3 is not a recovery word'],
    [phrase.replace('town gadget', 'gadget town'), 'These words do not belong together'],
    [phrase.replace(' firm', ''), 'This one has 11'],
    [publicKey, 'Your private key is needed'],
    [privateKey.slice(0, -1), 'This is not a whole private key'],
    [phrase.replaceAll(' ', '\n'), 'a single space between words'],
  ] as const;
  for (const [text, advice] of mistakes) {
    await enter(page, text);
    await expect(page.getByRole('alert')).toHaveText('Something went wrong');
    await expect(page.getByText(advice)).toBeVisible();
  }
  await look('mistyped phrase');
  await page.getByText('Correct it').click();
  await expect(page.getByRole('alert')).toHaveCount(0);
  await expect(field(page)).toHaveValue(phrase);

  await enter(page, stranger.phrase);
  await expect(page.getByRole('alert')).toHaveText('No accounts were found for recovery phrase');
  // Text that was copied from a web page can end with an invisible character.
  await enter(page, `${phrase.toUpperCase()}\u200b`);
  await expect(pinTitle(page)).toBeVisible();
});

test.describe('on an iPhone', () => {
  test.use({ target: 'ios' });

  test('unavailable services are not mistaken for a wrong phrase', async ({
    page,
    sandbox,
    errors,
  }) => {
    errors.expect(/500|Error while login|No accounts? |Error fetching|not loaded/);
    await begin(page);
    for (const services of ['norvix/node*', 'norvix/*']) {
      await sandbox.fault(services, { status: 500 });
      await enter(page, alice.phrase);
      await expect(page.getByText('Please check your connection and try again')).toBeVisible();
      await field(page).fill('');
    }
    await sandbox.fault('norvix/*', null);
    await enter(page, alice.phrase);
    await expect(switcher(page)).toHaveText('alice');
    expect(JSON.stringify(await storageOf(page))).toContain(alice.phrase);
  });
});

test.describe('in the browser build', () => {
  test.use({ target: 'web' });

  test('the introduction leads to the log-in, whose key is forgotten when the page is reloaded', async ({
    page,
    errors,
    look,
  }) => {
    errors.expect('Error while reconnect session');
    await page.goto('/');
    await look('introduction');
    await expect(button(page, 'Previous')).toHaveCount(0);
    await button(page, 'Next').click();
    await expect(page.getByText('Send & Receive Instantly')).toBeInViewport({ ratio: 1 });
    await expect(button(page, 'Previous')).toBeVisible();
    const store = page.waitForEvent('popup');
    await page.getByRole('link', { name: 'Google Play' }).click();
    await expect(await store).toHaveURL(/google-play/);
    await (await store).close();
    await page.getByRole('button', { name: 'Get Started' }).click();
    await logIn(page).click();
    await enter(page, carol.phrase);
    await account(page, 'carol').click();
    await expect(switcher(page)).toHaveText('carol');

    // The account is saved a moment later.
    await expect.poll(async () => (await storageOf(page))['persist:root']).toContain('carol');
    await page.reload();
    await expect(page.getByText('Enter your key again')).toBeVisible();
    await look('key forgotten');
    await page.getByRole('tab', { name: 'Wallet' }).click();
    await expect(page.getByText('You must have at least one key')).toBeVisible();
    const again = page.getByTestId('Devices-TextInput');
    await again.fill(alice.phrase);
    await again.press('Enter');
    await expect(page.getByRole('alert')).toHaveText('This key does not belong to @carol.');
    await again.fill(`${carol.privateKey}\u200b`);
    await again.press('Enter');
    await expect(page.getByRole('tab', { name: 'Wallet', selected: true })).toBeVisible();
    await page.getByRole('tab', { name: 'Devices' }).click();
    await expect(page.getByText('Forgotten when you sign out')).toBeVisible();

    // The key opens all of its accounts.
    await switcher(page).click();
    await account(page, 'carolsavings').click();
    await expect(switcher(page)).toHaveText('carolsavings');
    await expect(page.getByText('Forgotten when you sign out')).toBeVisible();
    // "quantum" is a word of carol's phrase.
    expect(JSON.stringify(await storageOf(page))).not.toMatch(/quantum|PVT_/);

    // After a log-out the accounts are still listed, but need their key again.
    await page.getByRole('tab', { name: 'Settings' }).click();
    await button(page, 'Sign Out').click();
    await logIn(page).click();
    await enter(page, alice.phrase);
    await expect(switcher(page)).toHaveText('alice');
    await switcher(page).click();
    await account(page, 'carol').click();
    await expect(page.getByText('Enter your key again')).toBeVisible();

    // The user has left the page, and the browser shows it again after Back.
    await again.fill(carol.phrase);
    await again.press('Enter');
    await expect(page.getByRole('tab', { name: 'Wallet', selected: true })).toBeVisible();
    await page.evaluate(() =>
      dispatchEvent(new PageTransitionEvent('pageshow', { persisted: true })),
    );
    await expect(page.getByText('Enter your key again')).toBeVisible();
  });

  test('a typed phrase is gone when the user has left the page and comes back', async ({
    page,
  }) => {
    await page.goto('/');
    await page.getByRole('button', { name: 'Get Started' }).click();
    await logIn(page).click();
    await page.getByTestId('WelcomeBack-TextInput').fill(alice.phrase);
    await page.evaluate(() => {
      dispatchEvent(new PageTransitionEvent('pageshow', { persisted: true }));
      stop(); // The browser's Stop button cancels the reload.
    });
    await expect(page.getByTestId('WelcomeBack-TextInput')).toHaveCount(0);
  });

  test('going back cancels a log-in, but keeps the key of the open wallet', async ({ page }) => {
    await page.goto('/');
    await page.getByRole('button', { name: 'Get Started' }).click();
    let release = () => {};
    const released = new Promise<void>((resolve) => {
      release = resolve;
    });
    await page.route(/explorer-api/, (route) => released.then(() => route.continue()));
    await logIn(page).click();
    const firstData = page.waitForRequest(/explorer-api/);
    await enter(page, alice.phrase);
    await firstData;
    await page.goBack();
    await expect(logIn(page)).toBeVisible();
    release();
    await page.waitForTimeout(2000); // the data have arrived, and must not open the wallet
    await expect(page).toHaveURL(/\/start$/);

    await logIn(page).click();
    await enter(page, alice.phrase);
    await expect(switcher(page)).toHaveText('alice');
    await page.goBack();
    await expect(switcher(page)).toHaveText('alice');
    await page.getByRole('tab', { name: 'Devices' }).click();
    await expect(page.getByText('Forgotten when you sign out')).toBeVisible();
    await page.getByRole('tab', { name: 'Settings' }).click();
    await page.getByText('Sign Out', { exact: true }).click();
    await expect(logIn(page)).toBeVisible();
    await page.goBack();
    await page.waitForTimeout(500);
    await expect(switcher(page)).toBeHidden();
  });

  const goTo = async (page: Page, network: string) => {
    await page.getByTestId('ScrollHeader').getByTestId('DropdownView-Button').click();
    await page.getByRole('menuitem', { name: network, exact: true }).click();
  };

  test('a key opens its account on the main and on the test network', async ({ page }) => {
    const signIn = async () => {
      await logIn(page).click();
      await enter(page, alice.phrase);
      await expect(switcher(page)).toHaveText('alice');
    };
    await page.goto('/');
    await page.getByRole('button', { name: 'Get Started' }).click();
    await signIn();
    await goTo(page, 'NVX Network Testnet');
    await signIn();
    await expect(page.getByText('9,975 NVX')).toBeVisible();
    await goTo(page, 'NVX Network');
    await expect(page.getByText('0.04085 XBTC')).toBeVisible();
  });

  test('a log-in keeps the passkey that another tab has added meanwhile', async ({ page }) => {
    await page.goto('/');
    await button(page, 'Get Started').click();
    await logIn(page).click();
    const added = {
      actor: 'alice',
      permission: 'active',
      selectedWaKey: passkey,
      waKeys: [passkey],
    };
    await page.evaluate(
      (list) => localStorage.setItem('tolvaneAccounts', list),
      JSON.stringify([added]),
    );
    await enter(page, alice.phrase);
    await tab(page, 'Settings').click();
    await button(page, 'Sign Out').click();
    await logIn(page).click();
    await expect(account(page, 'alice')).toBeVisible();
  });

  test('an account of the test network is not listed on the main one', async ({ page }) => {
    await page.goto('/');
    await page.getByRole('button', { name: 'Get Started' }).click();
    await logIn(page).click();
    await enter(page, alice.phrase);
    await goTo(page, 'NVX Network Testnet');
    await logIn(page).click();
    await enter(page, seeds.tina.phrase);
    await expect(switcher(page)).toHaveText('tina');
    await goTo(page, 'NVX Network');
    await page.getByTestId('Devices-TextInput').fill(alice.phrase);
    await page.keyboard.press('Enter');
    await goTo(page, 'NVX Network Testnet');
    await expect(switcher(page)).toHaveText('tina');
    await goTo(page, 'NVX Network');
    await expect(switcher(page)).toHaveText('alice');
    await switcher(page).click();
    await expect(page.getByTestId('UserItem-Touchable')).toHaveText([/@alice/]);
  });
});
