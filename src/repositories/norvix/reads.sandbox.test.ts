/*
 * Tests what the Norvix repositories return when the sandbox's services answer well, fail, send
 * unreadable data or contradict each other. One set of repositories is built for all tests, while
 * the sandbox is reset before each of them. Many tests read once, inject a fault for the services
 * that match a pattern, and read again. Together they fix which failures give an empty value,
 * which give an object with `error`, and which reject, so that a caller can tell "nothing there"
 * from "not known".
 */
import { MemorySigner } from '@libs/chain-api/memorySigner';
import { beforeAll, beforeEach, describe, expect, test } from 'vitest';
import { appService } from '@/services/appService';
import { settings } from '@/settings/settings';
import { SandboxControl } from '../../../sandbox/control';
import { seeds } from '../../../sandbox/seeds';
import { currencyRates } from '../webServices/responseSchemas';
import { responseIsError } from '../webServices/serviceError';
import { RepositoriesNorvix } from './repositoriesNorvix';
import { TransactionRepository } from './transactionRepository';

const control = new SandboxControl(new URL(settings.explorerApi).origin);
let set: RepositoriesNorvix;

beforeAll(async () => {
  await appService.initialize();
  set = await RepositoriesNorvix.initialize();
});
// The reset must undo transfers as well as faults: one test sends XBTC to nora, and a later one
// expects that she holds nothing.
beforeEach(() => control.reset());

/**
 * An answer that is not JSON, for failures that show only when the body is read.
 */
const webPage = { body: '<html></html>', contentType: 'text/html' };

describe('balances', () => {
  test('are exact in the smallest unit from both services', async () => {
    // With 8 decimals, 0.29 XBTC is 29000000 units. In floating point, 0.29 * 1e8 is
    // 28999999.999999996, which would lose a unit if it were cut off.
    await control.run('norvix.transfer', 'norvix', 'eosio', 'nora', '0.29000000 XBTC');
    const expected = [{ symbol: 'XBTC', amount: '29000000', contract: 'xtokens', decimals: 8 }];
    expect(await set.tokens.getAccountAssets('nora')).toEqual(expected);
    await control.fault('norvix/light*', { status: 500 });
    expect(await set.tokens.getAccountAssets('nora')).toEqual(expected);
    await control.fault('norvix/hyperion*', webPage);
    const failure = { message: expect.stringContaining('cannot be read') };
    // With both services failing, the read rejects instead of passing off a list that may be
    // incomplete. The error still carries in `assets` what could be read.
    await expect(set.tokens.getAccountAssets('nora')).rejects.toMatchObject({
      ...failure,
      assets: expected,
    });
    // Once the nodes fail too, only the message is expected, no longer the assets.
    await control.fault('norvix/node*', webPage);
    await expect(set.tokens.getAccountAssets('nora')).rejects.toMatchObject(failure);
  });

  test('include the main tokens even if the service omits them or reports 0', async () => {
    const read = () => set.tokens.getAccountAssets('alice');
    // A row without a contract counts as not being a main token.
    const isMain = ({ contract = '' }) => ['eosio.token', 'xtokens'].includes(contract);
    const before = (await read()).filter(isMain);
    expect(before.map(({ symbol }) => symbol)).toEqual(expect.arrayContaining(['NVX', 'XUSDC']));
    const row = { currency: 'NVX', amount: '0.0000', contract: 'eosio.token', decimals: '4' };
    // The first answer omits every token. The second reports 0 NVX and omits XUSDC.
    for (const balances of [[], [row]]) {
      await control.fault('norvix/light*', { body: JSON.stringify({ balances }) });
      expect(await read()).toEqual(before);
    }
    // Here a single node denies the balance, and its word alone must not remove the token.
    await control.fault('norvix/node1', { body: '[]', path: '/v1/chain/get_currency_balance' });
    expect(await read()).toEqual(before);
  });

  test('are an empty list for a new account', async () => {
    expect(await set.tokens.getAccountAssets('nora')).toEqual([]);
  });
});

