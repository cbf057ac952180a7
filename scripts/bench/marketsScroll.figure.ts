/*
 * Reports the frame rate of the markets list with 5,000 added tokens, next to that of an empty
 * page.
 */
import type { Figure } from '../bench';
import { scrollList } from './collapsingHeader.figure';
import { withMarkets } from './markets';

export default (): Promise<Figure> =>
  withMarkets(5000, async ({ page, measureEmptyPage }) => ({
    name: '5,000 tokens scroll in the markets',
    value: await page.evaluate(scrollList),
    unit: 'frames a second',
    reference: await measureEmptyPage(),
  }));
