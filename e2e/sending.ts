import type { Page } from '@playwright/test';
import type { SandboxControl } from '../sandbox/control';
import type { ExecutedAction } from '../sandbox/norvix/actions';
import { seeds } from '../sandbox/seeds';
import { logInBeforeStart } from './logInBeforeStart';
import { enterPin, shown, typeWhenIdle } from './steps';
import { expect } from './wallet';

/** Limits a fault to the broadcasts on a Norvix network, and to the requests that look them up. */
export const broadcasts = {
  path: ['/v1/chain/push_transaction', '/v1/history/get_transaction'],
};

/** The steps and elements of the send flow, for the tests of all families of chains. */
export function sending(page: Page) {
  const flow = {
    search: shown(page, 'AddRecipient-Input'),
    address: shown(page, 'AddRecipient-Address-Input'),
    amount: shown(page, 'EnteredAmount-Amount'),
    fee: shown(page, 'SelectAmount-Fee'),
    max: shown(page, 'EnteredAmount-MaxButton'),
    next: shown(page, 'SelectAmount-ContinueButton'),
    memo: shown(page, 'Confirmation-Input'),
    send: shown(page, 'Confirmation-SendButton'),
    result: shown(page, 'Result-Wrapper'),
    back: shown(page, 'Header-BackButton'),
    row: (account: string) => shown(page, `RecipientItem-${account}`),
    segment: (name: string) => page.getByRole('radio', { name, exact: true }),

    /** Starts the flow from the home, with the token of this name. */
    async open(token: string, action: 'Send' | 'Receive' = 'Send') {
      await shown(page, `ActionsButtons-${action}`).click();
      await expect(shown(page, 'ActionsButtons')).toHaveCount(0);
      await shown(page, `RowItem-Wrapper-${token}`).click();
    },
    async toAccount(account: string) {
      await flow.search.fill(account);
      await flow.row(account).click();
    },
    async toAddress(address: string) {
      await flow.address.fill(address);
      await page.getByRole('button', { name: 'Select Amount' }).click();
    },
    async type(amount: string) {
      await expect(flow.next).toBeVisible();
      await typeWhenIdle(page, amount);
    },
    /** Types the amount, goes on to the confirmation, and waits until its button no longer ignores presses. */
    async enter(amount: string) {
      await flow.type(amount);
      await flow.next.click();
      await flow.send.click({ trial: true });
    },
  };
  return flow;
}

/**
 * Starts the app and opens the home of a wallet that can sign. In the browser this takes a log-in, because
 * the web build never stores a phrase.
 */
export async function openHome(page: Page, target = 'android', seed = seeds.alice, url = '/') {
  const flow = sending(page);
  if (target !== 'web') await logInBeforeStart(page, seed);
  await page.goto(url);
  if (target === 'android') await enterPin(page);
  if (target === 'web') {
    await page.getByRole('button', { name: 'Get Started' }).click();
    await page.getByTestId('StartScreen-Import_Button').click();
    await page.getByTestId('WelcomeBack-TextInput').first().fill(seed.phrase);
    await page.getByTestId('WelcomeBack-SubmitButton').click();
  }
  await expect(page.getByTestId('WalletHeader-Balance')).toBeVisible();
  // The simulated owner confirms every dialog of the phone, such as Face ID on an iPhone.
  await page.evaluate(() => globalThis.previewPhone?.configure({ answer: 'yes' }));
  return flow;
}

/**
 * Returns a function that lists the data of all Norvix actions that the account has sent or received since
 * this call, oldest first.
 */
export async function watchTransfers(sandbox: SandboxControl, account = 'alice') {
  const history = () => sandbox.run<ExecutedAction[]>('norvix.history', 'norvix', account);
  const before = (await history()).length;
  return async () =>
    (await history())
      .reverse()
      .slice(before)
      .map(({ data }) => data);
}
