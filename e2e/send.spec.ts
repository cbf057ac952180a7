/*
 * Drives the send flow from the home to the result, and compares what the user reads with the
 * transfers that the sandbox's network really executed. `openHome` starts the app and returns the
 * steps and elements of the flow. `watchTransfers` has to be called before the first payment,
 * because it reports only what happens after it; the function it returns reads the history afresh
 * at each call. Faults are set just before the press they should affect, and lifted with `null`.
 * One payment is tested on the three targets, and many of the special cases run as iOS, where no
 * PIN interrupts the flow.
 */
import type { Page } from '@playwright/test';
import { seeds } from '../sandbox/seeds';
import { broadcasts, openHome, watchTransfers } from './sending';
import { enterPin, pressHeaderBack, waitUntilIdle } from './steps';
import { expect, test } from './wallet';

const NVX = 'NVX Network';

/**
 * Stops at the confirmation with nothing sent and no memo entered. The target must be the one the
 * test runs with, since `openHome` uses it to decide whether a PIN has to be entered.
 */
async function openConfirmation(page: Page, amount = '1.5', target = 'android') {
  const flow = await openHome(page, target);
  await flow.open(NVX);
  await flow.toAccount('bruno');
  await flow.enter(amount);
  return flow;
}

for (const target of ['android', 'ios', 'web'] as const) {
  test.describe(target, () => {
    test.use({ target });

    test('a payment with a memo is made once, and the home shows the new balance', async ({
      page,
      sandbox,
      look,
    }) => {
      const sent = await watchTransfers(sandbox);
      const flow = await openHome(page, target);
      const row = page.getByTestId(`RowItem-Wrapper-${NVX}`).filter({ visible: true });
      // Reads the amount at the end of the row: `1,234.5000 NVX` gives 1234.5. Text without an
      // amount gives NaN, which is not above zero, so the poll below continues until the balance
      // has loaded.
      const held = async () =>
        Number(/([\d,.]+) NVX$/.exec(await row.innerText())?.[1]?.replaceAll(',', ''));
      await expect.poll(held).toBeGreaterThan(0);
      const before = await held();

      await flow.open(NVX);
      await expect(page.getByText('Search for a person by username')).toBeVisible();
      // The space, the @ and the capital letter must not keep the search from finding the account.
      await flow.search.fill(' @Bruno');
      await expect(flow.row('bruno')).toBeVisible();
      await look('send recipient');
      await flow.row('bruno').click();
      await flow.type('1.5');
      await look('send amount');
      await page.keyboard.press('Enter');

      // The page with the keypad is beneath this one, and must not receive the digit.
      await flow.memo.pressSequentially('rent 7 ');
      await look('send confirmation');
      await pressHeaderBack(page);
      // A keypad that had also received the memo's digit would show 1.57 here.
      await expect(flow.amount).toHaveText('1.5 NVX');
      await flow.next.click();
      await flow.memo.fill('rent 7 ');
      // Both clicks happen within one script, so the app has no chance to redraw the button as
      // disabled between them. It must remember by itself that a payment is under way.
      await flow.send.evaluate((button: HTMLElement) => {
        button.click();
        button.click();
      });
      if (target === 'android') await enterPin(page);
      await expect(flow.result).toContainText('Sent 1.5 NVX to bruno!');
      await look('send result');

      // The phone's Back button counts only after the user has had time to read the result, like this one.
      await page.getByTestId('Result-ReturnButton').click({ trial: true });
      // Each target leaves the result in its own way: the phone's Back button, the browser's Back
      // button, or the button on the screen.
      if (target === 'android') await page.evaluate(() => previewPhone?.pressBack());
      else if (target === 'web') await page.goBack();
      else await page.getByTestId('Result-ReturnButton').click();
      if (target === 'web') {
        // The browser's Back button leads to the choice of the token, and only then to the home.
        await expect(page.getByTestId('Tokens-List')).toBeVisible();
        await page.goBack();
      }
      await expect(page.getByTestId('WalletHeader-Balance')).toBeVisible();
      // The home may refresh a little later, hence the poll. The tolerance of 0.0005 absorbs
      // rounding in the subtraction.
      await expect.poll(held).toBeCloseTo(before - 1.5, 3);
      // A single entry proves that the second click did not pay. The memo was typed with a space
      // at its end and arrives without it, and the amount is filled up to four decimals.
      expect(await sent()).toEqual([
        { from: 'alice', to: 'bruno', quantity: '1.5000 NVX', memo: 'rent 7' },
      ]);
    });
  });
}

