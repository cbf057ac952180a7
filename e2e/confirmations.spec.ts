/*
 * Leaves payments, stakes and NFT transfers at their confirmation and checks that neither Forward
 * nor a hasty second press brings them back or triggers something else. `watchTransfers` is set up
 * before a payment and its result later tells which transfers were made. `isPressedAtOnce` is
 * started before the click that shows an element and awaited after it, since it has to be watching
 * when the element appears. The browser tests use the web target, the last test runs on android
 * and ios.
 */
import type { Page } from '@playwright/test';
import { chooseAsset } from './assetPage';
import { openHome, watchTransfers } from './sending';
import { button, enterPin, pinTitle, pressHeaderBack, shown, tab } from './steps';
import { expect, test } from './wallet';

// A confirmation is valid for one visit. After the user has left it, Forward does not reopen it, and its
// payment is no longer signed.

const NVX = 'NVX Network';

/** Tells whether a press would reach the element in the moment in which it appears. */
const isPressedAtOnce = (page: Page, testId: string) =>
  page.evaluate(
    (selector) =>
      new Promise<boolean>((done) => {
        const observer = new MutationObserver(() => {
          const element = document.querySelector(selector);
          const { x, y, height } = element?.getBoundingClientRect() ?? { x: 0, y: 0, height: 0 };
          // An element that is missing or has no height yet is not on screen, so the watching goes
          // on.
          if (height === 0) return;
          observer.disconnect();
          // `elementFromPoint` returns what is on top and skips elements with `pointer-events:
          // none`, so a target that is covered or ignores the pointer gives false. The point is 20
          // pixels from the left edge, at half the height.
          const hit = document.elementFromPoint(x + 20, y + height / 2);
          done(Boolean(element?.contains(hit)));
        });
        // Attributes are watched too, because an element can get its size from a change of class
        // or style.
        observer.observe(document, { childList: true, subtree: true, attributes: true });
      }),
    `[data-testid="${testId}"]`,
  );

