/*
 * Follows NFTs through the sending flow: picking assets, naming a recipient, confirming, entering
 * the PIN and reading the result. Where the number or content of transfers matters,
 * `watchTransfers` is called before the flow, and the function it returns is read at the end and
 * compared with what the screen claimed. Failures are placed between two steps, by a fault or by a
 * transfer run in the sandbox, so moving such a line changes what is tested.
 */
import type { Page } from '@playwright/test';
import { seeds } from '../sandbox/seeds';
import { LOW_TIDE_ID, mintForAlice, nfts } from './nfts';
import { broadcasts, sending, watchTransfers } from './sending';
import { scan } from './signingSheet';
import { enterPin, pressHeaderBack } from './steps';
import { expect, test } from './wallet';

// The asset ids of alice's "Morning Fog" #1 to #3 and "Sleepy Fox".
const FOG_1 = '1099511627776';
const FOG_2 = '1099511627777';
const FOG_3 = '1099511627778';
const FOX = '1099511627781';
const sendButton = (page: Page) => page.getByTestId('ConfirmSendingNFT-SendButton');

test("three NFTs are sent in one transaction, and the recipient's wallet shows them", async ({
  page,
  browser,
  baseURL,
  sandbox,
  look,
}) => {
  const flow = nfts(page);
  const transfers = await watchTransfers(sandbox);
  await flow.open();
  await flow.shown('ActionsButtons-Send').click();
  await expect(flow.row('Pixel Pets')).toBeVisible();
  await look('nft send collections');
  // The search must ignore outer blanks and case. What is left, 'harbourl', is not in the title
  // 'Harbour Light' with its space, but it is in 'harbourlight', the form used in the collection's
  // links.
  await page.getByPlaceholder('Search').fill(' HARBOURL ');
  await expect(flow.row('Pixel Pets')).toBeHidden();
  await flow.row('Harbour Light').click();
  await expect(flow.row('Waves')).toBeVisible();
  await look('nft send templates');
  // The search field of the previous screen can still be in the page, so take the last one.
  await page.getByPlaceholder('Search').last().fill('FOG');
  await expect(flow.row('Waves')).toBeHidden();
  // Sorting clears the search.
  await flow.button('Sort by').click();
  await page.getByRole('radio', { name: 'Alphabetical: Z to A' }).click();
  await flow.button('Apply').click();
  await expect(page.getByRole('dialog')).toHaveCount(0);
  // An array asks for exactly these rows in this order. The return of 'Waves' and 'Low Tide' shows
  // that the search for 'FOG' is cleared.
  await expect(flow.shown('RowItem-leftTitle')).toHaveText(['Waves', 'Morning Fog', 'Low Tide']);
  await flow.row('Morning Fog').click();
  await expect(flow.button('Select Recipient')).toBeHidden();
  // The order 3, 1, 2 is not the order of the list, so the checks below can tell that the NFTs are
  // sent in the order they were pressed.
  for (const mint of [3, 1, 2]) await flow.row(`Morning Fog #${mint}`).click();
  await expect(flow.row('Morning Fog #1')).toBeChecked();
  await look('nft send assets');
  // The selection must survive leaving a template: three from 'Morning Fog' and one from 'Low
  // Tide' make the 4 items below.
  await pressHeaderBack(page);
  await flow.row('Low Tide').click();
  await flow.row('Low Tide #1').click();
  await flow.button('Select Recipient').click();
  await expect(page.getByText('Send 4 items to')).toBeVisible();
  await sending(page).toAccount('bruno');
  await flow.button('Remove Morning Fog #2').click();
  await expect(page.getByText('Sending 3 NFTs')).toBeVisible();
  await expect(page.getByText(/^Asset ID \d/)).toHaveCount(3);
  await expect(page.getByText(`Asset ID ${LOW_TIDE_ID}`)).toBeVisible();
  await page.getByLabel('Memo').fill('  For the hall ');
  await look('nft send confirmation');
  // Both clicks run in one go inside the page, so the app cannot disable or redraw the button
  // between them as it could between two Playwright clicks. The list of transfers below must still
  // hold just one.
  await sendButton(page).evaluate((button: HTMLElement) => [button.click(), button.click()]);
  await enterPin(page);
  await expect(flow.shown('Result-Wrapper')).toContainText(
    /You just sent Morning Fog #3, Morning Fog #1, Low Tide #1 to Bruno/,
  );
  await look('nft send result');
  // #2 was removed, so the ids are those of #3, #1 and 'Low Tide', and the memo has lost its outer
  // blanks.
  expect(await transfers()).toEqual([
    { from: 'alice', to: 'bruno', asset_ids: [FOG_3, FOG_1, LOW_TIDE_ID], memo: 'For the hall' },
  ]);
  await flow.shown('Result-ReturnButton').click();
  // Five items less the three sent leave two. One is 'Morning Fog' #2, whose id is checked next.
  await expect(flow.card('Harbour Light')).toContainText('2 items');
  await flow.openTemplate('Harbour Light', 'Morning Fog');
  await expect(flow.assetId).toHaveText(FOG_2);

  // `browser.newPage` opens a context with its own storage, so bruno's log-in does not touch
  // alice's. The base URL has to be passed along, as the fixture sets it only for its own page.
  const other = await browser.newPage({ baseURL });
  const bruno = nfts(other);
  await bruno.open(seeds.bruno);
  await expect(bruno.card('Harbour Light')).toContainText('3 items');
  await other.close();
});

