/*
 * Puts the client's reads of long tables through the same two situations: a table of three pages
 * whose last page fails, and a node that repeats one page for ever. Each entry of `TABLES` says
 * where the rows are stored, how they are made, which method reads them, and whether a failure
 * keeps the earlier pages or is thrown. Separate tests cover producers and proposers, whose
 * responses look different, and the bounds and filters of two reads.
 */
import { beforeEach, describe, expect, it, vi } from 'vitest';
import {
  control,
  createClient,
  createNames,
  takeRequestPaths,
} from '../../../sandbox/eosio/testClient';
import type { FullApiClass } from './fullApiClass';

/**
 * The tests expect pages of 1,000 rows, so 2,500 names fill two pages and half of a third.
 */
const names = createNames(2500);
const amount = '1.0000 EOS';

interface PagedTable {
  name: string;
  /**
   * The members are in the order in which `eosio.put` takes them, because the tuple is spread into
   * that call.
   */
  table: [network: string, code: string, table: string, scope: string];
  rowOf(name: string, index: number): object;
  call(client: FullApiClass): Promise<object[]>;
  /** Whether the rows of the pages before a failure are returned. */
  keepsPages: boolean;
}

/**
 * Every row belongs to carol, so the filter by account in the hodl reads keeps them all.
 */
const hodlRow = (_: string, id: number) => ({ id, account: 'carol', balance: '1.0000 DAPP' });

const TABLES: PagedTable[] = [
  {
    name: 'delegated bandwidth',
    table: ['eos', 'eosio', 'delband', 'dana'],
    rowOf: (to) => ({ from: 'dana', to, net_weight: amount, cpu_weight: amount }),
    call: (client) => client.getAccountDelegatedBandwidth('dana'),
    keepsPages: true,
  },
  {
    name: 'name bids',
    table: ['eos', 'eosio', 'namebids', 'eosio'],
    rowOf: (newname) => ({ newname, high_bidder: 'carol', high_bid: 10 }),
    call: (client) => client.getCurrentNameBids(),
    keepsPages: false,
  },
  {
    name: 'hodl stakes',
    table: ['eos', 'dappservices', 'staking', 'dappairhodl1'],
    rowOf: hodlRow,
    call: (client) => client.getDapphodlStakes('carol'),
    keepsPages: true,
  },
  {
    name: 'hodl unstakes',
    table: ['eos', 'dappservices', 'refunds', 'dappairhodl1'],
    rowOf: hodlRow,
    call: (client) => client.getDapphodlUnstakes('carol'),
    keepsPages: true,
  },
  {
    name: 'oracle feeds',
    table: ['norvix', 'oracles', 'feeds', 'oracles'],
    rowOf: (name, index) => ({ index, name }),
    call: (client) => client.getAllOracleFeeds(),
    keepsPages: true,
  },
  {
    name: 'oracle data',
    table: ['norvix', 'oracles', 'data', 'oracles'],
    rowOf: (_, feed_index) => ({ feed_index, aggregate: '0.5' }),
    call: (client) => client.getAllOracleData('0'),
    keepsPages: true,
  },
];

/**
 * The pattern covers all norvix nodes whose names begin this way, so a fault applies whichever of
 * them is asked.
 */
const nodesOf = (network: string) => (network === 'eos' ? 'eosio/eos' : 'norvix/node*');

/** Makes the nodes return this response to every request. */
const repeat = (network: string, response: object) =>
  control.fault(nodesOf(network), { body: JSON.stringify(response) });

beforeEach(() => control.reset());

describe.each(TABLES)('$name', ({ table, rowOf, call, keepsPages }) => {
  const [network] = table;
  const rows = names.map(rowOf);

  it('reads 2,500 rows in three requests, and keeps the first two pages or throws if the third one fails', async () => {
    await control.run('eosio.put', ...table, rows);
    const client = createClient(network);
    // Compares only the members that were written, since some reads add their own, such as `scope`
    // for the hodl stakes.
    expect(await call(client)).toMatchObject(rows);
    expect(await takeRequestPaths()).toHaveLength(3);

    // Keeps the original method, which the mock below still needs; calling it through `client.rpc`
    // would call the mock again.
    const { get_table_rows } = client.rpc;
    let page = 0;
    vi.spyOn(client.rpc, 'get_table_rows').mockImplementation(async (query) => {
      // The spy is installed after the first complete read, so the count covers only the second
      // read. Its third request still goes out, but meets a failing node.
      if (++page === 3) await control.fault(nodesOf(network), { status: 500 });
      return get_table_rows(query);
    });
    if (keepsPages) expect(await call(client)).toMatchObject(rows.slice(0, 2000));
    else await expect(call(client)).rejects.toMatchObject({ name: 'RpcError' });
  });

  // The empty page matters too: with no rows, but `more` set, a loop cannot rely on the rows to
  // make progress.
  it.each([2, 0])('stops if a node repeats a page with %i rows for ever', async (count) => {
    const page = rows.slice(0, count);
    await repeat(network, { rows: page, more: true, next_key: '2' });
    // Arrays must match in length, so the repeated rows may appear only once in the result.
    expect(await call(createClient(network))).toMatchObject(page);
  });
});

it('stops reading producers and proposers if a node repeats a page for ever', async () => {
  const client = createClient('norvix');
  await repeat('norvix', { rows: [{ owner: 'bluepeak' }], more: true });
  expect(await client.getProducersLocal()).toEqual([{ owner: 'bluepeak' }]);
  // The bounds requested are "" and then "bruno". The second response names "bruno" again, which
  // ends the loop, and alice is counted once because the counts are kept by scope.
  await repeat('norvix', { rows: [{ scope: 'alice', count: 1 }], more: 'bruno' });
  expect(await client.getAllMsigs()).toEqual([{ scope: 'alice', rows: [{ key: '' }] }]);
});

it('reads name bids between two bounds, which can be names or encoded numbers', async () => {
  const bids = ['abc', 'bcd', 'cde'].map((newname) => ({
    newname,
    high_bidder: 'dana',
    high_bid: 1,
  }));
  await control.run('eosio.put', 'eos', 'eosio', 'namebids', 'eosio', bids);
  const client = createClient('eos');
  expect(await client.getCurrentNameBids('bcd')).toEqual(bids.slice(1));
  // This number encodes "c".
  expect(await client.getCurrentNameBids('', '4611686018427387904')).toEqual(bids.slice(0, 2));
});

it("finds an account's hodl stakes among those of all accounts", async () => {
  // The position becomes the id, so carol owns ids 0 and 2, and dana owns id 1.
  const rows = ['carol', 'dana', 'carol'].map((account, id) => ({ ...hodlRow('', id), account }));
  await control.run('eosio.put', 'eos', 'dappservices', 'staking', 'dappairhodl1', rows);
  const client = createClient('eos');
  const own = [rows[0], rows[2]].map((row) => ({ ...row, scope: 'dappairhodl1' }));
  expect(await client.getDapphodlStakes('carol')).toEqual(own);
  // The bound refers to the id: starting at 1 skips carol's first stake and leaves the one with id
  // 2.
  expect(await client.getDapphodlStakes('carol', '1')).toEqual(own.slice(1));
});
