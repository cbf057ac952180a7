import { expect, type Locator, type Page } from '@playwright/test';

// Locators and steps that the tests of all flows share.

/** Finds a visible element. Pages beneath the open one stay in the document, with the same test ids. */
export const shown = (page: Page, testID: string | RegExp) =>
  page.getByTestId(testID).filter({ visible: true });

export const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });
export const tab = (page: Page, name: string) => page.getByRole('tab', { name });

export const startScreen = (page: Page) => page.getByTestId('StartScreen-Wrapper');
export const pinTitle = (page: Page) => page.getByTestId('PinCode-Title');
export const totalBalance = (page: Page) => page.getByTestId('WalletHeader-Balance');
export const tokens = (page: Page) => page.getByRole('tabpanel', { name: 'Tokens' });
/** The account switcher, which shows the open account. */
export const switcher = (page: Page) => page.getByTestId('TabBarProfileButton-Wrapper');

/** Shortens an address as the wallet does for an account without a name. */
export const shortened = (address: string) => `${address.slice(0, 5)}...${address.slice(-3)}`;

/** Presses a copy button, and returns the copied text. */
export async function copyWith(copy: Locator): Promise<string> {
  const page = copy.page();
  await page.context().grantPermissions(['clipboard-read', 'clipboard-write']);
  await copy.click();
  await expect(page.getByText('Successfully copied!')).toBeVisible();
  return page.evaluate(() => navigator.clipboard.readText());
}

/** Presses a link out of the wallet, and checks the URL of the page that opens. */
export async function expectToOpen(link: Locator, url: RegExp): Promise<void> {
  const [opened] = await Promise.all([link.page().context().waitForEvent('page'), link.click()]);
  await expect(opened).toHaveURL(url);
  await opened.close();
}

/** Checks that the phone's share sheet is open with this text, and closes it. */
export async function expectShared(page: Page, title: string, text: RegExp): Promise<void> {
  const sheet = page.getByRole('dialog', { name: title });
  await expect(sheet.getByText(text)).toBeVisible();
  await sheet.getByRole('button', { name: 'Done' }).click();
}

/** Presses the Android phone's own Back button. */
export const pressBack = (page: Page) => page.evaluate(() => previewPhone?.pressBack());
export const openLink = (page: Page, link: string) =>
  page.evaluate((url) => previewPhone?.openLink(url), link);

export async function clipboardOf(page: Page): Promise<string> {
  await page.context().grantPermissions(['clipboard-read', 'clipboard-write']);
  return page.evaluate(() => navigator.clipboard.readText());
}

/** Waits until the page is idle: a screen can be visible a moment before it listens to the keyboard. */
export const waitUntilIdle = (page: Page) =>
  page.evaluate(() => new Promise((done) => requestIdleCallback(done, { timeout: 500 })));

/** Types with the computer's keyboard, to which the keypads for PINs and amounts also listen. */
export async function typeWhenIdle(page: Page, keys: string): Promise<void> {
  await waitUntilIdle(page);
  await page.keyboard.type(keys);
}

/** Presses the header's back button, which ignores a press that follows another one too soon. */
export async function pressHeaderBack(page: Page): Promise<void> {
  // This timer runs in the page, so that it cannot end before the app's own timer.
  const waitBetweenPresses = () =>
    page.evaluate(() => new Promise((done) => setTimeout(() => requestAnimationFrame(done), 200)));
  await waitBetweenPresses();
  await shown(page, /^(Header-BackButton|Transfers-back-button)$/)
    .last()
    .click();
  await waitBetweenPresses();
}

export async function enterPin(page: Page, title = 'Enter Your PIN'): Promise<void> {
  await expect(shown(page, 'PinCode-Title')).toHaveText(title);
  await typeWhenIdle(page, '123456');
}

export async function choosePin(page: Page): Promise<void> {
  await enterPin(page, 'Set a PIN');
  await enterPin(page, 'Confirm PIN');
}

/** Enters the PIN and waits until its screen has gone. */
export async function passPin(page: Page): Promise<void> {
  await expect(pinTitle(page)).toBeVisible();
  await expect(page.getByTestId('SplashScreen-Wrapper')).toHaveCount(0);
  await enterPin(page);
  await expect(pinTitle(page)).toHaveCount(0);
}