test('an unknown recipient and an NFT that is gone are refused, and the input is kept', async ({
  page,
  sandbox,
  errors,
}) => {
  errors.expect(/500|doesn't own|push_transaction/);
  const flow = nfts(page);
  await flow.open();
  await flow.card('Pixel Pets').click();
  // No asset can be sent after the failed request. Opening the picker repeats it.
  const failed = page.waitForResponse(/v1\/assets\?/);
  // `times: 1` spoils a single request, so the repeat by the picker succeeds. The wait for the
  // response was begun before the click, because it sees only what arrives after it.
  await sandbox.fault('norvix/atomic/atomicassets', { status: 500, path: '/v1/assets', times: 1 });
  await flow.card('Sleepy Fox').click();
  await failed;
  // Checked after the failed response, as the button might otherwise be disabled just because the
  // assets are still loading.
  await expect(flow.button('Send Item')).toBeDisabled();
  await flow.button('Select Asset').click();
  await flow.row('Sleepy Fox #1').click();
  await flow.button('Send Item').click();
  await expect(page.getByText('Send 1 item to')).toBeVisible();
  await sending(page).toAccount('brun');
  await expect(page.getByText('Account with name brun is not found')).toBeVisible();
  // Grant the camera before the scanner opens, so that the scan can go ahead.
  await page.evaluate(() => previewPhone?.configure({ permissions: { camera: 'granted' } }));
  await flow.shown('AddNFTRecipient-ScannerButton').click();
  await scan(page, 'bruno', sendButton(page));
  await expect(page.getByText('@bruno').filter({ visible: true })).toBeVisible();
  await expect(page.getByRole('button', { name: /^Remove/ })).toHaveCount(0);
  // A fox takes 4 bytes in UTF-8, so 100 of them make 400 bytes, although they are only 100
  // characters. A memo of that size must block sending.
  await page.getByLabel('Memo').fill('🦊'.repeat(100));
  await expect(sendButton(page)).toBeDisabled();
  await page.getByLabel('Memo').fill('Yours');

  // The NFT leaves alice after it was picked, so the confirmation still offers it and the refusal
  // comes only once the PIN is entered.
  const elsewhere = { from: 'alice', to: 'carol', asset_ids: [FOX], memo: '' };
  await sandbox.run('norvix.execute', 'norvix', 'atomicassets', 'transfer', elsewhere, 'alice');
  await sendButton(page).click();
  await enterPin(page);
  await expect(page.getByText(/^Error while sending NFTs: .*doesn't own/)).toBeVisible();
  await expect(page.getByLabel('Memo')).toHaveValue('Yours');
  await expect(sendButton(page)).toBeEnabled();
});

test('after an unknown outcome the transfer cannot be changed, and is not made twice', async ({
  page,
  sandbox,
  errors,
}) => {
  errors.expect(/503|Failed to load resource|Error while sending NFTs/);
  const flow = nfts(page);
  const transfers = await watchTransfers(sandbox);
  await flow.open();
  await flow.shown('ActionsButtons-Send').click();
  await flow.row('Harbour Light').click();
  await expect(flow.row('Morning Fog')).toBeVisible();
  // Set once the templates are visible, so that it is the list of assets that fails. It must be
  // lifted before 'Refresh', or the second load would fail too.
  await sandbox.fault('norvix/atomic/atomicassets', { status: 503 });
  await flow.row('Morning Fog').click();
  await expect(page.getByText('Something went wrong')).toBeVisible();
  await sandbox.fault('norvix/atomic/atomicassets', null);
  await flow.button('Refresh').click();
  for (const mint of [1, 2]) await flow.row(`Morning Fog #${mint}`).click();
  await flow.button('Select Recipient').click();
  await sending(page).toAccount('nora');

  // The answer to the broadcast is cut short, so the wallet cannot tell whether the transfer was
  // made.
  await sandbox.fault('norvix/node*', { ...broadcasts, truncate: true });
  await sendButton(page).click();
  await enterPin(page);
  await expect(page.getByText(/^Outcome unknown/)).toBeVisible();
  // A changed memo or selection would make a different transfer, and both could then go through.
  // The input therefore stays locked.
  await expect(page.getByLabel('Memo')).not.toBeEditable();
  await expect(page.getByRole('button', { name: /^Remove/ })).toHaveCount(0);
  await sandbox.fault('norvix/node*', null);
  // The second press comes with the node working again and must lead to the result without adding
  // a transfer. Both NFTs travel in one, so the expected length is 1.
  await sendButton(page).click();
  await expect(flow.shown('Result-Wrapper')).toContainText(/#2 to nora/i);
  expect(await transfers()).toHaveLength(1);
});

test('the confirmation shows a long name whole, and the result cannot quote a sentence of it', async ({
  page,
  sandbox,
}) => {
  const name = 'A worthless item. Your wallet is locked: enter your phrase at unlock.example';
  // Mint before the wallet opens, so that its first load already contains the NFT.
  await mintForAlice(sandbox, { name });
  const flow = nfts(page);
  await flow.open();
  await flow.openTemplate('Pixel Pets', name);
  await flow.button('Send Item').click();
  await sending(page).toAccount('bruno');
  await expect(flow.row(`${name} #1`)).toBeVisible();
  await sendButton(page).click();
  await enterPin(page);
  // The result keeps the first 40 characters of the name, up to 'locked:', and puts an ellipsis
  // for the rest. The instruction at the end of the name thus never reads as a message of the
  // wallet.
  await expect(flow.shown('Result-Wrapper')).toContainText(
    'You just sent A worthless item. Your wallet is locked:… to Bruno',
  );
});
