/*
 * Runs the chain client against a sandbox of the light API, three nodes and the indexer, and
 * checks which of them is asked and what the caller gets. A typical test reads while all services
 * respond, then breaks or replaces the answers of some through `control` and reads again. Faults
 * add up within a test until the reset before the next one, so the order of the steps matters.
 * Both clients are created once and shared by all tests.
 */
import { setChainSettings } from '@libs/chain-constants/chainSettings';
import { beforeEach, expect, it } from 'vitest';
import { SandboxControl } from '../../sandbox/control';
import { seeds } from '../../sandbox/seeds';
import { PublicKey } from './antelope';
import { ApiClass } from './apiClass';
import { readAccountTokens } from './balances';

const settings = globalThis.walletPage?.settings as WalletSettings;
setChainSettings(settings);
/**
 * The sandbox is controlled through the same origin that serves the explorer API.
 */
const control = new SandboxControl(new URL(settings.explorerApi).origin);

const mainnet = new ApiClass('norvix');
const testnet = new ApiClass('norvix-test');
const keyOf = (seed: { publicKey: string }) => PublicKey.from(seed.publicKey).toLegacyString();

/**
 * The body is deliberately not JSON, so an error made from it has no text of its own and shows the
 * fallback message "Error".
 */
const fail = async (...services: string[]) => {
  for (const service of services) await control.fault(service, { status: 500, body: 'down' });
};

