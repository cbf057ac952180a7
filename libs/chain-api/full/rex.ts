import { readOr } from '@libs/http/readOr';
import { assetToNumber } from '../balances';
import type { ChainClient } from '../chainClient';
import { formatDate, startDate, time, utcTime } from '../dates';
import { encodeName } from '../names';
import { divide, multiply } from '../ratios';
import { type Row, systemRows } from './systemTable';

// REX is the exchange on which owners of tokens lend them to accounts that need CPU time or bandwidth.

type PoolAmount = `total_${'lent' | 'unlent' | 'rent' | 'lendable' | 'rex'}` | 'namebid_proceeds';
type PoolRow = Record<PoolAmount, string> & { version: number; loan_num: number | string };

/** The explorer's names for the networks in its statistics. */
const graphqlNetworkMap = new Map([
  ['jungle', 'jungle'],
  ['bos', 'bos'],
  ['eos', 'mainnet'],
  ['telos', 'telos'],
]);

const CHART_DAYS = 7;

async function rowOfOwner<R = Row>(client: ChainClient, table: string, account: string) {
  const query = { lower_bound: encodeName(account), limit: 1 };
  const rows = await systemRows<R & { owner: string }>(client, table, query);
  // If the account has no row, the node returns the next account's.
  return rows.find(({ owner }) => owner === account);
}

/** Returns an account's order to sell REX, if it is waiting for lent tokens to be returned. */
export const getRexQueued = (client: ChainClient, account: string) =>
  readOr(undefined, 'getRexQueued error', () => rowOfOwner(client, 'rexqueue', account));

export const getRexBalance = (client: ChainClient, account: string) =>
  rowOfOwner(client, 'rexbal', account);

export const getEosDepositedIntoRex = async (client: ChainClient, account: string) =>
  assetToNumber((await rowOfOwner<{ balance: string }>(client, 'rexfund', account))?.balance);

export async function getRexPool(client: ChainClient) {
  const [pool] = await systemRows<PoolRow>(client, 'rexpool');
  if (!pool) throw new Error('The table "rexpool" is empty');
  const total_lent = assetToNumber(pool.total_lent);
  const total_unlent = assetToNumber(pool.total_unlent);
  const total_rent = assetToNumber(pool.total_rent);
  const total_lendable = assetToNumber(pool.total_lendable);
  const total_rex = assetToNumber(pool.total_rex);
  return {
    version: pool.version,
    namebid_proceeds: assetToNumber(pool.namebid_proceeds),
    loan_num: pool.loan_num,
    total_lent,
    total_unlent,
    total_rent,
    total_lendable,
    total_rex,
    lent_percent: multiply(divide(total_lent, total_lendable), 100),
    rex_price: divide(total_lendable, total_rex),
    resource_price: divide(total_unlent, total_rent + 1),
  };
}

async function loansOf(client: ChainClient, table: string, account: string) {
  const rows = await systemRows<Row & { from: string }>(client, table, {
    table_key: 'byowner',
    key_type: 'i64',
    index_position: 3,
    lower_bound: encodeName(account),
    limit: 100,
  });
  return rows.filter(({ from }) => from === account);
}

export const getRexCpuLoans = (client: ChainClient, account: string) =>
  loansOf(client, 'cpuloan', account);

export const getRexNetLoans = (client: ChainClient, account: string) =>
  loansOf(client, 'netloan', account);

/**
 * Returns the list in a field of the explorer's GraphQL service. `selection` contains the field's arguments
 * and subfields.
 */
async function queryList<T>({ constants, post }: ChainClient, field: string, selection: string) {
  const response = await post<{ data?: Record<string, T[]> }>(
    `${constants.SOVEK_API}/graphql/v1alpha1/graphql`,
    { query: `query { ${field}${selection} }`, variables: null },
  );
  return response?.data?.[field] ?? [];
}

/** Returns the yield of lending. `metric` is the name of a rate, such as "mpr" for the monthly one. */
export async function getRexReturnRate(client: ChainClient, metric = 'mpr'): Promise<number> {
  const network = graphqlNetworkMap.get(client.constants.CHAIN);
  if (!network) return 0;
  // The name becomes part of the query.
  if (!/^\w+$/.test(metric)) throw new Error(`"${metric}" is not a metric`);
  const [figures] = await queryList<Row>(client, `${network}_${metric}`, ` { ${metric} }`);
  return Math.abs(Number(figures?.[metric] ?? 0));
}

/**
 * Returns time, open, high, low and close of the price of REX in the last week. If the explorer has no
 * statistics of the network, the result is an object with an empty list instead.
 */
export async function getRexPriceChart(client: ChainClient): Promise<Row[] | { actions: never[] }> {
  const network = graphqlNetworkMap.get(client.constants.CHAIN);
  if (!network) return { actions: [] };
  const now = time();
  const [from, to] = [startDate(now, CHART_DAYS), now].map((date) => formatDate(utcTime(date)));
  const selection = `(args: { from_time: "${from}", to_time: "${to}" }) { t o h l c }`;
  return queryList<Row>(client, `${network}_pricechart`, selection);
}
