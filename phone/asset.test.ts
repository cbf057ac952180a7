import { expect, test } from 'vitest';
import { seeds } from '../sandbox/seeds';
import { phones, startPhone } from './phone';

test.each(phones)(
  '%s: the NVX page shows a price chart, and the whole stake can be unstaked',
  async (os) => {
    const phone = await startPhone(os);
    await phone.logIn(seeds.bruno.phrase);
    await phone.press('RowItem-Wrapper-NVX Network');
    await phone.shows('TransfersHeader-SecondaryBalance', '8,000 NVX');
    await phone.press('Price Chart');
    await phone.shows('PriceChart-Value', '0.02');

    await phone.press('ActionsButtons-Stake');
    await phone.shows('SelectStakingAmount_SelectedValue', '1,750 NVX');
    for (const _digit of '1750') await phone.press('SelectAmount-KeyboardButton-backspace');
    await phone.shows('SelectStakingAmount_SelectedValue', '0 NVX');
    await phone.press('SelectStakingAmount_ContinueButton-StakeButton');
    if (os === 'android') await phone.enterPin();
    await phone.shows('StakingComplete_Title', 'Unstaking complete!');
    // 250 NVX were already being unstaked.
    expect(await phone.sandbox.control.run('norvix.staking', 'norvix', 'bruno')).toMatchObject({
      staked: null,
      unstaking: '2000.0000 NVX',
    });
  },
);
