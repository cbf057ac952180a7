import type { Locator } from '@playwright/test';
import { expect, test } from './kit';
import { dragFinger, dragMouse } from './pointer';

/** Waits until the sheet has opened. A drag before that may begin on the backdrop. */
/** Waits until the sheet has stopped, and touches count. */
const waitUntilOpen = (sheet: Locator) => sheet.click({ trial: true });

for (const [name, drag] of [
  ['mouse', dragMouse],
  ['finger', dragFinger],
] as const) {
  test(`a sheet is dragged closed by ${name}, but not by accident`, async ({ page }) => {
    await page.goto('/Sheet/WithList');
    const sheet = page.getByRole('dialog', { name: 'Tokens' });
    await waitUntilOpen(sheet);
    await drag(page, [210, 200], [210, 245]); // too short
    await waitUntilOpen(sheet);
    await drag(page, [210, 90], [330, 120]); // to the side
    await waitUntilOpen(sheet);
    await expect(page.getByText('Row 1', { exact: true })).toBeInViewport();

    await drag(page, [210, 200], [210, 260]);
    await expect(sheet).toBeHidden();
    await expect(page.getByText('Closed 1 times')).toBeVisible();
  });
}

test('a list in a sheet scrolls by finger, and the sheet moves only from the top of the list', async ({
  page,
}) => {
  await page.goto('/Sheet/WithList');
  const sheet = page.getByRole('dialog', { name: 'Tokens' });
  await waitUntilOpen(sheet);
  await dragFinger(page, [210, 600], [210, 200]);
  await expect(page.getByText('Row 1', { exact: true })).not.toBeInViewport();
  await dragFinger(page, [210, 200], [210, 300]);
  await expect(sheet).toBeVisible();
});

test('a double click that opens a sheet does not close it again', async ({ page }) => {
  await page.goto('/Notifications/OverSheet');
  const sheet = page.getByRole('dialog', { name: 'Account' });
  await page.getByRole('button', { name: 'Open the sheet' }).dblclick({ delay: 50 });
  await waitUntilOpen(sheet);
  await page.mouse.click(210, 20);
  await expect(sheet).toBeHidden();
});

test('Escape closes the topmost layer, and the focus returns to where it was', async ({ page }) => {
  await page.goto('/Notifications/OverSheet');
  const opener = page.getByRole('button', { name: 'Open the sheet' });
  const ask = page.getByRole('button', { name: 'Ask' });
  const sheet = page.getByRole('dialog', { name: 'Account' });
  const question = page.getByRole('dialog', { name: 'Camera permission is denied' });

  await opener.focus();
  await page.keyboard.press('Enter');
  await expect(sheet).toBeFocused();
  await page.keyboard.press('Tab');
  await expect(page.getByRole('textbox', { name: 'Name' })).toBeFocused();
  await ask.focus();
  await page.keyboard.press('Enter');
  await expect(question).toBeFocused();

  await page.keyboard.press('Escape');
  await expect(question).toBeHidden();
  await expect(sheet).toBeVisible();
  await expect(ask).toBeFocused();
  await page.keyboard.press('Escape');
  await expect(sheet).toBeHidden();
  await expect(opener).toBeFocused();
});

test("Android's back button closes a sheet, but not a card that asks for a decision", async ({
  page,
}) => {
  await page.goto('/Sheet/CenteredCard');
  const card = page.getByRole('dialog', { name: 'Derivation path' });
  await expect(card).toBeVisible();
  await page.evaluate(() => previewPhone?.pressBack());
  await page.keyboard.press('Escape');
  await page.mouse.click(210, 700);
  await expect(card).toBeVisible();
  await card.getByRole('button', { name: 'Continue' }).click();
  await expect(card).toBeHidden();

  await page.goto('/Sheet/LongContent');
  await expect(page.getByRole('dialog')).toBeVisible();
  await page.evaluate(() => previewPhone?.pressBack());
  await expect(page.getByRole('dialog')).toBeHidden();
});

test('toasts are shown above an open sheet and can be dismissed', async ({ page }) => {
  await page.goto('/Notifications/OverSheet');
  await page.getByRole('button', { name: 'Open the sheet' }).click();
  await page.getByRole('button', { name: 'Copy' }).click();
  const toast = page.getByText('Successfully copied!');
  await toast.click();
  await expect(toast).toBeHidden();
  await expect(page.getByRole('dialog', { name: 'Account' })).toBeVisible();
});

test.describe('with animations', () => {
  test.use({ contextOptions: { reducedMotion: 'no-preference' } });

  test('the action of a dialog runs after the dialog has closed', async ({ page }) => {
    await page.goto('/Notifications/All');
    await page.getByRole('button', { name: 'question', exact: true }).click();
    await page.getByRole('button', { name: 'Open settings' }).click();
    await page.getByText('Opened').waitFor();
    expect(await page.getByRole('dialog').count()).toBe(0);
  });
});

test('a second dialog waits until the first one is closed', async ({ page }) => {
  await page.goto('/Notifications/All');
  await page.getByRole('button', { name: 'two questions' }).click();
  await expect(page.getByRole('dialog')).toHaveAccessibleName('First?');
  await page.getByRole('button', { name: 'Yes' }).click();
  await expect(page.getByRole('dialog')).toHaveAccessibleName('Second?');
});

test('a menu works by keyboard', async ({ page }) => {
  await page.goto('/ContextMenu/Positions');
  const trigger = page.getByRole('button', { name: 'Menu' });
  const rows = page.getByRole('menuitem');
  await trigger.focus();
  await page.keyboard.press('Enter');
  await expect(page.getByRole('menu')).toBeFocused();
  await page.keyboard.press('ArrowUp');
  await expect(rows.last()).toBeFocused();
  await page.keyboard.press('ArrowDown');
  await expect(rows.first()).toBeFocused();
  await page.keyboard.press('Enter');
  await expect(page.getByRole('menu')).toBeHidden();
  await expect(page.getByText('Explorer', { exact: true })).toBeVisible();
  await expect(trigger).toBeFocused();
});

test('the last item of a long menu is above the bar of the system', async ({ page }) => {
  await page.setViewportSize({ width: 360, height: 500 });
  await page.goto('/ContextMenu/Positions');
  await page.getByRole('button', { name: 'NVX Network' }).click();
  const last = page.getByRole('menuitem').last();
  await last.scrollIntoViewIfNeeded();
  const { y = 500, height = 0 } = (await last.boundingBox()) ?? {};
  expect(y + height).toBeLessThanOrEqual(500 - 24);
});
