import { expect, test } from 'vitest';
import { tavroSeeds } from '../sandbox/tavro/seeds';
import { logInOnNetwork } from './logInOnNetwork';
import { phones, startPhone } from './phone';

test.each(phones)('%s: TAVRO is delegated to a validator', async (os) => {
  const phone = await startPhone(os);
  await logInOnNetwork(phone, 'Tavro', tavroSeeds.tara.secret);
  await phone.press('RowItem-Wrapper-Tavro P-Chain');
  await phone.shows('Transfers-SectionList', /250 TAVRO/);
  await phone.press('ActionsButtons-Stake');

  await phone.press('Cedar Labs');
  await phone.press('SelectStakingAmount_AvailableBalance');
  await phone.press('BalanceSource-Button');
  await phone.press('SelectStakingAmount_MaxButton');
  await phone.press('SelectTavroStakingAmount-Button');
  await phone.press('Staking-DatePicker-Max_Button');
  await phone.shows('Staking-Estimates', /90 days/);
  await phone.press('SelectTavroStakingEndDate-Button');
  await phone.press('AddTavroRewardRecipient-Button');
  await phone.press('TavroStakingConfirm-Button');
  if (os === 'android') await phone.enterPin();
  await phone.shows('Result-Wrapper', /Delegator Added/);
  // Another delegation was already running.
  expect(await phone.sandbox.control.run('tavro.delegations', 'tavro')).toHaveLength(2);
});
