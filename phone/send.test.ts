import { setTimeout as wait } from 'node:timers/promises';
import { expect, test, vi } from 'vitest';
import { seeds } from '../sandbox/seeds';
import { type Phone, phones, startPhone } from './phone';

async function enterPaymentToNora(phone: Phone) {
  await phone.press('ActionsButtons-Send');
  await phone.press('NVX');
  await phone.type('AddRecipient-Input', 'nora');
  await phone.press('RecipientItem-nora');
  await phone.pressWithTwoThumbs('SelectAmount-KeyboardButton-1', 'SelectAmount-KeyboardButton-7');
  await phone.press('SelectAmount-ContinueButton');
}

test.each(phones)('%s: a payment is signed and reaches the recipient', async (os) => {
  const phone = await startPhone(os);
  await phone.logIn(seeds.alice.phrase);
  await enterPaymentToNora(phone);
  await phone.typeAndPress('Confirmation-Input', 'für dich', 'Confirmation-SendButton');
  if (os === 'android') await phone.enterPin();
  await phone.shows('Result-Wrapper', /Sent 17 NVX to nora!/);
  const [last] = await phone.sandbox.control.run<object[]>('norvix.history', 'norvix', 'nora');
  expect(last).toMatchObject({ data: { quantity: '17.0000 NVX', memo: 'für dich' } });
});

test('a memo stays when the user goes back to the amount', async () => {
  const phone = await startPhone('ios');
  await phone.logIn(seeds.alice.phrase);
  await enterPaymentToNora(phone);
  await phone.type('Confirmation-Input', '1234567');
  await phone.press('Header-BackButton');
  await phone.press('SelectAmount-ContinueButton');
  await phone.press('Confirmation-SendButton');
  await phone.shows('Result-Wrapper', /Sent 17 NVX to nora!/);
  const [last] = await phone.sandbox.control.run<object[]>('norvix.history', 'norvix', 'nora');
  expect(last).toMatchObject({ data: { memo: '1234567' } });
});

test('android: when the system recreates the screen, the payment that waits for the PIN is cancelled', async () => {
  const phone = await startPhone('android');
  await phone.logIn(seeds.alice.phrase);
  await enterPaymentToNora(phone);
  await phone.press('Confirmation-SendButton');
  await phone.shows('PinCode-Title', 'Enter Your PIN');
  await phone.recreateScreen();
  // The app asks for the PIN again, as at its start.
  await phone.enterPin();
  // If the first payment were still waiting, the app would refuse the second one.
  await enterPaymentToNora(phone);
  await phone.press('Confirmation-SendButton');
  await phone.enterPin();
  await phone.shows('Result-Wrapper', /Sent 17 NVX to nora!/);
});

test('android: a user who has put the phone away is told of an unknown outcome on returning', async () => {
  const phone = await startPhone('android');
  await phone.logIn(seeds.alice.phrase);
  await enterPaymentToNora(phone);
  const path = '/v1/chain/push_transaction';
  const { control } = phone.sandbox;
  await control.fault('norvix/node*', { path, busy: true, delay: 2000 });
  phone.expectError(/node|Busy|broadcast/);
  await phone.press('Confirmation-SendButton');
  await phone.enterPin();
  const requests = async () => (await control.requests()).filter((entry) => entry.path === path);
  await vi.waitFor(async () => expect(await requests()).toHaveLength(3), { timeout: 20_000 });
  await phone.press('Header-BackButton');
  const { change } = phone.fake<{ change(state: string): void }>('appState');
  change('background');
  // The three nodes are asked once more for the transaction, and then the app knows that they don't respond.
  const ended = async () => (await requests()).filter(({ end }) => end).length;
  await vi.waitFor(async () => expect(await ended()).toBe(6), { timeout: 20_000 });
  await wait(1000);
  phone.expectError(/A dialog has opened: Outcome unknown/);
  change('active');
  const { choose } = phone.fake<{ choose(button: string): void }>('dialogs');
  await vi.waitFor(() => choose('OK'));
});
