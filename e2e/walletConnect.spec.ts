import type { Page, Request } from '@playwright/test';
import { formatEther, Transaction } from 'ethers';
import { evmAddresses } from '../sandbox/evm/addresses';
import { EvmSite, type SiteOptions } from '../sandbox/requester/evmSite';
import { seeds } from '../sandbox/seeds';
import { SCAM_ORIGIN } from '../sandbox/walletConnect/verify';
import { findFaintTexts } from './contrast';
import { chooseNetwork, disconnectAfterBroadcast, logInBeforeStartOn } from './evmWallet';
import {
  authorize,
  authorizeButton,
  closeButton,
  disconnectButton,
  scan,
  scrollToEnd,
  sheet,
  warning,
} from './signingSheet';
import { openLink, passPin, totalBalance } from './steps';
import { confirmPhoneDialogs } from './tavroWallet';
import { test as base, expect } from './wallet';

const test = base.extend<{ openSite(options?: SiteOptions): Promise<EvmSite> }>({
  async openSite({ servers }, use) {
    const sites: EvmSite[] = [];
    await use(async (options) => {
      const site = await EvmSite.open(servers.sandbox.origin, options);
      sites.push(site);
      return site;
    });
    await Promise.all(sites.map((site) => site.close()));
  },
});

const { alice, bruno, carol, nora } = evmAddresses;
const TOKEN = `0x${'c0'.repeat(20)}`;
const payment = { to: nora, value: `0x${(10n ** 17n).toString(16)}` };
const NOT_CARRIED_OUT = { code: -32003 };
const CLOSED_BY_USER = { code: 5000 };
const PROPOSAL_REJECTED = { code: 5002 };

const network = (page: Page) => page.getByTestId('DropdownView-Button').first();
const mismatchButton = (page: Page, name: string) =>
  page.getByRole('dialog', { name: /Mismatch/ }).getByRole('button', { name });

async function openWallet(page: Page, { chain = 'ethereum', hasPin = false } = {}): Promise<void> {
  await confirmPhoneDialogs(page);
  await logInBeforeStartOn(page, chain);
  await page.goto('/');
  if (hasPin) await passPin(page);
  await expect(totalBalance(page)).toBeVisible();
}

async function connect(page: Page, site: EvmSite, chainIds?: number[]): Promise<EvmSite> {
  const { link, approval } = await site.propose(chainIds);
  await openLink(page, link);
  await authorize(page);
  await approval;
  await expect.poll(() => site.events.join()).toContain('chainChanged');
  return site;
}

/** Waits until the sheet shows this text and has stopped moving. */
async function waitForSheet(page: Page, text: string | RegExp): Promise<void> {
  await expect(sheet(page)).toContainText(text);
  await authorizeButton(page).click({ trial: true });
}

async function openLinkedSites(page: Page): Promise<void> {
  await page.getByRole('tab', { name: 'Settings' }).click();
  await page.getByText('Linked Websites').click();
}

