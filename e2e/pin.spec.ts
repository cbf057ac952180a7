import type { Page } from '@playwright/test';
import { seeds } from '../sandbox/seeds';
import { logInBeforeStart } from './logInBeforeStart';
import { pinTitle, typeWhenIdle } from './steps';
import { expect, storageOf, test } from './wallet';

const cells = (page: Page) => page.getByTestId('PinCode-Cells');
const refusal = (page: Page) => page.getByTestId('PinCode-Refusal');
const lockout = (page: Page) => page.getByTestId('PinCode-TimeLeft');
const wallet = (page: Page) => page.getByRole('tab', { name: 'Wallet' });

/** Opens the wallet at the PIN screen of someone who has signed in before. */
async function openLocked(page: Page): Promise<void> {
  await logInBeforeStart(page);
  await page.goto('/');
  await expect(pinTitle(page)).toHaveText('Enter Your PIN');
  await expect(page.getByTestId('SplashScreen-Wrapper')).toHaveCount(0);
}

async function clickKeys(page: Page, digits: string): Promise<void> {
  for (const digit of digits) {
    // The test id of the zero key ends with "number".
    await page.getByTestId(`PinCode-KeyboardButton-${digit === '0' ? 'number' : digit}`).click();
  }
}

/** The number of wrong PINs that a restart of the app would find. */
const savedCount = async (page: Page): Promise<number> =>
  JSON.parse((await storageOf(page)).entryAttempts ?? '{}').attemptsCount;

/** Enters wrong PINs in a row. `from` and `to` are the numbers of the first and the last one. */
async function enterWrongPins(
  page: Page,
  { from, to }: { from: number; to: number },
): Promise<void> {
  for (let count = from; count <= to; count += 1) {
    await typeWhenIdle(page, '000000');
    await expect.poll(() => savedCount(page)).toBe(count);
    await expect(cells(page)).toHaveAccessibleName('0 / 6');
  }
}

test('a new user chooses a PIN at the first log-in and needs it from then on', async ({
  page,
  look,
}) => {
  await page.goto('/');
  await page.getByTestId('StartScreen-Import_Button').click();
  await page.getByRole('textbox').fill(seeds.alice.phrase);
  await page.getByTestId('WelcomeBack-SubmitButton').click();

  await expect(pinTitle(page)).toHaveText('Set a PIN');
  await clickKeys(page, '1020');
  await page.getByTestId('PinCode-KeyboardButton-backspace').click();
  await page.getByTestId('PinCode-KeyboardButton-dot').click();
  await expect(cells(page)).toHaveAccessibleName('3 / 6');
  await look('PIN being chosen');
  await clickKeys(page, '345');
  await expect(pinTitle(page)).toHaveText('Confirm PIN');
  await clickKeys(page, '102346');
  await expect(pinTitle(page)).toHaveText('Set a PIN');
  await expect(refusal(page)).toContainText('not the same');

  await typeWhenIdle(page, '123456');
  await expect(pinTitle(page)).toHaveText('Confirm PIN');
  await expect(refusal(page)).toHaveCount(0);
  await typeWhenIdle(page, '123456');
  await expect(wallet(page)).toBeVisible();

  // The log-in is saved a moment after the tabs show.
  await expect.poll(async () => (await storageOf(page))['persist:root']).toContain('"currentAuth"');
  await page.reload();
  await expect(pinTitle(page)).toHaveText('Enter Your PIN');
  // This PIN was chosen first, but not confirmed.
  await typeWhenIdle(page, '102345');
  await expect.poll(() => savedCount(page)).toBe(1);
  await expect(cells(page)).toHaveAccessibleName('0 / 6');
  // Android's split screen leaves half of the height.
  await page.setViewportSize({ width: 420, height: 400 });
  await expect(page.getByTestId('PinCode-KeyboardButton-number')).toBeInViewport({ ratio: 1 });
  await look('PIN in a split screen');
  await typeWhenIdle(page, '123456');
  await expect(wallet(page)).toBeVisible();
  await expect.poll(() => savedCount(page)).toBeUndefined();
});

