/*
 * Checks that `packAction` serialises the actions the wallet knows without changing their meaning,
 * and refuses everything else with an error. The plain actions at the top are valid. The tests
 * either pack and unpack them, or spoil one detail and expect an error.
 */
import { expect, it } from 'vitest';
import { packAction, packContextFreeData, unpackAction } from './antelope';

const authorization = [{ actor: 'alice', permission: 'active' }];
const payment = { from: 'alice', to: 'bob', memo: 'élan' };
const action = (account: string, name: string, data: Record<string, unknown>) => ({
  account,
  name,
  authorization,
  data,
});
const tokens = action('any.token', 'transfer', { ...payment, quantity: '1.0000 NVX' });
/**
 * The first id needs more than 32 bits and is a string, the second is a small number. Both have to
 * come back in the same form.
 */
const nfts = action('atomicassets', 'transfer', { ...payment, asset_ids: ['1099511627776', 5] });
const permission = action('eosio', 'updateauth', {
  account: 'alice',
  permission: 'active',
  parent: 'owner',
  auth: { threshold: 1, keys: [], accounts: [], waits: [] },
});
/**
 * The actions inside a proposal have to be serialised already, so `inner` is the result of
 * `packAction` in the valid case.
 */
const proposalOf = (inner: unknown) =>
  action('eosio.msig', 'propose', {
    proposer: 'alice',
    proposal_name: 'rent',
    requested: authorization,
    trx: {
      expiration: '2030-01-01T00:00:00',
      ref_block_num: 1,
      ref_block_prefix: 2,
      max_net_usage_words: 0,
      max_cpu_usage_ms: 0,
      delay_sec: 0,
      context_free_actions: [],
      actions: [inner],
      transaction_extensions: [],
    },
  });

it('serialises actions so that they can be decoded unchanged', () => {
  for (const plain of [tokens, nfts, permission, proposalOf(packAction(tokens))]) {
    expect(unpackAction(packAction(plain))).toEqual(plain);
  }
});

/**
 * A weight has 16 bits, so 65535 is the maximum. Cut to 16 bits, 65537 would turn into a weight of
 * 1.
 */
const waits = [{ wait_sec: 1, weight: 65537 }];

// Each change replaces fields of a valid action, and the text is a part of the expected message,
// which names the path to the value. 18446744073709551616 is one more than a uint64 can hold.
it.each([
  [{ quantity: '1,5 NVX' }, tokens, 'transfer.quantity: "1,5 NVX" is not of type asset'],
  [{ quantity: '1e3 NVX' }, tokens, '"1e3 NVX" is not of type asset'],
  [{ quantity: '1.0000 nvx' }, tokens, '"1.0000 nvx" is not of type asset'],
  [{ to: 'bob!' }, tokens, 'transfer.to: "bob!" is not of type name'],
  [{ to: 'Bob' }, tokens, '"Bob" is not of type name'],
  [{ to: undefined }, tokens, 'non-optional type'],
  [{ asset_ids: ['18446744073709551616'] }, nfts, 'is not of type uint64'],
  [{ asset_ids: ['12a'] }, nfts, 'transfer.asset_ids: "12a" is not of type uint64'],
  [{ auth: { threshold: 1, waits } }, permission, 'updateauth.auth.waits.weight: "65537"'],
])('refuses to serialise an action with %j', (change, plain, message) => {
  expect(() => packAction({ ...plain, data: { ...plain.data, ...change } })).toThrow(message);
});

// Contract and action have to match as a pair: "transfer" is known on both contracts, but with
// different fields.
it.each([
  ['an action that the wallet does not create', { ...tokens, name: 'retire' }],
  ['a known action on another contract', { ...permission, account: 'lookalike' }],
  ['a token transfer on the NFT contract', { ...tokens, account: 'atomicassets' }],
  ['a proposal whose actions are not serialised', proposalOf(tokens)],
])('refuses to serialise %s', (_, plain) => {
  expect(() => packAction(plain)).toThrow();
});

it('serialises context-free data as a count, and then each entry with its length', () => {
  // Two entries, then length 2 with the bytes ab and cd, then length 0 for the empty entry.
  expect([...packContextFreeData(['abcd', ''])]).toEqual([2, 2, 0xab, 0xcd, 0]);
});
