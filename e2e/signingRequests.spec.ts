import type { Locator, Page } from '@playwright/test';
import type { SandboxControl } from '../sandbox/control';
import { NorvixSite, type SiteRequest } from '../sandbox/requester/norvixSite';
import { seeds } from '../sandbox/seeds';
import settings from '../settings/sandbox.json';
import { logInBeforeStart, passkey } from './logInBeforeStart';
import { sending } from './sending';
import {
  authorize,
  authorizeButton,
  closeButton,
  disconnectButton,
  scan,
  sheet,
  warning,
} from './signingSheet';
import { openLink, passPin, pinTitle, pressBack, switcher, tab } from './steps';
import { test as base, expect, storageOf } from './wallet';

const test = base.extend<{ site: NorvixSite }>({
  site: ({ servers }, use) =>
    use(new NorvixSite(servers.sandbox.origin, settings.norvix.norvix.chainId)),
});

async function openWallet(page: Page, { hasPin = true, seed = seeds.alice } = {}): Promise<void> {
  await logInBeforeStart(page, seed);
  await page.goto('/');
  if (hasPin) await passPin(page);
  await expect(page.getByTestId('WalletHeader-Balance')).toBeVisible();
}

/** Waits until the sheet has stopped moving and its button can be pressed. */
const waitUntilReady = (page: Page) => authorizeButton(page).click({ trial: true });

/** Waits for the response to a request, and checks that it is the only one. */
async function responseTo({ responses }: SiteRequest) {
  await expect.poll(responses).toHaveLength(1);
  return (await responses())[0] ?? {};
}

async function paymentsWith(sandbox: SandboxControl, memo: string) {
  type History = { data: { memo?: string } }[];
  const history = await sandbox.run<History>('norvix.history', 'norvix', 'alice');
  return history.filter(({ data }) => data.memo === memo);
}

test('the user logs in to a site, pays it over its session, even after a restart, and removes it', async ({
  page,
  site,
  sandbox,
  look,
}) => {
  await openWallet(page);
  const permission = { actor: 'alice', permission: 'owner' };
  const logInElsewhere = await site.ask({ identity: { scope: 'carolsavings', permission } });
  await openLink(page, logInElsewhere.link);
  await expect(warning(page)).toContainText('proves your account to “carolsavings”');
  await expect(warning(page)).toContainText('Authorized by: alice@owner');
  await waitUntilReady(page);
  await look('request to log in elsewhere');
  await closeButton(page).click();

  const logIn = await site.askToLogIn();
  await openLink(page, logIn.link);
  await expect(page.getByTestId('HeaderTitle')).toHaveText("Carol's Bakery");
  await expect(warning(page)).toHaveCount(0);
  await waitUntilReady(page);
  await look('request to log in');
  await authorizeButton(page).click();
  await passPin(page);
  await site.acceptLogIn(await responseTo(logIn));
  expect(site.session?.actor).toBe('alice');

  const first = await site.askOverSession({ action: site.payment('2.5000 NVX', 'Rye') });
  await expect(sheet(page)).toContainText(/Send to @carolbakery.*-2\.5NVX.*Send now/);
  await expect(warning(page)).toHaveCount(0);
  await waitUntilReady(page);
  await look('request to pay');
  await authorizeButton(page).click();
  await passPin(page);
  await expect(page.getByText('Your transaction was sent')).toBeVisible();
  expect(Number((await responseTo(first)).bn)).toBeGreaterThan(0);
  expect(await paymentsWith(sandbox, 'Rye')).toHaveLength(1);

  // The saved session contains the nonce of this request, but no private key.
  await expect.poll(async () => (await storageOf(page))['persist:root']).toContain('nonces');
  expect((await storageOf(page))['persist:root']).not.toContain('PVT_');
  await page.reload();
  const second = await site.askOverSession({ action: site.payment('1.0000 NVX', 'Spelt') });
  await passPin(page);
  await authorizeButton(page).click();
  await passPin(page);
  await responseTo(second);
  expect(await paymentsWith(sandbox, 'Spelt')).toHaveLength(1);

  await page.getByRole('tab', { name: 'Settings' }).click();
  await page.getByText('Linked Websites').click();
  await expect(page.getByText('@carolbakery')).toBeVisible();
  await look('linked sites');
  await page.getByTestId('SwipeableView-Bin').click();
  await page.getByTestId('SwipeableView-DeleteAction').click();
  await expect(page.getByText('@carolbakery')).toHaveCount(0);

  await site.askOverSession({ action: site.payment('1.0000 NVX') });
  // If the removed site could still ask, its request would be shown before this one.
  await openLink(page, (await site.askToLogIn()).link);
  await expect(sheet(page)).toContainText('wants to verify');
  await closeButton(page).click();
  await expect(sheet(page)).toHaveCount(0);
});

