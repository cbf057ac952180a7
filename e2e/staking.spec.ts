import type { Page } from '@playwright/test';
import type { SandboxControl } from '../sandbox/control';
import { seeds } from '../sandbox/seeds';
import { openAsset } from './assetPage';
import { dragFinger, dragMouse } from './pointer';
import { broadcasts } from './sending';
import { enterPin, shown, typeWhenIdle } from './steps';
import { expect, test } from './wallet';

const NVX = 'NVX Network';
const DAY_MS = 86_400_000;

function staking(page: Page) {
  const flow = {
    open: shown(page, 'ActionsButtons-Stake'),
    amount: shown(page, 'SelectStakingAmount_SelectedValue'),
    available: shown(page, 'SelectStakingAmount_AvailableBalance'),
    slider: shown(page, 'SelectStakingAmount_Slider'),
    max: shown(page, 'SelectStakingAmount_MaxButton'),
    next: shown(page, 'SelectStakingAmount_ContinueButton-StakeButton'),
    slots: shown(page, 'RowItem-Wrapper-SelectValidators-Item'),
    finish: shown(page, 'SelectValidators-StakeButton-StakeButton'),
    back: shown(page, 'Header-BackButton'),
    row: (title: string) => shown(page, new RegExp(`^RowItem-Wrapper-${title}`)),
    async setTotal(total: string) {
      // The Home key sets the amount to 0, which the typed digits replace.
      await flow.slider.press('Home');
      await typeWhenIdle(page, total);
      // Gesture handlers treat Space as a tap on the middle of the slider. It must not change the amount.
      await page.keyboard.press('Space');
    },
    /** Fills a slot with the first producer of the list that the user has not chosen yet. */
    async choose(slot: number) {
      await flow.slots.nth(slot).click();
      const sheet = page.getByTestId('SelectValidatorsModal');
      await sheet
        .getByTestId(/^RowItem-Wrapper/)
        .and(page.getByRole('button', { disabled: false }))
        .first()
        .click();
      await expect(sheet).toBeHidden();
    },
    /** Checks the title of the result, and leaves it. */
    async done(title: string) {
      await expect(shown(page, 'StakingComplete_Title')).toHaveText(title);
      await shown(page, 'StakingComplete_Button').click();
    },
  };
  return flow;
}

const onChain = async (sandbox: SandboxControl, account: string) => ({
  balance: await sandbox.run<string>('norvix.balance', 'norvix', account, 'NVX'),
  ...(await sandbox.run<{ staked: string; claimamount: number; producers: string[] }>(
    'norvix.staking',
    'norvix',
    account,
  )),
});

