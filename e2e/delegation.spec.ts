/*
 * Delegates coins through the wallet's staking screens and compares what the page says with what
 * the sandbox chain has executed. `wizard` holds the locators and steps, which lead from the
 * validator list over amount, end date and reward address to the confirmation. The tests change
 * the node's answers through `sandbox` and count the outcome with `newDelegations`, so a repeated
 * press that spends twice is noticed. Where a wait has to time out, the page's clock is installed
 * before the wallet opens and then moved by `fastForwardUntil`.
 */
import { formatAddress } from '@libs/tavro-client/kit/addresses';
import { MainnetConfig, setNetworkAsync } from '@libs/tavro-client/kit/network';
import { SingletonWallet } from '@libs/tavro-client/kit/singletonWallet';
import { setTavroSettings } from '@libs/tavro-client/networkParameters';
import type { Locator, Page } from '@playwright/test';
import type { SandboxControl } from '../sandbox/control';
import { tavroSeeds } from '../sandbox/tavro/seeds';
import { DETAIL_DATE, time } from '../src/lib/time';
import { chooseAsset } from './assetPage';
import { dragFinger, dragMouse, lookAround } from './pointer';
import { enterPin, pressHeaderBack, shown, typeWhenIdle } from './steps';
import { confirmPhoneDialogs, logInOnTavro } from './tavroWallet';
import { expect, test } from './wallet';

const { tara, theo } = tavroSeeds;
const DAY_MS = 86_400_000;
/** This is longer than the wallet waits for the chain after a press. */
const LONGER_THAN_TIMEOUT_MS = 35_000;

// The client library also runs in the test process, apart from the page. It needs the sandbox's
// settings here so that `SingletonWallet` reads the same chain as the wallet under test.
test.beforeEach(async ({ servers }) => {
  setTavroSettings(servers.sandbox.settings.tavro);
  await setNetworkAsync(MainnetConfig);
});

function wizard(page: Page) {
  // The locators are looked up anew at each use, so they can be made before the wallet is open.
  // The object has a name because its own methods refer to it.
  const flow = {
    shown: (testID: string | RegExp) => shown(page, testID),
    validators: shown(page, 'ValidatorBlock'),
    amount: shown(page, 'SelectStakingAmount_SelectedValue'),
    available: shown(page, 'SelectStakingAmount_AvailableBalance'),
    max: shown(page, 'SelectStakingAmount_MaxButton'),
    estimates: shown(page, 'Staking-Estimates'),
    afterAmount: shown(page, 'SelectTavroStakingAmount-Button'),
    afterDate: shown(page, 'SelectTavroStakingEndDate-Button'),
    address: shown(page, 'AddTavroRewardRecipient-Input'),
    afterAddress: shown(page, 'AddTavroRewardRecipient-Button'),
    confirm: shown(page, 'TavroStakingConfirm-Button'),
    notice: page.getByText('Outcome unknown'),
    result: shown(page, 'Result-Wrapper'),
    async open(secret: string) {
      await logInOnTavro(page, secret);
      await chooseAsset(page, 'Tavro P-Chain');
      await shown(page, 'ActionsButtons-Stake').click();
    },
    choose: (name: string) => flow.validators.filter({ hasText: name }).click(),
    // The slider goes back to its start first, so that the typed digits replace an earlier amount
    // instead of following it.
    async type(amount: string) {
      await shown(page, 'SelectStakingAmount_Slider').press('Home');
      await typeWhenIdle(page, amount);
    },
    /** Goes from the amount to the confirmation, with the proposed date and address. */
    async toConfirmation() {
      // The order is that of the screens. A click waits until its button is there and enabled, so
      // no other wait is needed between them.
      for (const button of [flow.afterAmount, flow.afterDate, flow.afterAddress])
        await button.click();
    },
    // `isVisible` answers at once without waiting, and `first` is needed because the validator
    // list matches several elements. The screen must lie behind the current one, or the loop goes
    // on until the test times out.
    async backTo(screen: Locator) {
      while (!(await screen.first().isVisible())) await pressHeaderBack(page);
    },
  };
  return flow;
}