describe('staking', () => {
  test('returns stakes, refunds, rewards, validators and the yield', async () => {
    const { staking } = set;
    expect(await staking.getNvxAccountStakes('alice')).toMatchObject([
      { quantity: '4750.0000 NVX' },
    ]);
    // The quantity of a refund is a number, while that of a stake above is a string with its
    // symbol.
    expect(await staking.getNvxAccountRefund('alice')).toMatchObject({ quantity: 250 });
    // `undefined` means that the account has no refund. A failed read gives an object with `error`
    // instead, as the next test shows.
    expect(await staking.getNvxAccountRefund('nora')).toBeUndefined();
    expect(await staking.getDelegator('alice')).toMatchObject({ owner: 'alice' });
    expect(await staking.getDelegator('nora')).toBeUndefined();
    // With 0 digits, `toBeCloseTo` accepts any yield less than 0.5 away from 8.
    expect(await staking.getAPR()).toBeCloseTo(8, 0);
    expect(await staking.getValidators()).toContainEqual(
      expect.objectContaining({ owner: 'oakridgebp', candidate_name: 'Oakridge BP' }),
    );
  });

  test('returns an error for unreadable stakes, refunds and rewards, and 0 for an unreadable yield', async () => {
    const { staking } = set;
    // The first body is not JSON. The second is valid JSON, but its quantity is not an amount.
    for (const body of ['<html></html>', '{"rows":[{"quantity":"?"}]}']) {
      await control.fault('norvix/node*', { body });
      expect(await staking.getNvxAccountStakes('alice')).toEqual({ error: expect.any(String) });
      expect(await staking.getNvxAccountRefund('alice')).toEqual({ error: expect.any(String) });
      expect(await staking.getAPR()).toBe(0);
    }
    // One row serves both reads, because the fault answers each request to the nodes alike.
    // Unchanged, it is accepted, even with `claimamount` as a string.
    const row = {
      owner: 'alice',
      quantity: '1.0000 NVX',
      request_time: '2026-01-01T00:00:00',
      claimamount: '5',
      lastclaim: 7,
    };
    // Each of the two harmful changes spoils one field of the refund and one of the rewards, so
    // both reads must fail.
    for (const [change, hasFailed] of [
      [{}, [false, false]],
      [{ quantity: '-1.0000 NVX', claimamount: -5 }, [true, true]],
      [{ request_time: 'soon', lastclaim: null }, [true, true]],
    ]) {
      await control.fault('norvix/node*', {
        body: JSON.stringify({ rows: [{ ...row, ...change }] }),
      });
      const reads = [staking.getNvxAccountRefund('alice'), staking.getDelegator('alice')];
      expect((await Promise.all(reads)).map(responseIsError)).toEqual(hasFailed);
    }
  });

  test('an account can be read although one of its passkeys contains the letters "EOS"', async () => {
    // The letters stand in the middle of the key. Code that took them for the prefix of a legacy
    // key would alter the key or refuse the account.
    const keys = [{ key: 'PUB_WA_8rEOSbW2', weight: 1 }];
    const permissions = [
      { perm_name: 'active', parent: 'owner', required_auth: { keys, accounts: [], waits: [] } },
    ];
    const body = JSON.stringify({ permissions });
    await control.fault('norvix/node*', { path: '/v1/chain/get_account', body });
    expect(await set.account.getAuthInfo('alice')).toMatchObject({ permissions });
  });

  test('a single node cannot replace the votes, which the user signs again to stake more', async () => {
    const votes = async () => (await set.account.getAuthInfo('alice'))?.voter_info?.producers;
    const own = await votes();
    expect(own).toHaveLength(4);
    const path = '/v1/chain/get_account';
    const lie = { permissions: [], voter_info: { producers: ['oakridgebp'] }, other: 1 };
    await control.fault('norvix/node1', { path, body: JSON.stringify(lie) });
    // The delay lets the false answer of node 1 arrive first, so a reader that trusted the fastest
    // node would return it.
    for (const node of [2, 3]) await control.fault(`norvix/node${node}`, { path, delay: 100 });
    expect(await votes()).toEqual(own);
    // While another node is away, nobody can tell which of the two lies.
    await control.fault('norvix/node2', { status: 502 });
    // Nodes 1 and 3 now contradict each other without a third opinion. Only the votes are
    // withheld; the account itself is still returned, as the next check needs.
    expect(await votes()).toBeUndefined();
    // What cannot be saved would log the user out at the next start.
    expect(await set.account.getAuthInfo('alice')).not.toHaveProperty('other');

    // JSON.parse can read so many nested lists, but JSON.stringify throws.
    const nested = '['.repeat(100_000) + ']'.repeat(100_000);
    // The body is joined as text because `JSON.stringify` could not produce it. If comparing the
    // answers threw an error on it, one node could block the read.
    const body = `{"permissions":[],"voter_info":{"producers":${nested}}}`;
    await control.fault('norvix/node1', { path, body });
    // Node 2 is still failing, so the votes come from node 3. The nested answer is discarded and
    // does not count as a contradiction.
    expect(await votes()).toEqual(own);
  });

  test('a single node cannot invent rewards while those of the others differ by a second', async () => {
    const honest = { owner: 'alice', isqualified: 1, lastclaim: 7 };
    const report = async (lie: object) => {
      // The first row belongs to node 1. `lie` is spread last, so it can replace 101, and further
      // down it also overrides the fields of `honest`.
      const rows = [{ claimamount: 101, ...lie }, { claimamount: 100 }, { claimamount: 102 }];
      for (const [index, row] of rows.entries()) {
        const body = JSON.stringify({ rows: [{ ...honest, ...row }] });
        // The answers arrive after 0, 100 and 200 ms, so the false one is again the first.
        await control.fault(`norvix/node${index + 1}`, { body, delay: index * 100 });
      }
      return set.staking.getDelegator('alice');
    };
    // In order, the claims are 100, 102 and 50000000, and the middle one is taken. One extreme
    // value can therefore not decide the result, although the honest nodes differ.
    expect(await report({ claimamount: 50_000_000 })).toMatchObject({ claimamount: 102 });
    // Nor can it prevent that they are claimed.
    expect(await report({ isqualified: 0, lastclaim: 4e9 })).toMatchObject({
      isqualified: 1,
      lastclaim: 7,
    });
    // A null row makes the answer of node 1 unreadable, while nodes 2 and 3 keep their last rows.
    await control.fault('norvix/node1', { body: JSON.stringify({ rows: [null] }) });
    // Only 100 and 102 are left, and the lower one is taken.
    expect(await set.staking.getDelegator('alice')).toMatchObject({ claimamount: 100 });
  });

  test('returns no validators if the explorer fails, and omits retired ones, and names and logos that are not strings', async () => {
    const { staking } = set;
    await control.fault('explorer-api/*', webPage);
    expect(await staking.getValidators()).toEqual([]);
    const odd = { owner: 'oddbp', candidate_name: { en: 'Odd' }, logo: 7 };
    // `oddbp` has no `is_active` and is kept, so only an explicit 0 marks a validator as retired.
    const unusual = [odd, { owner: 'retiredbp', is_active: 0 }];
    await control.fault('explorer-api/*', { body: JSON.stringify(unusual) });
    // The unreadable name and logo are dropped without costing the row, because the owner is still
    // known.
    expect(await staking.getValidators()).toEqual([{ owner: 'oddbp' }]);
  });
});

