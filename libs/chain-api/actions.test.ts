/*
 * Checks which requests the history functions send, not what they make of the answers: the stubs
 * return empty lists. `client` builds a fake chain client whose request functions record their
 * calls. A test then looks at the arguments of the indexer or node stub, or at the query that
 * `queryOf` takes from the requested URL.
 */
import { expect, it, vi } from 'vitest';
import * as actions from './actions';
import type { ChainClient } from './chainClient';

const active = (filter: Partial<actions.ActionFilter>) => ({ isActive: true, ...filter });

/**
 * `constants` overrides the defaults, for example to remove the indexer. "dex" comes first in
 * HISTORY_TYPES, so `getActions` without a type asks the DEX.
 */
function client(constants: Partial<ChainClient['constants']> = {}) {
  const get = vi.fn(async (_url: string) => ({ actions: [], data: [] }));
  const hyperion = { get_actions: vi.fn(async () => ({ actions: [] })) };
  const actionsRpc = { history_get_actions: vi.fn(async () => ({ actions: [] })) };
  const all = {
    API_URL: 'https://explorer',
    DEX_URL: 'https://dex',
    HYPERION_URL: 'https://indexer',
    HISTORY_TYPES: ['dex', 'hyperion'],
    CHAIN_START_DATE: '2020-04-03',
    ...constants,
  };
  const parts = { constants: all, get, createIndexer: () => hyperion, actionsRpc };
  return { get, hyperion, actionsRpc, client: parts as unknown as ChainClient };
}

/** Returns the query of the only request to a stub. */
const queryOf = ({ get }: ReturnType<typeof client>) =>
  Object.fromEntries(new URL(get.mock.calls[0]?.[0] ?? '').searchParams);

// In the third case the contracts of "a:x,b:y,a:z" are a, b and a. The action filter replaces the
// actions, and the repeated contract is then listed once.
it.each<[actions.IndexerOptions, string | undefined]>([
  [{ filter: '*:transfer', tokenFilter: 'NVX eosio.token' }, 'eosio.token:transfer'],
  [{ tokenFilter: 'NVX eosio.token' }, 'eosio.token:*'],
  [{ filter: 'a:x,b:y,a:z', actionFilter: 'transfer' }, 'a:transfer,b:transfer'],
  [{ filter: 'a:x,b:y', contractFilter: 'c' }, 'c:x,c:y'],
  [{ contractFilter: 'c' }, 'c:*'],
  [{ contractFilter: 'c', actionFilter: 'x' }, 'c:x'],
  [{ actionFilter: 'x' }, '*:x'],
  [{}, undefined],
])('turns %j into the indexer filter %s', async (options, filter) => {
  const stub = client();
  await actions.getActionsFromHyperion(stub.client, 'alice', options);
  expect(stub.hyperion.get_actions).toHaveBeenCalledWith(
    'alice',
    expect.objectContaining({ filter }),
  );
});

it('asks the explorer if the network has no indexer', async () => {
  const stub = client({ HYPERION_URL: '' });
  // Filters change the query in place and return nothing, so the new key has to show up in the
  // request.
  const hyperionQuery = (account: string, query: Record<string, unknown>) => {
    query['act.name'] = account;
  };
  const actionFilters = { mine: active({ hyperionQuery }), off: { isActive: false } };
  await actions.getActionsFromHyperion(stub.client, 'alice', { limit: 20, actionFilters });
  // `options` arrives as JSON text inside the URL and is therefore parsed separately.
  const { options, ...query } = queryOf(stub);
  expect(query).toEqual({ type: 'get_actions', account: 'alice' });
  expect(JSON.parse(options ?? '')).toEqual({ limit: 20, 'act.name': 'alice' });
});

it('adds the token filter to the contract filters of the DEX history', async () => {
  const dexQuery = (_: string, query: actions.DexQuery) => {
    query.contract_filters.push('a:x', 'a:y');
  };
  const stub = client();
  const tokenFilter = 'NVX eosio.token';
  const filters = { actionFilters: [active({ dexQuery })], actionFilter: 'transfer', tokenFilter };
  await actions.getActionsFromDex(stub.client, 'alice', { ...filters, account_seq_from: 0 });
  // "a:x" and "a:y" merge into "a:transfer". The token's entry is added after that and keeps its
  // "*". A sequence number of 0 counts as not given, so it is missing here.
  expect(queryOf(stub)).toEqual({
    account: 'alice',
    contract_filters: 'a:transfer,eosio.token:*',
  });
  expect(stub.get).toHaveBeenCalledWith(expect.any(String), {});
});

it('searches dfuse by contract and action only if action filters are given', async () => {
  const search = async (options: actions.DfuseOptions) => {
    // `queryOf` looks at the first request only, so each search needs a new stub.
    const stub = client();
    await actions.getActionsFromDfuse(stub.client, 'alice', options);
    return queryOf(stub).q;
  };
  const dfuseQuery = () => 'action:claim';
  // Without `actionFilters` the contract filter has no effect.
  expect(await search({ query: 'me', contractFilter: 'c' })).toBe('me');
  expect(
    await search({
      query: 'me',
      tokenFilter: 'NVX t',
      contractFilter: 'c',
      actionFilter: 'x',
      actionFilters: [active({ dfuseQuery }), active({ dfuseQuery })],
    }),
  ).toBe('me account:t (action:claim OR action:claim) account:c action:x');
  // The line break and the 20 spaces are part of the search text that is sent.
  expect(await search({})).toMatch(/^\(auth:alice OR\n {20}receiver:alice OR/);
});

it('limits a history to a period only if its end is given', async () => {
  const read = async (options: actions.ActionsOptions) => {
    const stub = client();
    await actions.getActions(stub.client, 'alice', undefined, options);
    return queryOf(stub);
  };
  expect(await read({ start: '2024-01-01' })).not.toHaveProperty('date_from');
  // The missing start falls back to CHAIN_START_DATE. Dates without a time are parsed as UTC, so
  // the result doesn't depend on the time zone of the machine.
  expect(await read({ end: '2024-01-01' })).toMatchObject({
    date_from: '2020-04-03T00:00:00.000Z',
    date_to: '2024-01-01T00:00:00.000Z',
  });
});

it('reads native and indexed histories from a given position on', async () => {
  const stub = client();
  await actions.getActions(stub.client, 'alice', 'native', { actionsPerPage: 25, actionSkip: -1 });
  expect(stub.actionsRpc.history_get_actions).toHaveBeenCalledWith('alice', -1, -25);
  // Position -21 is the 21st newest action, so the indexer has to skip 20.
  await actions.getActions(stub.client, 'alice', 'hyperion', { actionSkip: -21 });
  expect(stub.hyperion.get_actions).toHaveBeenCalledWith(
    'alice',
    expect.objectContaining({ skip: 20, limit: 100, sort: 'desc' }),
  );
});