test('requests are shown one by one, and the site hears of a rejection and of a cancelled PIN', async ({
  page,
  site,
  look,
}) => {
  await openWallet(page);
  const unverified = await site.ask(
    { action: site.payment('1.0000 NVX') },
    { identity: 'claimed' },
  );
  const nameless = await site.askToLogIn({ identity: 'missing' });
  await openLink(page, unverified.link);
  await expect(warning(page)).toContainText('Requestor not verified');
  await openLink(page, nameless.link);
  await waitUntilReady(page);
  await look('request of an impostor');

  await authorizeButton(page).click();
  await expect(page.getByTestId('PinCode-Title')).toBeVisible();
  await expect(sheet(page)).toHaveCount(0);
  await page.evaluate(() => previewPhone?.pressBack());
  expect(await responseTo(unverified)).toEqual({
    rejected: 'Request cancelled from Tolvane Wallet',
  });

  await expect(page.getByTestId('HeaderTitle')).toHaveText('Unknown Requestor');
  await page.setViewportSize({ width: 320, height: 800 });
  await waitUntilReady(page);
  await look('request of a stranger');
  await closeButton(page).click();
  expect(await responseTo(nameless)).toEqual({
    rejected: 'Request cancelled from Tolvane Wallet.',
  });
  expect(await unverified.responses()).toHaveLength(1);
});

test('a link opens after the PIN, and again after each decision', async ({ page, site }) => {
  await logInBeforeStart(page);
  await page.goto('/');
  await expect(pinTitle(page)).toBeVisible();
  const request = await site.ask({ action: site.payment('1.0000 NVX', 'Rye') });
  await openLink(page, request.link);
  await passPin(page);
  await expect(sheet(page)).toContainText('Rye');
  await closeButton(page).click();
  await expect(sheet(page)).toHaveCount(0);

  await openLink(page, request.link);
  await authorizeButton(page).click();
  await expect(pinTitle(page)).toBeVisible();
  await pressBack(page);
  await expect(pinTitle(page)).toHaveCount(0);

  await openLink(page, request.link);
  await authorizeButton(page).click();
  await passPin(page);
  await expect.poll(async () => (await request.responses()).at(-1)).toHaveProperty('sig');

  // Many pages have a fixed link, which can be paid again.
  await openLink(page, request.link);
  await expect(sheet(page)).toContainText('Rye');
});

/** Ways to leave the open account: what must be pressed first, and then the choice. */
const waysOut: Record<string, (page: Page) => [opener: Locator, choice: Locator]> = {
  'choosing another account': (page) => [
    switcher(page),
    page.getByText('@carolsavings', { exact: true }),
  ],
  'choosing another network': (page) => [
    page.getByTestId('DropdownView-Button').first(),
    // The role is needed: the home has a token with the same name.
    page.getByRole('menuitem', { name: 'Ethereum', exact: true }),
  ],
  'logging out': (page) => [tab(page, 'Settings'), page.getByText('Sign Out', { exact: true })],
};
for (const [name, controlsOf] of Object.entries(waysOut)) {
  test(`${name} rejects the request on the sheet and the one behind it`, async ({ page, site }) => {
    await openWallet(page, { seed: seeds.carol });
    const ask = (memo: string) => site.ask({ action: site.payment('1.0000 NVX', memo) });
    const shown = await ask('Rye');
    const waiting = await ask('Spelt');
    const [opener, choice] = controlsOf(page);
    await opener.click();
    const choiceElement = await choice.elementHandle();
    await openLink(page, shown.link);
    await expect(sheet(page)).toContainText('Rye');
    await openLink(page, waiting.link);
    // This click goes to the element beneath the sheet, as if the change had begun before the requests
    // arrived.
    await choiceElement?.evaluate((element: HTMLElement) => element.click());
    for (const request of [shown, waiting]) {
      expect(await responseTo(request)).toHaveProperty('rejected');
    }
    await expect(sheet(page)).toHaveCount(0);
  });
}

