import { readFileSync } from 'node:fs';
import type { Page } from '@playwright/test';
import { seeds } from '../sandbox/seeds';
import { LOW_TIDE_ID, mintForAlice, nfts } from './nfts';
import { dragFinger, dragMouse } from './pointer';
import { copyWith, expectShared, pressHeaderBack } from './steps';
import { expect, test } from './wallet';

/** The positions of the sheet's upper edge. */
const RESTING_Y = 486;
const OPEN_Y = 104;
const expectSheetAt = (page: Page, top: number) =>
  expect.poll(async () => (await nfts(page).sheet.boundingBox())?.y).toBe(top);

for (const [name, drag] of [
  ['mouse', dragMouse],
  ['finger', dragFinger],
] as const) {
  test(`the sheet opens and scrolls by ${name}, and closes only when it is scrolled to its top`, async ({
    page,
  }) => {
    const flow = nfts(page);
    await flow.open();
    await flow.openTemplate('Harbour Light', 'Low Tide');
    await drag(page, [210, 715], [210, 400]); // from the send button, which must not be pressed
    await expectSheetAt(page, OPEN_Y);
    const title = page.getByRole('heading', { name: 'Low Tide' });
    await drag(page, [210, 220], [210, 80]);
    await expect(title).not.toBeInViewport();
    await drag(page, [210, 130], [210, 540]);
    await expect(title).toBeInViewport({ ratio: 1 });
    await expectSheetAt(page, OPEN_Y);
    await drag(page, [210, 600], [210, 780]);
    await expectSheetAt(page, RESTING_Y);
    await drag(page, [210, 540], [210, 300]);
    await expectSheetAt(page, OPEN_Y);
    await drag(page, [210, 140], [210, 340]);
    await expectSheetAt(page, RESTING_Y);
  });
}

test('the keyboard reaches attributes and history, and Escape lowers the sheet', async ({
  page,
  look,
}) => {
  const flow = nfts(page);
  await flow.open(seeds.colin);
  await flow.openTemplate('Far Ranges', 'Crimson Shore');
  await expect(flow.shown('NFTTemplate-Price')).toHaveText(/^[\d.]+ XUSDC +~\$[\d.]+$/);
  await look('nft template');
  await flow.button('Send Item').focus();
  for (let step = 0; step < 3; step++) await page.keyboard.press('Tab');
  await expect(flow.button('Copy technique')).toBeFocused();
  await expectSheetAt(page, OPEN_Y);
  await look('nft template attributes');
  const technique = await copyWith(flow.button('Copy technique'));
  await expect(flow.sheet.getByText(technique, { exact: true })).toBeVisible();
  await flow.tab('History').press('Enter');
  await expect(flow.sheet.getByText(/^bought for \d/)).toBeInViewport({ ratio: 1 });
  await look('nft template history');
  await page.keyboard.press('Escape');
  await expectSheetAt(page, RESTING_Y);
  await page.mouse.move(210, 600);
  await page.mouse.wheel(0, 50);
  await expectSheetAt(page, OPEN_Y);
  await page.keyboard.press('Escape');
  await expectSheetAt(page, RESTING_Y);
  // Unfolding the description opens the sheet.
  await flow.sheet.getByRole('button', { expanded: false }).press('Enter');
  await expectSheetAt(page, OPEN_Y);
});

test('the picker lists all 60 assets of a template, and the history of the chosen one loads', async ({
  page,
  look,
}) => {
  const flow = nfts(page);
  await flow.open(seeds.colin);
  await flow.openTemplate('Letter A', 'Letter A in Blue');
  await flow.sheet.getByRole('button', { name: 'Share' }).click();
  await expectShared(page, 'Letter A in Blue', /\/sites\/market\/[a-z1-5.]+\/\d+$/);
  await flow.button('Select Asset').click();
  const rows = page.getByRole('dialog').getByTestId('RowItem-leftTitle');
  await rows.first().hover();
  await look('nft picker');
  expect(await flow.readDownTo('Letter A in Blue #60', rows)).toEqual(
    Array.from({ length: 60 }, (_, i) => `Letter A in Blue #${i + 1}`),
  );
  await flow.row('Letter A in Blue #60').click();
  const last = Number(await flow.assetId.textContent());
  await flow.button('Select Asset').click();
  await flow.row('Letter A in Blue #1').click();
  await expect(flow.assetId).toHaveText(String(last - 59));
  await flow.tab('History').click();
  await expect(flow.sheet.getByText(/^bought for \d/)).toBeVisible();
});

test('an image opens in full screen and can be saved, but an error page is not saved as an image', async ({
  page,
  sandbox,
  look,
}) => {
  const flow = nfts(page);
  await flow.open();
  await flow.openTemplate('Harbour Light', 'Low Tide');
  const saved: string[] = [];
  page.on('download', (file) => saved.push(file.suggestedFilename()));

  await sandbox.fault('ipfs', { status: 200, contentType: 'text/html', body: 'Busy', times: 1 });
  const refused = page.waitForResponse(
    (response) =>
      response.request().resourceType() === 'fetch' && response.url().endsWith('QmLowTide'),
  );
  await flow.button('Download').click();
  await refused;
  await expect(page.getByText('Something went wrong')).toBeVisible();
  await expect(flow.button('Download').getByRole('progressbar')).toHaveCount(0);
  const download = page.waitForEvent('download');
  await flow.button('Download').click();
  expect(readFileSync(await (await download).path(), 'utf8')).toMatch(/^<svg/);
  await expect(page.getByText('Successfully downloaded!')).toHaveCount(1);
  expect(saved).toEqual(['LowTide.svg']);

  await flow.button('Full screen').click();
  const full = flow.shown('NFTFullscreenImage');
  await expect.poll(async () => (await full.locator('img').boundingBox())?.width).toBe(420);
  await expect(page.getByText('Successfully downloaded!')).toBeHidden();
  await look('nft full screen');
  await page.mouse.click(210, 400);
  await expect(full.getByTestId('Header-BackButton')).toBeHidden();
  await page.mouse.click(210, 400);
  await full.getByTestId('Header-BackButton').click();
  await expect(full).toHaveCount(0);
  await expectSheetAt(page, RESTING_Y);
});