test('wrong PINs lock the keypad for longer and longer, and nothing shortens that', async ({
  page,
  look,
}) => {
  await page.clock.install();
  await openLocked(page);
  const help = page.getByText(/recovery phrase/);
  await enterWrongPins(page, { from: 1, to: 5 });
  await expect(refusal(page)).toHaveText('Wrong PIN');
  await expect(lockout(page).or(help)).toHaveCount(0);
  await enterWrongPins(page, { from: 6, to: 6 });
  await expect(lockout(page)).toHaveText('App has been blocked for 1 minute');
  await expect(help).toBeVisible();
  await look('PIN blocked');

  // Neither the right PIN, nor a restart, nor a changed date on the phone ends the lockout.
  await typeWhenIdle(page, '123456');
  await expect(cells(page)).toHaveAccessibleName('0 / 6');
  await expect(page.getByTestId('PinCode-KeyboardButton-1')).toBeDisabled();
  await page.clock.fastForward(20_000);
  await page.reload();
  await expect(lockout(page)).toHaveText('App has been blocked for 1 minute');
  await page.clock.setSystemTime(Date.now() + 86_400_000);
  await page.clock.runFor(5_000);
  await expect(lockout(page)).toBeVisible();
  await page.clock.runFor(38_000);
  await expect(lockout(page)).toHaveCount(0);

  await enterWrongPins(page, { from: 7, to: 7 });
  await expect(lockout(page)).toHaveText('App has been blocked for 5 minutes');
  await page.clock.runFor(300_000);
  await typeWhenIdle(page, '123456');
  await expect(wallet(page)).toBeVisible();
  await expect.poll(() => savedCount(page)).toBeUndefined();
});

test('a fingerprint replaces the PIN until the fingerprints of the phone change', async ({
  page,
  look,
}) => {
  const biometrics = page.getByRole('switch', { name: 'Biometrics' });
  const question = page.getByRole('dialog', { name: 'Biometrics' });
  const openSettings = () => page.getByRole('tab', { name: 'Settings' }).click();
  await openLocked(page);
  await typeWhenIdle(page, '123456');
  await openSettings();
  await expect(biometrics).not.toBeChecked();
  await biometrics.click();
  await expect(pinTitle(page)).toHaveText('Enter Your PIN');
  await typeWhenIdle(page, '123456');
  await question.getByText('Touch the sensor').click();
  await expect(biometrics).toBeChecked();

  await page.reload();
  await expect(question).toBeVisible();
  await look('PIN by fingerprint');
  await question.getByText('Cancel').click();
  await typeWhenIdle(page, '12');
  await expect(cells(page)).toHaveAccessibleName('2 / 6');

  await page.reload();
  await question.getByText('Touch the sensor').click();
  await expect(wallet(page)).toBeVisible();

  await page.evaluate(() => previewPhone?.enrolFingerprint());
  await page.reload();
  await expect(page.getByText('Your biometric key is not valid')).toBeVisible();
  await typeWhenIdle(page, '123456');
  await openSettings();
  await expect(biometrics).not.toBeChecked();

  await page.evaluate(() => previewPhone?.removeFingerprints());
  await biometrics.click();
  await expect(page.getByText('Please enable Biometric security')).toBeVisible();
  await expect(biometrics).not.toBeChecked();
});

test('a PIN that is still being checked opens nothing after the user has gone back', async ({
  page,
  look,
}) => {
  // Checking a PIN takes time on a phone. Here it takes until `release` is called.
  let release = () => {};
  const holdNextCheck = () =>
    new Promise<void>((resolve) => {
      release = resolve;
    });
  let released = holdNextCheck();
  await page.exposeFunction('released', () => released);
  await page.addInitScript(() => {
    const deriveKey = crypto.subtle.deriveKey.bind(crypto.subtle);
    crypto.subtle.deriveKey = async (...args: Parameters<typeof deriveKey>) => {
      await Reflect.get(globalThis, 'released')();
      return deriveKey(...args);
    };
  });
  const spinner = page.getByTestId('PinCode-Loader');
  const biometrics = page.getByRole('switch', { name: 'Biometrics' });

  await openLocked(page);
  await typeWhenIdle(page, '123456');
  await expect(spinner).toBeVisible();
  await look('PIN being checked');
  release();
  await page.getByRole('tab', { name: 'Settings' }).click();
  released = holdNextCheck();
  await biometrics.click();
  await expect(pinTitle(page)).toBeVisible();
  await typeWhenIdle(page, '123456');
  await expect(spinner).toBeVisible();
  await page.evaluate(() => previewPhone?.pressBack());
  await expect(biometrics).not.toBeChecked();
  release();
  // The dialog for the fingerprint would show within this time.
  await page.waitForTimeout(500);
  await expect(page.getByRole('dialog')).toHaveCount(0);
});

test('the start screen is no way around the PIN, because it signs the user out', async ({
  page,
}) => {
  await openLocked(page);
  // No button leads from the PIN to the start screen, so the test uses the React component's navigation.
  await pinTitle(page).evaluate((element) => {
    let fiber = Object.entries(element).find(([key]) => key.startsWith('__reactFiber'))?.[1];
    while (!fiber.memoizedProps?.navigation) fiber = fiber.return;
    fiber.memoizedProps.navigation.navigate('Start');
  });
  await expect(page.getByTestId('StartScreen-Wrapper')).toBeVisible();
  await expect
    .poll(async () => (await storageOf(page))['persist:root'])
    .not.toContain('"currentAuth"');
  await expect(wallet(page)).toHaveCount(0);
});
