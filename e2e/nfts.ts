import type { Locator, Page } from '@playwright/test';
import type { SandboxControl } from '../sandbox/control';
import { createTemplate, mint, type PastEvent } from '../sandbox/norvix/events';
import { type Seed, seeds } from '../sandbox/seeds';
import type { Target } from '../src/platform/target';
import { logInBeforeStart, passkey } from './logInBeforeStart';
import { enterPin, shown } from './steps';
import { expect } from './wallet';

/** The asset id of alice's NFT "Low Tide". */
export const LOW_TIDE_ID = '1099511627779';

/** The steps and elements of the NFT screens. */
export function nfts(page: Page) {
  const flow = {
    shown: (testID: string | RegExp) => shown(page, testID),
    titles: shown(page, 'NftListItem-Title'),
    sheet: shown(page, 'NFTTemplate-Sheet'),
    assetId: shown(page, 'NFTTemplate-AssetId'),
    back: shown(page, 'Header-BackButton').last(),
    card: (title: string) =>
      shown(page, 'NftListItem').filter({ has: page.getByText(title, { exact: true }) }),
    row: (title: string) => shown(page, `RowItem-Wrapper-${title}`),
    button: (name: string) => page.getByRole('button', { name, exact: true }),
    tab: (name: string) => page.getByRole('tab', { name, exact: true }),

    /** Starts the app and opens the home's NFT tab. */
    async open(seed: Seed = seeds.alice, target: Target = 'android') {
      await logInBeforeStart(page, seed, target === 'web' ? passkey : undefined);
      await page.goto('/');
      if (target === 'android') await enterPin(page);
      await flow.tab('NFTs').click();
    },

    async openTemplate(collection: string, template: string) {
      await flow.card(collection).click();
      await flow.card(template).click();
      await expect(flow.assetId).toHaveText(/^\d+$/);
    },

    /**
     * Scrolls through a recycling list until the text `last` shows, and returns all texts on the way, in
     * order.
     */
    async readDownTo(last: string, texts: Locator): Promise<string[]> {
      const seen = new Set<string>();
      await page.mouse.move(160, 450);
      await expect(async () => {
        const inView = await texts.evaluateAll((all) =>
          all
            .map((element) => ({ text: element.textContent, box: element.getBoundingClientRect() }))
            .filter(({ box }) => box.top > 0 && box.top < innerHeight)
            .sort((a, b) => a.box.top - b.box.top || a.box.left - b.box.left)
            .map(({ text }) => text ?? ''),
        );
        // Callers compare the result with the texts that they expect, so this entry fails the test.
        if (new Set(inView).size < inView.length) seen.add(`A repeat among ${inView}`);
        for (const text of inView) seen.add(text);
        if (!seen.has(last)) await page.mouse.wheel(0, 300);
        expect(seen).toContain(last);
      }).toPass({ intervals: [60], timeout: 60_000 });
      return [...seen];
    },
  };
  return flow;
}

/** The first argument of `createTemplate` and `mint`: the age of the event in days. */
const TODAY = 0;

/** Adds templates with these attributes to "Pixel Pets", and gives alice an asset of each. */
export async function mintForAlice(
  sandbox: SandboxControl,
  ...templates: Record<string, string>[]
) {
  const run = ({ contract, name, data, by }: PastEvent) =>
    sandbox.run('norvix.execute', 'norvix', contract, name, data, by);
  for (const attributes of templates) {
    await run(
      createTemplate(TODAY, 'pixelpress', 'pixelpets', { name: '', desc: '', ...attributes }),
    );
    const ids = await sandbox.run<number[]>('nfts.templates', 'norvix', 'pixelpets');
    await run(mint(TODAY, 'pixelpress', 'pixelpets', Math.max(...ids), 'alice'));
  }
}
