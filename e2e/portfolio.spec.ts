/*
 * Checks the portfolio page that the app shows in an iframe: what it displays, which data the app
 * hands to it, and how the app behaves when the page hangs, fails or floods it with messages. The
 * tests look into the page through a frame locator, and run scripts in it to read what it received
 * or to post messages as the page itself would. The sandbox injects the server faults, so a fault
 * has to be set before the request that it should hit. The iPhone group confirms the phone's
 * dialogs before each test, while the last test stands outside it and expects no way to the page.
 */
import type { Page } from '@playwright/test';
import { evmAddresses } from '../sandbox/evm/addresses';
import { seeds } from '../sandbox/seeds';
import { logInBeforeStart, unlock } from './logInBeforeStart';
import { button, openLink, totalBalance } from './steps';
import { confirmPhoneDialogs } from './tavroWallet';
import { expect, storageOf, test } from './wallet';

const { alice } = seeds;
/**
 * A frame locator searches for the iframe anew at each use, so it still works after the app is
 * loaded again.
 */
const portfolio = (page: Page) => page.frameLocator('iframe[title="webview"]');
/**
 * The separator belongs to the match, so a section that merely mentions the network's name is not
 * taken for its holdings.
 */
const holdingsOn = (page: Page, network: string) =>
  portfolio(page).locator('section', { hasText: `${network} · ` });
/** Runs a script in the portfolio page. It can use the page's globals `received`, `token` and `post`. */
const inPage = <Result>(page: Page, script: string) =>
  portfolio(page)
    .locator('body')
    .evaluate((_, code) => new Function(code)() as Result, script);

/**
 * The click toggles the row, so the box must be ticked beforehand. The wait at the end keeps a
 * second call from finding the dialog that is still closing.
 */
async function untick(page: Page, footerButton: string, row: string) {
  await button(page, footerButton).click();
  await page.getByRole('checkbox', { name: row }).click();
  await page.getByTestId('close-button').click();
  await expect(page.getByRole('dialog')).toHaveCount(0);
}

