import type { Locator } from '@playwright/test';
import { expect, test } from './kit';

/** The widths of the texts of a row's line in per cent of the line, and whether all of each is seen. */
const line = (row: Locator, ...names: string[]) =>
  row.evaluate(
    (element, wanted) =>
      wanted.map((name) => {
        const text = element.querySelector(`[data-testid="RowItem-${name}"]`);
        const whole = text?.parentElement?.clientWidth ?? 0;
        if (!text) return 'missing';
        const share = Math.round((text.clientWidth / whole) * 100);
        return `${share} % ${text.scrollWidth > text.clientWidth ? 'cut' : 'whole'}`;
      }),
    names,
  );

test('the texts of a row share its width', async ({ page }) => {
  await page.goto('/ItemRow/Sharing');
  const rows = page.locator('[data-testid^="RowItem-Wrapper-"]');
  // Equal halves, whatever stands in them, less the gap between the two
  expect(await line(rows.nth(0), 'leftTitle', 'rightTitle')).toEqual(['49 % cut', '49 % whole']);
  expect(await line(rows.nth(0), 'leftSubtitle', 'rightSubtitle')).toEqual([
    '49 % cut',
    '49 % cut',
  ]);
  // The text that has priority leaves a tenth to the other, and what it does not need.
  expect(await line(rows.nth(1), 'leftTitle', 'rightTitle')).toEqual(['88 % cut', '10 % cut']);
  expect(await line(rows.nth(1), 'leftSubtitle', 'rightSubtitle')).toEqual([
    '10 % whole',
    '88 % whole',
  ]);
  expect(await line(rows.nth(2), 'leftTitle', 'rightTitle')).toEqual(['100 % whole', 'missing']);
});

test('an amount is typed by mouse, finger and keyboard, and Enter continues', async ({ page }) => {
  await page.goto('/Keyboard/Light');
  const key = (name: string) => page.getByTestId(`SelectAmount-KeyboardButton-${name}`);
  const amount = page.getByTestId('Amount');
  for (const name of ['1', '2', 'number', '5', 'dot']) await key(name).click();
  await page.keyboard.type('75');
  await expect(amount).toHaveText('1,205.75');
  await page.keyboard.press('Backspace');
  await key('3').tap();
  await expect(amount).toHaveText('1,205.73');

  // The key that was clicked last must not take Enter for itself.
  await key('backspace').click();
  await page.keyboard.press('Enter');
  await expect(page.getByRole('button', { name: 'Continued with 1205.7' })).toBeVisible();
  await expect(amount).toHaveText('1,205.7');

  // One that the keyboard has reached does.
  await key('backspace').focus();
  await page.keyboard.press('Enter');
  await expect(amount).toHaveText('1,205.');
  await expect(page.getByRole('button', { name: 'Continued with 1205.7' })).toBeVisible();
});