test('a site connects, gets signatures and a payment, switches the network, and is removed', async ({
  page,
  openSite,
  sandbox,
  errors,
  look,
}) => {
  await openWallet(page, { hasPin: true });
  const site = await openSite();
  const { uri, approval } = await site.propose();
  await page.getByRole('tab', { name: 'Scan QR Code' }).click();
  await scan(page, uri);
  await waitForSheet(page, "Carol's Bakery wants to connect to your wallet");
  await expect(warning(page)).toHaveCount(0);
  await look('wc proposal');
  await authorizeButton(page).click();
  expect((await approval).namespaces.eip155?.accounts).toEqual(
    [1, 10, 381931].map((id) => `eip155:${id}:${alice}`),
  );
  await expect(page.getByText('Connection successful!')).toBeVisible();
  await page.getByRole('tab', { name: 'Wallet' }).click();

  async function approve(shown: string | RegExp, screenshot: string, warnings = 0) {
    await waitForSheet(page, shown);
    await expect(warning(page)).toHaveCount(warnings);
    await look(screenshot);
    await authorize(page);
    await passPin(page);
  }

  const message = site.signMessage('Süßes Brot\nfor two');
  await approve('Süßes Brot', 'wc message');
  expect(await message).toBe(alice);

  const permit = site.signTypedData(site.permit(TOKEN, bruno, '2500000'));
  await approve(`spender: ${bruno}value: 2500000`, 'wc typed data', 1);
  expect(await permit).toBe(alice);

  const count = await sandbox.run(
    'evm.call',
    'ethereum',
    'eth_getTransactionCount',
    alice,
    'latest',
  );
  const nextNonce = Number(count);
  const fields = { gas: '0x7530', gasPrice: '0x4a817c800', nonce: count, data: '0xc0ffee' };
  const signing = site.signTransaction({ ...payment, ...fields });
  await approve(
    new RegExp(
      `Amount-0\\.1ETHMax Fee0\\.0006ETH.*0\\.00000002ETHGas Limit30000Nonce${nextNonce}Data0xc0ffee`,
    ),
    'wc transaction',
  );
  const { from, to, value, gasLimit, gasPrice, nonce, data, chainId } = await signing;
  expect([from, to, value, gasLimit, gasPrice, nonce, data, chainId]).toEqual([
    alice,
    nora,
    10n ** 17n,
    30_000n,
    20n * 10n ** 9n,
    nextNonce,
    '0xc0ffee',
    1n,
  ]);
  await expect(page.getByText('The site can now make this transaction')).toBeVisible();
  expect(await sandbox.run('evm.balance', 'ethereum', nora)).toBe('0');

  // Like real sites, this one asks for the payment as soon as it hears of the switch.
  const paid = site.switchChain(10).then(() => site.request('eth_sendTransaction', [payment], 10));
  await waitForSheet(page, 'New chain ID10New chain nameOptimism');
  await look('wc switch');
  await authorizeButton(page).click();
  await passPin(page);
  await approve('ChainOptimism', 'wc payment');
  await expect(page.getByText('Your transaction was sent')).toBeVisible();
  const hash = await paid;
  await expect
    .poll(() => sandbox.run('evm.call', 'optimism', 'eth_getTransactionReceipt', hash))
    .toMatchObject({ status: '0x1' });
  expect(await sandbox.run('evm.balance', 'optimism', nora)).toBe(String(10n ** 17n));
  expect(site.chainId).toBe(10);

  await chooseNetwork(page, 'Ethereum');
  await passPin(page);
  await expect.poll(() => site.chainId).toBe(1);

  // This URL is only a script, so the wallet is closed until `goto('/')`. It has no icon, which Chromium may ask for.
  errors.expect('/favicon.ico');
  await page.goto('/page.js');
  const whileClosed = site.signMessage('Are you there?');
  await page.goto('/');
  await passPin(page);
  await approve('Are you there?', 'wc after a restart');
  expect(await whileClosed).toBe(alice);

  await openLinkedSites(page);
  await expect(page.getByText('https://bakery.example')).toBeVisible();
  await look('wc linked sites');
  await page.getByTestId('SwipeableView-DeleteAction').press('Enter');
  await expect(page.getByText('https://bakery.example')).toHaveCount(0);
  await expect.poll(() => site.events.at(-1)).toBe('disconnected');
});

test('requests are shown one by one, and the site hears of a rejection and of a cancelled PIN', async ({
  page,
  openSite,
}) => {
  await openWallet(page, { hasPin: true });
  const site = await connect(page, await openSite());
  const first = site.signMessage('First');
  await waitForSheet(page, 'First');
  const second = site.sendTransaction(payment);
  // The warnings about these requests must not cover the request that is open.
  const dangerous = page.getByText('This type of signing is dangerous');
  for (const byte of ['11', '22', '33']) {
    const request = site.request('eth_sign', [alice, `0x${byte.repeat(32)}`]);
    await expect(request).rejects.toMatchObject(NOT_CARRIED_OUT);
  }
  await waitForSheet(page, 'First');
  await expect(dangerous).toHaveCount(0);
  await closeButton(page).click();
  await expect(first).rejects.toMatchObject(CLOSED_BY_USER);

  await waitForSheet(page, 'Confirm Transaction');
  await authorizeButton(page).click();
  await expect(page.getByTestId('PinCode-Title')).toBeVisible();
  await expect(dangerous).toHaveCount(1);
  await page.evaluate(() => previewPhone?.pressBack());
  await expect(second).rejects.toMatchObject(CLOSED_BY_USER);
  await expect(page.getByText('Transaction was rejected by the user.')).toBeVisible();
});

