import type { Locator } from '@playwright/test';
import { expect, test } from './kit';

/** Returns how much of its line's width each of these texts takes, and whether it is cut off. */
const widthsIn = (row: Locator, ...names: string[]) =>
  row.evaluate(
    (element, wanted) =>
      wanted.map((name) => {
        const text = element.querySelector(`[data-testid="RowItem-${name}"]`);
        const lineWidth = text?.parentElement?.clientWidth ?? 0;
        if (!text) return 'missing';
        const share = Math.round((text.clientWidth / lineWidth) * 100);
        return `${share} % ${text.scrollWidth > text.clientWidth ? 'cut' : 'whole'}`;
      }),
    names,
  );

test('the texts of a row share its width', async ({ page }) => {
  await page.goto('/ItemRow/LongTexts');
  const rows = page.locator('[data-testid^="RowItem-Wrapper-"]');
  // Both texts get half of the width, less the gap between them.
  expect(await widthsIn(rows.nth(0), 'leftTitle', 'rightTitle')).toEqual([
    '49 % cut',
    '49 % whole',
  ]);
  expect(await widthsIn(rows.nth(0), 'leftSubtitle', 'rightSubtitle')).toEqual([
    '49 % cut',
    '49 % cut',
  ]);
  // The text with priority leaves a tenth to the other text, or more if it is short itself.
  expect(await widthsIn(rows.nth(1), 'leftTitle', 'rightTitle')).toEqual(['88 % cut', '10 % cut']);
  expect(await widthsIn(rows.nth(1), 'leftSubtitle', 'rightSubtitle')).toEqual([
    '10 % whole',
    '88 % whole',
  ]);
  expect(await widthsIn(rows.nth(2), 'leftTitle', 'rightTitle')).toEqual([
    '100 % whole',
    'missing',
  ]);

  const rightEdge = async (name: string) => {
    const box = await rows.nth(-1).getByTestId(`RowItem-${name}`).boundingBox();
    return box && box.x + box.width;
  };
  expect(await rightEdge('rightSubtitle')).toBe(await rightEdge('rightTitle'));
});

test('an amount is typed by mouse, finger and keyboard, and Enter continues', async ({ page }) => {
  await page.goto('/Keyboard/Light');
  const key = (name: string) => page.getByTestId(`SelectAmount-KeyboardButton-${name}`);
  const amount = page.getByTestId('Amount');
  const ZERO = 'number'; // the name of the zero key in its test id
  for (const name of ['1', '2', ZERO, '5', 'dot']) await key(name).click();
  await page.keyboard.type('75');
  await expect(amount).toHaveText('1,205.75');
  await page.keyboard.press('Backspace');
  await key('3').tap();
  await expect(amount).toHaveText('1,205.73');

  // Enter must not press the key that was clicked last.
  await key('backspace').click();
  await page.keyboard.press('Enter');
  await expect(page.getByRole('button', { name: 'Continued with 1205.7' })).toBeVisible();
  await expect(amount).toHaveText('1,205.7');

  // Enter does press a key that got the focus through the keyboard.
  await key('backspace').focus();
  await page.keyboard.press('Enter');
  await expect(amount).toHaveText('1,205.');
  await expect(page.getByRole('button', { name: 'Continued with 1205.7' })).toBeVisible();
});
