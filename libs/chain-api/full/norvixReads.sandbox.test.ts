/*
 * Checks the client's reads of accounts, chain limits, rankings, staking plans, oracle feeds and
 * transfers against the sandbox. Where a test needs particular data, it first writes table rows
 * with `put` or runs transfers, and then compares what the client returns. The recorded request
 * paths also show which service was asked, or that none was. Each test starts from a reset chain.
 */
import { beforeEach, expect, it } from 'vitest';
import { control, createClient, takeRequestPaths } from '../../../sandbox/eosio/testClient';

const client = createClient('norvix');
/**
 * The contract's name also serves as the scope, so this suits only tables that a contract keeps
 * under its own name.
 */
const put = (code: string, table: string, rows: object[]) =>
  control.run('eosio.put', 'norvix', code, table, code, rows);

beforeEach(() => control.reset());

it('finds accounts by the beginning of their names', async () => {
  for (const prefix of ['', '.a', 'a-b', 'a/b', 'a&b']) {
    expect(await client.searchAccount(prefix, 10)).toEqual([]);
  }
  // These prefixes are turned down before any request is made.
  expect(await takeRequestPaths()).toEqual([]);
  expect(await client.searchAccount('Carol', 10)).toEqual(['carol', 'carolbakery', 'carolsavings']);
  // The limit cuts the list in alphabetical order, so alice, who also matches, is left out.
  expect(await client.searchAccount('al', 2)).toEqual(['alan', 'albert']);
});

it("reads the chain's limits, and the accounts with the most resources", async () => {
  expect(await client.getChainTable()).toMatchObject({ max_transaction_lifetime: 3600 });
  expect(await client.getEosTopStakes()).toContainEqual(['alice', expect.any(Number)]);
  expect(await client.getEosTopRams(10)).toHaveLength(10);
  expect(await takeRequestPaths()).toContain('norvix/light-api/api/topstake/norvix/500');
  await expect(createClient('fio').getEosTopRams()).rejects.toThrow('Light API not supported');
});

it('ranks the proxies from the indexer if the network has no directory of them', async () => {
  const voter = await client.getVoter('alice');
  // Copies alice's row, so that members the test does not care about keep realistic values.
  const proxy = (owner: string, last_vote_weight: string) => ({
    ...voter,
    owner,
    last_vote_weight,
    is_proxy: true,
  });
  await put('eosio', 'voters', [proxy('nora', '50000'), proxy('zoe', '120000')]);
  // The weights are strings in the table, and as text "50000" would sort above "120000". In the
  // result 10,000 units count as one, hence 12 and 5.
  expect(await client.getProxies()).toEqual([
    { account: 'zoe', weight: 12, rank: 1 },
    { account: 'nora', weight: 5, rank: 2 },
  ]);
  expect(await client.getProxyData('zoe')).toBeUndefined();
});

it("reads the plans of long staking, shortest first, and an account's own stakes", async () => {
  // The longer plan gets index 0, so returning the rows in table order would fail the test.
  const plans = [365, 90].map((plan_days, index) => ({ index, plan_days, multiplier: 100 }));
  const stakes = ['carol', 'alice', 'carol'].map((account, index) => ({
    index,
    plan_index: 0,
    account,
    staked: '1.0000 NVX',
  }));
  await put('longstaking', 'plans', plans);
  await put('longstaking', 'stakes', stakes);
  expect(await client.getNvxLongstakePlans()).toEqual([plans[1], plans[0]]);
  expect(await client.getNvxLongstakeStakes('carol')).toEqual([stakes[0], stakes[2]]);
  expect(await client.getNvxLongstakeStakes('bruno')).toEqual([]);
});

it.each(['getNvxOracleData', 'getSpecificOracleData'] as const)(
  '%s reads the data of one feed',
  async (read) => {
    const row = { feed_index: 4, aggregate: '0.25' };
    await put('oracles', 'data', [row]);
    // The table has only feed 4, so asking for feed 3 must not return a neighbouring row.
    expect([await client[read](4), await client[read](3)]).toEqual([row, undefined]);
  },
);

it("searches an account's actions with dfuse", async () => {
  await control.run('norvix.transfer', 'norvix', 'alice', 'nora', '1.5000 NVX');
  await control.run('norvix.transfer', 'norvix', 'alice', 'nora', '2.000000 XUSDC');
  await control.run('norvix.transfer', 'norvix', 'alice', 'bruno', '3.0000 NVX');
  const amounts = async (options: object) => {
    const { actions } = await client.getActionsFromDfuse('nora', options);
    return actions.map(({ action_trace }) => action_trace.act.data.amount);
  };
  const transfers = { actionFilters: [], actionFilter: 'transfer' };
  // Without a direction the newest transfer comes first. The payment to bruno is missing because
  // it does not involve nora.
  expect(await amounts(transfers)).toEqual(['2.000000', '1.5000']);
  expect(await amounts({ ...transfers, direction: 'asc', limit: 1 })).toEqual(['1.5000']);
  // The filter names symbol and contract, which excludes the XUSDC transfer.
  expect(await amounts({ tokenFilter: 'NVX eosio.token' })).toEqual(['1.5000']);
});
