import { expect, test } from 'vitest';
import { seeds } from '../sandbox/seeds';
import { phones, startPhone } from './phone';

test.each(phones)('%s: a log-in outlives a restart', async (os) => {
  const phone = await startPhone(os);
  await phone.logIn(seeds.bruno.phrase);
  await phone.shows('WalletHeader-Balance', '$1,145.00');

  await phone.restart();
  if (os === 'android') await phone.enterPin();
  await phone.shows('WalletHeader-Balance', '$1,145.00');
});

test("an iPhone's menus are the system's, with images of the app and symbols", async () => {
  const phone = await startPhone('ios');
  const rows = async () => (await phone.props('SystemMenu')).rows;
  expect(await rows()).toContainEqual({
    title: 'Ethereum',
    imageUri: expect.stringMatching(/eth\.png/),
  });
  await phone.fire('SystemMenu', 'topVisibility', { isOpened: true });
  await phone.logIn(seeds.bruno.phrase);
  await phone.shows('WalletHeader-Balance', '$1,145.00');
  expect(JSON.stringify(await rows())).toMatch(/"systemName":"(safari|checkmark)"/);
});