test('a video plays, seeks, fills the screen, and starts over after its end', async ({
  page,
  look,
}) => {
  const flow = nfts(page);
  await flow.open();
  await flow.openTemplate('Harbour Light', 'Waves');
  const video = flow.shown('VideoPlayer').locator('video');
  const seconds = () => video.evaluate((element: HTMLVideoElement) => element.currentTime);
  await expect(flow.button('Play')).toBeVisible();
  await look('nft video');
  await flow.button('Play').click();
  await expect.poll(seconds).toBeGreaterThan(0.2);
  await flow.button('Pause').click();
  await expect(video).toHaveJSProperty('paused', true);

  const bar = await page.getByRole('slider').boundingBox();
  const { x = 0, y = 0, width = 0 } = bar ?? {};
  await dragMouse(page, [x + 10, y + 16], [x + width * 0.72, y + 16]);
  await expect(flow.shown('Video-CurrentTime')).toHaveText('0:05');
  await look('nft video controls');

  await flow.button('Full screen').click();
  await expect(flow.sheet).toBeHidden();
  await expect.poll(async () => (await video.boundingBox())?.height).toBe(800);
  await look('nft video full screen');
  await page.evaluate(() => previewPhone?.pressBack());
  await expectSheetAt(page, RESTING_Y);

  await flow.button('Play').click();
  await expect(video).toHaveJSProperty('ended', true);
  await flow.button('Play').click();
  await expect(video).toHaveJSProperty('ended', false);
  await expect(video).toHaveJSProperty('paused', false);
});

test('broken media and hostile texts of an NFT do not disturb the page', async ({
  page,
  sandbox,
  errors,
  look,
}) => {
  errors.expect('404');
  const markup = '<img src=x onerror=alert(1)>';
  await mintForAlice(
    sandbox,
    { name: 'Bare' },
    { name: 'Broken film', video: 'QmMissingVideo' },
    {
      name: markup + 'W'.repeat(5000),
      desc: 'Long. '.repeat(5000),
      image: '../../control/reset',
      ['key'.repeat(100)]: 'short',
      lore: markup.repeat(3000),
    },
  );
  const flow = nfts(page);
  await flow.open();
  await flow.openTemplate('Pixel Pets', 'Bare');
  await expect(flow.shown('NFTImage-Missing')).toBeVisible();
  await expect(flow.button('Download')).toBeDisabled();
  await pressHeaderBack(page);
  await expect(flow.card('Bare')).toBeVisible();
  await look('nft collection of oddities');
  await flow.card('Broken film').click();
  await expect(flow.shown('Video-Broken')).toBeVisible();
  await pressHeaderBack(page);
  await flow.titles.filter({ hasText: markup }).click();
  await expect(flow.shown('NFTImage-Missing')).toBeVisible();
  await expect(flow.button('Send Item')).toBeInViewport({ ratio: 1 });
  await flow.tab('Info').click();
  await expectSheetAt(page, OPEN_Y);
  await expect(flow.button('Copy lore')).toBeInViewport();
  await look('nft template of oddities');
  // The relative path of the image has not left the folder of the IPFS files.
  const paths = (await sandbox.requests()).map(({ path }) => path);
  expect(paths).toContain('/ipfs/control/reset');
});

test.describe('on an iPhone', () => {
  test.use({ target: 'ios' });

  test("without access to the photo library nothing is downloaded, and the phone's settings are offered", async ({
    page,
    sandbox,
  }) => {
    const flow = nfts(page);
    await flow.open(seeds.alice, 'ios');
    await flow.openTemplate('Pixel Pets', 'Sleepy Fox');
    await page.evaluate(() => previewPhone?.configure({ answer: 'ask' }));
    // After two refusals the phone does not ask again.
    for (let time = 0; time < 2; time++) {
      await flow.button('Download').click();
      await flow.button("Don't allow").click();
    }
    await expect(page.getByText('Storage permission is denied')).toBeVisible();
    expect((await sandbox.requests()).filter(({ service }) => service === 'ipfs')).toEqual([]);
  });
});

test.describe('in the web build', () => {
  test.use({ target: 'web' });

  test("a video has the browser's controls, and Back closes an NFT and its full-screen image", async ({
    page,
    look,
  }) => {
    const flow = nfts(page);
    await flow.open(seeds.alice, 'web');
    await flow.openTemplate('Harbour Light', 'Waves');
    await expect(flow.shown('VideoPlayer').locator('video')).toHaveJSProperty('controls', true);
    await look('nft video');
    await page.goBack();
    await flow.card('Low Tide').click();
    const download = page.waitForEvent('download');
    await flow.button('Download').click();
    expect((await download).suggestedFilename()).toBe('LowTide.svg');
    await flow.button('Full screen').click();
    await expect(page).toHaveURL(/nfts\/item\/image$/);
    await page.goBack();
    await expect(flow.shown('NFTFullscreenImage')).toHaveCount(0);
    await expect(flow.assetId).toHaveText(LOW_TIDE_ID);
  });
});