test("a site's request that opens over the PIN screen of a payment asks for the PIN itself", async ({
  page,
  site,
  sandbox,
  look,
}) => {
  await openWallet(page);
  await page.getByRole('tab', { name: 'Scan QR Code' }).click();
  await page.getByRole('button', { name: 'Allow', exact: true }).click();
  const flow = sending(page);
  await scan(page, 'bruno', flow.next);
  const balanceOfBruno = () => sandbox.run('norvix.balance', 'norvix', 'bruno', 'NVX');
  const before = await balanceOfBruno();
  await flow.enter('1');
  await flow.send.click();
  await expect(page.getByTestId('PinCode-Title')).toBeVisible();

  const level = { actor: 'alice', permission: 'active' };
  const approve = { proposer: 'carolbakery', proposal_name: 'gift', level };
  const setcode = { account: 'alice', vmtype: 0, vmversion: 0, code: '0061736d' };
  const storage = { payer: 'alice', receiver: 'carolbakery', bytes: 7_000_000 };
  for (const [account, name, data, danger] of [
    ['eosio', 'setcode', setcode, 'block your payments'],
    ['eosio', 'buyrambytes', storage, 'cost your whole balance'],
    ['atomicassets', 'acceptoffer', { offer_id: 7 }, 'take your NFTs'],
    ['eosio.msig', 'approve', approve, 'take over your account'],
  ] as const) {
    const dangerous = await site.ask({ action: { ...site.payment(''), account, name, data } });
    await openLink(page, dangerous.link);
    await expect(warning(page)).toContainText(danger);
    await waitUntilReady(page);
    await look(`request with the action ${name}`);
    await page.evaluate(() => previewPhone?.pressBack());
    expect(await responseTo(dangerous)).toHaveProperty('rejected');
  }
  await expect(page.getByTestId('PinCode-Title')).toBeVisible();

  const request = await site.ask({ action: site.payment('1.0000 NVX', 'Rye') });
  await openLink(page, request.link);
  await authorizeButton(page).click();
  await expect(sheet(page)).toHaveCount(0);
  await passPin(page);
  expect(await responseTo(request)).toHaveProperty('sig');
  expect(await paymentsWith(sandbox, 'Rye')).toHaveLength(1);
  expect(await balanceOfBruno()).toBe(before);

  // The site sees the user's own payment on the chain, and asks for another one while its outcome is read.
  await flow.send.click();
  await passPin(page);
  await expect(flow.result).toBeVisible();
  await openLink(page, (await site.ask({ action: site.payment('1.0000 NVX', 'Bun') })).link);
  const coversOutcome = authorizeButton(page).click({ trial: true, timeout: 2000 });
  await expect(coversOutcome).rejects.toThrow('Timeout');
  await waitUntilReady(page);
});

