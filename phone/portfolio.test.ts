import { runInNewContext } from 'node:vm';
import { expect, test } from 'vitest';
import { evmAddresses } from '../sandbox/evm/addresses';
import { seeds } from '../sandbox/seeds';
import { startPhone } from './phone';

const VIEW = 'Portfolio-WebView';

/** Returns the messages that a page with this URL receives from the app's scripts. */
function messagesFor(url: string, scripts: string[]): string {
  const messages: string[] = [];
  const window = { dispatchEvent: ({ data }: MessageEvent) => messages.push(data) };
  const page = { window, location: new URL(url), MessageEvent };
  for (const script of scripts) runInNewContext(script, page);
  return messages.join();
}

test('ios: the portfolio exchanges messages only with its own page, and loads only trusted hosts', async () => {
  const phone = await startPhone('ios');
  const { decisions, scripts } = phone.fake<{ decisions: boolean[]; scripts: string[] }>('webView');
  const pageUrl = `${phone.sandbox.settings.portfolio.site}/`;
  await phone.logIn(seeds.bruno.phrase);
  await phone.press('Portfolio Overview');

  const window = {} as { __WEBVIEW_TOKEN__?: string };
  const script = (await phone.props(VIEW)).injectedJavaScriptBeforeContentLoaded;
  expect(runInNewContext(String(script), { window })).toBe(true);
  const post = (url: string, type: string, payload?: object) => {
    const data = JSON.stringify({ type, token: window.__WEBVIEW_TOKEN__, payload });
    return phone.fire(VIEW, 'topMessage', { url, data });
  };

  await phone.fire(VIEW, 'topLoadingStart', { url: pageUrl });
  await phone.fire(VIEW, 'topLoadingProgress', { progress: 0.5 });
  await phone.fire(VIEW, 'topLoadingFinish', { url: pageUrl });
  await post(pageUrl, 'READY');
  await expect
    .poll(() => messagesFor(pageUrl, scripts), { timeout: 30_000 })
    .toContain(evmAddresses.bruno);
  // The web view may also open other hosts (`portfolio.gatewayHosts`), which must not get the addresses.
  expect(messagesFor('https://localhost/login', scripts)).toBe('');

  const snapshotOf = (address: string) => ({
    accounts: [{ id: '1', subAccounts: { ethereum: [{ address }] } }],
  });
  await post(pageUrl, 'ACCOUNTS_SNAPSHOT', snapshotOf('0xaaaaaaaaaaaa'));
  // Pages of the other hosts know the token too, but the app must not accept their messages.
  await post('https://localhost/login', 'ACCOUNTS_SNAPSHOT', snapshotOf('0xbbbbbbbbbbbb'));
  await post('', 'ACCOUNTS_SNAPSHOT', snapshotOf('0xcccccccccccc'));
  await phone.press('All Accounts');
  await phone.press('0xaaa...aaa');
  await phone.press('close-button');
  await phone.shows('0 Accounts');

  const mayLoadByUrl = {
    'https://localhost/login?next=1': true,
    'https://127.0.0.1/': true,
    'http://127.0.0.1/': false,
    'https://localhost.evil.example/': false,
    'https://localhost@evil.example/': false,
    'https://evil.example/#https://localhost/': false,
    'https://evil.example/@localhost/': false,
    'https://evil.example\\@localhost/': false,
    'blob:https://localhost/1': false,
    'norvix://localhost/': false,
    'javascript:alert(1)': false,
    'tel:123': false,
    'about:blank': false,
    'no url': false,
  };
  for (const [lockIdentifier, [url, mayLoad]] of Object.entries(mayLoadByUrl).entries()) {
    await phone.fire(VIEW, 'topShouldStartLoadWithRequest', { url, lockIdentifier });
    expect(decisions[lockIdentifier], url).toBe(mayLoad);
  }
  expect([...phone.fake<{ opened: string[] }>('links').opened]).toEqual([]);

  await phone.fire(VIEW, 'topHttpError', { statusCode: 503 });
  await phone.shows('Portfolio-Failure', /Network error/);
  await phone.press('Refresh');
  await phone.fire(VIEW, 'topContentProcessDidTerminate', {});
  await phone.shows('Portfolio-Failure', /Network error/);
});
