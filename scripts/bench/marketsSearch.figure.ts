import { median } from '@libs/bridge/median';
import type { Figure } from '../bench';
import { withMarkets } from './markets';

/** Runs in the page: the milliseconds from each letter until the list has its new rows. */
async function type(field: Element): Promise<number[]> {
  const setValue = Object.getOwnPropertyDescriptor(HTMLInputElement.prototype, 'value')?.set;
  const times: number[] = [];
  for (const word of ['tba', 'token c', 'tdk', 'teth']) {
    for (let length = 0; length <= word.length; length++) {
      await new Promise((resolve) => setTimeout(resolve, 150));
      const start = performance.now();
      setValue?.call(field, word.slice(0, length));
      field.dispatchEvent(new Event('input', { bubbles: true }));
      // React draws what a key has changed before the task ends.
      await Promise.resolve();
      field.getBoundingClientRect();
      times.push(performance.now() - start);
    }
  }
  return times;
}

const letter = (count: number) =>
  withMarkets(count, async ({ page }) =>
    median(await page.getByTestId('MarketsList-Search').evaluate(type)),
  );

export default async (): Promise<Figure> => ({
  name: 'A typed letter filters 5,000 tokens',
  value: await letter(5000),
  unit: 'ms',
  beside: { name: '100 tokens', value: await letter(100) },
});
