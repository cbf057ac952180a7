import { openHome, watchTransfers } from './sending';
import { enterPin, pinTitle, pressHeaderBack } from './steps';
import { expect, test } from './wallet';

// A confirmation is good for the press that opened it, and only while its screen is there.

const NVX = 'NVX Network';

test.describe('in a browser', () => {
  test.use({ target: 'web' });

  test('Forward reopens no confirmation', async ({ page, sandbox }) => {
    const sent = await watchTransfers(sandbox);
    const flow = await openHome(page, 'web');
    await flow.open(NVX);
    await flow.toAccount('bruno');
    await flow.enter('1');
    await page.goBack();
    await page.getByText(/available$/).click();
    await page.getByRole('dialog').getByText('BRIM Protocol').click();
    await flow.type('0');
    await page.goForward();
    await expect(page).toHaveURL('/assets/send/amount');
    await expect(flow.amount).toHaveText('10 BRIM');

    await flow.next.click();
    await flow.memo.fill('ten');
    await flow.send.click();
    await expect(flow.result).toContainText('Sent 10 BRIM to bruno!');
    // To the amount, and to what has been paid.
    for (const _ of [1, 2]) {
      await page.goForward();
      await expect(page).toHaveURL('/assets/send/amount');
      await expect(flow.amount).toHaveText('0 BRIM');
    }
    await page.keyboard.press('Enter');
    expect(await sent()).toMatchObject([{ quantity: '10.0000 BRIM', memo: 'ten' }]);
  });
});

for (const target of ['android', 'ios'] as const) {
  test.describe(target, () => {
    test.use({ target });

    test('a payment that is left before its key is opened is cancelled', async ({
      page,
      sandbox,
    }) => {
      const sent = await watchTransfers(sandbox);
      const flow = await openHome(page, target);
      await flow.open(NVX);
      await flow.toAccount('bruno');
      await flow.type('1000');
      await sandbox.fault('norvix/node*', { delay: 2000 });
      await flow.next.click();
      await flow.send.click();
      await pressHeaderBack(page);
      await pressHeaderBack(page);
      await flow.toAccount('nora');
      await flow.enter('5');
      await expect(page.getByText(/Transaction was rejected by the user/)).toBeVisible();
      await expect(pinTitle(page)).toBeHidden();

      await sandbox.fault('norvix/node*', null);
      await flow.send.click();
      if (target === 'android') await enterPin(page);
      await expect(flow.result).toContainText('Sent 5 NVX to nora!');
      expect(await sent()).toMatchObject([{ to: 'nora' }]);
    });
  });
}