test('reads only the deposit addresses of the account, and creates a new one if the account has signed', async () => {
  const { address, transaction } = set;
  const tables = { ADDRESSES: 'addresses2' };
  const chains = (account: string) =>
    address
      .getAddressesByAccountName(account, tables)
      .then((rows) => rows.map(({ chain }) => chain));
  expect(await chains('alice')).toEqual(['Stellar', 'Bitcoin']);
  expect(await chains('bruno')).toEqual([]);
  // The second row is alice's own, but its address is not a string. Leaving it out would look as
  // if she had no deposit address, so the read must reject.
  const rows = [null, { account: 'alice', chain: 'Stellar', address: {} }];
  await control.fault('norvix/node*', { body: JSON.stringify({ rows }) });
  await expect(chains('alice')).rejects.toThrow('cannot be read');
  // `null` lifts the fault, so the steps below reach the ordinary nodes again.
  await control.fault('norvix/node*', null);

  const auth = { actor: 'alice', permission: 'active' };
  transaction.initSignatureProvider(new MemorySigner([seeds.alice.privateKey]));
  // The data has the same fields as in `createProofAction`, with a time that lacks the final "Z".
  // The transaction is signed but not broadcast: its signatures and header serve as proof of who
  // is asking.
  const { signatures = [], transactionHeader = {} } = await transaction.transact(
    {
      actions: [
        {
          account: 'norvix.wrap',
          name: 'generateauth',
          authorization: [auth],
          data: { time: '2026-01-01T00:00:00.000', norvixAccount: 'alice' },
        },
      ],
    },
    auth,
    { broadcast: false },
  );
  const proof = TransactionRepository.buildSuccessTransactData(
    { signatures, transactionHeader },
    auth,
  );
  const wanted = { ...proof, coin: 'USDC', wallet: 'USDC-XLM' };
  // The memo is joined to the address, so that both travel in one string.
  expect((await address.generateAddress(wanted)).address).toMatch(/^G.+\?memo=\d+$/);
  await expect(address.generateAddress({ ...wanted, signatures: [] })).rejects.toThrow();
  await control.fault('explorer-api/*', { body: '{"address":"GA5","memo":null}' });
  // A memo of null is left out, without an empty `?memo=` at the end.
  expect(await address.generateAddress(wanted)).toEqual({ address: 'GA5' });
  // The second memo is above 2^53, so `JSON.parse` rounds it to another number. A deposit with
  // that memo would not match the one the service issued, so the whole answer is refused.
  for (const body of ['{"address":""}', '{"address":"GA5","memo":12345678901234567890}']) {
    await control.fault('explorer-api/*', { body });
    await expect(address.generateAddress(wanted)).rejects.toThrow('returned no address');
  }
});