test.describe('on an iPhone', () => {
  test.use({ target: 'ios' });
  const touchSensor = (page: Page) =>
    page.getByRole('button', { name: 'Touch the sensor' }).click();

  test('a double press pays a scanned link once, and the scanner closes', async ({
    page,
    site,
    sandbox,
    look,
  }) => {
    await openWallet(page, { hasPin: false });
    await page.getByRole('tab', { name: 'Scan QR Code' }).click();
    await page.getByRole('button', { name: 'Allow', exact: true }).click();
    await scan(page, 'wc:1@2', page.getByText('only supported on the following networks'));
    await look('scanner');
    await scan(page, 'hello world', page.getByText('Invalid QR code'));
    await scan(page, 'alice', page.getByText("You can't send tokens to yourself"));

    const request = await site.ask({ action: site.payment('1.0000 NVX', 'Bun') });
    await scan(page, request.link);
    await waitUntilReady(page);
    // Both clicks happen at once: on a busy machine the second of two real ones would hit the tab bar.
    await authorizeButton(page).evaluate((button: HTMLElement) => [button.click(), button.click()]);
    await touchSensor(page);
    await responseTo(request);
    await expect(page.getByTestId('WalletHeader-Balance')).toBeVisible();
    await expect(page.getByRole('tab', { name: 'Wallet' })).toHaveAttribute(
      'aria-selected',
      'true',
    );
    // The home loads the balances at once, and not only at its next regular update.
    await expect(page.getByText('12,139.3286 NVX')).toBeVisible();
    expect(await paymentsWith(sandbox, 'Bun')).toHaveLength(1);
    expect(await request.responses()).toHaveLength(1);

    await page.getByRole('tab', { name: 'Scan QR Code' }).click();
    const flow = sending(page);
    await scan(page, 'bruno', flow.next);
    await flow.enter('1');
    await expect(page.getByText('@bruno').filter({ visible: true })).not.toHaveCount(0);
  });

  test('a linked site without a proof of its name shows its requests, until it is disconnected on the sheet', async ({
    page,
    site,
    look,
  }) => {
    await openWallet(page, { hasPin: false });
    // The usual session kit for sites does not sign its requests. Each log-in opens another session.
    for (let count = 0; count < 2; count += 1) {
      const logIn = await site.askToLogIn({ identity: 'missing' });
      await openLink(page, logIn.link);
      await expect(warning(page)).toContainText('If you did not request to be connected');
      await authorizeButton(page).click();
      await touchSensor(page);
      await site.acceptLogIn(await responseTo(logIn));
    }
    const requests = [];
    for (const memo of ['Rye', 'Spelt', 'Bun']) {
      requests.push(await site.askOverSession({ action: site.payment('1.0000 NVX', memo) }));
    }
    await expect(page.getByTestId('HeaderTitle')).toHaveText('@carolbakery');
    await expect(page.getByTestId('headerSubtitle')).toHaveText('Requestor not verified');
    await expect(warning(page)).toHaveCount(0);
    await waitUntilReady(page);
    await look('request of a linked site without a proof');
    await disconnectButton(page).click();
    for (const request of requests) expect(await responseTo(request)).toHaveProperty('rejected');
    await expect(sheet(page)).toHaveCount(0);
    await tab(page, 'Settings').click();
    await page.getByText('Linked Websites').click();
    await expect(page.getByRole('heading', { name: 'Linked Websites' })).toBeVisible();
    await expect(page.getByText('@carolbakery')).toHaveCount(0);
  });

  test('the user learns that a site was paid before it asks again, and is not paid twice', async ({
    page,
    site,
    sandbox,
    look,
  }) => {
    await openWallet(page, { hasPin: false });
    const paid = page.getByText('Your transaction was sent');
    for (let count = 0; count < 2; count += 1) {
      await openLink(page, (await site.ask({ action: site.payment('1.0000 NVX', 'Rye') })).link);
    }
    await authorizeButton(page).click();
    await touchSensor(page);
    await expect(paid).toBeVisible();
    await expect(sheet(page)).toContainText('Rye');
    await authorizeButton(page).click();
    // Some people read only the first line.
    const question = page.getByRole('heading', { name: 'You have just authorized a similar' });
    await expect(question).toBeVisible();
    await look('question before a repeated payment');
    await page.getByRole('button', { name: 'Cancel' }).click();
    await expect(sheet(page)).toHaveCount(0);
    await expect(paid).toHaveCount(0);
    expect(await paymentsWith(sandbox, 'Rye')).toHaveLength(1);
  });

  test('the user learns that a site can use a signature to log in as the user, or to pay itself', async ({
    page,
    site,
    sandbox,
  }) => {
    await openWallet(page, { hasPin: false });
    const payment = site.payment('1.0000 NVX', 'Rye');
    const proof = {
      ...payment,
      account: 'norvix.wrap',
      name: 'generateauth',
      data: { time: '2026-12-27T12:00:00.000', norvixAccount: 'alice' },
    };
    const request = await site.ask({ actions: [payment, proof], broadcast: false });
    await openLink(page, request.link);
    await expect(warning(page)).toContainText('proves your account to “norvix.wrap”');
    await authorizeButton(page).click();
    await touchSensor(page);
    await expect(page.getByText('The site can now make this transaction')).toBeVisible();
    expect(await responseTo(request)).toHaveProperty('sig');
    expect(await paymentsWith(sandbox, 'Rye')).toHaveLength(0);
  });

  test('a long memo does not hide the next action, and a refusal by the chain is shown and reported to the site', async ({
    page,
    site,
    errors,
    look,
  }) => {
    // The nodes refuse the payment, and do not know it when the wallet asks for it.
    errors.expect(/push_transaction|get_transaction/);
    const authorization = [{ actor: 'carolsavings', permission: 'owner' }];
    const largePayment = site.payment('1234567.8900 NVX');
    const request = await site.ask({
      actions: [
        site.payment('0.0001 NVX', `\u202e${'harmless '.repeat(1100)}`),
        { ...largePayment, authorization, data: { ...largePayment.data, from: 'carolsavings' } },
        {
          account: 'eosio',
          name: 'voteproducer',
          authorization,
          data: { voter: 'carolsavings', proxy: '', producers: ['alice', 'bruno'] },
        },
      ],
    });
    await logInBeforeStart(page, seeds.carol);
    await page.goto(`/?launch=${request.link}`);
    await expect(sheet(page)).toContainText('3 actions');
    await expect(page.getByText('1,234,567.89')).toBeInViewport();
    await expect(sheet(page)).toContainText('Authorized by: carolsavings@owner');
    await expect(sheet(page)).not.toContainText('\u202e');
    await waitUntilReady(page);
    await look('request of three actions');
    await page.getByTestId('ActionFields').scrollIntoViewIfNeeded();
    await page.setViewportSize({ width: 320, height: 800 });
    await look('request of three actions, end');
    await expect(sheet(page)).not.toContainText('harmless '.repeat(100));
    await sheet(page).getByText('Show all').click();
    await expect(sheet(page)).toContainText('harmless '.repeat(1099));

    await authorize(page);
    await touchSensor(page);
    const reason = 'memo has more than 256 bytes';
    expect((await responseTo(request)).rejected).toContain(reason);
    await expect(page.getByText(reason)).toBeVisible();
  });
});

