import { expect, test } from 'vitest';
import { evmAddresses } from '../sandbox/evm/addresses';
import { seeds } from '../sandbox/seeds';
import { logInOnNetwork } from './logInOnNetwork';
import { phones, startPhone } from './phone';

test.each(phones)('%s: after a restart the wallet sends a token on Ethereum', async (os) => {
  const phone = await startPhone(os);
  const unlock = () => os === 'android' && phone.enterPin();
  await logInOnNetwork(phone, 'Ethereum', seeds.alice.phrase);
  await phone.shows('WalletHeader-Balance', '$10,423.52');

  await phone.restart();
  await unlock();
  await phone.shows('WalletHeader-Balance', '$10,423.52');
  await phone.press('ActionsButtons-Send');
  await phone.press('RowItem-Wrapper-USD Coin');
  await phone.type('AddRecipient-Address-Input', evmAddresses.bruno);
  await phone.typeAndPress('AddRecipient-Address-Input', evmAddresses.nora, 'Select Amount');
  await phone.press('EnteredAmount-MaxButton');
  await phone.shows('SelectAmount-Fee', /ETH/);
  await phone.press('SelectAmount-ContinueButton');
  await phone.press('Confirmation-SendButton');
  await unlock();
  await phone.shows('Result-Wrapper', /1,200 USDC/);
  const { control } = phone.sandbox;
  expect(await control.run('evm.balance', 'ethereum', evmAddresses.nora, 'USDC')).toBe(
    '1200000000',
  );
});
