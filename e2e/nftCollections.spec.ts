/*
 * Checks what the wallet shows of a user's NFTs, from the list of collections down to one item,
 * and what remains when a service is slow, down or out of date. The tests move through the app
 * with the helper from `nfts` and steer the backend through `sandbox`, where a fault lasts until
 * it is set to null. The moment of a fault matters: set before the tab opens it spoils the first
 * load, set later it spoils only the requests that follow. Tests that set an error status also
 * pass the messages they expect to `errors.expect` before the app can cause them.
 */
import { seeds } from '../sandbox/seeds';
import { LOW_TIDE_ID, nfts } from './nfts';
import { dragFinger } from './pointer';
import { copyWith, expectShared, expectToOpen } from './steps';
import { expect, test } from './wallet';

test('the NFT tab shows each collection with its count, and adds the price when it arrives', async ({
  page,
  sandbox,
  look,
}) => {
  await sandbox.fault('norvix/atomic/atomicmarket', { delay: 1500 });
  const flow = nfts(page);
  await flow.open();
  // `toHaveText` compares the whole text of the card, which joins name, price and count without
  // gaps: 'Harbour Light', '15 XUSDC', '5 items'. It retries, so it also waits for the price,
  // which the fault holds back for 1.5 seconds.
  await expect(flow.card('Harbour Light')).toHaveText('Harbour Light15 XUSDC5 items');
  await expect(flow.card('Pixel Pets')).toHaveText('Pixel Pets20 XUSDC1 item');
  // The balance agrees with the prices on the two cards: 15 + 20 = 35.
  await expect(page.getByTestId('WalletHeader-Balance')).toHaveText('$35.00');
  await expect(page.getByTestId('WalletHeader-Title')).toHaveText('NFTs balance');
  await expect(page.getByTestId('ActionsButtons')).toHaveText('SendReceive');
  await flow.card('Harbour Light').click();
  await expect(flow.card('Waves')).toHaveText('Waves0 XUSDC');
  // A `readyState` of 4 means that the video has enough data to play on, so `look` does not meet
  // an empty frame.
  await expect(flow.card('Waves').getByTestId('Video')).toHaveJSProperty('readyState', 4);
  await look('nft collection with a video');
  await flow.button('Share').click();
  await expectShared(page, 'Harbour Light', /\/sites\/market\/harbourlight$/);
  await expectToOpen(flow.button('Soon Market'), /\/soon-market\/collections\/harbourlight$/);
});

test('while the NFT service is down, the wallet does not look empty', async ({
  page,
  sandbox,
  errors,
  look,
}) => {
  errors.expect(/503|[Ff]etching/);
  // The pattern ends in a star and so reaches further than the market's own path. The collections
  // themselves fail to load here, not just their prices.
  await sandbox.fault('norvix/atomic*', { status: 503 });
  await nfts(page).open();
  await expect(page.getByTestId('NftCollections')).toContainText('Network error occurred');
  // A dash stands for an unknown balance. An amount of $0.00 would tell the user that the NFTs are
  // gone.
  await expect(page.getByTestId('WalletHeader-Balance')).toHaveText('—');
  await look('nft tab without the service');
});

test('without NFTs the tab has a link to the market and the address to receive some', async ({
  page,
  look,
}) => {
  const flow = nfts(page);
  await flow.open(seeds.felix);
  await expect(page.getByText('No collections yet')).toBeInViewport();
  // With a ratio of 1 the whole button must be on the screen. Without it, one visible edge would
  // be enough.
  await expect(flow.shown('EmptyList-Button')).toBeInViewport({ ratio: 1 });
  await look('nft tab empty');
  await flow.shown('ActionsButtons-Receive').click();
  await expect(flow.shown('ReceiveNFT_Address')).toHaveText('felix');
  await expect(page.getByText('NVX NETWORK ADDRESS')).toBeVisible();
  await look('nft receive');
  expect(await copyWith(flow.shown('ReceiveNFT_CopyAddressButton'))).toBe('felix');
  await flow.shown('ReceiveNFT_ShareButton').click();
  await expect(page.getByRole('dialog', { name: 'Share' }).getByText('felix')).toBeVisible();
});