test.describe('in a browser', () => {
  test.use({ target: 'web' });

  test('Forward does not reopen the confirmation of a payment', async ({ page, sandbox }) => {
    const sent = await watchTransfers(sandbox);
    const flow = await openHome(page, 'web');
    await flow.open(NVX);
    await flow.toAccount('bruno');
    await flow.enter('1');
    await page.goBack();
    await page.getByText(/available$/).click();
    await page.getByRole('dialog').getByText('BRIM Protocol').click();
    // The amount 1 has survived the change of token, so this digit makes it 10.
    await flow.type('0');
    await page.goForward();
    await expect(page).toHaveURL('/assets/send/amount');
    await expect(flow.amount).toHaveText('10 BRIM');

    await flow.next.click();
    await flow.memo.fill('ten');
    await flow.send.click();
    await expect(flow.result).toContainText('Sent 10 BRIM to bruno!');
    // Forward must lead neither to the old amount nor to the confirmation of what has been paid.
    for (const _ of [1, 2]) {
      await page.goForward();
      await expect(page).toHaveURL('/assets/send/amount');
      await expect(flow.amount).toHaveText('0 BRIM');
    }
    // A key press must not repeat the payment either: the list below has to hold exactly one
    // transfer.
    await page.keyboard.press('Enter');
    expect(await sent()).toMatchObject([{ quantity: '10.0000 BRIM', memo: 'ten' }]);
  });

  test('a second press of Continue does not pay', async ({ page }) => {
    const flow = await openHome(page, 'web');
    await flow.open(NVX);
    await flow.toAccount('bruno');
    await flow.type('1');
    // Measured before the click, while the button is still on screen.
    const { x, y } = (await flow.next.boundingBox()) ?? { x: 0, y: 0 };
    /** Tells whether a press in the place of "Continue" would pay in the moment in which "Send now" appears. */
    const pays = page.evaluate(
      (point) =>
        new Promise<boolean>((done) => {
          const button = '[data-testid="Confirmation-SendButton"]';
          // The promise is awaited only after the click. It settles when the send button appears,
          // so waiting for it here would block the test.
          const observer = new MutationObserver(() => {
            if (!document.querySelector(button)) return;
            observer.disconnect();
            const hit = document.elementFromPoint(point.x + 20, point.y + 20);
            done(Boolean(hit?.closest(button)));
          });
          observer.observe(document, { childList: true, subtree: true });
        }),
      { x, y },
    );
    await flow.next.click();
    expect(await pays).toBe(false);
    // A deliberate press must still work: `click` waits until the button can receive it.
    await flow.send.click();
    await expect(flow.result).toBeVisible();
  });

  test('a second press on a token chooses no recent recipient, and one on a recipient types no digit', async ({
    page,
  }) => {
    // Init scripts run before those of the page, so the app finds bruno among its recent
    // recipients at the start.
    await page.addInitScript((name) => {
      localStorage.setItem('recentRecipients', JSON.stringify({ [name]: [{ acc: 'bruno' }] }));
    }, 'Norvix');
    const flow = await openHome(page, 'web');
    const chooses = isPressedAtOnce(page, 'RecipientItem-bruno');
    await flow.open(NVX);
    expect(await chooses).toBe(false);
    const types = isPressedAtOnce(page, 'SelectAmount-KeyboardButton-7');
    await flow.row('bruno').click();
    expect(await types).toBe(false);
    await flow.type('7');
    await expect(flow.amount).toHaveText('7 NVX');
  });

  test('a second press on "Send" chooses no token', async ({ page }) => {
    const flow = await openHome(page, 'web');
    const chooses = isPressedAtOnce(page, 'Tokens-List');
    await flow.open(NVX);
    expect(await chooses).toBe(false);
  });

  test('Forward does not reopen the confirmation of a stake or of NFTs', async ({ page }) => {
    const flow = await openHome(page, 'web');
    await chooseAsset(page, NVX);
    await shown(page, 'ActionsButtons-Stake').click();
    await shown(page, 'SelectStakingAmount_Slider').press('End');
    await shown(page, 'SelectStakingAmount_ContinueButton-StakeButton').click();
    await expect(page).toHaveURL('/assets/stake/producers');
    await page.goBack();
    // Waits until the step back is complete, so that Forward starts from the page of the amount.
    await expect(page).toHaveURL('/assets/stake/amount');
    await page.goForward();
    await expect(shown(page, 'SelectValidators-Container')).toHaveCount(0);
    await expect(page).toHaveURL('/assets/stake/amount');

    await page.goBack();
    await page.goBack();
    await tab(page, 'NFTs').click();
    await shown(page, 'ActionsButtons-Send').click();
    for (const row of ['Harbour Light', 'Low Tide', 'Low Tide #1']) {
      await shown(page, `RowItem-Wrapper-${row}`).click();
    }
    await button(page, 'Select Recipient').click();
    await flow.toAccount('bruno');
    await expect(page).toHaveURL('/nfts/send/confirmation');
    await page.goBack();
    await expect(page).toHaveURL('/nfts/send/recipient');
    await page.goForward();
    await expect(shown(page, 'ConfirmSendingNFT-SendButton')).toHaveCount(0);
    await expect(page).toHaveURL('/nfts/send/recipient');
  });
});

for (const target of ['android', 'ios'] as const) {
  test.describe(target, () => {
    test.use({ target });

    test('a payment is cancelled if the user leaves before its key is unlocked', async ({
      page,
      sandbox,
    }) => {
      const sent = await watchTransfers(sandbox);
      const flow = await openHome(page, target);
      await flow.open(NVX);
      await flow.toAccount('bruno');
      await flow.type('1000');
      // The slow node leaves time to go back before the key is unlocked.
      await sandbox.fault('norvix/node*', { delay: 2000 });
      await flow.next.click();
      await flow.send.click();
      await pressHeaderBack(page);
      await pressHeaderBack(page);
      await flow.toAccount('nora');
      await flow.enter('5');
      await expect(page.getByText(/Transaction was rejected by the user/)).toBeVisible();
      // A PIN asked for now would belong to the abandoned payment to bruno, while the user already
      // sees the one to nora.
      await expect(pinTitle(page)).toBeHidden();

      await sandbox.fault('norvix/node*', null);
      await flow.send.click();
      if (target === 'android') await enterPin(page);
      await expect(flow.result).toContainText('Sent 5 NVX to nora!');
      // The 1000 NVX to bruno must not be among the transfers, although their send button was
      // pressed.
      expect(await sent()).toMatchObject([{ to: 'nora' }]);
    });
  });
}
