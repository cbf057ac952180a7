/*
 * Calls the node endpoints directly through `callNode`, with no HTTP in between, and compares the
 * answers with the past events that each network starts with. The first test takes another way: it
 * walks through the storage of every network and checks the rows themselves. The networks are
 * built again before each test, so nothing that one test does can reach the next.
 */
import { Serializer } from '@wharfkit/antelope';
import { beforeEach, expect, test } from 'vitest';
import { Clock } from '../../clock';
import { seeds } from '../../seeds';
import { nameToKey } from '../names';
import { type Networks, norvixNetworks } from '../networks';
import { packedSize } from '../schema';
import { legacyKey } from '../transactions';
import { callNode } from './node';

let networks: Networks;

beforeEach(() => {
  networks = norvixNetworks(new Clock());
});

/**
 * Gives only the body and drops the HTTP status, so the tests recognise a refusal by its `error`
 * field. `T` is a cast that nothing checks at run time.
 */
const call = <T>(name: string, body: unknown = {}) =>
  callNode(networks.norvix, `/v1/chain/${name}`, body).body as T;

interface Rows {
  rows: Record<string, unknown>[];
  more: boolean;
  next_key: string;
}

test('every row matches the ABI of its contract, and its computed size is its packed size', () => {
  let rows = 0;
  for (const chain of Object.values(networks)) {
    for (const { name: code } of chain.storage.allAccounts()) {
      const contract = chain.contract(code);
      for (const table of contract?.tables ?? []) {
        for (const { scope } of chain.storage.scopes(code, table.name)) {
          for (const { row } of chain.entries(code, table, String(scope))) {
            const type = table.row.name;
            const packed = Serializer.encode({ object: row, type, abi: contract?.abi });
            // The size is computed from the table's own description, while the encoder works from
            // the contract's ABI, so this fails when the two disagree about a row. The second
            // argument names the contract and row type in the failure message.
            expect(packedSize(table.row, row), `${code} ${type}`).toBe(packed.array.length);
            rows++;
          }
        }
      }
    }
  }
  // Without this the test would also pass if the loops found no rows, because then no other
  // expectation would run.
  expect(rows).toBeGreaterThan(1000);
});

test('table rows can be found by name, number and symbol, in pages and in reverse order', () => {
  const usersinfo = { json: true, code: 'eosio.norvix', scope: 'eosio.norvix', table: 'usersinfo' };
  const findUsers = (query: object) => {
    const { rows, more, next_key } = call<Rows>('get_table_rows', { ...usersinfo, ...query });
    return { names: rows.map(({ acc }) => acc), more, next_key };
  };
  // The limit cuts the list after alice, so `next_key` is the key of amelia, the first row left
  // out, written as a number.
  const page = findUsers({ lower_bound: 'alf', limit: 2 });
  expect(page).toEqual({
    names: ['alfred', 'alice'],
    more: true,
    next_key: String(nameToKey('amelia')),
  });
  // Bounds are inclusive, so passing `next_key` back as `lower_bound` starts the next page at
  // amelia, with no row repeated or skipped.
  expect(findUsers({ lower_bound: page.next_key, limit: 1 }).names).toEqual(['amelia']);
  expect(findUsers({ lower_bound: String(nameToKey('alice')), limit: 1 }).names).toEqual(['alice']);
  expect(findUsers({ reverse: true, limit: 1 }).names).toEqual(['zoe']);
  // Without a limit a response has 10 rows. A negative limit raises that to `MAX_ROWS`.
  expect(findUsers({}).names).toHaveLength(10);
  expect(findUsers({ limit: -1 }).names.length).toBeGreaterThan(25);

  // Both bounds are the same key, once as a number and once as a name, so only alice's rows match.
  // Their keys are equal and the sort is stable, so they stay in the order in which the chain
  // lists them.
  const bounds = { lower_bound: String(nameToKey('alice')), upper_bound: 'alice', limit: -1 };
  const addresses = { code: 'norvix.wrap', scope: 'norvix.wrap', table: 'addresses2' };
  expect(
    call<Rows>('get_table_rows', {
      json: true,
      ...addresses,
      ...bounds,
      index_position: 2,
      key_type: 'i64',
    }).rows,
  ).toMatchObject([{ chain: 'Stellar' }, { chain: 'Bitcoin' }]);

  const supply = { json: true, code: 'eosio.token', table: 'stat', scope: 'NVX' };
  expect(call<Rows>('get_table_rows', supply).rows).toMatchObject([{ issuer: 'eosio' }]);
  // A scope can also be given as the number of a name. The expected 4750 NVX are the 5000 that
  // alice staked minus the 250 that she unstaked in the past events. Packed, the row is two names
  // of 8 bytes and a quantity of 16, which makes 64 hex digits.
  const stakes = { code: 'eosio', scope: String(nameToKey('alice')), table: 'delnvx' };
  expect(call<Rows>('get_table_rows', { ...stakes, json: true }).rows).toEqual([
    { from: 'alice', to: 'alice', quantity: '4750.0000 NVX' },
  ]);
  // Without `json` a node returns the packed rows.
  expect(call<Rows>('get_table_rows', stakes).rows).toEqual([
    expect.stringMatching(/^[0-9a-f]{64}$/),
  ]);
  expect(call('get_table_rows', { ...stakes, table: 'gone' })).toMatchObject({
    error: { code: 3060003, details: [{ message: 'Table gone is not specified in the ABI' }] },
  });
});

test('an account has its permissions and votes, and is found by its key in both formats', () => {
  const { publicKey } = seeds.carol;
  const account = { account_name: 'alice' };
  // `toMatchObject` compares arrays by length and order, so alice must have exactly these two
  // permissions. The producers are those of her vote in the past events.
  expect(call('get_account', account)).toMatchObject({
    permissions: [
      { perm_name: 'active', parent: 'owner' },
      {
        perm_name: 'owner',
        parent: '',
        required_auth: { keys: [{ key: legacyKey(seeds.alice.publicKey), weight: 1 }] },
      },
    ],
    voter_info: { producers: ['bluepeak', 'brightnode', 'cedarlabs', 'cobaltbp'] },
  });
  expect(call('get_account', { account_name: 'nobody' })).toMatchObject({
    error: { code: 0, details: [{ message: 'unknown key (eosio::chain::name): nobody' }] },
  });
  interface Found {
    accounts: { account_name: string; permission_name: string; authorizing_key: string }[];
  }
  for (const key of [publicKey, legacyKey(publicKey)]) {
    const { accounts } = call<Found>('get_accounts_by_authorizers', { accounts: [], keys: [key] });
    // An entry pairs an account with one of its permissions, so this counts pairs and not
    // accounts. Whichever format was asked for, the answer has the legacy one.
    expect(accounts).toHaveLength(6);
    expect(accounts[0]).toMatchObject({
      account_name: 'carol',
      permission_name: 'owner',
      authorizing_key: legacyKey(publicKey),
    });
  }
});
