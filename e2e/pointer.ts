import type { Page } from '@playwright/test';

type Point = readonly [x: number, y: number];

/** Waits as people do who look at a page that has just opened. It ignores earlier touches. */
export const lookAround = (page: Page): Promise<void> => page.waitForTimeout(400);

export async function dragMouse(page: Page, [x, y]: Point, to: Point): Promise<void> {
  await lookAround(page);
  await page.mouse.move(x, y);
  await page.mouse.down();
  await page.mouse.move(...to, { steps: 10 });
  await page.mouse.up();
}

/** Drags with a finger, through the browser's own input, so that the page may scroll. */
export async function dragFinger(page: Page, [x, y]: Point, to: Point): Promise<void> {
  await lookAround(page);
  const steps = 10;
  const client = await page.context().newCDPSession(page);
  const send = (
    type: 'touchStart' | 'touchMove' | 'touchEnd',
    touchPoints: { x: number; y: number }[],
  ) => client.send('Input.dispatchTouchEvent', { type, touchPoints });
  await send('touchStart', [{ x, y }]);
  for (let step = 1; step <= steps; step += 1) {
    const part = step / steps;
    await send('touchMove', [{ x: x + (to[0] - x) * part, y: y + (to[1] - y) * part }]);
    await page.waitForTimeout(16);
  }
  await send('touchEnd', []);
  await client.detach();
}
