import { readOr } from '@libs/http/readOr';
import type { ChainClient } from '../chainClient';
import { encodeName } from '../names';
import { readPages } from '../pages';
import type { Row } from './systemTable';

// The DAPP network is a group of contracts on EOS through which applications pay for external services.

const SERVICES = 'dappservices';
/** This contract holds the tokens of an airdrop. It stakes them under its own name for the owners. */
const HODL = 'dappairhodl1';
/** The symbol of the token DAPP, encoded as a name. */
const STATISTICS_SCOPE = '......2ke1.o4';

export const getDappStats = ({ rpc }: ChainClient): Promise<Row> =>
  readOr({}, 'getDappStats error', async () => {
    const query = { code: SERVICES, scope: STATISTICS_SCOPE, table: 'statext', limit: 1 };
    return (await rpc.get_table_rows<Row>(query)).rows[0] ?? {};
  });

/** Returns the offers of the network's service providers. */
export const getDspPackages = ({ rpc }: ChainClient): Promise<Row[]> =>
  readOr([], 'getDspPackages error', async () => {
    const query = { code: SERVICES, scope: SERVICES, table: 'package', limit: 500 };
    return (await rpc.get_table_rows<Row>(query)).rows;
  });

/** Returns an account's rows. Most networks lack these contracts, so a failure is not logged. */
async function accountRows(
  { rpc }: ChainClient,
  account: string,
  query: { code: string; table: string; limit: number },
): Promise<Row[]> {
  try {
    return (await rpc.get_table_rows<Row>({ ...query, scope: encodeName(account) })).rows;
  } catch {
    return [];
  }
}

const balanceIn = async (client: ChainClient, code: string, account: string): Promise<Row> =>
  (await accountRows(client, account, { code, table: 'accounts', limit: 1 }))[0] ?? {};

export const getDappBalance = (client: ChainClient, account: string) =>
  balanceIn(client, SERVICES, account);

export const getDapphodlBalance = (client: ChainClient, account: string) =>
  balanceIn(client, HODL, account);

async function stakingRows(client: ChainClient, table: string, account: string): Promise<Row[]> {
  const rows = await accountRows(client, account, { code: SERVICES, table, limit: 100 });
  return rows.map((row) => ({ ...row, scope: account }));
}

export const getDappStakes = (client: ChainClient, account: string) =>
  stakingRows(client, 'staking', account);

export const getDappUnstakes = (client: ChainClient, account: string) =>
  stakingRows(client, 'refunds', account);

/**
 * Returns an account's rows. The table contains the rows of all accounts, so every page is read. If a page
 * fails, the rows of the earlier pages are returned.
 */
async function hodlRows({ rpc }: ChainClient, table: string, account: string, lower_bound = '') {
  const rows = await readPages<Row & { id: number | string }>(
    rpc,
    { code: SERVICES, scope: HODL, table, lower_bound, limit: 1000 },
    { boundAfter: ({ id }) => String(BigInt(id) + 1n), onFailure: () => {} },
  );
  return rows.filter((row) => row.account === account).map((row) => ({ ...row, scope: HODL }));
}

export const getDapphodlStakes = (client: ChainClient, account: string, lower_bound?: string) =>
  hodlRows(client, 'staking', account, lower_bound);

export const getDapphodlUnstakes = (client: ChainClient, account: string) =>
  hodlRows(client, 'refunds', account);
