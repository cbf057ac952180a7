/*
 * Measures the frame rate while the crosshair of the price chart follows a moving mouse. The
 * chart's request is answered with 1,000 generated prices, so the amount of data is the same in
 * each run.
 */
import type { Figure } from '../bench';
import { withHome } from './withHome';

/**
 * Hours above 23 roll over into the next days, so the prices are one hour apart throughout. They
 * stay between 0.8 and 3.2.
 */
const data = Array.from({ length: 1000 }, (_, i) => ({
  time: Date.UTC(2026, 0, 1, i),
  close: Number((2 + Math.sin(i / 40) + Math.sin(i / 3) / 5).toFixed(4)),
}));
const chart = {
  status: 200,
  contentType: 'application/json',
  body: JSON.stringify({ sync: 1, data }),
};

/** Runs in the page. Returns the frames per second while the mouse moves in each frame. */
async function moveMouse(area: Element): Promise<number> {
  const { left, top, width } = area.getBoundingClientRect();
  const seconds = 4;
  const picked = new Set<string | null>();
  const start = performance.now();
  let frames = 0;
  for (; performance.now() - start < seconds * 1000; frames++) {
    // The mouse moves 3 pixels per frame and starts again at the left edge: in an area 390 pixels
    // wide, after 130 frames.
    const clientX = left + ((frames * 3) % width);
    const move = { clientX, clientY: top + 100, pointerId: 1, pointerType: 'mouse', bubbles: true };
    area.dispatchEvent(new PointerEvent('pointermove', move));
    await new Promise(requestAnimationFrame);
    picked.add(area.getAttribute('aria-valuenow'));
  }
  // Positions repeat after each pass, so fewer values than frames are expected: 240 frames must
  // show at least 60.
  if (picked.size < frames / 4) throw new Error('The crosshair did not follow.');
  return frames / seconds;
}

export default (): Promise<Figure> =>
  withHome(
    (control) => control.fault('norvix/dex-api/dex/v1/chart', chart),
    async ({ page, measureEmptyPage }) => {
      await page.getByTestId('RowItem-Wrapper-NVX Network').click();
      await page.getByRole('tab', { name: 'Price Chart' }).click();
      const area = page.getByTestId('PriceChart-Selection');
      await area.hover();
      await page.waitForTimeout(500); // By then the chart's opening animation has ended.
      return {
        name: 'The crosshair follows the mouse over 1,000 prices',
        value: await area.evaluate(moveMouse),
        unit: 'frames a second',
        reference: await measureEmptyPage(),
      };
    },
  );