test('a request that expires while the PIN screen is open is not paid', async ({
  page,
  openSite,
  sandbox,
  errors,
}) => {
  errors.expect(/expired/);
  await openWallet(page, { hasPin: true });
  const site = await connect(page, await openSite());
  void site.sendTransaction(payment);
  await authorizeButton(page).click();
  await expect(page.getByTestId('PinCode-Title')).toBeVisible();
  await page.evaluate(() => {
    const { now } = Date;
    Date.now = () => now() + 60 * 60_000;
  });
  await passPin(page);
  await expect(page.getByText('This request has expired')).toBeVisible();
  expect(await sandbox.run('evm.balance', 'ethereum', nora)).toBe('0');
});

test('a site is told of a new account, and gets a response on a Norvix network too', async ({
  page,
  openSite,
}) => {
  await openWallet(page, { hasPin: true });
  const site = await connect(page, await openSite());
  await page.getByTestId('TabBarProfileButton-Wrapper').click();
  await page.getByTestId('AuthButtons-import').click();
  await page.getByRole('tab', { name: 'Private Key' }).click();
  await page.getByTestId('WelcomeBack-TextInput').last().fill(seeds.carol.privateKey);
  await page.getByTestId('WelcomeBack-SubmitButton').click();
  await passPin(page);
  await expect.poll(() => site.events).toContain(`accountsChanged ${carol}`);
  const message = site.signMessage('Who are you?');
  await authorizeButton(page).click();
  await passPin(page);
  expect([await message, site.address]).toEqual([carol, carol]);

  await chooseNetwork(page, 'NVX Network');
  await passPin(page);
  const onNorvix = site.sendTransaction(payment);
  await authorizeButton(page).click();
  await expect(page.getByText('while the wallet is set to NVX Network')).toBeVisible();
  await mismatchButton(page, 'Cancel').click();
  await expect(onNorvix).rejects.toMatchObject(CLOSED_BY_USER);
  // No question about the account may follow, because the next request would wait for its answer.
  void site.signMessage('The next request').catch(() => {});
  await waitForSheet(page, 'The next request');
  await closeButton(page).click();

  await page.reload();
  await passPin(page);
  void site.signMessage('After a restart').catch(() => {});
  await openLink(page, 'norvix://wc?requestId=1&sessionTopic=2');
  await waitForSheet(page, 'After a restart');
  await closeButton(page).click();

  await openLink(page, (await (await openSite()).propose()).link);
  await expect(page.getByText('only supported on the following networks')).toBeVisible();
});