test('who receives NFTs or buys coins on an account that somebody else can empty is warned', async ({
  page,
  look,
}) => {
  const flow = nfts(page);
  await flow.open(seeds.dana);
  await flow.tab('Tokens').click();
  await flow.shown('ActionsButtons-Buy').click();
  // A locator is looked up anew at each use, so this one serves both the buy screen and the
  // receive screen. The first is cancelled in between, so that its warning cannot stand in for the
  // second.
  const warning = page.getByText('Another key can also sign for this account');
  await expect(warning).toBeInViewport();
  await look('buy warned');
  await flow.button('Cancel').click();
  await flow.tab('NFTs').click();
  await flow.shown('ActionsButtons-Receive').click();
  await expect(warning).toBeInViewport();
  await look('nft receive warned');
});

test('scrolling through a sorted collection shows each NFT once', async ({
  page,
  sandbox,
  look,
}) => {
  const flow = nfts(page);
  await flow.open(seeds.colin);
  await expect(flow.card('Far Ranges')).toContainText('120 items');
  await look('nft tab');
  await flow.card('Far Ranges').click();
  // The count of images below would pass trivially on a list that has not been drawn, so wait for
  // the first titles.
  await expect(flow.titles).not.toHaveCount(0);
  await expect(flow.card('Crimson Shore')).toBeVisible();
  await look('nft collection');
  // Only the images near the visible rows have been loaded.
  const images = (await sandbox.requests()).filter(({ path }) => /width=180.*QmRange/.test(path));
  // The collection has 120 items, so a list that loaded all images at once would go far beyond 20.
  expect(images.length).toBeLessThanOrEqual(20);

  // The wheel acts on whatever is under the pointer, so the pointer goes over the list first. The
  // list is then scrolled down when the order changes, and it must return to the top: 'Winter
  // Valley' comes first from Z to A.
  await page.mouse.move(200, 600);
  await page.mouse.wheel(0, 900);
  await flow.button('Sort by').click();
  await page.getByRole('radio', { name: 'Alphabetical: Z to A' }).click();
  await look('nft sort');
  await flow.button('Apply').click();
  await expect(page.getByRole('dialog')).toHaveCount(0);
  await expect(flow.card('Winter Valley')).toBeInViewport();
  await look('nft collection scrolled');
  const titles = await flow.readDownTo('Amber Basin', flow.titles);
  expect(titles).toHaveLength(120);
  // `sort` and `reverse` change an array in place. Without the copy both sides would be the same
  // array, and the check would pass in any order.
  expect(titles).toEqual([...titles].sort().reverse());

  await flow.tab('Activity').click();
  await expect(flow.button('Sort by')).toBeHidden();
  await expect(flow.shown('RowItem-leftSubtitle').first()).toHaveText(/^sold for [\d.]+ XUSDC$/);
  await look('nft activity');
});

test('the user is told if sales cannot be loaded, and loads them by pulling the list down', async ({
  page,
  sandbox,
  errors,
}) => {
  errors.expect(/503|[Ff]etching/);
  const flow = nfts(page);
  await flow.open();
  // The tab has already loaded with the market up, so this fault hits the requests made from here
  // on, among them the one for the sales.
  await sandbox.fault('norvix/atomic/atomicmarket', { status: 503 });
  await flow.card('Harbour Light').click();
  await flow.tab('Activity').click();
  const activity = flow.shown('NftCollection-Activity');
  await expect(activity).toContainText('Network error occurred');
  await sandbox.fault('norvix/atomic/atomicmarket', null);
  // Waiting alone does not load the sales, so each round pulls the list down by 200 pixels again.
  // The short timeout of 2 seconds ends a round that had no effect and lets `toPass` start the
  // next.
  await expect(async () => {
    await dragFinger(page, [210, 520], [210, 720]);
    await expect(activity).toContainText('sold for', { timeout: 2000 });
  }).toPass();
});

