import { expect, test } from 'vitest';
import { NorvixSite } from '../sandbox/requester/norvixSite';
import { seeds } from '../sandbox/seeds';
import { phones, startPhone } from './phone';

const longWait = { timeout: 30_000 };

test.each(phones)('%s: a site gets responses to its login and payment requests', async (os) => {
  const phone = await startPhone(os);
  const { origin, settings } = phone.sandbox;
  const site = new NorvixSite(origin, settings.norvix.norvix.chainId);
  const links = phone.fake<{ opened: string[]; receive(url: string): void }>('links');
  await phone.logIn(seeds.bruno.phrase);
  await phone.shows('WalletHeader-Balance', /\$/);

  async function authorize(description: string) {
    await phone.shows('headerDescription', description);
    await phone.press('AuthorizeButton_button');
    if (os === 'android') await phone.enterPin();
  }

  const logIn = await site.askToLogIn();
  links.receive(logIn.link);
  await authorize('carolbakery wants to verify your public account');
  await expect.poll(logIn.responses, longWait).toHaveLength(1);
  await site.acceptLogIn((await logIn.responses())[0] ?? {});

  const payment = await site.askOverSession({
    action: site.payment('1.0000 NVX', 'Süß'),
    info: { return_path: 'bakery://paid' },
  });
  await authorize('Confirm Transaction');
  // `sa` is the account that has signed.
  await expect.poll(payment.responses, longWait).toMatchObject([{ sa: 'bruno' }]);
  await expect.poll(() => [...links.opened]).toEqual(['bakery://paid']);
});

test('android: a link opens its request each time that it opens the app, after the back button has closed it', async () => {
  const phone = await startPhone('android');
  const { origin, settings } = phone.sandbox;
  const site = new NorvixSite(origin, settings.norvix.norvix.chainId);
  const links = phone.fake<{ launchLink: string }>('links');
  await phone.logIn(seeds.bruno.phrase);
  await phone.shows('WalletHeader-Balance', /\$/);

  links.launchLink = (await site.ask({ action: site.payment('1.0000 NVX', 'Rye') })).link;
  for (const _time of ['first', 'second']) {
    await phone.recreateScreen();
    await phone.enterPin();
    await phone.shows('headerDescription', 'Confirm Transaction');
    await phone.press('HeadControls_closeButton');
  }
});

test('ios: the link that has started the app opens its request only once', async () => {
  const phone = await startPhone('ios');
  const { origin, settings } = phone.sandbox;
  const site = new NorvixSite(origin, settings.norvix.norvix.chainId);
  const ask = (memo: string) => site.ask({ action: site.payment('1.0000 NVX', memo) });
  const [first, next] = await Promise.all([ask('Rye'), ask('Bun')]);
  await phone.logIn(seeds.bruno.phrase);
  await phone.shows('WalletHeader-Balance', /\$/);

  await phone.restart();
  const links = phone.fake<{ launchLink: string; receive(url: string): void }>('links');
  links.launchLink = first.link;
  await phone.waitFor('Memo: Rye');
  await phone.press('HeadControls_closeButton');
  // The iPhone has removed the screen in the background, and the next link creates it again.
  await phone.recreateScreen();
  links.receive(next.link);
  await phone.waitFor('Memo: Bun');
});