/**
 * Amounts are whole billionths of a TAVRO, written as text: '50123456789' is 50.123456789 TAVRO.
 * The start and end are in seconds, so they are multiplied by 1000 wherever a date in milliseconds
 * is needed.
 */
interface Delegation {
  validator: string;
  amount: string;
  start: number;
  end: number;
  rewardAddress: string;
}

/** Returns the delegations without the one that exists when the sandbox starts. */
const newDelegations = async (sandbox: SandboxControl) =>
  (await sandbox.run<Delegation[]>('tavro.delegations', 'tavro')).slice(1);

/** Moves the clock until the wait for the chain times out and `sign` shows. */
const fastForwardUntil = (page: Page, sign: Locator) =>
  expect(async () => {
    // Each retry jumps another 35 seconds, which also covers a wait that begins only after the
    // first jump. The timeout of the expectation below runs in real time, as only the page's clock
    // is moved.
    await page.clock.fastForward(LONGER_THAN_TIMEOUT_MS);
    await expect(sign).toBeVisible({ timeout: 1000 });
  }).toPass();

test('MAX delegates the whole balance once, and it is returned with its reward', async ({
  page,
  sandbox,
  errors,
  look,
}) => {
  errors.expect(/delegate|503/);
  const flow = wizard(page);
  const wallet = new SingletonWallet(theo.secret);
  const balanceOnP = async () => (await wallet.updateUtxosP()).balance.unlocked.value;
  // These 0.123456789 TAVRO bring the balance to 50.123456789. With all nine decimals in use, an
  // amount that is rounded on its way to the chain would show.
  await sandbox.run('tavro.fund', 'tavro', [wallet.getAddressP()], '123456789');
  await page.clock.install();
  await flow.open(theo.secret);

  // The list leaves out validators that are full, often offline or about to end.
  await expect(flow.validators.first()).toContainText('Aurora Staking');
  await look('delegation validators');
  const search = page.getByPlaceholder('Search Node ID or Name');
  // Searching for the names rules out that these validators are merely further down the list.
  for (const name of ['Granite', 'Fogbank', 'Ember']) {
    await search.fill(name);
    await expect(page.getByText('Not found')).toBeVisible();
  }
  await search.fill('cedar');
  await expect(flow.validators).toHaveCount(1);
  await flow.choose('Cedar Labs');

  await expect(flow.afterAmount).toBeDisabled();
  await flow.type('50.12345679'); // one unit more than the balance
  await expect(flow.afterAmount).toBeDisabled();
  // This is one billionth below the minimum of 25. Unlike an amount above the balance, it leaves
  // the button enabled, and the message comes only after the press.
  await flow.type('24.999999999');
  await flow.afterAmount.click();
  await expect(page.getByText('Delegation amount must be at least 25 TAVRO.')).toBeVisible();
  await flow.max.click();
  await expect(flow.amount).toHaveText('50.123456789 TAVRO');
  // The reward is 50.123456789 × 320 / 400 × 10.115 % × 21 / 365, and the fee a tenth of it.
  await expect(flow.estimates).toHaveText(
    /21 daysEstimated Reward: 0\.2333 TAVRO ~ .*Fee: 0\.0233 TAVRO/,
  );
  await look('delegation amount');
  await flow.toConfirmation();
  await expect(flow.shown('EnteredAmount-Amount')).toHaveText('50.123456789 TAVRO');
  await expect(flow.shown('SpendingAmountInfo-amount')).toHaveText('50.123456789 TAVRO');
  // The fee is taken from the reward, so a total with it would be more than leaves the wallet.
  await expect(flow.shown('SpendingAmountInfo-total')).toHaveCount(0);
  // The date is kept to compare it later with the end of the delegation that the chain has really
  // executed.
  const lockedUntil = await page.getByText(/^\w+ \d+, \d{4} \d\d:\d\d [AP]M$/).textContent();
  await look('delegation confirmation');

  // While the node answers Processing, the page cannot learn the outcome. This has to be set
  // before Confirm, or the result could show right away.
  await sandbox.run('tavro.reportStatus', 'tavro', 'Processing');
  // Both clicks happen in one call inside the page, without the wait for an enabled button that
  // Playwright's own click would make. They must still lead to a single delegation.
  await flow.confirm.evaluate((button: HTMLElement) => [button.click(), button.click()]);
  await enterPin(page);
  await expect.poll(() => newDelegations(sandbox)).toHaveLength(1);
  await fastForwardUntil(page, flow.notice);
  await look('delegation unconfirmed');
  await flow.confirm.click();
  await expect(shown(page, 'PinCode-Title')).toBeVisible();
  // This press ends as soon as the node has responded that no coins are left to delegate.
  await sandbox.fault('tavro/node', { delay: 1000 });
  await enterPin(page);
  // The delay of a second keeps the button disabled long enough to be seen here. The notice must
  // then still be there, because the first delegation remains unconfirmed.
  await expect(flow.confirm).toBeDisabled();
  await expect(flow.confirm).toBeEnabled();
  await expect(flow.notice).toBeVisible();
  // After a failed read the next one follows without a press.
  await sandbox.fault('tavro/node', { status: 503, times: 1 });
  // Without a status the command ends the Processing answers, so the waiting page can reach its
  // result after the one failed read.
  await sandbox.run('tavro.reportStatus', 'tavro');
  await fastForwardUntil(page, flow.result);
  await expect(flow.result).toContainText('Delegator Added');
  await look('delegation result');

  const delegations = await newDelegations(sandbox);
  expect(delegations).toEqual([
    {
      validator: 'Cedar Labs',
      amount: '50123456789',
      rewardAddress: wallet.getAddressP(),
      start: expect.any(Number),
      end: expect.any(Number),
    },
  ]);
  // Nothing is left over, so neither a fee nor a remainder was held back from MAX.
  expect(await balanceOnP()).toBe(0n);

  await flow.shown('Result-ReturnButton').click();
  // The chain and the page have separate clocks, so both are moved. After 22 days the 21-day
  // delegation has ended and its stake is back.
  await sandbox.advance(22 * DAY_MS);
  await page.clock.fastForward(22 * DAY_MS);
  const { start = 0, end = 0 } = delegations[0] ?? {};
  expect(lockedUntil).toBe(time(end * 1000).format(DETAIL_DATE));
  const years = (end - start) / (365 * 86_400);
  // The balance was zero after delegating, so whatever exceeds the returned stake is the reward.
  const reward = (await balanceOnP()) - 50_123_456_789n;
  // 400 million coins are minted and 320 million are not. The validator gets a tenth.
  const expected = 50.123456789 * 0.8 * (0.1 + 0.02 * years) * years * 0.9;
  // For 21 days `years` is about 0.0575 and the yearly rate about 10.115 %, which gives 0.2334
  // TAVRO, or 0.2100 after the validator's tenth. The result may differ by at most 0.00000005.
  expect(Number(reward) / 1e9).toBeCloseTo(expected, 7);
  await chooseAsset(page, 'Tavro P-Chain');
  const inTavro = (units: bigint) => `${Number(units) / 1e9} TAVRO`;
  await expect(flow.shown('AssetDetailHeader')).toContainText(inTavro(await balanceOnP()));
  await expect(page.getByRole('button', { name: /Rewarded 0\.210\d* TAVRO/ })).toBeVisible();
  await flow
    .shown(/^RowItem-Wrapper-Staked/)
    .first()
    .click();
  const row = flow.shown('StakingRewardRow');
  await expect(row).toContainText('50.123456789 TAVRO');
  await expect(row).toContainText(inTavro(reward));
  await expect(row.getByRole('progressbar')).toHaveAttribute('aria-valuenow', '100');
  await look('delegation rewards');
});

