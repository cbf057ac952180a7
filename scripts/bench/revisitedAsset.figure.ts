import { median } from '@libs/bridge/median';
import type { Page } from '@playwright/test';
import type { Figure } from '../bench';
import { LATENCY_MS } from './openWallet';
import { withHome } from './withHome';

/** Runs in the page. Returns the milliseconds from a press on the row to a frame with the asset's history. */
async function openHistory(row: HTMLElement): Promise<number> {
  const start = performance.now();
  row.click();
  do {
    await new Promise(requestAnimationFrame);
  } while (!document.querySelector('[data-testid="RowItem-Wrapper-TransferItem"]'));
  return performance.now() - start;
}

async function visit(page: Page, name: string): Promise<number> {
  const time = await page.getByTestId(`RowItem-Wrapper-${name}`).evaluate(openHistory);
  await page.getByTestId('Transfers-back-button').click();
  await page.getByTestId('AssetDetailHeader').waitFor({ state: 'detached' });
  await page.waitForTimeout(300);
  return time;
}

export default (): Promise<Figure> =>
  withHome(
    async () => {},
    async ({ page, control }) => {
      await visit(page, 'Bitcoin'); // The first visit also loads the page's code.
      await control.fault('norvix/*', { delay: LATENCY_MS });
      const first = await visit(page, 'USD Coin');
      await control.fault('norvix/*', { hang: true });
      const again: number[] = [];
      for (let run = 0; run < 5; run++) again.push(await visit(page, 'USD Coin'));
      return {
        name: 'From a press on an asset that was seen before to its history, while no service responds',
        value: median(again),
        unit: 'ms',
        reference: { name: `its first visit, at ${LATENCY_MS} ms a response`, value: first },
      };
    },
  );