test('while the market is down no NFT is shown as worthless', async ({
  page,
  sandbox,
  errors,
  look,
}) => {
  errors.expect(/503|[Ff]etching/);
  await sandbox.fault('norvix/atomic/atomicmarket', { status: 503 });
  const flow = nfts(page);
  await flow.open();
  // Name and count still arrive, because only the market is down. The dash takes the place of the
  // price, where '0 XUSDC' would be read as a real value.
  await expect(flow.card('Harbour Light')).toHaveText('Harbour Light—5 items');
  await flow.card('Harbour Light').click();
  await expect(flow.card('Low Tide')).toHaveText('Low Tide—');
  await look('nft collection without the market');
  await flow.card('Low Tide').click();
  await expect(flow.shown('NFTTemplate-Price')).toHaveText('—');
  await flow.tab('History').click();
  await expect(flow.sheet).toContainText('Network error occurred');
  await look('nft history without the market');
});

test('NFTs that have been sent elsewhere disappear after a refresh, and cannot be opened', async ({
  page,
  sandbox,
}) => {
  const flow = nfts(page);
  // The transfer is run in the sandbox and not through the app, so the wallet learns of it only
  // when it loads again. The type allows null because `textContent` can return it.
  const sendToBruno = async (id: string | null) => {
    const data = { from: 'alice', to: 'bruno', asset_ids: [id], memo: '' };
    await sandbox.run('norvix.execute', 'norvix', 'atomicassets', 'transfer', data, 'alice');
  };
  await flow.open();
  await flow.openTemplate('Harbour Light', 'Waves');
  // Read the id while the NFT is open, as the transfer needs it and the card is gone afterwards.
  const waves = await flow.assetId.textContent();
  await flow.back.click();
  await sendToBruno(waves);
  await expect(async () => {
    await dragFinger(page, [210, 520], [210, 720]);
    await expect(flow.card('Waves')).toHaveCount(0, { timeout: 2000 });
  }).toPass();

  await flow.back.click();
  await flow.openTemplate('Pixel Pets', 'Sleepy Fox');
  const fox = await flow.assetId.textContent();
  await flow.back.click();
  await sendToBruno(fox);
  // Unlike 'Waves', this NFT was sent away without a refresh, so its card is still listed and can
  // be pressed. Opening it must end in the empty text and not in a page for an NFT that alice no
  // longer has.
  await flow.card('Sleepy Fox').click();
  await expect(page.getByText('No items found')).toBeVisible();
  // The collection is empty now, which has the same text as a wallet without collections.
  await expect(page.getByText('No collections yet')).toBeVisible();
});

test('while the image proxy is down the images come from the IPFS gateway', async ({
  page,
  sandbox,
  errors,
}) => {
  await sandbox.fault('images/cdn-cgi/image', { status: 502 });
  errors.expect('502');
  const flow = nfts(page);
  await flow.open();
  // Only the proxy's URLs contain a width.
  const gatewayUrl = /^(?!.*width=).*\/ipfs\/Qm/;
  // The lookahead in the pattern refuses any address with 'width=' in it, and the rest asks for an
  // IPFS path. The check retries, which gives the app time to replace an image that failed at the
  // proxy.
  await expect(flow.card('Pixel Pets').locator('img')).toHaveAttribute('src', gatewayUrl);
  // The page of a single NFT is checked separately, with the same rule written as a CSS selector:
  // the fox's image, but without a width.
  await flow.openTemplate('Pixel Pets', 'Sleepy Fox');
  await expect(
    flow.shown('NFTTemplate').locator('img[src*="QmSleepyFox"]:not([src*="width="])'),
  ).toBeVisible();
});

test.describe('on an iPhone', () => {
  test.use({ target: 'ios' });

  test('an NFT cannot be sent, and has no link to a market', async ({ page, look }) => {
    const flow = nfts(page);
    // The platform is given twice: `test.use` sets it for the tests of this group, and `open` gets
    // it as an argument.
    await flow.open(seeds.alice, 'ios');
    await flow.card('Harbour Light').click();
    // The description shows that the collection has loaded. The checks for absence come after it,
    // since a count of 0 also holds on a blank page.
    await expect(page.getByText('Twelve views of one harbour.')).toBeVisible();
    await expect(page.getByText('View on')).toHaveCount(0);
    await expect(flow.button('Share')).toHaveCount(0);
    await flow.card('Low Tide').click();
    await expect(flow.assetId).toHaveText(LOW_TIDE_ID);
    // `or` matches either button, so a count of 0 means that neither is there. The asset id above
    // proves that the NFT is open.
    await expect(flow.button('Share').or(flow.button('Send Item'))).toHaveCount(0);
    await look('nft template');
  });
});