test('the user stakes and votes, claims after a day, unstakes, and gets the refund when it is due', async ({
  page,
  sandbox,
  look,
}) => {
  const flow = staking(page);
  const letTimePass = async (milliseconds: number) => {
    await sandbox.advance(milliseconds);
    await page.clock.fastForward(milliseconds);
  };
  await sandbox.run('norvix.transfer', 'norvix', 'alice', 'nora', '500.0000 NVX');
  await page.clock.install();
  await openAsset(page, NVX, 'android', seeds.nora);
  await expect(flow.row('Staking Rewards')).toContainText('0 NVX');
  await page.getByTestId('claim-button').click();
  await expect(page.getByText('No staking rewards to claim')).toBeVisible();

  await flow.open.click();
  await flow.setTotal('365');
  await look('staking amount');
  await flow.next.click();
  await expect(flow.slots).toHaveCount(4);
  for (const slot of [0, 1, 2]) await flow.choose(slot);
  await expect(flow.finish).toBeDisabled();
  await look('staking producers');
  await flow.choose(3);
  const voted = (await flow.slots.getByText(/^@/).allTextContents()).map((name) => name.slice(1));
  await flow.finish.click();
  await enterPin(page);
  await flow.done('Staking complete!');
  expect(await onChain(sandbox, 'nora')).toMatchObject({
    balance: '135.0000 NVX',
    staked: '365.0000 NVX',
    producers: voted.sort(),
  });
  await expect(flow.row('Available')).toHaveText('Available Balance135 NVX$2.70');
  await expect(flow.row('Staked')).toHaveText(/^Staked - [\d.]+% APR365 NVX\$7.30$/);

  // 8 % of 365 a year are 0.08 a day. The seconds that the test itself takes do not matter: the reward
  // grows by 0.0001 only every 108 seconds.
  await letTimePass(DAY_MS);
  await expect(flow.row('Staking Rewards')).toHaveText('Staking Rewards0.08 NVX$0.0016');
  await page.getByTestId('claim-button').click();
  await look('staking claim');
  await page.getByRole('button', { name: 'Yes' }).click();
  await enterPin(page);
  await expect(page.getByText('Successfully claimed!')).toBeVisible();
  await expect(flow.row('Staked')).toContainText('365.08 NVX');
  expect(await onChain(sandbox, 'nora')).toMatchObject({
    balance: '135.0000 NVX',
    staked: '365.0800 NVX',
  });

  await flow.open.click();
  await expect(flow.amount).toHaveText('365.08 NVX');
  await page.keyboard.press('Backspace');
  await expect(flow.amount).toHaveText('365.0 NVX');
  await flow.max.click();
  await typeWhenIdle(page, '366');
  await expect(page.getByText('You will add 0.92 NVX to your stake.')).toBeVisible();
  await flow.setTotal('300');
  await expect(
    page.getByText(/^You will unstake 65.08 NVX.\s+You can claim the coins after 24 hours.$/),
  ).toBeVisible();
  await look('staking less');
  // In the browser build no PIN follows, so only a press on the button unstakes.
  await page.keyboard.press('Enter');
  await expect(flow.next).toHaveText('Unstake');
  await flow.next.click();
  await enterPin(page);
  await expect(page.getByTestId('StakingComplete_Title')).toBeVisible();
  await look('staking complete');
  await flow.done('Unstaking complete!');

  await letTimePass(DAY_MS - 3_600_000);
  await expect(flow.row('Unstaking')).toContainText(/65.08 NVX \/ Claim in (1:00:00|5\d:\d\d)/);
  await expect(flow.row('Staking Rewards')).toContainText(/NVX \/ Claim in 5\d:\d\d/);
  await look('staking rows');
  await page.getByTestId('claim-button').click();
  await expect(page.getByText(/^Please wait 00:5\d:\d\d to claim again$/)).toBeVisible();

  await letTimePass(3_660_000);
  await expect(flow.row('Unstaking')).toHaveText('Unstaking65.08 NVX / Claim Now$1.30');
  await look('staking refund due');
  await flow.row('Unstaking').click();
  await enterPin(page);
  await expect(page.getByText('Successfully refunded!')).toBeVisible();
  await expect(flow.row('Unstaking')).toHaveCount(0);
  await expect(flow.row('Available')).toContainText('200.08 NVX');
  await expect(page.getByTestId('TransfersHeader-SecondaryBalance')).toHaveText('500.08 NVX');
  expect(await onChain(sandbox, 'nora')).toMatchObject({
    balance: '200.0800 NVX',
    staked: '300.0000 NVX',
    unstaking: null,
  });
});