test('after leaving the PIN screen, the payment can still be sent', async ({ page, sandbox }) => {
  const sent = await watchTransfers(sandbox);
  const flow = await openConfirmation(page);
  await flow.memo.fill('kept');
  await flow.send.click();
  await expect(page.getByTestId('PinCode-Title')).toBeVisible();
  // Back on the PIN screen cancels this attempt only. The confirmation must remain usable, with
  // its memo intact.
  await page.evaluate(() => previewPhone?.pressBack());
  await expect(page.getByText('The transaction was cancelled by the user')).toBeVisible();
  await flow.send.press('Enter');
  await enterPin(page);
  await page.getByTestId('Result-SendButton').click();
  await expect(flow.row('bruno')).toBeVisible();
  // The array's length is compared too, so the cancelled attempt must not have produced a
  // transfer.
  expect(await sent()).toMatchObject([{ memo: 'kept' }]);
});

test('the camera stays open after a code that cannot be used', async ({ page, errors, look }) => {
  errors.expect(/500|is not found/);
  // The clock is replaced before the app loads, so that the app's timers follow it and can be
  // moved forward later.
  await page.clock.install();
  const flow = await openHome(page);
  await flow.open(NVX);
  await page.getByTestId('AddRecipient-ScannerButton').click();
  const scanner = page.getByRole('dialog', { name: 'Scan QR Code' });
  await expect(scanner).toBeVisible();
  // The app has to settle before the clock jumps, and the jump must come before the code is shown,
  // or the scanner could still be in its pause and ignore the code.
  const scan = async (code: string) => {
    await waitUntilIdle(page);
    await page.clock.fastForward(2000); // the scanner's pause between two codes
    await page.evaluate((text) => previewPhone?.showCode(text), code);
  };
  await scan('alice');
  await expect(page.getByText("You can't send tokens to yourself")).toBeVisible();
  await look('send scan refused');
  // A scanned name is not corrected: `brUno` is refused although `bruno` exists, whereas the
  // search field forgives capitals. Text in the form of a payment link is likewise reported as an
  // unknown name.
  for (const code of ['brUno', 'bitcoin:bc1qxy', 'nobody']) {
    await page.getByRole('button', { name: 'OK' }).click();
    // The next refusal has an OK button as well, so the old message must be gone before another
    // code is shown.
    await expect(page.getByRole('button', { name: 'OK' })).toHaveCount(0);
    await scan(code);
    await expect(page.getByText(`Account with name ${code} is not found`)).toBeVisible();
  }
  await page.getByRole('button', { name: 'OK' }).click();
  await expect(page.getByRole('button', { name: 'OK' })).toHaveCount(0);
  await scan('bruno');
  await expect(page.getByText('Send to bruno')).toBeVisible();
  // Only a usable code closes the camera.
  await expect(scanner).toHaveCount(0);
});

