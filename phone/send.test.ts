import { expect, test } from 'vitest';
import { seeds } from '../sandbox/seeds';
import { phones, startPhone } from './phone';

test.each(phones)('%s: a payment is signed with the stored key and arrives', async (os) => {
  const phone = await startPhone(os);
  await phone.logIn(seeds.alice.phrase);
  await phone.press('ActionsButtons-Send');
  await phone.press('NVX');
  await phone.type('AddRecipient-Input', 'nora');
  await phone.press('RecipientItem-nora');
  await phone.press('SelectAmount-KeyboardButton-7');
  await phone.press('SelectAmount-ContinueButton');
  await phone.type('Confirmation-Input', 'für dich');
  await phone.press('Confirmation-SendButton');
  if (os === 'android') await phone.enterPin();
  await phone.shows('Result-Wrapper', /Sent 7 NVX to nora!/);
  const [last] = await phone.sandbox.control.world<object[]>('norvix.history', 'norvix', 'nora');
  expect(last).toMatchObject({ data: { quantity: '7.0000 NVX', memo: 'für dich' } });
});