test.describe('on an iPhone', () => {
  test.use({ target: 'ios' });

  test('the amount is set by touch, mouse, keyboard and MAX, and is staked once', async ({
    page,
    sandbox,
    errors,
    look,
  }) => {
    const flow = staking(page);
    await sandbox.run('norvix.transfer', 'norvix', 'alice', 'bruno', '0.1234 NVX');
    await openAsset(page, NVX, 'ios', seeds.bruno);
    await flow.open.click();
    await expect(flow.available).toHaveText('8,000.1234 NVX Available');
    await expect(flow.amount).toHaveText('1,750 NVX');

    await flow.slider.hover();
    const { x = 0, y = 0, width = 0 } = (await flow.slider.boundingBox()) ?? {};
    await dragMouse(page, [x + 90, y + 20], [x + width / 2, y + 20]);
    await expect(flow.amount).toHaveText('4,000 NVX');
    await dragFinger(page, [x + width / 2, y + 20], [x + width + 20, y + 20]);
    await expect(flow.amount).toHaveText('8,000 NVX');
    await flow.slider.press('ArrowLeft');
    await expect(flow.amount).toHaveText('7,920 NVX');
    await flow.setTotal('8000.12359');
    await expect(flow.amount).toHaveText('8,000.1235 NVX');
    await expect(flow.next).toBeDisabled();
    await page.keyboard.press('Enter');
    await flow.max.click();
    await expect(flow.amount).toHaveText('8,000.1234 NVX');
    await flow.next.click();

    await expect(flow.slots.getByText(/^@/)).toHaveText(['@deltanode', '@eastwindbp']);
    await flow.slots.last().click();
    await page.getByTestId('RadioButton-Wrapper').first().hover();
    await look('staking producer list');
    await page.keyboard.press('Escape');
    await flow.choose(2);
    await flow.choose(3);

    // The chain accepts the stake, but its response is lost.
    errors.expect(/push_transaction|get_transaction|Error updating stake/);
    await sandbox.fault('norvix/node*', { ...broadcasts, truncate: true });
    await flow.finish.dblclick();
    await page.getByRole('dialog', { name: 'Outcome unknown' }).getByRole('button').click();
    await sandbox.fault('norvix/node*', null);
    await flow.finish.click();
    await flow.done('Staking complete!');
    expect(await onChain(sandbox, 'bruno')).toMatchObject({
      balance: '0.0000 NVX',
      staked: '8000.1234 NVX',
      unstaking: null,
    });
  });

  test('a stake whose response was lost is not made again, even with other votes', async ({
    page,
    sandbox,
    errors,
    look,
  }) => {
    const flow = staking(page);
    const close = (name: string) => page.getByRole('dialog', { name }).getByRole('button').click();
    await openAsset(page, NVX, 'ios');
    await flow.open.click();
    await flow.setTotal('4800');
    await flow.next.click();
    errors.expect(/push_transaction|get_transaction|Error updating stake/);
    await sandbox.fault('norvix/node*', { ...broadcasts, truncate: true });
    await flow.finish.click();
    await close('Outcome unknown');
    await sandbox.fault('norvix/node*', null);
    await sandbox.advance(5000);

    // With another vote this is not the same transaction as before.
    await flow.choose(0);
    await flow.finish.click();
    await expect(page.getByText('has now gone through, so this one was not sent')).toBeVisible();
    await look('staking paid earlier');
    await close('Earlier transaction completed');
    await flow.finish.click();
    await flow.done('Voting complete!');
    expect(await onChain(sandbox, 'alice')).toMatchObject({ staked: '4800.0000 NVX' });
  });

  test('the user can continue only after the current stake has been read, and by default keeps it', async ({
    page,
    sandbox,
    errors,
    look,
  }) => {
    const flow = staking(page);
    await openAsset(page, NVX, 'ios');
    await expect(flow.row('Staked')).toContainText('4,750 NVX');
    // Another device stakes more and votes for others, and this one cannot read that.
    errors.expect(/503|Error fetching|getNvx/);
    await sandbox.fault('norvix/node*', { status: 503 });
    const more = { from: 'alice', receiver: 'alice', stake_nvx_quantity: '1000.0000 NVX' };
    await sandbox.run('norvix.execute', 'norvix', 'eosio', 'stakenvx', more, 'alice');
    const producers = ['amberchain', 'bluepeak', 'brightnode', 'cedarlabs'];
    const vote = { voter: 'alice', proxy: '', producers };
    await sandbox.run('norvix.execute', 'norvix', 'eosio', 'voteproducer', vote, 'alice');
    await flow.open.click();
    await expect(page.getByTestId('SelectStakingAmount_Wrapper')).toContainText('Network error');
    await expect(flow.next).toBeDisabled();
    await look('staking without node');
    await flow.back.click();
    await expect(page.getByTestId('Transfers-Stats')).toHaveText('StatsSomething went wrong');

    // The proposed amount is the new stake, so continuing without a change only votes.
    await sandbox.fault('norvix/node*', { delay: 500 });
    await flow.open.click();
    await flow.next.click();
    await expect(flow.slots.getByText(/^@/)).toHaveText(producers.map((name) => `@${name}`));
    // With large text the title alone can fill the page. It must leave room for the producers.
    await page.setViewportSize({ width: 420, height: 300 });
    await flow.slots.last().scrollIntoViewIfNeeded();
    await expect(flow.slots.last()).toBeInViewport({ ratio: 1 });
    await flow.finish.click();
    await flow.done('Voting complete!');
    await expect(flow.row('Staked')).toContainText('5,750 NVX');
  });

  test('the amount must be chosen again after another device has changed the stake', async ({
    page,
    sandbox,
    errors,
    look,
  }) => {
    const flow = staking(page);
    await openAsset(page, NVX, 'ios');
    await flow.open.click();
    await flow.setTotal('3250');
    const less = { from: 'alice', receiver: 'alice', unstake_nvx_quantity: '1000.0000 NVX' };
    await sandbox.run('norvix.execute', 'norvix', 'eosio', 'unstakenvx', less, 'alice');
    errors.expect(/Error updating stake|409/);
    await flow.next.click();
    await expect(page.getByText(/Your stake has changed to 3,750 NVX/)).toBeVisible();
    await expect(
      page.getByText('The wait starts again for the 1,250 NVX unstaked earlier.'),
    ).toBeVisible();
    await look('staking changed elsewhere');
    // The browser repeats the request, and the node refuses the second one as a duplicate.
    await sandbox.fault('norvix/node*', { ...broadcasts, twice: true });
    // The result must not wait for the prices.
    await sandbox.fault('explorer-api/norvix/tokens', { hang: true });
    await flow.next.click();
    await flow.done('Unstaking complete!');
    expect(await onChain(sandbox, 'alice')).toMatchObject({ staked: '3250.0000 NVX' });

    await flow.open.click();
    await flow.setTotal('4000');
    await flow.next.click();
    await expect(flow.slots.first()).toBeVisible();
    await sandbox.run('norvix.execute', 'norvix', 'eosio', 'unstakenvx', less, 'alice');
    for (const slot of [0, 1, 2, 3]) await flow.choose(slot);
    // The wallet may have noticed the change before the press.
    if (await flow.finish.isEnabled()) await flow.finish.click();
    await expect(page.getByText(/Your stake has changed to 2,250 NVX/)).toBeVisible();
    await expect(flow.finish).toBeDisabled();
    await flow.back.click();
    await expect(flow.amount).toHaveText('4,000 NVX');
  });

  test('the user is told of a refusal by the chain, and of a missing list of producers', async ({
    page,
    sandbox,
    errors,
    look,
  }) => {
    const flow = staking(page);
    await openAsset(page, NVX, 'ios', seeds.bruno);
    await expect(flow.row('Unstaking')).toContainText('250 NVX');
    errors.expect(/50\d|Error (fetching|updating stake)/);
    const refuse = (message: string) =>
      sandbox.fault('norvix/node*', {
        ...broadcasts,
        status: 500,
        contentType: 'application/json',
        body: JSON.stringify({ code: 500, error: { code: 3050003, details: [{ message }] } }),
      });
    await refuse('refund is not available yet');
    await flow.row('Unstaking').click();
    await expect(page.getByText('refund is not available yet')).toBeVisible();
    await expect(page.getByText('Successfully refunded!')).toHaveCount(0);

    await refuse('insufficient staked nvx');
    await flow.open.click();
    await typeWhenIdle(page, '5');
    await expect(
      page.getByText('The wait starts again for the 250 NVX unstaked earlier.'),
    ).toBeVisible();
    await look('staking less again');
    await flow.next.click();
    await expect(page.getByText('wallet, says: insufficient staked nvx')).toBeVisible();
    // The error takes some of the height, but covers no key.
    await expect(shown(page, 'SelectAmount-KeyboardButton-backspace')).toBeInViewport({
      ratio: 0.99,
    });
    await expect(flow.amount).toHaveText('5 NVX');

    await sandbox.fault('explorer-api*', { status: 503 });
    await flow.max.click();
    await flow.next.click();
    await expect(page.getByTestId('SelectValidators-Container')).toContainText('Network error');
    await expect(flow.finish).toBeDisabled();
  });
});