test.describe('in the web build', () => {
  test.use({ target: 'web' });

  test('the URLs /auth and /settings/connections open their pages', async ({ page }) => {
    await logInBeforeStart(page, seeds.alice, passkey);
    await page.goto('/settings');
    await expect(page.getByRole('tab', { name: 'Settings' })).toBeVisible();
    const goTo = (path: string) =>
      page.evaluate((url) => {
        history.pushState(null, '', url);
        dispatchEvent(new PopStateEvent('popstate'));
      }, path);
    await goTo('/settings/connections');
    await expect(page.getByRole('heading', { name: 'Connections' })).toBeVisible();

    await page.goto('/auth');
    await expect(page.getByTestId('SplashScreen-Wrapper')).toHaveCount(0);
    await expect(page).toHaveURL('/auth');
    await expect(page.getByRole('tab')).toHaveCount(0);
  });

  test('the sample site learns who the user is through the log-in window', async ({
    page,
    servers,
    look,
  }) => {
    await page.goto(`${servers.sandbox.origin}/requester?web=${servers.origins.web}`);
    await page.getByRole('button', { name: 'Log in', exact: true }).click();
    await expect(page.locator('code')).toContainText('norvix:');
    await look('sample site');

    async function openWindow(): Promise<Page> {
      const opening = page.waitForEvent('popup');
      await page.getByRole('button', { name: 'Log in with the web wallet' }).click();
      const popUp = await opening;
      await popUp.getByRole('textbox').fill(seeds.alice.phrase);
      await popUp.keyboard.press('Enter');
      await expect(popUp.getByTestId('headerSubtitle')).toHaveText(`${servers.sandbox.origin}/`);
      return popUp;
    }
    await closeButton(await openWindow()).click();
    await expect(page.getByText('The wallet has refused.')).toBeVisible();
    // The wallet remembers the account, but not its key, so the window asks for the phrase again.
    await authorizeButton(await openWindow()).click();
    await expect(page.getByText('Hello, alice.')).toBeVisible();
  });
});