test.describe('on an iPhone', () => {
  // The wheel of the date picker is turned by finger below, which needs a touch screen.
  test.use({ target: 'ios', hasTouch: true });
  // The phone's dialogs are confirmed here, so the tests of this group do not call `enterPin`
  // after Confirm.
  test.beforeEach(({ page }) => confirmPhoneDialogs(page));

  test('the delegation has the chosen outputs, end date and reward address', async ({
    page,
    sandbox,
    look,
  }) => {
    const flow = wizard(page);
    await flow.open(tara.secret);
    // This validator stops 18 days from now, so the reward is 25 × 320 / 400 × 10.1 % × 18 / 365.
    await flow.choose('Driftwood');
    await flow.type('25');
    await expect(flow.estimates).toContainText(/18 daysEstimated Reward: 0\.099/);
    await flow.backTo(flow.validators);
    await flow.choose('Basalt');
    // The text is kept to tell later whether the selection is back to what it was at the start.
    const whole = await flow.available.innerText();
    const sheet = page.getByRole('dialog', { name: 'Balance Source' });
    const outputs = sheet.getByTestId('UTXORowItem-Wrapper');
    // Leaves only the first output ticked, the locked one of 40 TAVRO. The choice is not applied
    // yet: Escape drops it, and the button of the sheet takes it over.
    const tickOnlyLocked = async () => {
      await flow.available.click();
      // The first press ticks the locked one too, the second one none.
      await sheet.getByRole('checkbox', { name: 'Select all' }).click();
      await sheet.getByRole('checkbox', { name: 'Select all' }).click();
      await outputs.first().click();
      await expect(sheet).toContainText('Available Balance - 40 TAVRO');
    };
    await flow.max.click();
    await tickOnlyLocked();
    await look('delegation outputs');
    await page.keyboard.press('Escape');
    await expect(sheet).toBeHidden();
    await expect(flow.available).toHaveText(whole);
    await tickOnlyLocked();
    await sheet.getByTestId('BalanceSource-Button').click();
    // MAX was pressed before with the whole balance available, so the amount has to shrink along
    // with the selected outputs.
    await expect(flow.amount).toHaveText('40 TAVRO');
    await expect(flow.available).toHaveText('40 TAVRO Available');

    // A new visit starts with the unlocked outputs selected.
    await flow.backTo(flow.validators);
    await flow.choose('Basalt');
    await expect(flow.available).toHaveText(whole);
    await flow.available.click();
    await expect(outputs.first().getByRole('checkbox')).not.toBeChecked();
    await expect(outputs.nth(1).getByRole('checkbox')).toBeChecked();
    await sheet.getByTestId('BalanceSource-Button').click();
    await expect(sheet).toBeHidden();
    await flow.type('100');
    await flow.afterAmount.click();

    // As "Estimated" must follow directly, "14 days" does not match a duration that goes on with
    // hours or minutes.
    const expectDuration = (duration: string) =>
      expect(flow.estimates).toContainText(new RegExp(`Duration: ${duration}Estimated`));
    const day = page.getByRole('slider', { name: 'Day' });
    const box = (await day.boundingBox()) ?? { x: 0, y: 0, width: 0, height: 0 };
    const x = box.x + box.width / 2;
    const y = box.y + box.height / 2;
    const expectRow = async (row: number) => {
      await expect(day).toHaveAttribute('aria-valuenow', String(row));
      const label = day.getByText((await day.getAttribute('aria-valuetext')) ?? '');
      // The chosen row is in the middle of the wheel, and 40 pixels high.
      await expect.poll(async () => (await label.boundingBox())?.y).toBeCloseTo(y - 20, 0);
    };
    await expectDuration('21 days');
    // Row 0 stands for the earliest end, 14 days from now, so 21 days is row 7.
    await expectRow(7);
    await look('delegation end date');
    await lookAround(page);
    // Rows are 40 pixels high, so a click 80 pixels below the middle chooses the second row after
    // row 7, which is row 9.
    await page.mouse.click(x, y + 80);
    await expectRow(9);
    await page.mouse.wheel(0, 120);
    await expectRow(10);
    // After a flick the wheel keeps turning, further the faster the flick was.
    await dragFinger(page, [x, y + 80], [x, y - 100]);
    await expect
      .poll(async () => Number(await day.getAttribute('aria-valuenow')))
      .toBeGreaterThan(12);
    await day.press('Home');
    await day.press('ArrowUp');
    await expectRow(1);
    // This pulls the wheel back by 200 pixels, or five rows, but it has to stop at row 0.
    await dragMouse(page, [x, y - 80], [x, y + 120]);
    await expectRow(0);
    // Even the lowest hour and minute must not bring the duration below 14 days. In the same way,
    // the last hour must not push it above 180 days further down.
    for (const name of ['Hour', 'Minute']) await page.getByRole('slider', { name }).press('Home');
    await expectDuration('14 days');
    await flow.shown('Staking-DatePicker-Max_Button').click();
    await page.getByRole('slider', { name: 'Hour' }).press('End');
    await expectDuration('180 days');
    await flow.afterDate.click();

    await expect(flow.address).not.toBeEditable();
    await look('delegation own address');
    await page.getByRole('radio', { name: 'Custom Address' }).click();
    await expect(flow.afterAddress).toBeDisabled();
    // The same 20 bytes are used as in the valid address below, so only the network name in it is
    // wrong. The button accepts the text, and the check follows on the press.
    await flow.address.fill(formatAddress('P', 'pelko', 'ab'.repeat(20)));
    await flow.afterAddress.click();
    await expect(page.getByText('Reward address must be a valid P chain address')).toBeVisible();
    const rewardAddress = formatAddress('P', 'tavro', 'ab'.repeat(20));
    // The field keeps the invisible character at the end, but the delegation must get the address
    // without it.
    const withInvisibleEnd = `${rewardAddress}\u200b`;
    await page.getByRole('button', { name: 'Scan QR Code' }).click();
    await expect(page.getByRole('dialog', { name: 'Scan QR Code' })).toBeVisible();
    // The code is shown again on each try until the scanner has put it into the field.
    await expect(async () => {
      await page.evaluate((code) => previewPhone?.showCode(code), withInvisibleEnd);
      await expect(flow.address).toHaveValue(withInvisibleEnd, { timeout: 500 });
    }).toPass();
    await flow.afterAddress.click();
    await flow.confirm.click();
    await flow.shown('Result-ReturnButton').click();

    const [delegation] = await newDelegations(sandbox);
    expect(delegation).toMatchObject({ amount: '100000000000', rewardAddress });
    // A precision of 1 allows 0.05 days, or 72 minutes, for the time the test takes and the
    // rounding of the picker.
    expect(((delegation?.end ?? 0) * 1000 - Date.now()) / DAY_MS).toBeCloseTo(180, 1);
    await chooseAsset(page, 'Tavro P-Chain');
    await flow.shown('ActionsButtons-Stake').click();
    await flow.choose('Basalt');
    await flow.available.click();
    // The locked output was not selected, so the 100 TAVRO must have come from the others.
    await expect(outputs.first()).toContainText('Amount: 40Unlock');
  });

  test('after refused and lost attempts the chain executes only one delegation', async ({
    page,
    sandbox,
    errors,
    look,
  }) => {
    errors.expect(/delegate|504/);
    const flow = wizard(page);
    await page.clock.install();
    await flow.open(tara.secret);
    await flow.choose('Cedar Labs');
    await flow.type('25');
    await flow.toConfirmation();

    // The first press meets the refusal. Even then the notice shows, so the page does not treat a
    // refusal as proof that nothing was sent.
    await sandbox.run('tavro.submitFaults', 'tavro', 'P', 'refused', 'requestLost');
    await flow.confirm.click();
    await expect(page.getByText('says: The node takes no transactions')).toBeVisible({
      timeout: 20_000,
    });
    await expect(flow.notice).toBeVisible();
    await look('delegation refused');
    await flow.confirm.click();
    await expect(flow.confirm.getByText('Confirm')).toBeVisible({ timeout: 20_000 });
    // Another node may still execute a transaction that this one has dropped.
    await sandbox.run('tavro.reportStatus', 'tavro', 'Dropped', 'It came too late.');
    await flow.confirm.click();
    await expect.poll(() => newDelegations(sandbox)).toHaveLength(1);
    await fastForwardUntil(page, flow.notice);

    // The steps propose a later end this time, which must not count as a second delegation.
    await flow.backTo(flow.amount);
    await sandbox.run('tavro.reportStatus', 'tavro');
    await flow.toConfirmation();
    await flow.confirm.click();
    // The page finds the earlier delegation before it sends another, so the count stays at one.
    await expect(page.getByText('has now gone through, so this one was not sent')).toBeVisible();
    expect(await newDelegations(sandbox)).toHaveLength(1);

    // After this message another delegation is allowed. The node accepts it, but the chain aborts it.
    await page.getByRole('button', { name: 'OK' }).click();
    await sandbox.run('tavro.reportStatus', 'tavro', 'Aborted', 'No quorum.');
    await flow.confirm.click();
    await expect(page.getByText('Status: Aborted\nReason: No quorum.')).toBeVisible();
  });

  test('a delegation that is confirmed late does not block the next one', async ({
    page,
    sandbox,
    errors,
  }) => {
    errors.expect(/delegate|504/);
    const flow = wizard(page);
    // Expects the validator list on the screen and returns right after Confirm, without waiting
    // for an outcome.
    const delegate = async () => {
      await flow.choose('Cedar Labs');
      await flow.type('25');
      await flow.toConfirmation();
      await flow.confirm.click();
    };
    await page.clock.install();
    await flow.open(tara.secret);
    await sandbox.run('tavro.reportStatus', 'tavro', 'Processing');
    await delegate();
    await expect.poll(() => newDelegations(sandbox)).toHaveLength(1);
    await fastForwardUntil(page, flow.notice);
    await sandbox.run('tavro.reportStatus', 'tavro');
    await fastForwardUntil(page, flow.result);
    await flow.shown('Result-ReturnButton').click();
    await chooseAsset(page, 'Tavro P-Chain');
    await flow.shown('ActionsButtons-Stake').click();
    await delegate();
    await expect(flow.result).toBeVisible();
    // Both delegations have the same validator and amount. The second must not be mistaken for a
    // repeat of the first, whose result has been shown.
    expect(await newDelegations(sandbox)).toHaveLength(2);
  });

  test('going back while the delegation is processing leads to its result, not to Confirm again', async ({
    page,
    sandbox,
  }) => {
    const flow = wizard(page);
    await flow.open(tara.secret);
    await flow.choose('Cedar Labs');
    await flow.type('25');
    await flow.toConfirmation();
    await sandbox.run('tavro.reportStatus', 'tavro', 'Processing');
    await flow.confirm.click();
    await flow.backTo(flow.address);
    await sandbox.run('tavro.reportStatus', 'tavro');
    await expect(flow.result).toBeVisible();
    // `getByTestId` also finds hidden elements, so the address screen has to be gone and not just
    // covered by the result.
    await expect(page.getByTestId('AddTavroRewardRecipient-Button')).toHaveCount(0);
    expect(await newDelegations(sandbox)).toHaveLength(1);
  });
});