describe('the market', () => {
  const query = { interval: '30', symbol: 'NVX_XUSDC', limit: 1000 };
  const hoursFromNow = (hours: number) => new Date(Date.now() + hours * 3_600_000).toISOString();
  const chart = () =>
    set.charts.fetchCharts({ ...query, from: hoursFromNow(-24), to: hoursFromNow(0) });

  test('returns tokens with their prices, pairs and charts', async () => {
    expect(await set.tokens.fetchAllTokens()).toContainEqual(
      expect.objectContaining({ symbol: 'NVX', account: 'eosio.token', supply: expect.anything() }),
    );
    expect((await set.markets.fetchMarkets()).data).toContainEqual(
      expect.objectContaining({ symbol: 'NVX_XUSDC', bid_token: expect.anything() }),
    );
    // 24 hours in steps of 30 minutes give 48 candles, well below the limit of 1000.
    expect((await chart()).data).toHaveLength(48);
  });

  test('omits only the tokens that cannot be read', async () => {
    const price = { usd: 2, change_24hr: null };
    const body = JSON.stringify([
      { symbol: 'OK', metadata: { logo: null }, supply: { precision: 4 }, price },
      { metadata: {} },
      null,
    ]);
    await control.fault('explorer-api/*', { body, contentType: 'application/json' });
    // Only the entry with a symbol survives. Its `change_24hr` of null and its absent
    // `marketcap_usd` both become 0 and do not cost the token.
    expect(await set.tokens.fetchAllTokens()).toMatchObject([
      { symbol: 'OK', price: { usd: 2, change_24hr: 0, marketcap_usd: 0 } },
    ]);
  });

  test('keeps tokens without a supply, reads prices that are strings, and ignores impossible rates', async () => {
    const tokens = [
      { symbol: 'A', price: { usd: '0.25', change_24hr: '-3.5' } },
      { symbol: 'B', supply: { precision: 1e9 }, price: { usd: -2 } },
    ];
    await control.fault('explorer-api/*', { body: JSON.stringify(tokens) });
    // The strings of A become numbers. For B, the impossible precision falls back to 4 and the
    // negative price to 0, so the token stays in the list.
    expect(await set.tokens.fetchAllTokens()).toMatchObject([
      { symbol: 'A', price: { usd: 0.25, change_24hr: -3.5 } },
      { symbol: 'B', supply: { precision: 4 }, price: { usd: 0 } },
    ]);
    // JPY is finite but far too large, GBP is negative and CHF is empty, so each is dropped. EUR
    // is kept and becomes a number.
    expect(currencyRates.parse({ EUR: '0.9', JPY: 1e308, GBP: -1, CHF: '' })).toEqual({ EUR: 0.9 });
  });

  test('omits only the markets that cannot be read', async () => {
    const { sync, data } = await set.markets.fetchMarkets();
    // The second row is a copy of a good market, spoiled only by its `bid_token`.
    const unreadable = [null, { ...data[0], bid_token: null }];
    // The unreadable rows come first, so a reader that stopped at one of them would lose the good
    // markets.
    await control.fault('norvix/dex*', {
      body: JSON.stringify({ sync, data: [...unreadable, ...data] }),
    });
    expect((await set.markets.fetchMarkets()).data).toEqual(data);
  });

  // The three faults are a body that is not JSON, an error status, and valid JSON without `data`.
  test.each([webPage, { status: 500 }, { body: '{"sync":1}', contentType: 'application/json' }])(
    'is empty after %j',
    async (fault) => {
      await control.fault('*', fault);
      // Unlike balances and NFTs, market data gives an empty result after a failure and does not
      // reject.
      const empty = { sync: 0, data: [] };
      expect(await chart()).toEqual(empty);
      expect(await set.markets.fetchMarkets()).toEqual(empty);
      expect(await set.tokens.fetchAllTokens()).toEqual([]);
    },
  );
});

