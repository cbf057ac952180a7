import { median } from '@libs/bridge/median';
import type { Figure } from '../bench';
import { withMarkets } from './markets';

/** Runs in the page. Returns the milliseconds from each letter until the rows that match it are visible. */
async function typeWords(field: Element): Promise<number[]> {
  const setValue = Object.getOwnPropertyDescriptor(HTMLInputElement.prototype, 'value')?.set;
  const times: number[] = [];
  for (const word of ['tba', 'token c', 'tdk', 'teth']) {
    for (let length = 0; length <= word.length; length++) {
      await new Promise((resolve) => setTimeout(resolve, 150));
      const start = performance.now();
      setValue?.call(field, word.slice(0, length));
      field.dispatchEvent(new Event('input', { bubbles: true }));
      // React renders the change in a microtask, and reading a position makes the browser compute the layout.
      await Promise.resolve();
      field.getBoundingClientRect();
      times.push(performance.now() - start);
      for (const row of document.querySelectorAll(
        '[data-testid="MarketsList"] [data-testid^="RowItem-Wrapper"]',
      )) {
        const isInView = row.getBoundingClientRect().top < innerHeight;
        if (isInView && !row.textContent?.toLowerCase().includes(word.slice(0, length)))
          throw new Error(`A row that does not match is still visible: ${row.textContent}`);
      }
    }
  }
  return times;
}

const medianOfLetters = (count: number) =>
  withMarkets(count, async ({ page }) =>
    median(await page.getByTestId('MarketsList-Search').evaluate(typeWords)),
  );

export default async (): Promise<Figure> => ({
  name: 'A typed letter filters 5,000 tokens',
  value: await medianOfLetters(5000),
  unit: 'ms',
  reference: { name: '100 tokens', value: await medianOfLetters(100) },
});
