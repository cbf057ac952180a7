/*
 * Drives the wallet from its first load up to the start screen, including starts that fail, hang
 * or meet a blocked country. Tests arrange the conditions first: init scripts prepare or watch the
 * page, and the sandbox makes services misbehave or moves the user elsewhere. They then judge by
 * what becomes visible or is stored. A test that provokes an error names its text to `errors`
 * beforehand. A describe block selects another target with test.use.
 */
import type { Page, Route } from '@playwright/test';
import { seeds } from '../sandbox/seeds';
import { logInBeforeStart } from './logInBeforeStart';
import { startScreen } from './steps';
import { expect, storageOf, test } from './wallet';

const splash = (page: Page) => page.getByTestId('SplashScreen-Wrapper');

test('a new user sees the start screen, which is rendered before the splash screen closes', async ({
  page,
}) => {
  // An init script runs before the app's own scripts, so the observer is in place before the
  // splash screen can appear. It watches `document` because no body exists yet.
  await page.addInitScript(() => {
    // The function is sent to the browser as text and cannot reach `splash` or other constants of
    // this file.
    const has = (id: string) => document.querySelector(`[data-testid="${id}"]`) !== null;
    let wasCovered = false;
    new MutationObserver(() => {
      const isCovered = has('SplashScreen-Wrapper');
      // Only the change from covered to uncovered is recorded. The callback runs after a batch of
      // DOM changes: if one batch removes the splash screen while the start screen is in the
      // document, 'true' is stored, otherwise 'false'. Before the splash screen first appears,
      // both flags are false and nothing is written.
      if (wasCovered && !isCovered)
        sessionStorage.wasStartScreenReady = String(has('StartScreen-Wrapper'));
      wasCovered = isCovered;
    }).observe(document, { childList: true, subtree: true });
  });
  await page.goto('/');
  await expect(startScreen(page)).toBeVisible();
  await expect(splash(page)).toHaveCount(0);
  // Storage holds strings, hence 'true'. If the splash screen had never been seen, the value would
  // be undefined and the test would fail.
  expect(await page.evaluate(() => sessionStorage.wasStartScreenReady)).toBe('true');
});

test.describe('on an iPhone', () => {
  test.use({ target: 'ios' });

  test('services that never respond delay the wallet by a few seconds only', async ({
    page,
    sandbox,
  }) => {
    // Set before the page loads, so that the first requests already hang.
    await sandbox.fault('*', { hang: true });
    await logInBeforeStart(page);
    await page.goto('/');
    // The timeout of this assertion is the longest delay that passes.
    await expect(page.getByRole('tab', { name: 'Wallet' })).toBeVisible();
    await expect(splash(page)).toHaveCount(0);
  });
});

test('a failed start shows its reason and a button that closes the app', async ({
  page,
  errors,
}) => {
  errors.expect('dogecoin');
  await page.addInitScript(() => localStorage.setItem('chainName', 'dogecoin'));
  await page.goto('/');
  await expect(page.getByText('Something went wrong')).toBeVisible();
  await expect(page.getByText(/dogecoin is not supported/)).toBeVisible();
  // Unlike after a successful start, the splash screen stays.
  await expect(splash(page)).toBeVisible();
  await page.getByRole('button', { name: 'Close' }).click();
  await expect(page.getByText('The app is closed')).toBeVisible();
});

test('another network is chosen on the start screen, and stays chosen', async ({ page, look }) => {
  await page.goto('/');
  // getByText also matches part of a text, and a click needs a single match, so the testnet's
  // entry must not be shown before this press.
  await page.getByText('NVX Network').click();
  // A double press must start only one switch.
  await page.getByText('NVX Network Testnet').dblclick();
  await expect(startScreen(page).getByText('NVX Network Testnet')).toBeVisible();
  await look('start on the test network');
  expect((await storageOf(page)).chainName).toBe('norvix-test');
  await page.reload();
  await expect(startScreen(page).getByText('NVX Network Testnet')).toBeVisible();
});

