import { expect, test } from 'vitest';
import { seeds } from '../sandbox/seeds';
import { phones, startPhone } from './phone';

test.each(phones)('%s: the login survives a restart, and iPhone menus have icons', async (os) => {
  const phone = await startPhone(os);
  // Android cannot read back an item that contains this image.
  const profile = { acc: 'bruno', ava: 'A'.repeat(2_200_000) };
  const { control } = phone.sandbox;
  await control.run('norvix.execute', 'norvix', 'eosio.norvix', 'setuserava', profile, 'bruno');
  // An iPhone shows the system's menus. Their icons are images from the app or Apple's symbols.
  const menu = async () => JSON.stringify((await phone.props('SystemMenu')).rows);
  if (os === 'ios') expect(await menu()).toMatch(/"title":"Ethereum","imageUri":"[^"]*eth\.png/);
  await phone.logIn(seeds.bruno.phrase);
  await phone.shows('WalletHeader-Balance', '$1,145.00');
  if (os === 'ios') expect(await menu()).toMatch(/"systemName":"(safari|checkmark)"/);

  await phone.restart();
  if (os === 'android') await phone.enterPin();
  await phone.shows('WalletHeader-Balance', '$1,145.00');
});

test('ios: a double tap on the log-in button leaves the accounts in the list', async () => {
  const phone = await startPhone('ios');
  await phone.logIn(seeds.bruno.phrase);
  await phone.press('Settings');
  await phone.press('Sign Out');
  await phone.press('StartScreen-Import_Button');
  await phone.waitFor('@bruno');
  await phone.press('StartScreen-Import_Button');
  await phone.press('@bruno');
  await phone.shows('WalletHeader-Balance', '$1,145.00');
});