test.describe('on an iPhone', () => {
  test.use({ target: 'ios' });
  test.beforeEach(({ page }) => confirmPhoneDialogs(page));

  test("the portfolio page shows the wallet's holdings and applies the filters, but receives no secret", async ({
    page,
    look,
  }) => {
    await page.goto('/');
    await page.getByTestId('StartScreen-Import_Button').click();
    await page.getByTestId('WelcomeBack-TextInput').filter({ visible: true }).fill(alice.phrase);
    await page.getByTestId('WelcomeBack-SubmitButton').click();
    await button(page, 'Portfolio Overview').click();
    // The first holdings get twice the usual 30 seconds. The NVX amount is left open, while the
    // other networks are compared with fixed amounts.
    await expect(holdingsOn(page, 'NVX Network')).toContainText(' NVX', { timeout: 60_000 });
    await expect(holdingsOn(page, 'Tavro X-chain')).toContainText('80 TAVRO');
    await expect(holdingsOn(page, 'Tavro C-chain')).toContainText('12 TAVRO');
    await expect(holdingsOn(page, 'Ethereum')).toContainText('2.487316 ETH');
    await expect(page.getByTestId('progressBar')).toBeHidden();
    await look('portfolio');

    await untick(page, 'All Networks', 'Tavro (C-chain)');
    // An empty page would also have no C-chain section, so the next check proves that the other
    // holdings are still there.
    await expect(holdingsOn(page, 'Tavro C-chain')).toHaveCount(0);
    await expect(holdingsOn(page, 'Tavro X-chain')).toBeVisible();
    await untick(page, 'All Accounts', 'alice');
    await expect(portfolio(page).getByRole('status')).toHaveText('Nothing to show');

    const received = await inPage<string[]>(page, 'return received');
    // Each message is JSON text. One that cannot be parsed, or that has no payload, makes the test
    // fail here or in the filter below.
    const payloads = received.map((text) => JSON.parse(text).payload);
    // The prefix and 107 more characters make 111 in total. A shortened or longer key does not
    // match.
    const xpub = expect.stringMatching(/^xpub\w{107}$/);
    // Exactly one message may carry addresses. The comparison also rejects unexpected fields, so
    // an addition to the data that leaves the app has to be entered here on purpose.
    expect(payloads.filter((payload) => payload.addresses)).toEqual([
      {
        addresses: [
          {
            nvx: alice.publicKey,
            xpubNvx: xpub,
            xpubAvax: xpub,
            evm60: expect.stringMatching(/^0x\w{40}$/),
            evm194: evmAddresses.alice,
          },
        ],
        fiatCurrency: 'USD',
        language: 'en',
        derivationPathType: 'tavro',
      },
    ]);
    // The last pattern finds a phrase: words with spaces between them.
    expect(received.join()).not.toMatch(/PVT_|PrivateKey-|xprv|[0-9a-f]{64}|\w \w/i);

    // The filter is saved a moment after the change. It contains the id of alice's account.
    await expect.poll(async () => (await storageOf(page))['persist:root']).toContain('::alice');
    // After a restart the link opens the page, even if the owner refuses access to every key.
    await page.addInitScript(() => {
      // An init script also runs in iframes, and the condition limits it to the app's own window.
      // It takes effect with the next page load, so it has to be added before `goto`.
      if (self === top) localStorage.setItem('previewPhone', '{"answer":"cancel"}');
    });
    // This is a full load, which discards the state in memory. The page can be empty again only
    // because the saved filter was read back.
    await page.goto('/?launch=norvix://portfolio');
    await expect(portfolio(page).getByRole('status')).toHaveText('Nothing to show');
    await button(page, '0 Accounts').click();
    await button(page, 'Select All').click();
    await page.keyboard.press('Escape');
    await expect(holdingsOn(page, 'Ethereum')).toBeVisible();
    // Selecting all accounts must not reset the other filter: the C-chain was unticked before the
    // restart and stays hidden.
    await expect(holdingsOn(page, 'Tavro C-chain')).toHaveCount(0);
    // The button's label counts the ticked networks, so it drops to 0 after they are all
    // deselected.
    await button(page, '6 Networks').click();
    await expect(page.getByRole('checkbox', { name: 'Tavro (C-chain)' })).not.toBeChecked();
    await button(page, 'Deselect All').click();
    await page.getByTestId('close-button').click();
    await expect(button(page, '0 Networks')).toBeVisible();
    await page.getByTestId('Header-BackButton').click();
    await expect(totalBalance(page)).toBeVisible();
  });

  test('a portfolio page that never loads can be left, and the link opens it again', async ({
    page,
    sandbox,
  }) => {
    // The fault is in place before the app starts, so no request for the page can slip through.
    await sandbox.fault('sites/portfolio', { hang: true });
    await logInBeforeStart(page);
    await page.goto('/');
    await expect(totalBalance(page)).toBeVisible();
    // The second round opens the link from the settings, and Back must lead to a screen with the
    // balance from there too.
    for (const tab of ['Wallet', 'Settings']) {
      await page.getByRole('tab', { name: tab }).click();
      // Capitals, spaces and parameters must not matter.
      await openLink(page, ' NORVIX://Portfolio?from=mail');
      // The bar stays at a tenth of the screen's width.
      await expect(page.getByTestId('progressBar')).toHaveCSS('width', '42px');
      // The page has not reported any networks yet, so the dialog shows a progress indicator
      // instead of an empty list, and can still be closed.
      await button(page, 'All Networks').click();
      await expect(page.getByRole('dialog').getByRole('progressbar')).toBeVisible();
      await expect(page.getByRole('checkbox')).toHaveCount(0);
      await page.getByTestId('close-button').click();
      await page.getByTestId('Header-BackButton').click();
      await expect(totalBalance(page)).toBeVisible();
    }
  });

  test('while the portfolio page is down, the app says so and can load it again', async ({
    page,
    sandbox,
    errors,
    look,
  }) => {
    errors.expect(/503/);
    await logInBeforeStart(page);
    await page.goto('/');
    await sandbox.fault('sites/portfolio', { status: 503 });
    await button(page, 'Portfolio Overview').click();
    await expect(page.getByTestId('Portfolio-Failure')).toContainText('Network error');
    await look('portfolio down');
    // `null` lifts the fault. It has to be gone before the press on Refresh, or the second attempt
    // would fail like the first.
    await sandbox.fault('sites/portfolio', null);
    await button(page, 'Refresh').click();
    await expect(portfolio(page).getByRole('status')).toBeVisible();
  });

  test("messages from outside the portfolio page's frame are ignored, and a flood of messages from inside it does not block the app", async ({
    page,
  }) => {
    await logInBeforeStart(page);
    await page.goto('/?launch=norvix://portfolio');
    // The scripts below use globals of the page, so they have to wait until the page is running.
    await expect(portfolio(page).getByRole('status')).toHaveText('Nothing to show');
    // The tag becomes the label of a checkbox in the accounts dialog, which shows whether the app
    // accepted this snapshot.
    const snapshotOf = (tag: string) => ({
      accounts: [
        {
          id: '1',
          subAccounts: { ethereum: [{ address: '0x1' }], norvix: [{ address: '', tag }] },
        },
      ],
    });
    // This posts 2000 messages in one go, and half of them hold a null in place of an account. The
    // app must neither crash on them nor become too slow to open the dialog that follows.
    await inPage(
      page,
      `for (let i = 0; i < 1000; i++) {
        post('READY');
        post('ACCOUNTS_SNAPSHOT', { accounts: [null] });
      }`,
    );
    await button(page, 'All Accounts').click();
    // The page's own snapshots may still arrive and replace this one, so it is posted until it shows. The
    // app replaces U+202E, which reverses text.
    await expect(async () => {
      await inPage(page, `post('ACCOUNTS_SNAPSHOT', ${JSON.stringify(snapshotOf('\u202eframe'))})`);
      await expect(page.getByRole('checkbox', { name: '\ufffdframe' })).toBeVisible({
        timeout: 1000,
      });
    }).toPass();

    const token = await inPage<string>(page, 'return token');
    // The message carries the page's real token, and below also its real origin. Only the source,
    // the app's own window, differs from a message that the page posts, so this tests the check of
    // the source.
    const data = JSON.stringify({ type: 'ACCOUNTS_SNAPSHOT', token, payload: snapshotOf('other') });
    await page.evaluate(async (text) => {
      const origin = new URL(document.querySelector('iframe')?.src ?? '').origin;
      dispatchEvent(new MessageEvent('message', { data: text, origin, source: window }));
      // The app gets a frame and another 100 ms to show the entry. Without this pause the check
      // for its absence could pass before the message had any effect.
      await new Promise((resolve) => requestAnimationFrame(() => setTimeout(resolve, 100)));
    }, data);
    await expect(page.getByRole('checkbox', { name: 'other' })).toHaveCount(0);
  });
});

test('Android has neither a button nor a link for the portfolio page', async ({ page }) => {
  await unlock(page);
  // The home must be complete first, because a missing button proves nothing while the screen is
  // still loading.
  await expect(totalBalance(page)).toBeVisible();
  await expect(button(page, 'Portfolio Overview')).toHaveCount(0);
  await openLink(page, 'norvix://portfolio');
  await expect(page.getByText(/^Error handling deep-link: /)).toBeVisible();
});