test.describe('without a PIN', () => {
  test.use({ target: 'ios' });

  test('a held Enter key takes one step, and pays once', async ({ page, sandbox }) => {
    const sent = await watchTransfers(sandbox);
    const flow = await openConfirmation(page, '2', 'ios');
    // The second `down` and later ones are repeats of a held key.
    await page.keyboard.down('Enter');
    await page.keyboard.down('Enter');
    await expect(flow.result).toBeVisible();
    // The key is still held while the result is on screen. If the result reacted to the repeat, it
    // would be left before anyone could read it.
    await page.keyboard.down('Enter');
    await page.keyboard.up('Enter');
    await expect(flow.result).toBeVisible();
    expect(await sent()).toHaveLength(1);
  });

  test('after a lost response the outcome is unknown, and the next press does not pay again', async ({
    page,
    sandbox,
    errors,
    look,
  }) => {
    errors.expect(/push_transaction|get_transaction/);
    const sent = await watchTransfers(sandbox);
    const flow = await openConfirmation(page, '1.5', 'ios');
    // The network executes the payment, but its answer arrives incomplete. The look-up of the
    // transaction is hit too, so the app cannot find out what happened.
    await sandbox.fault('norvix/node*', { ...broadcasts, truncate: true });
    await flow.send.click();
    await expect(page.getByText('Outcome unknown')).toBeVisible();
    // The payment may already have been made, so its memo can no longer be changed.
    await expect(flow.memo).not.toBeEditable();
    await look('send unknown');
    await sandbox.fault('norvix/node*', null);
    // This press settles the earlier payment instead of making a new one, which is why the count
    // below remains 1.
    await flow.send.click();
    await expect(flow.result).toContainText('Sent 1.5 NVX');
    expect(await sent()).toHaveLength(1);

    // A minute later another response is lost. The user leaves, and returns after one more minute to make
    // the same payment again.
    await sandbox.advance(60_000);
    await page.getByTestId('Result-SendButton').click();
    await flow.row('bruno').click();
    await flow.enter('1.5');
    await sandbox.fault('norvix/node*', { ...broadcasts, truncate: true });
    await flow.send.click();
    await expect(page.getByText('Outcome unknown')).toBeVisible();
    await sandbox.fault('norvix/node*', null);
    await sandbox.advance(60_000);
    await pressHeaderBack(page);
    // Going back and forth opens a fresh confirmation for the same recipient and amount, so the
    // app must recognise the earlier payment by its content.
    await flow.next.click();
    await flow.send.click();
    await expect(page.getByText('this one was not sent')).toBeVisible();
    await look('send paid earlier');
    // The two transfers are the first payment and the one whose answer was lost. The attempt just
    // refused adds none.
    expect(await sent()).toHaveLength(2);
    await page.getByRole('button', { name: 'OK' }).click();
    // The user has now been told about the earlier payment, so pressing again counts as a wish to
    // pay once more, and the third transfer goes out.
    await flow.send.click();
    await expect(flow.result).toBeVisible();
    expect(await sent()).toHaveLength(3);
  });

  test('after an unknown outcome the same payment without its memo is held back', async ({
    page,
    sandbox,
    errors,
    look,
  }) => {
    errors.expect(/push_transaction|get_transaction/);
    const sent = await watchTransfers(sandbox);
    const flow = await openConfirmation(page, '1.5', 'ios');
    await flow.memo.fill('rent');
    // Unlike a truncated answer, this fault leaves nothing executed, as the empty list at the end
    // shows. The app cannot tell the two cases apart and must be equally careful.
    await sandbox.fault('norvix/node*', { ...broadcasts, busy: true });
    await flow.send.click();
    await expect(page.getByText('Outcome unknown')).toBeVisible();
    await pressHeaderBack(page);
    await flow.next.click();
    // Removing the memo must not make this pass as a different payment: recipient and amount are
    // the same.
    await flow.memo.fill('');
    await flow.send.click();
    await expect(page.getByText('so this one was not sent')).toBeVisible();
    await look('send held back');
    expect(await sent()).toEqual([]);
  });

  test('invalid input is explained and kept', async ({ page, sandbox, errors, look }) => {
    errors.expect(/500|is not found/);
    const sent = await watchTransfers(sandbox);
    const says = (text: string) => expect(page.getByText(text)).toBeVisible();
    const flow = await openHome(page, 'ios');
    await flow.open(NVX);
    await flow.search.fill('alIce');
    await says("You can't send tokens to yourself");
    await expect(flow.row('alice')).toHaveCount(0);
    await flow.search.fill('bob smith');
    await says('Account with name bob smith is not found');
    // A row can be pressed even for a name that does not exist. The press brings the explanation,
    // and the text stays in the field for correction.
    await flow.toAccount('brun');
    await says('Account with name brun is not found');
    await expect(flow.search).toHaveValue('brun');
    await look('send unknown account');

    await flow.segment('Exchanges').click();
    await look('send exchanges');
    await flow.row('kucoindotnvx').click();
    await flow.type('0');
    await says('Enter an amount above zero');
    await expect(flow.next).toBeDisabled();
    // Together with the 0 already there this would be 0.12345. The fifth decimal is refused and
    // the four before it are kept.
    await flow.type('.12345');
    await says('NVX is sent with at most 4 decimals');
    await expect(flow.amount).toHaveText('0.1234 NVX');
    // One press per character, six in all, empties the amount.
    for (const _ of '0.1234') await page.keyboard.press('Backspace');
    await flow.type('99999999');
    await says('This is more than your balance');
    await expect(flow.next).toBeDisabled();
    await look('send too much');
    // Seven of the eight nines are removed, so 9 remains.
    for (const _ of '9999999') await page.keyboard.press('Backspace');
    // Switching the unit keeps the digits and does not convert them: 9 NVX becomes $ 9, and the
    // second switch restores 9 NVX, the amount sent at the end.
    await page.getByTestId('EnteredAmount-SwitchIcon').click();
    await expect(flow.amount).toHaveText('$ 9');
    await page.getByTestId('EnteredAmount-SwitchIcon').click();
    await flow.next.click();

    await flow.send.click();
    await says('Use the memo that Kucoin shows for your deposits. Memo must be a 10 digit number');
    // The letter é takes two bytes in UTF-8, so this memo has 129 characters but 258 bytes. A
    // check that counted characters would see only half of its size.
    await flow.memo.fill('é'.repeat(129));
    await says('The memo is too long');
    await look('send bad memo');
    await flow.memo.blur(); // In the field, Enter would only close a phone's keyboard.
    await page.keyboard.press('Enter');
    expect(await sent()).toEqual([]);
    // Ten digits followed by an invisible zero-width space and an ordinary space, as can happen
    // when a memo is pasted. Neither may make the app refuse it.
    await flow.memo.fill('0123456789\u200b ');
    await flow.memo.blur();
    await page.keyboard.press('Enter');
    await expect(flow.result).toContainText('Sent 9 NVX to kucoindotnvx!');
  });

  test.describe('on a narrow phone', () => {
    test.use({ viewport: { width: 320, height: 568 } });

    // JavaScript numbers cannot hold these amounts. Without its point the first is 2^53 + 1, which
    // would be rounded to an even neighbour, and the second has 19 digits. MAX is exact only if
    // the amounts are never turned into such numbers.
    for (const [quantity, grouped] of [
      ['90071992.54740993 BIG', '90,071,992.54740993'],
      ['4.123456789012345678 BIG', '4.123456789012345678'],
    ] as const) {
      test(`MAX of ${quantity} leaves exactly 0`, async ({ page, sandbox, look }) => {
        const token = (action: string, data: object, by: string) =>
          sandbox.run('norvix.execute', 'norvix', 'xtokens', action, data, by);
        // The token must exist before it can be issued. Alice then receives the whole supply, so
        // the expected MAX is exactly `quantity`.
        await token('create', { issuer: 'alice', maximum_supply: quantity }, 'xtokens');
        await token('issue', { to: 'alice', quantity, memo: '' }, 'alice');
        const name = 'Wilhelmina Alexandra von Oberhausen-Langenfeld';
        // Twelve wide letters and a long full name put the narrow layout under strain.
        await sandbox.run(
          'norvix.createAccount',
          'norvix',
          'wwwwwwwwwwww',
          seeds.nora.publicKey,
          name,
        );
        const flow = await openHome(page, 'ios');
        await flow.open(NVX);
        await flow.search.fill('wwwwwwwwwwww');
        await expect(flow.row('wwwwwwwwwwww')).toBeVisible();
        await look('send narrow recipient');
        await flow.row('wwwwwwwwwwww').click();

        await page.getByText('NVX available').click();
        await page.getByRole('dialog').getByTestId('RowItem-Wrapper-BIG').click();
        await flow.max.click();
        await expect(flow.amount).toHaveText(quantity);
        // Text that is wider than its box has lost digits at the edge, although `toHaveText` would
        // still find them all.
        const isCut = (text: HTMLElement) => text.scrollWidth > text.clientWidth;
        expect(await flow.amount.evaluate(isCut)).toBe(false);
        await look('send narrow amount');
        await flow.next.click();
        await expect(flow.amount).toHaveText(quantity);
        await look('send narrow confirmation');
        await flow.send.click();
        await expect(flow.result).toContainText(grouped);
        await look('send narrow result');
        const left = await sandbox.run('norvix.balance', 'norvix', 'alice', 'BIG', 'xtokens');
        // The network's own balance is compared as text, so that even a remainder in the last
        // decimal is noticed.
        expect(left).toMatch(/^0\.0+ BIG$/);
      });
    }
  });
});
