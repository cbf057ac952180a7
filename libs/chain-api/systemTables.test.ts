/*
 * Checks the arithmetic and the paging of the code that reads system tables, with a stub in place
 * of the node. Each test passes `client` a function that supplies the rows for a query. Faked time
 * is restored after each test.
 */
import { afterEach, expect, it, vi } from 'vitest';
import type { ChainClient } from './chainClient';
import { encodeName } from './names';
import type { TableQuery } from './nodeClient';
import { calculateVoteWeight, getProducersLocal, weightedVoteToNumber } from './producers';
import { getNvxTotalStakedAndApr } from './staking';

const constants = {
  EOSIO: 'eosio',
  EOSIO_TOKEN: 'eosio.token',
  CORE_SYMBOL: 'NVX',
  CORE_PRECISION: 4,
  CHAIN: 'norvix',
};

/** Creates a client whose node returns the given rows. */
function client(
  rowsOf: (query: TableQuery) => object[],
  changedConstants: Partial<typeof constants> = {},
) {
  const get_table_rows = vi.fn(async (query: TableQuery) => {
    const rows = rowsOf(query);
    // Cuts the rows at the limit, and `more` tells the caller that another page is needed.
    return { rows: rows.slice(0, query.limit), more: rows.length > (query.limit ?? 10) };
  });
  const get_currency_stats = async () => ({ NVX: { supply: '1000000.0000 NVX' } });
  const stub = {
    constants: { ...constants, ...changedConstants },
    rpc: { get_table_rows, get_currency_stats },
  };
  return stub as unknown as ChainClient & typeof stub;
}

afterEach(() => {
  vi.useRealTimers();
});

it('computes the shares of the yearly inflation and the yield of staking, or returns 0 without data', async () => {
  const tables: Record<string, object> = {
    globalsd: { totalrstaked: '1000000000' },
    global4: {
      continuous_rate: '0.05000000000000000',
      inflation_pay_factor: 50000,
      votepay_factor: 40000,
    },
  };
  // Inflation is 0.05 × 1,000,000 = 50,000. A quarter, 12,500, goes to yield farming. Of the other
  // 37,500, producers get 10000/50000 = 7,500, a quarter of it for blocks. Two thirds of the
  // remaining 30,000 go to staking, and 20,000 / 100,000 staked is 20 percent.
  expect(await getNvxTotalStakedAndApr(client(({ table }) => [tables[table] ?? {}]))).toEqual({
    supply: 1_000_000,
    yieldFarming: 12_500,
    producers: 7_500,
    producersBlock: 1_875,
    producersVote: 5_625,
    consortium: 10_000,
    staking: 20_000,
    totalStaked: 100_000,
    apr: 20,
  });
  // An empty table makes `systemRow` throw, which the caller turns into 0.
  expect(await getNvxTotalStakedAndApr(client(() => []))).toBe(0);
});

it('reads the producers from all pages, and lists each producer once', async () => {
  const letters = [...'abcdefghijkl'];
  const all = letters.flatMap((a) => letters.map((b) => ({ owner: `producer.${a}${b}` })));
  const key = ({ owner }: { owner: string }) => BigInt(encodeName(owner));
  // The lower bound is inclusive, so a page that begins at the last known owner returns that owner
  // again.
  const stub = client(({ lower_bound = '0' }) =>
    all.filter((producer) => key(producer) >= BigInt(lower_bound)),
  );
  expect(await getProducersLocal(stub)).toEqual(all);
  // The 12 × 12 = 144 producers do not fit on one page.
  expect(stub.rpc.get_table_rows).toHaveBeenCalledTimes(2);
});

it('doubles the weight of votes each year, and on WAX each quarter', () => {
  const start = Date.UTC(2000, 0, 1);
  const week = 604_800_000;
  const weightAt = (time: number, CHAIN = 'norvix') => {
    vi.useFakeTimers({ now: time });
    return calculateVoteWeight(client(() => [], { CHAIN }));
  };
  expect(weightAt(start + 52 * week)).toBe(2);
  // Only full weeks count: one second before week 52 the exponent is still 51/52.
  expect(weightAt(start + 52 * week - 1000)).toBe(2 ** (51 / 52));
  expect(weightAt(start + 13 * week, 'wax')).toBe(2);
});

it('converts a weighted vote to a number of tokens', () => {
  // 50000 / 2 gives 25000 units, which are 2.5 tokens with 4 decimals.
  expect(
    weightedVoteToNumber(
      client(() => []),
      '50000',
      2,
    ),
  ).toBe(2.5);
});
