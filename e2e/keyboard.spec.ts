import type { Page } from '@playwright/test';
import { openHome, watchTransfers } from './sending';
import { button, shown, tab } from './steps';
import { expect, test } from './wallet';

// The web build asks for no PIN, so an accidental press on the confirmation would pay at once.
test.use({ target: 'web', hasTouch: false });

const focused = (page: Page) => page.locator(':focus');

test('a held Enter and a double click stop at the confirmation', async ({ page, sandbox }) => {
  const transfers = await watchTransfers(sandbox);
  const flow = await openHome(page, 'web');
  await flow.open('NVX Network');
  await flow.search.fill('bruno');
  await flow.search.press('Enter'); // must not choose the only result
  await expect(flow.row('bruno')).toBeVisible();
  await expect(flow.search).toBeFocused();
  await flow.row('bruno').click();
  await flow.type('1');

  await flow.next.focus();
  await page.keyboard.down('Enter');
  // A held key repeats on whatever has the focus.
  await flow.send.focus();
  await page.keyboard.down('Enter');
  await page.keyboard.up('Enter');

  // This is the second press of a double click on Continue.
  await flow.send.hover();
  await page.mouse.down({ clickCount: 2 });
  await page.mouse.up({ clickCount: 2 });

  // A phone's keyboard makes the page so low that the browser scrolls to the field while the user types.
  await flow.memo.click();
  await page.setViewportSize({ width: 420, height: 430 });
  await page.keyboard.type('Seen');
  await flow.send.press('Enter');
  await expect(flow.result).toBeVisible();
  expect(await transfers()).toMatchObject([{ memo: 'Seen' }]);
});

test.describe('on a phone', () => {
  test.use({ isMobile: true, hasTouch: true });

  test('the key that closes the keyboard does not pay', async ({ page, sandbox }) => {
    const transfers = await watchTransfers(sandbox);
    const flow = await openHome(page, 'web');
    await flow.open('NVX Network');
    await flow.toAccount('bruno');
    await flow.enter('1');
    await flow.memo.fill('Sean');
    await flow.memo.press('Enter');
    await expect(flow.memo).not.toBeFocused();
    await flow.memo.fill('Seen');
    await flow.send.click();
    await expect(flow.result).toBeVisible();
    expect(await transfers()).toMatchObject([{ memo: 'Seen' }]);
  });
});

test('a page takes the focus and returns it, and Tab goes through a long list row by row', async ({
  page,
}) => {
  await openHome(page, 'web');
  // The tab bar comes before the page's first control.
  await page.getByTestId('DropdownView-Button').first().press('Shift+Tab');
  await expect(tab(page, 'Settings')).toBeFocused();

  await button(page, 'Send').press('Enter');
  const list = shown(page, 'Tokens-List');
  await expect(focused(page).getByTestId('Tokens-List')).toBeVisible();
  const rows = list.getByRole('button');
  await rows.first().focus();
  const nextRow = () =>
    rows.evaluateAll((all) => {
      const top = (element: Element | null) => element?.getBoundingClientRect().top ?? 0;
      const below = all.filter((row) => top(row) > top(document.activeElement));
      return below.sort((a, b) => top(a) - top(b))[0]?.getAttribute('data-testid') ?? '';
    });
  // After so many steps the list has recycled its elements.
  for (let step = 0; step < 30; step++) {
    await expect.poll(nextRow).not.toBe('');
    const next = await nextRow();
    await page.keyboard.press('Tab');
    await expect(focused(page)).toHaveAttribute('data-testid', next);
  }

  await button(page, 'Close').press('Enter');
  await expect(button(page, 'Send')).toBeFocused();
});
