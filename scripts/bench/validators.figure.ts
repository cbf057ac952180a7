import { chromium } from '@playwright/test';
import { chooseAsset } from '../../e2e/assetPage';
import { logInOnTavro } from '../../e2e/tavroWallet';
import { startSandbox } from '../../sandbox/server';
import { tavroSeeds } from '../../sandbox/tavro/seeds';
import type { Figure } from '../bench';
import { findBrowser } from '../browser.mjs';
import { browserBundle } from '../bundle';
import { servePages } from '../pages';
import { scrollList } from './collapsingHeader.figure';

export default async function validators(): Promise<Figure> {
  const { control, settings, stop } = await startSandbox();
  await control.run('tavro.addValidators', 'tavro', 2000);
  const server = await servePages({ target: 'android', settings, app: await browserBundle() });
  const browser = await chromium.launch({ executablePath: findBrowser() });
  try {
    const page = await browser.newPage({
      baseURL: server.origin,
      viewport: { width: 420, height: 800 },
    });
    const emptyPageRate = await page.evaluate(scrollList);
    await logInOnTavro(page, tavroSeeds.theo.secret);
    await chooseAsset(page, 'Tavro P-Chain');
    await page.getByTestId('ActionsButtons-Stake').click();
    await page.getByTestId('ValidatorBlock').first().waitFor();
    await page.getByPlaceholder('Search Node ID or Name').focus();
    const search = async () => {
      for (const key of [...'r 1', 'Backspace', 'Backspace', 'Backspace', '5', 'Backspace']) {
        await page.keyboard.press(key, { delay: 450 });
      }
    };
    // The wallet reloads and sorts the list every 15 seconds. The delay makes the next response, which has one
    // more validator, arrive during the measurement.
    await control.run('tavro.addValidators', 'tavro', 1);
    await control.fault('*', { delay: 1000 });
    const refresh = await page.waitForRequest(
      (request) => request.postData()?.includes('getCurrentValidators') ?? false,
    );
    const [value] = await Promise.all([page.evaluate(scrollList), search()]);
    const { responseEnd } = refresh.timing();
    if (responseEnd < 0 || responseEnd > 3500) throw new Error('The new list came too late.');
    return {
      name: '2,000 validators scroll while they are searched, reloaded and sorted',
      value,
      unit: 'frames a second',
      reference: { name: 'an empty page', value: emptyPageRate },
    };
  } finally {
    await browser.close();
    await Promise.all([server.stop(), stop()]);
  }
}
