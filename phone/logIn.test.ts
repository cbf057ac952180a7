import { test } from 'vitest';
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