describe('NFTs', () => {
  test('are read by collection, template and asset, with prices and sales', async () => {
    const { nft } = set;
    const { collections, templates } = await nft.getCollections('alice');
    expect(collections).toMatchObject([
      { collection: { collection_name: 'harbourlight', name: 'Harbour Light' }, assets: '5' },
      { collection: { collection_name: 'pixelpets' }, assets: '1' },
    ]);
    // Alice also holds NFTs of another collection, whose templates must not be asked for here.
    const ids = templates
      .filter(({ collection_name }) => collection_name === 'harbourlight')
      .map(({ template_id }) => template_id);
    const held = await nft.getCollectionTemplates('harbourlight', ids, 1, 100);
    // Both sides are sorted because the order of the templates does not matter. Rows are read with
    // `?.` since an unreadable one is undefined.
    expect(held.map((template) => template?.template_id).sort()).toEqual(ids.sort());
    // Pages start at 1. With two pieces to a page, a single one on page 2 means that alice holds
    // three of this template.
    expect(await nft.getNFTTemplateAssets('alice', 'harbourlight', '1', 2, 2)).toHaveLength(1);

    const [offer] = await nft.getTemplatesPrices('harbourlight', 'XUSDC', 1, 100);
    expect(offer?.assets[0]?.prices?.[0]?.token.token_symbol).toBe('XUSDC');
    expect((await nft.getInventory('alice'))?.[0]).toMatchObject({
      prices: [{ token_symbol: 'XUSDC', token_precision: 6 }, { token_symbol: 'NVX' }],
    });
    const sales = await nft.getCollectionActivity('alice', 'harbourlight', 1, 20);
    const numbers = sales.map((sale) => Number(sale?.sale_id));
    // The default order is descending, so the newest sale comes first. The copy is needed because
    // `sort` changes its array in place, and the check would compare the array with itself.
    expect(numbers).toEqual([...numbers].sort((a, b) => b - a));
    const sold = sales[0]?.assets[0]?.asset_id ?? '';
    expect(await nft.getNFTAssetHistory(sold)).toContainEqual(
      expect.objectContaining({ sale_id: sales[0]?.sale_id }),
    );
  });

  test.each([null, 0])(
    'an account for which the service reports %j assets has none',
    async (assets) => {
      const body = JSON.stringify({ data: { collections: [], templates: [], assets } });
      await control.fault('norvix/atomic/*', { body });
      // The count is a string in both cases, as it is for accounts that hold something.
      expect(await set.nft.getCollections('nora')).toMatchObject({ collections: [], assets: '0' });
    },
  );

  test('an unreadable row leaves a gap in its page, and a page with only unreadable rows is refused', async () => {
    const serve = (data: unknown) =>
      control.fault('norvix/atomic/*', { body: JSON.stringify({ data }) });
    const pieces = () => set.nft.getNFTTemplateAssets('alice', 'harbourlight', '1');
    // An `asset_id` must be a string, so the row with the number 7 is unreadable.
    await serve([{ asset_id: 7 }, { asset_id: '8' }]);
    // The gap keeps the length of the page, which still tells how many rows the service sent.
    expect(await pieces()).toEqual([undefined, { asset_id: '8' }]);
    await serve([{ asset_id: 7 }, null]);
    // Without a single readable row, the page would say nothing about what the account holds, so
    // it is an error.
    await expect(pieces()).rejects.toThrow('cannot be read');
    // The same holds for the summary: its only collection has a count that is not a number.
    await serve({ collections: [{ assets: 'many' }], templates: [], assets: '5' });
    await expect(set.nft.getCollections('alice')).rejects.toThrow('cannot be read');
  });

  test('are never an empty list if the service has failed', async () => {
    const { nft } = set;
    await control.fault('norvix/atomic/*', webPage);
    await expect(nft.getCollections('alice')).rejects.toThrow();
    await expect(nft.getCollectionTemplates('harbourlight', ['1'], 1, 100)).rejects.toThrow();
    await expect(nft.getNFTTemplateAssets('alice', 'harbourlight', '1')).rejects.toThrow();
    await expect(nft.getTemplatesPrices('harbourlight', 'XUSDC', 1, 100)).rejects.toThrow();
    await expect(nft.getCollectionActivity('alice', 'harbourlight', 1, 20)).rejects.toThrow();
    await expect(nft.getInventory('alice')).rejects.toThrow();
    await expect(nft.getNFTAssetHistory('1')).rejects.toThrow();
    await control.fault('norvix/atomic/*', { body: '{}', contentType: 'application/json' });
    // `{}` is a readable answer without `data`, so `?.collections` gives `undefined`. That is
    // neither a rejection nor an empty list.
    expect(await nft.getInventory('alice')).toBeUndefined();
  });
});