/** Returns the services that received a request since the last call, without the name of their network. */
const asked = async () =>
  (await control.takeRequests()).map(({ service }) => service.replace(/.*\//, ''));

// Some tests compare the complete list of requests, so neither faults nor requests of an earlier
// test may remain.
beforeEach(() => control.reset());

it('finds the accounts of a key as long as one source responds', async () => {
  const accounts = seeds.carol.norvix;
  const key = keyOf(seeds.carol);
  expect(await mainnet.getKeyAccounts(key)).toEqual(accounts);
  // The prefix of a key only names a network, so the same key written with another prefix must
  // find the same accounts.
  expect(await mainnet.getKeyAccounts(key.replace('EOS', 'FIO'))).toEqual(accounts);
  expect(await asked()).toEqual(['light-api', 'light-api']);

  await fail('norvix/light-api');
  expect(await mainnet.getKeyAccounts(key)).toEqual(accounts);
  // The list is sorted because the order of the requests does not matter here, only that each node
  // was asked once.
  expect((await asked()).sort()).toEqual(['light-api', 'node1', 'node2', 'node3']);

  await fail('norvix/node*');
  expect(await mainnet.getKeyAccounts(key)).toEqual(accounts);
  expect((await asked()).at(-1)).toBe('hyperion');

  await fail('norvix/hyperion');
  // Without any source the result is an empty list, not an exception. A caller therefore cannot
  // take an empty list as proof that the key has no accounts.
  expect(await mainnet.getKeyAccounts(key)).toEqual([]);
  expect(await asked()).toContain('hyperion');
});

it('finds the accounts of a key on all networks with one request', async () => {
  const accounts = ['alice'];
  // The results name the test network without the hyphen that the argument of `ApiClass` has.
  expect(await mainnet.getKeyAccountsForAllChains(keyOf(seeds.alice))).toEqual([
    { chain: 'norvix', accounts },
    { chain: 'norvixtest', accounts },
  ]);
  expect(await mainnet.getKeyAccountsForAllChains(keyOf(seeds.stranger))).toEqual([]);
});

it('asks no other source if the first one reports that a key has no accounts', async () => {
  expect(await mainnet.getKeyAccounts(keyOf(seeds.stranger))).toEqual([]);
  // An empty answer is final, unlike a failed request: neither the nodes nor the indexer is asked
  // for a second opinion.
  expect(await asked()).toEqual(['light-api']);
});

it('asks the light API again instead of the DEX history, which does not know the accounts of a key', async () => {
  await fail('norvix-test/light-api');
  expect(await testnet.getKeyAccounts(keyOf(seeds.tina))).toEqual(['tina']);
  // The order counts here, and no node is in the list. `asked` removes the network, so both
  // requests to the light API look the same.
  expect(await asked()).toEqual(['light-api', 'light-api', 'hyperion']);
});

it('reads the same balances from the light API and from the indexer', async () => {
  const tokens = async () => {
    const balances = await mainnet.getAccountTokens('colin');
    // The amounts are compared as numbers, so that "1.50" and "1.5" count as equal if the sources
    // write them differently.
    return balances.map(
      ({ currency, amountText, decimals }) => `${currency} ${Number(amountText)} ${decimals}`,
    );
  };
  const fromLightApi = await tokens();
  // Without a minimum, two empty lists would also be equal and the comparison would prove nothing.
  expect(fromLightApi.length).toBeGreaterThan(450);
  expect(await asked()).toEqual(['light-api']);
  await fail('norvix/light-api');
  expect(await tokens()).toEqual(fromLightApi);
  await fail('norvix/hyperion');
  expect(await tokens()).toEqual([]);
});

it.each([
  [
    'norvix/light-api',
    '{"balances":[{"currency":"BIG","amount":"12345678901.23456789","contract":"t","decimals":"8"}]}',
  ],
  [
    'norvix/hyperion',
    '{"tokens":[{"symbol":"BIG","amount":12345678901.23456789,"contract":"t","precision":8}]}',
  ],
])('keeps all digits of an amount from %s', async (service, body) => {
  // The light API has to be down for the indexer to be asked. In the first case the next fault
  // takes the place of this one.
  await fail('norvix/light-api');
  await control.fault(service, { body });
  // A double holds about 17 significant digits, so `amount` ends in .234568 while `amountText`
  // keeps all eight decimals. The indexer sends a JSON number, whose last digits would be lost if
  // the body went through a plain `JSON.parse` first.
  expect(await mainnet.getAccountTokens('colin')).toEqual([
    {
      currency: 'BIG',
      amount: 12345678901.234568,
      amountText: '12345678901.23456789',
      contract: 't',
      decimals: 8,
    },
  ]);
});

it('does not write out an amount with a huge exponent, whose zeros could fill the memory', async () => {
  await control.fault('norvix/hyperion', { body: '{"amount":1e100,"other":{"amount":1e20}}' });
  const response = await mainnet.createIndexer()?.get('/', {});
  // 1e20 becomes text with 21 digits, but 1e100 stays a number. Both forms have to be expected by
  // whoever reads an amount from this response.
  expect(response).toEqual({ amount: 1e100, other: { amount: `1${'0'.repeat(20)}` } });
});

it.each([
  ['norvix/light-api', 'balances', 'currency', 'decimals'],
  ['norvix/hyperion', 'tokens', 'symbol', 'precision'],
])('omits only the unreadable balances of %s', async (service, list, symbol, decimals) => {
  const good = { [symbol]: 'NVX', amount: '1.5', contract: 'eosio.token', [decimals]: 4 };
  // These are a negative amount, missing decimals, far too many decimals, and a contract that is
  // not a string.
  const changes = [{ amount: '-1' }, { [decimals]: null }, { [decimals]: 1e9 }, { contract: 7 }];
  // Each bad row has its own symbol, T0 to T3, so it cannot be mistaken for the good NVX row or
  // for a duplicate of another.
  const unreadable = [
    null,
    ...changes.map((change, i) => ({ ...good, [symbol]: `T${i}`, ...change })),
  ];
  // Both sources fail first, and then the tested one gets its rows, so that the other cannot fill
  // in for it.
  const read = async (rows: unknown[]) => {
    await fail('norvix/light-api');
    await fail('norvix/hyperion');
    await control.fault(service, { body: JSON.stringify({ [list]: rows }) });
    return readAccountTokens(mainnet, 'colin');
  };
  expect(await read([...unreadable, good])).toMatchObject([{ currency: 'NVX', amountText: '1.5' }]);
  // If there are rows but none is readable, the result is undefined. An empty list would claim
  // that the account has no tokens.
  expect(await read(unreadable)).toBeUndefined();
});

it('lists the last transfers of one token, newest first', async () => {
  // A filter changes the query object that it is given; its return value is not used here.
  const hyperionQuery = (_: string, query: Record<string, unknown>) => {
    Object.assign(query, {
      'act.account': 'eosio.token',
      'act.name': 'transfer',
      'transfer.symbol': 'NVX',
    });
  };
  const options = {
    limit: 20,
    sort: 'desc',
    skip: 0,
    actionFilters: [{ isActive: true, hyperionQuery }],
  };
  const { actions } = await mainnet.getActionsFromHyperion('alice', options);
  expect(actions).toHaveLength(20);
  expect(actions[0]?.action_trace).toMatchObject({
    act: { data: { from: 'zoe', to: 'alice', amount: '15.0000', symbol: 'NVX', memo: 'Lunch' } },
    trx_id: expect.stringMatching(/^[0-9a-f]{64}$/),
    '@timestamp': expect.stringMatching(/^[\dT:.-]+$/),
  });
  await fail('norvix/hyperion');
  // A failed request must reject, because an empty list would look like an account without
  // transfers.
  await expect(mainnet.getActionsFromHyperion('alice', options)).rejects.toThrow('Error');
});

it('returns the same action from every kind of history', async () => {
  const { actions } = await mainnet.getActionsFromHyperion('alice', { limit: 1 });
  const [newest] = actions;
  const id = newest?.trx_id ?? '';
  const responses = [
    await mainnet.getActions('alice', 'native', { actionsPerPage: 1, actionSkip: -1 }),
    await mainnet.getActions('alice', 'dex', { actionsPerPage: 1 }),
    await mainnet.getHistoryTransaction(id),
    await mainnet.getHyperionTransaction(id),
    await mainnet.getDexTransaction(id),
  ];
  for (const response of responses) {
    // A response without `actions` leaves `action` undefined, which fails the next expectation.
    const [action] = 'actions' in response ? response.actions : [];
    expect(action).toMatchObject({
      trx_id: id,
      '@timestamp': newest?.['@timestamp'],
      action_trace: { act: { name: 'transfer', data: newest?.action_trace.act.data } },
    });
  }
  await expect(mainnet.getHyperionTransaction('0'.repeat(64))).rejects.toThrow('TX not found');
});

it("does not return the next account's row if an account has none", async () => {
  expect(await mainnet.getNorvixAvatar('alice')).toMatchObject({
    acc: 'alice',
    name: 'Alice Meadows',
  });
  expect(await mainnet.getNvxVoter('alice')).toMatchObject({ owner: 'alice' });
  // "alicf" sorts right after "alice". A node that looks up a lower bound answers with the next
  // existing row, so the owner of the row has to be compared with the requested name.
  expect(await mainnet.getNorvixAvatar('alicf')).toBeUndefined();
  expect(await mainnet.getNvxVoter('alicf')).toBeUndefined();
  // A text that cannot be an account name gives undefined, not an exception.
  expect(await mainnet.getNorvixAvatar('not a name!')).toBeUndefined();
});

it('the rewards, which can be staked again, are not those of a single node', async () => {
  const path = '/v1/chain/get_table_rows';
  // This leaves one node that can read tables, and `getNvxVoter` needs the rows of at least two.
  for (const node of ['norvix/node2', 'norvix/node3'])
    await control.fault(node, { path, status: 503 });
  await expect(mainnet.getNvxVoter('alice')).rejects.toThrow();
});

it('knows which accounts have a verified owner', async () => {
  const isVerified = async (account: string) =>
    (await mainnet.rpc.isLightKYCVerified(account))[0]?.isLightKYCVerified;
  await control.run(
    'norvix.execute',
    'norvix',
    'eosio.norvix',
    'userverify',
    { acc: 'zoe', verified: 1 },
    'eosio.norvix',
  );
  // An account that was not verified must give false itself; undefined would fail here.
  expect([await isVerified('zoe'), await isVerified('zof')]).toEqual([true, false]);
});

it('returns profiles sorted by account name, beginning at a given name', async () => {
  const found = await mainnet.getNorvixAvatars('al', 3);
  // The limit of 3 ends the list before "alice", which would come next among the known names.
  expect(found.map(({ acc }) => acc)).toEqual(['alan', 'albert', 'alexis']);
  expect(await mainnet.getNorvixAvatars('zzzz', 20)).toEqual([]);
  expect(await mainnet.getNorvixAvatars('Al!', 20)).toEqual([]);
});

it('throws instead of reporting no stake if the nodes do not respond, and returns 0 only for the totals', async () => {
  // Stakes keep the asset string of the chain, while `getNvxAccountRefund` converts its quantity
  // to a number.
  expect(await mainnet.getNvxAccountStakes('alice')).toMatchObject([{ quantity: '4750.0000 NVX' }]);
  expect(await mainnet.getNvxAccountRefund('alice')).toMatchObject({ quantity: 250 });
  expect(await mainnet.getNvxAccountStakes('nora')).toEqual([]);
  expect(await mainnet.getNvxAccountRefund('nora')).toBeUndefined();
  await fail('norvix/node*');
  await expect(mainnet.getNvxAccountStakes('alice')).rejects.toThrow('Error');
  await expect(mainnet.getNvxAccountRefund('alice')).rejects.toThrow('Error');
  // `getNvxTotalStakedAndApr` catches its own errors, so one failed read of the three turns the
  // whole result into 0.
  expect(await mainnet.getNvxTotalStakedAndApr()).toBe(0);
});

it('believes no single node that denies a stake or a refund', async () => {
  // This node responds correctly in form, so nothing but a comparison with the other two nodes can
  // expose the empty table.
  await control.fault('norvix/node1', { body: '{"rows":[]}', path: '/v1/chain/get_table_rows' });
  expect(await mainnet.getNvxAccountStakes('alice')).toMatchObject([{ quantity: '4750.0000 NVX' }]);
  expect(await mainnet.getNvxAccountRefund('alice')).toMatchObject({ quantity: 250 });
});

it('lists the same producers from the explorer and from the chain', async () => {
  const explorer = await mainnet.getProducers(1, 100);
  const local = await mainnet.getProducers(1, 100, true);
  // The explorer returns an object with a list of producers, the chain returns the list itself.
  // The check also narrows the types for the lines below.
  if (!explorer || Array.isArray(explorer) || !Array.isArray(local))
    throw new Error('A response has the wrong format');
  // Both lists are sorted because only their members have to match, not their ranking.
  const owners = (list: { owner: string }[]) => list.map(({ owner }) => owner).sort();
  expect(owners(explorer.producers)).toEqual(owners(local));
  expect(explorer.producers[0]).toHaveProperty('candidate_name');
});

it('returns null for the balance of a token that the account does not have, or if no node responds', async () => {
  const held = await control.run('norvix.balance', 'norvix', 'alice', 'NVX');
  expect(await mainnet.getTokenBalance('eosio.token', 'alice', 'NVX')).toBe(held);
  expect(await mainnet.getTokenBalance('eosio.token', 'alice', 'NONE')).toBeNull();
  await fail('norvix/node*');
  // Null stands for both cases, so a caller must not show it as a balance of zero.
  expect(await mainnet.getTokenBalance('eosio.token', 'alice', 'NVX')).toBeNull();
});

it('finds the creator of an account, the accounts that it controls, and the voters of a producer', async () => {
  // The weight of 1 reaches the threshold of 1, so alice's active permission alone satisfies the
  // new permission of nora.
  const accounts = [{ permission: { actor: 'alice', permission: 'active' }, weight: 1 }];
  const auth = { threshold: 1, keys: [], accounts, waits: [] };
  const change = { account: 'nora', permission: 'helper', parent: 'active', auth };
  await control.run('norvix.execute', 'norvix', 'eosio', 'updateauth', change, 'nora');
  expect(await mainnet.getControlledAccounts('alice')).toEqual({ controlled_accounts: ['nora'] });
  // The change was made on one network and must not appear on the other, although both have an
  // account named alice.
  expect(await testnet.getControlledAccounts('alice')).toEqual({ controlled_accounts: [] });
  expect(await mainnet.getParent('alice')).toMatchObject({ creator: expect.any(String) });
  expect(await mainnet.dfuseGetKeyAccounts(keyOf(seeds.alice))).toEqual(['alice']);

  const voter = (await mainnet.getVoters('bluepeak'))?.find(({ account }) => account === 'alice');
  // If alice is not among the voters, `vote` is undefined and the fallback gives NaN, so the
  // expectation fails instead of comparing two equal defaults.
  expect(voter?.vote).toBe(mainnet.weightedVoteToNumber(voter?.weight ?? Number.NaN));
  expect(voter?.vote).toBeGreaterThan(0);
});
