import { expect, test, vi } from 'vitest';
import { translate } from '@/translations/translate';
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

  await phone.closeResult();
  await phone.press('RowItem-Wrapper-Tavro C-Chain');
  await phone.shows('Transfers-SectionList', /\+499\.998960125 TAVRO/);
});

test('a user who has left a half-finished move learns that the coins are safe', async () => {
  const phone = await startPhone('ios');
  const { control } = phone.sandbox;
  phone.expectError(/HTTP 503/);
  await logInOnNetwork(phone, 'Tavro', tavroSeeds.tara.secret);
  await phone.press('Cross-Chain');
  await phone.press('RowItem-Wrapper-Tavro X-Chain');
  await phone.shows('Destination Chain');
  await phone.press('RowItem-Wrapper-Tavro P-Chain');
  await phone.press('SelectAmount-KeyboardButton-3');
  await phone.shows('SelectAmount-Fee', /TAVRO/);
  await phone.press('SelectAmount-ContinueButton');
  await phone.waitFor('Confirmation-SendButton');
  await control.fault('tavro/node', { status: 503, delay: 2000, path: '/ext/bc/P' });
  await phone.press('Confirmation-SendButton');
  const waiting = () => control.run('tavro.notYetImported', 'tavro');
  await vi.waitFor(async () => expect(await waiting()).not.toBe('0'), { timeout: 20_000 });
  await phone.press('Header-BackButton');
  const text = translate('send.moveUnfinished', { source: 'X-Chain' });
  await phone.waitFor(`3 TAVRO to P-Chain\n${text}`);
});