test.describe('in a narrow browser', () => {
  test.use({ target: 'web', viewport: { width: 320, height: 640 } });

  test('a stake can be made by keyboard, and Back does not return to its steps', async ({
    page,
    sandbox,
    look,
  }) => {
    const flow = staking(page);
    await openAsset(page, NVX, 'web');
    await expect(flow.row('Staked')).toContainText('4,750 NVX');
    await look('staking rows narrow');
    await flow.open.click();
    await flow.setTotal('4750.0001');
    await expect(flow.next).toBeEnabled();
    await look('staking amount narrow');
    await flow.next.click({ trial: true });
    await page.keyboard.press('Enter');
    await expect(flow.finish).toBeEnabled();
    await look('staking producers narrow');
    await flow.finish.click({ trial: true });
    // Without another key between them, two quick presses of Enter count as a double press.
    await page.keyboard.press('Shift');
    await page.keyboard.press('Enter');
    await expect(page.getByTestId('StakingComplete_Title')).toHaveText('Staking complete!');
    await page.goBack();
    await expect(page).toHaveURL(/assets\/info$/);
    await expect(flow.row('Staked')).toContainText('4,750.0001 NVX');
    expect(await onChain(sandbox, 'alice')).toMatchObject({ staked: '4750.0001 NVX' });
  });
});