test.describe('on an iPhone, which asks for no PIN', () => {
  test.use({ target: 'ios' });

  test('the sheet warns of unknown, mismatched and malicious sites, but not of a verified one', async ({
    page,
    openSite,
    sandbox,
    look,
  }) => {
    await openWallet(page);
    const odd = { name: `\u202e${'Bakery '.repeat(1500)}`, icons: [] };
    const cases: [string, SiteOptions, string][] = [
      ['slow verify service', {}, 'Unknown Domain'],
      ['unknown', { seenOrigin: null, metadata: odd }, 'Unknown Domain'],
      ['mismatch', { seenOrigin: 'https://bakerv.example' }, 'Domain Mismatch'],
      ['scam', { metadata: { name: 'Free Bread', url: SCAM_ORIGIN } }, 'Known Security Risk'],
    ];
    await sandbox.fault('verify', { hang: true, path: '/v3/public-key', times: 1 });
    for (const [name, options, title] of cases) {
      const { link, approval } = await (await openSite(options)).propose();
      await openLink(page, link);
      await waitForSheet(page, title);
      await expect(page.getByTestId('headerWarningImage')).toBeVisible();
      await expect(sheet(page)).not.toContainText('\u202e');
      expect(await findFaintTexts(page)).toEqual([]);
      await look(`wc ${name}`);
      await closeButton(page).click();
      await expect(approval).rejects.toMatchObject(PROPOSAL_REJECTED);
    }

    // The part before the @ is a user name that looks like a host.
    const url = `https://bakery.example${'\u2800'.repeat(60)}@thief.example`;
    const thief = await openSite({ metadata: { url }, seenOrigin: 'https://thief.example' });
    await openLink(page, (await thief.propose()).link);
    await waitForSheet(page, 'wants to connect');
    await expect(page.getByTestId('headerSubtitle')).toHaveText('https://thief.example');
    await closeButton(page).click();

    // This site is verified, but offers only a network that the wallet does not have.
    const { link, approval } = await (await openSite()).propose([137]);
    await openLink(page, link);
    await expect(page.getByTestId('headerImage')).toBeVisible();
    await authorizeButton(page).click();
    await expect(page.getByText("Ethereum chain is not supported by Carol's Bakery")).toBeVisible();
    await expect(approval).rejects.toMatchObject(PROPOSAL_REJECTED);
  });

  test('a double press pays once, even when the relay and the app go down before the site hears of it', async ({
    page,
    openSite,
    sandbox,
    errors,
  }) => {
    errors.expect(/WebSocket|socket|relay/i);
    await openWallet(page);
    const site = await connect(page, await openSite());
    const balance = () => sandbox.run('evm.balance', 'ethereum', nora);
    const laterProposal = await (await openSite()).propose();
    const paid = site.sendTransaction(payment);
    await waitForSheet(page, nora);
    await sandbox.fault('relay', { status: 503 });
    await authorizeButton(page).dblclick();
    await expect.poll(balance).toBe(String(10n ** 17n));
    await openLink(page, laterProposal.link);
    await expect(page.getByText('Something went wrong')).toBeVisible();

    await page.reload();
    await expect(totalBalance(page)).toContainText('$');
    await sandbox.fault('relay', null);
    expect(await paid).toMatch(/^0x[0-9a-f]{64}$/);
    await expect(page.getByTestId('CallInformation')).toHaveCount(0);
    expect(await balance()).toBe(String(10n ** 17n));
  });

  test('a connection that is authorised while the relay is down ends with a network error', async ({
    page,
    openSite,
    sandbox,
    errors,
  }) => {
    errors.expect(/WebSocket|socket|relay|publish/i);
    await openWallet(page);
    await openLink(page, (await (await openSite()).propose()).link);
    await waitForSheet(page, 'wants to connect');
    await sandbox.fault('relay', { status: 503 });
    await authorizeButton(page).click();
    await expect(page.getByText('Network error occurred')).toBeVisible({ timeout: 30_000 });
  });

  test('a request for another chain or account needs a second confirmation, and an unreadable one is refused', async ({
    page,
    openSite,
    sandbox,
    errors,
    look,
  }) => {
    errors.expect(/for chain 10, not 1|Pairing failed/);
    await page.setViewportSize({ width: 320, height: 640 });
    await openWallet(page);
    // A connected site in the phone's browser opens this link with each request.
    await openLink(page, 'norvix://wc?requestId=1&sessionTopic=2');
    await openLink(page, 'norvix://wc?uri=%E0%A4');
    await expect(page.getByText('Something went wrong')).toBeVisible();
    const otherNetwork = page.getByText('only supported on the NVX network');
    expect(await otherNetwork.count()).toBe(0);
    await openLink(page, 'norvix:AgAB');
    await expect(otherNetwork).toBeVisible();
    const metadata = { redirect: { native: 'bakery://back' } };
    const site = await connect(page, await openSite({ metadata }));

    async function expectRefusal(request: Promise<unknown>, button?: 'Cancel' | 'Switch Network') {
      await authorize(page);
      if (button) await mismatchButton(page, button).click();
      const reason = button === 'Cancel' ? CLOSED_BY_USER : NOT_CARRIED_OUT;
      await expect(request).rejects.toMatchObject(reason);
    }
    await expectRefusal(site.sendTransaction({ ...payment, from: bruno }), 'Cancel');
    await expectRefusal(site.request('eth_sendTransaction', [payment], 10), 'Cancel');
    await expectRefusal(site.switchChain(137));
    await expect(page.getByText('Unsupported chain id: 137')).toBeVisible();
    const permit = site.permit(TOKEN, bruno, String(2n ** 256n - 1n));
    const elsewhere = site.signTypedData({ ...permit, domain: { ...permit.domain, chainId: 10 } });
    await waitForSheet(page, 'chainId: 10');
    await look('wc typed data, narrow');
    await expectRefusal(elsewhere);
    const broken = site.request('eth_signTypedData_v4', [alice, '{"types":']);
    await waitForSheet(page, 'Invalid request');
    await look('wc broken');
    await expectRefusal(broken);

    const foreign = site.signTransaction({ ...payment, from: bruno, gasPrice: 10 ** 9 });
    await authorize(page);
    await mismatchButton(page, 'Continue').click();
    expect((await foreign).from).toBe(alice);

    await expectRefusal(site.request('eth_sendTransaction', [payment], 10), 'Switch Network');
    await expect(network(page)).toContainText('Optimism');
    await expect.poll(() => site.chainId).toBe(10);

    void site.sendTransaction(payment);
    await waitForSheet(page, nora);
    await site.disconnect();
    await expect(page.getByTestId('HeaderTitle')).toHaveText('Unknown Requestor');
    await authorize(page);
    await expect(page.getByText('the site has disconnected')).toBeVisible();
    for (const chain of ['ethereum', 'optimism']) {
      expect(await sandbox.run('evm.balance', chain, nora)).toBe('0');
    }
  });

  test("a site that connects for Tavro's C-Chain gets a signature and a payment, and can switch to Ethereum", async ({
    page,
    openSite,
    servers,
  }) => {
    await openWallet(page, { chain: 'tavro' });
    const site = await connect(page, await openSite(), [381931]);
    const message = site.signMessage('Hello');
    await authorizeButton(page).click();
    expect(await message).toBe(site.address);
    const paid = site.sendTransaction(payment);
    await waitForSheet(page, 'Amount-0.1TAVRO');
    await authorizeButton(page).click();
    const node = `${servers.sandbox.origin}/tavro/node/ext/bc/C/rpc`;
    const body = {
      id: 1,
      jsonrpc: '2.0',
      method: 'eth_getTransactionByHash',
      params: [await paid],
    };
    const { result } = await (await page.request.post(node, { data: body })).json();
    expect(result).toMatchObject({ ...payment, to: nora.toLowerCase(), chainId: '0x5d3eb' });

    const switched = site.switchChain(1);
    await authorizeButton(page).click();
    expect(await switched).toBeNull();
    await expect.poll(() => [site.chainId, site.address]).toEqual([1, alice]);
    const again = site.signMessage('Hello again');
    await authorizeButton(page).click();
    expect(await again).toBe(alice);
  });

  test('an unknown outcome is not reported as a failure, and a repeated request does not pay again', async ({
    page,
    openSite,
    sandbox,
    errors,
  }) => {
    errors.expect(/ERR_FAILED|UnconfirmedError/);
    await openWallet(page);
    const site = await connect(page, await openSite());
    const reconnect = await disconnectAfterBroadcast(page);
    const lost = site.sendTransaction(payment);
    await authorizeButton(page).click();
    await expect(lost).rejects.toMatchObject({ message: expect.stringContaining('may still') });
    await page.getByRole('button', { name: 'OK', exact: true }).click();

    reconnect();
    const again = site.sendTransaction(payment);
    await authorizeButton(page).click();
    expect(await again).toMatch(/^0x[0-9a-f]{64}$/);
    expect(await sandbox.run('evm.balance', 'ethereum', nora)).toBe(String(10n ** 17n));
  });

  test('after being closed during a broadcast, the app does not ask for the payment again', async ({
    page,
    openSite,
    sandbox,
  }) => {
    await openWallet(page);
    const site = await connect(page, await openSite());
    await page.route('**/evm/ethereum**', async (route) => {
      const isBroadcast = route.request().postData()?.includes('eth_sendRawTransaction');
      // The node receives the broadcast, but the app gets no response.
      await (isBroadcast ? route.fetch() : route.fallback());
    });
    const paid = site.sendTransaction(payment);
    await authorizeButton(page).click();
    await expect.poll(() => sandbox.run('evm.balance', 'ethereum', nora)).not.toBe('0');
    await page.reload();
    const told = paid.catch(({ message }) => message);
    const reopenedSheet = sheet(page).waitFor();
    reopenedSheet.catch(() => {});
    expect(await Promise.race([told, reopenedSheet])).toContain('may still go through');
  });

  test('after being closed in the background, the app asks before the site is paid its new price', async ({
    page,
    openSite,
  }) => {
    await openWallet(page);
    const site = await connect(page, await openSite());
    // The user returns to the site before the wallet can tell the outcome.
    await page.route('**/evm/ethereum**', async (route) => {
      if (route.request().postData()?.includes('eth_sendRawTransaction')) {
        await page.evaluate(() => {
          Object.defineProperty(document, 'visibilityState', { value: 'hidden' });
          document.dispatchEvent(new Event('visibilitychange'));
        });
      }
      await route.fallback();
    });
    const receipt = site.sendTransaction(payment);
    await authorizeButton(page).click();
    await receipt;
    // The phone has ended the app, and has loaded the site's page again, which knows of no payment.
    await page.reload();
    const newPrice = site.sendTransaction({ ...payment, value: '0x1' });
    await authorizeButton(page).click();
    await expect(page.getByText('You have just authorized a similar transaction')).toBeVisible();
    await page.getByRole('button', { name: 'Continue' }).click();
    expect(await newPrice).toMatch(/^0x/);
  });

  test('after being closed while it looks up a repeated payment, the app does not ask for it again', async ({
    page,
    openSite,
    errors,
  }) => {
    errors.expect(/ERR_FAILED|UnconfirmedError/);
    await openWallet(page);
    const site = await connect(page, await openSite());
    const reconnect = await disconnectAfterBroadcast(page);
    const lost = site.sendTransaction(payment);
    await authorizeButton(page).click();
    await expect(lost).rejects.toMatchObject({ message: expect.stringContaining('may still') });
    await page.getByRole('button', { name: 'OK', exact: true }).click();

    reconnect();
    const isLookUp = (request: Request) =>
      Boolean(request.postData()?.includes('eth_getTransactionByHash'));
    // The app gets no response to the look-up.
    await page.route('**/evm/ethereum**', (route) =>
      isLookUp(route.request()) ? undefined : route.fallback(),
    );
    const lookUp = page.waitForRequest(isLookUp);
    const told = site.sendTransaction(payment).catch(({ message }) => message);
    await authorizeButton(page).click();
    await lookUp;
    await page.reload();
    const reopenedSheet = sheet(page).waitFor();
    reopenedSheet.catch(() => {});
    expect(await Promise.race([told, reopenedSheet])).toContain('may still go through');
  });

  test('a site that asks again after each rejection can be disconnected on the sheet', async ({
    page,
    openSite,
    errors,
    look,
  }) => {
    // WalletKit logs requests that arrive after the site was removed.
    errors.expect(/./);
    await openWallet(page);
    // The user has connected to the site twice.
    await connect(page, await openSite());
    const site = await connect(page, await openSite());
    const ask = (): Promise<unknown> =>
      site.signMessage('Sign me').catch(() => (site.session ? ask() : undefined));
    for (let count = 0; count < 3; count += 1) void ask();
    await waitForSheet(page, 'Sign me');
    await closeButton(page).click();
    await waitForSheet(page, 'Sign me');
    await look('wc persistent site');
    await disconnectButton(page).click();
    await expect.poll(() => site.session).toBeUndefined();
    await openLinkedSites(page);
    await expect(page.getByRole('heading', { name: 'Linked Websites' })).toBeVisible();
    await expect(page.getByText('https://bakery.example')).toHaveCount(0);
    await expect(sheet(page)).toHaveCount(0);
  });

  test('a press authorises nothing that has not been on the screen', async ({
    page,
    openSite,
    look,
  }) => {
    // This name and this host name fill three lines each, and the wallet warns of the site.
    const metadata = { name: 'W'.repeat(40), url: `https://${'w'.repeat(45)}.thief.example` };
    await openWallet(page);
    const site = await connect(page, await openSite({ metadata, seenOrigin: null }));
    // A small phone.
    await page.setViewportSize({ width: 360, height: 640 });
    const data = `0x${'c0ffee'.repeat(200)}`;
    const paid = site.sendTransaction({ ...payment, data, gas: '0x35f90' });
    const amount = page.getByTestId('CallInformation').getByText('-0.1', { exact: true });
    await waitForSheet(page, /Amount-0\.1ETH/);
    await expect(amount).not.toBeInViewport();
    await look('wc small phone');
    await authorizeButton(page).click();
    // The scrolling has to end first: the amount must not only pass by.
    await page.waitForTimeout(1000);
    await expect(amount).toBeInViewport({ ratio: 1, timeout: 1 });
    await look('wc small phone, next part');
    await authorize(page);
    await paid;
  });

  test('a fee that appears while the user reads the end of the request is shown', async ({
    page,
    openSite,
    sandbox,
  }) => {
    await openWallet(page);
    const site = await connect(page, await openSite());
    await sandbox.fault('evm/ethereum', { delay: 2000 });
    void site.sendTransaction({ ...payment, data: `0x${'c0ffee'.repeat(600)}` });
    await sheet(page).getByText('Show all').click();
    await scrollToEnd(page);
    const fee = sheet(page).getByText(/^0\.00\d+$/);
    await expect(fee).toBeInViewport({ ratio: 1 });
  });

  test('the sheet says what a call allows and what it may cost', async ({
    page,
    openSite,
    look,
  }) => {
    await openWallet(page);
    const site = await connect(page, await openSite());
    // This call is approve(bruno, 2 ** 256 - 1).
    const data = `0x095ea7b3${bruno.slice(2).padStart(64, '0')}${'f'.repeat(64)}`;
    void site.sendTransaction({ to: TOKEN, data });
    await waitForSheet(page, `approvespender: ${bruno}amount or tokenId: ${2n ** 256n - 1n}`);
    await waitForSheet(page, /Max Fee0\.000\d+ETH/);
    await look('wc approval');
    await closeButton(page).click();

    // The site sets the gas price, and leaves the gas limit to the wallet.
    const gasPrice = 2 * 10 ** 10;
    const signing = site.signTransaction({ ...payment, gasPrice });
    await waitForSheet(page, 'Max Fee0.00042ETH');
    await page.route('**/evm/ethereum**', (route) => {
      const { id, method } = route.request().postDataJSON() ?? {};
      const headers = { 'access-control-allow-origin': '*' };
      if (method !== 'eth_estimateGas') return route.fallback();
      return route.fulfill({ headers, json: { id, jsonrpc: '2.0', result: '0xffffff' } });
    });
    // The higher estimate comes too late to change what the sheet has shown.
    await authorizeButton(page).click();
    expect((await signing).gasLimit).toBe(21_000n);
  });

  for (const [chain, unit] of [
    ['ethereum', 'ETH'],
    ['tavro', 'TAVRO'],
  ] as const) {
    test(`on ${chain} a payment never costs more than the sheet has shown, whatever the node reports later`, async ({
      page,
      openSite,
      errors,
      look,
    }) => {
      errors.expect(/503/);
      await openWallet(page, { chain });
      const site = await connect(page, await openSite(), chain === 'tavro' ? [381931] : undefined);
      let priceResponse: object | undefined = { status: 503 };
      let raw = '';
      await page.route(/\/evm\/ethereum|\/bc\/C\/rpc/, (route) => {
        const { method, params } = route.request().postDataJSON() ?? {};
        if (method === 'eth_sendRawTransaction') [raw] = params;
        const isPrice = /^eth_(gasPrice|maxPriorityFeePerGas)$/.test(method);
        if (!priceResponse || !isPrice) return route.fallback();
        const headers = { 'access-control-allow-origin': '*' };
        return route.fulfill({ headers, ...priceResponse });
      });

      const paid = site.sendTransaction(payment);
      await expect(sheet(page)).toContainText('Could not fetch fee');
      await expect(authorizeButton(page)).toBeDisabled();
      await look(`wc no fee on ${chain}`);
      priceResponse = undefined;
      const row = new RegExp(`Max Fee(0\\.\\d+)${unit}`);
      await waitForSheet(page, row);
      const [, shown] = row.exec((await sheet(page).textContent()) ?? '') ?? [];

      const tenThousandGwei = `0x${(10n ** 13n).toString(16)}`;
      priceResponse = { json: { id: 1, jsonrpc: '2.0', result: tenThousandGwei } };
      await authorizeButton(page).click();
      await paid;
      const { gasLimit, gasPrice, maxFeePerGas } = Transaction.from(raw);
      expect(formatEther(gasLimit * (maxFeePerGas ?? gasPrice ?? 0n))).toBe(shown);
    });
  }

  test('a request of the sample site is signed', async ({ page, context, servers }) => {
    await openWallet(page);
    const shop = await context.newPage();
    await shop.goto(`${servers.sandbox.origin}/requester`);
    await shop.getByRole('button', { name: 'Connect', exact: true }).click();
    await openLink(page, await shop.locator('code').innerText());
    await shop.screenshot({ path: 'dist/screens/ios/wc site.png', fullPage: true });
    await authorizeButton(page).click();
    await expect(shop.getByText(`${alice} has connected.`)).toBeVisible();
    await shop.getByRole('button', { name: 'Sign a permit' }).click();
    await expect(sheet(page)).toContainText('spender');
    await authorize(page);
    await expect(shop.getByText(`The signature is that of ${alice}.`)).toBeVisible();
  });
});
