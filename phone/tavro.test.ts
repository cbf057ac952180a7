import { expect, test } from 'vitest';
import { tavroSeeds } from '../sandbox/tavro/seeds';
import { logInOnNetwork } from './logInOnNetwork';
import { phones, startPhone } from './phone';

test.each(phones)('%s: coins move between two Tavro chains', async (os) => {
  const phone = await startPhone(os);
  await logInOnNetwork(phone, 'Tavro', tavroSeeds.tara.secret);
  await phone.shows('RowItem-Wrapper-Tavro X-Chain', /500 TAVRO/);

  await phone.press('Cross-Chain');
  await phone.shows('Source Chain');
  await phone.press('RowItem-Wrapper-Tavro X-Chain');
  await phone.shows('Destination Chain');
  await phone.press('RowItem-Wrapper-Tavro C-Chain');
  await phone.press('EnteredAmount-MaxButton');
  await phone.shows('SelectAmount-Fee', /TAVRO/);
  await phone.press('SelectAmount-ContinueButton');
  await phone.press('Confirmation-SendButton');
  if (os === 'android') await phone.enterPin();
  await phone.shows('Result-Wrapper', /499\.998960125 TAVRO to C-Chain/);
  expect(await phone.sandbox.control.run('tavro.notYetImported', 'tavro')).toBe('0');

  await phone.press('Result-ReturnButton');
  await phone.press('RowItem-Wrapper-Tavro C-Chain');
  await phone.shows('Transfers-SectionList', /\+499\.998960125 TAVRO/);
});
