/*
 * Scrolls, drags and switches tabs on a page with a collapsible header and checks where the tab
 * bar ends up. `headerEnd` measures the position of the bar, which the tests mostly poll because
 * the header takes several frames to move, and compare with the open position or with CLOSED_Y.
 */
import type { Page } from '@playwright/test';
import { expect, test } from './kit';
import { dragFinger, dragMouse } from './pointer';

const tab = (page: Page, name: string) => page.getByRole('tab', { name, exact: true });
/** The position of the tab bar while the header is closed. */
const CLOSED_Y = 104;
/** Returns the position of the tab bar, which is the header's lower edge. */
const headerEnd = async (page: Page) => (await page.getByRole('tablist').boundingBox())?.y ?? -1;

test.beforeEach(async ({ page }) => {
  await page.goto('/CollapsibleTabs/WalletHome');
  await expect(page.getByText('Token 1', { exact: true })).toBeVisible();
});

test('the header closes after a scroll by half of its height; after a shorter one it opens again', async ({
  page,
}) => {
  const open = await headerEnd(page);
  // Wheel events go to what is under the mouse, so it has to be over the list first.
  await page.mouse.move(210, 600);
  // The page itself watches each frame: a poll from outside may miss the short move of the header.
  await page.getByRole('tablist').evaluate((bar, open) => {
    // Leaves a lasting mark on the bar once it is higher than at the start. Without it the poll
    // for the open position could succeed before the header has moved at all.
    const watch = () => {
      if (bar.getBoundingClientRect().y < open) bar.dataset.hasMoved = 'yes';
      else requestAnimationFrame(watch);
    };
    watch();
  }, open);
  await page.mouse.wheel(0, 80);
  await expect(page.getByRole('tablist')).toHaveAttribute('data-has-moved');
  await expect.poll(() => headerEnd(page)).toBe(open);

  // 80 pixels were too few to close the header and 130 are enough, so the threshold lies in
  // between.
  await page.mouse.wheel(0, 130);
  await expect.poll(() => headerEnd(page)).toBe(CLOSED_Y);
  await dragFinger(page, [210, 30], [210, 400]); // on the header itself
  await expect.poll(() => headerEnd(page)).toBe(open);
});

test('every tab keeps its scroll offset while another tab or screen is open', async ({ page }) => {
  await page.mouse.move(210, 600);
  await page.mouse.wheel(0, 1900);
  const row = page
    .getByRole('tabpanel', { name: 'Tokens', exact: true })
    .getByText('Token 30', { exact: true });
  await expect(row).toBeInViewport();

  await tab(page, 'NFTs').click();
  await expect(page.getByText('No collections yet')).toBeInViewport();
  await expect.poll(() => headerEnd(page)).toBe(CLOSED_Y);
  await tab(page, 'Tokens').click();
  await expect(row).toBeInViewport();

  await row.click();
  await expect(page).toHaveURL(/Sheet/);
  await page.goBack();
  await expect(row).toBeInViewport();
  // Not polled: on return the header has to be closed already.
  expect(await headerEnd(page)).toBe(CLOSED_Y);
});

test('a swipe to the side shows the next tab', async ({ page }) => {
  // 260 pixels to the left and 5 down: a slight drift must not turn the swipe into a scroll.
  await dragFinger(page, [340, 500], [80, 505]);
  await expect(tab(page, 'NFTs')).toHaveAttribute('aria-selected', 'true');
  await expect(page.getByText('No collections yet')).toBeInViewport();
});

for (const [name, drag] of [
  ['mouse', dragMouse],
  ['finger', dragFinger],
] as const) {
  test(`the list is refreshed when it is pulled down by ${name} at its top`, async ({ page }) => {
    await drag(page, [210, 400], [210, 530]);
    await expect(page.getByRole('progressbar')).toBeVisible();
    await expect(page).toHaveURL(/WalletHome/); // the row beneath was not pressed
  });
}