test('a user who goes online in a blocked country sees only a notice, which the Back button does not close', async ({
  page,
  context,
  sandbox,
  errors,
  look,
}) => {
  errors.expect('ERR_INTERNET_DISCONNECTED');
  await page.goto('/');
  await expect(startScreen(page)).toBeVisible();
  // The start screen is already open, so the start itself was not blocked. Going offline and
  // online again makes the app notice the new place.
  await sandbox.run('identity.setLocation', { country_code: 'KP', region_code: '01' });
  await context.setOffline(true);
  await context.setOffline(false);
  await expect(page.getByText('Blocked Country Detected')).toBeVisible();
  await look('access denied');
  // Back leaves the app instead of the notice: the button pressed next is offered once the app is
  // closed, and reopening must lead to the notice again.
  await page.evaluate(() => globalThis.previewPhone?.pressBack());
  await page.getByRole('button', { name: 'Open it again' }).click();
  await expect(page.getByText('Blocked Country Detected')).toBeVisible();
});

test('a false country outlasts no restart, even if the response says that it is valid for a year', async ({
  page,
  sandbox,
}) => {
  const service = 'norvix/identity/v1/kyc';
  // 31536000 seconds are 365 days of 86400 seconds, so an HTTP cache could still reuse this
  // response at the second start.
  await sandbox.fault(service, { headers: { 'Cache-Control': 'max-age=31536000' } });
  await sandbox.run('identity.setLocation', { country_code: 'KP', region_code: '01' });
  await page.goto('/');
  await expect(page.getByText('Blocked Country Detected')).toBeVisible();

  await sandbox.fault(service, null);
  await sandbox.run('identity.setLocation', { country_code: 'CH', region_code: 'ZH' });
  await page.goto('about:blank');
  // Waiting begins before the navigation, because a response that came earlier would be missed.
  const response = page.waitForResponse(/ip-info/);
  await page.goto('/');
  // The body shows which answer was used: a reused one would still say KP.
  expect(await (await response).json()).toMatchObject({ country_code: 'CH' });
});

test.describe('on an iPhone in a blocked country', () => {
  test.use({ target: 'ios' });

  test('a log-in that ends late does not open the wallet', async ({
    page,
    context,
    sandbox,
    errors,
  }) => {
    errors.expect('ERR_INTERNET_DISCONNECTED');
    // The log-in waits for the balances.
    const held: Route[] = [];
    // The handler only stores the route, so the request stays pending until continue() is called
    // on it. `void` drops the number that push returns.
    await page.route(/api\/balances/, (route) => void held.push(route));
    await page.goto('/');
    await page.getByTestId('StartScreen-Import_Button').click();
    await page.getByTestId('WelcomeBack-TextInput').first().fill(seeds.alice.phrase);
    const balanceRequest = page.waitForRequest(/api\/balances/);
    await page.getByTestId('WelcomeBack-SubmitButton').click();
    // The country may change only once the log-in is under way, or the test would not cover a late
    // end.
    await balanceRequest;

    await sandbox.run('identity.setLocation', { country_code: 'KP', region_code: '01' });
    await context.setOffline(true);
    await context.setOffline(false);
    const notice = page.getByText('Blocked Country Detected');
    await expect(notice).toBeVisible();
    await Promise.all(held.map((route) => route.continue()));
    // The notice is visible already, so without this pause the next check would pass before the
    // released log-in could do anything.
    await page.waitForTimeout(1500); // nothing must happen
    await expect(notice).toBeVisible();
    await page.getByTestId('AccessDeniedScreen-Button').click();
    await expect(page.getByText('The app is closed')).toBeVisible();
  });
});

test.describe('in the browser build', () => {
  test.use({ target: 'web' });

  test('the arrows page through the introduction', async ({ page }) => {
    const arrow = (name: string) => page.getByRole('button', { name, exact: true });
    const cards = page.locator('.snap-item-center').getByRole('heading');
    await page.goto('/');
    await expect(cards).toHaveCount(5);
    await expect(arrow('Previous')).toHaveCount(0);
    await arrow('Next').click();
    // A ratio of 1 demands the whole heading in view, so a half-finished scroll does not pass.
    await expect(cards.nth(1)).toBeInViewport({ ratio: 1 });
    await expect(arrow('Previous')).toBeVisible();
    // Scrolls from the second card straight to the fifth without the arrows, which must follow the
    // scroll position as well as their own presses.
    await cards.last().evaluate((card) => card.scrollIntoView({ inline: 'center' }));
    await expect(arrow('Next')).toHaveCount(0);
  });
});