test('without the price list no stake is shown as worthless', async ({
  page,
  sandbox,
  errors,
  look,
}) => {
  errors.expect(/503|[Ff]etching/);
  // The fault is set before the log-in, so that no price can be loaded earlier.
  await sandbox.fault('explorer-api*', { status: 503 });
  await logInOnTavro(page, tara.secret);
  await chooseAsset(page, 'Tavro P-Chain');
  await shown(page, /^RowItem-Wrapper-Staked/)
    .first()
    .click();
  const row = shown(page, 'StakingRewardRow').first();
  await expect(row).toContainText('TAVRO');
  await expect(row).toContainText('—');
  // This comes after the check for the dash, because a row that is still loading would pass it
  // too.
  await expect(row).not.toContainText('$0.00');
  await look('delegation rewards without prices');
});

test('pulling down the list of rewards loads the history again', async ({ page, sandbox }) => {
  await logInOnTavro(page, tara.secret);
  await chooseAsset(page, 'Tavro P-Chain');
  await shown(page, /^RowItem-Wrapper-Staked/)
    .first()
    .click();
  await expect(shown(page, 'StakingRewardRow').first()).toContainText('TAVRO');
  // The requests so far are taken out of the record, so the one to the indexer below comes from
  // the pull and not from the first load.
  await sandbox.takeRequests();
  await dragMouse(page, [210, 400], [210, 560]);
  const services = async () => (await sandbox.requests()).map(({ service }) => service);
  await expect.poll(services).toContain('tavro/indexer');
});
