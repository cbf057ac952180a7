/*
 * Walks through the home, market, settings and amount pages in one session and fails if
 * `findFaintTexts` keeps reporting texts. Each page must show loaded content first, since an empty
 * one would pass at once.
 */
import { findFaintTexts } from './contrast';
import { openHome, sending } from './sending';
import { shown, tab } from './steps';
import { expect, test } from './wallet';

test('the texts of the main pages have enough contrast', async ({ page, look }) => {
  // Polling gives texts that fade in time to settle, because their opacity counts in the measured
  // contrast.
  const expectReadable = () => expect.poll(() => findFaintTexts(page)).toEqual([]);
  await openHome(page);
  await expect(shown(page, 'RowItem-Wrapper-NVX Network')).toContainText('$');
  await expectReadable();

  await tab(page, 'Markets').click();
  await expect(shown(page, 'PriceChangePercent').first()).toContainText('%');
  await look('markets');
  await expectReadable();
  await tab(page, 'Settings').click();
  await expect(page.getByRole('button', { name: 'Linked Websites' })).toBeVisible();
  await expectReadable();

  await tab(page, 'Wallet').click();
  const flow = sending(page);
  await flow.open('NVX Network');
  await flow.toAccount('bruno');
  await flow.type('99999999');
  await look('amount above the balance');
  await expectReadable();
});
