/*
 * Presses Back and Forward in the web wallet and checks which pages the history may open again.
 * The pages of the receive flow need parameters that are kept in memory and not in the URL, so
 * they work until a reload and give way to the home afterwards, while a page that needs only its
 * URL still opens. The tests log in before the first `goto`, build up history entries and then
 * walk through them.
 */
import { seeds } from '../sandbox/seeds';
import { logInBeforeStart, passkey } from './logInBeforeStart';
import { expect, test } from './wallet';

test.use({ target: 'web' });

test('after a reload, Back and Forward do not open pages that need parameters', async ({
  page,
}) => {
  await logInBeforeStart(page, seeds.alice, passkey);
  await page.goto('/');
  const receive = page.getByRole('button', { name: 'Receive' });
  await receive.click();
  await page.getByTestId('Tokens-List').getByText('USD Coin').click();
  await expect(page).toHaveURL('/assets/receive');

  // Until a reload the parameters are in memory.
  await page.goBack();
  await expect(page.getByTestId('Tokens-List')).toBeVisible();
  await page.goForward();
  await expect(page.getByRole('heading', { name: 'Receive XUSDC' })).toBeVisible();

  await page.reload();
  await expect(receive).toBeVisible();
  // Goes back twice and forward once over the entries from before the reload; the home must be on
  // screen after each step.
  for (const step of ['goBack', 'goBack', 'goForward'] as const) {
    await page[step]();
    await expect(page).toHaveURL('/');
    await expect(receive).toBeVisible();
  }
  await receive.click();
  await expect(page.getByTestId('Tokens-List')).toBeVisible();
});

test('Forward opens the account verification from its URL alone', async ({ page }) => {
  await logInBeforeStart(page, seeds.alice, passkey);
  await page.goto('/settings');
  await expect(page.getByText('Sign Out', { exact: true })).toBeVisible();
  // After a reload the browser's history has only entries like this one, without parameters.
  await page.evaluate(() => history.pushState(null, '', '/settings/verification'));
  await page.goBack();
  await page.goForward();
  await expect(page.getByText('Account verification Screen')).toBeVisible();
  await expect(page.getByRole('heading', { name: 'Account Verification' })).toBeVisible();
});

test('Back does not open the wallet in a blocked country', async ({ page, sandbox }) => {
  await logInBeforeStart(page, seeds.alice, passkey);
  await page.goto('/');
  await page.getByRole('button', { name: 'Receive' }).click();
  await page.getByTestId('Tokens-List').getByText('USD Coin').click();
  await expect(page).toHaveURL('/assets/receive');
  await sandbox.run('identity.setLocation', { country_code: 'KP', region_code: '01' });
  await page.reload();
  const notice = page.getByText('Blocked Country Detected');
  await expect(notice).toBeVisible();

  await page.goBack();
  await page.goBack();
  // The notice is already visible, so the check below would pass at once. The wait gives the app
  // time to react to the two steps back.
  await page.waitForTimeout(500); // nothing must happen
  await expect(notice).toBeVisible();
});
