import type { ChainClient } from './chainClient';
import { encodeName } from './names';
import { stripEmojis } from './stripEmojis';

/** An account's public profile. */
export interface UsersInfoRow {
  acc: string;
  name: string;
  /** Image data or an address. */
  avatar: string;
  verified?: number | boolean;
}

export interface OracleData {
  feed_index: number;
  [member: string]: unknown;
}

const ORACLES = { code: 'oracles', scope: 'oracles' };

/** Profiles from an account's place in the table on; other networks than Norvix have none. */
async function readProfiles({ constants, rpc }: ChainClient, from: string, limit: number) {
  if (!constants.CHAIN.includes('norvix')) return [];
  const { rows } = await rpc.get_table_rows<UsersInfoRow>({
    ...{ code: 'eosio.norvix', scope: 'eosio.norvix', table: 'usersinfo' },
    ...{ lower_bound: encodeName(from), key_type: 'i64', index_position: 1, limit },
  });
  for (const row of rows) row.name = stripEmojis(row.name);
  return rows;
}

export async function getNorvixAvatar(
  client: ChainClient,
  account: string,
): Promise<UsersInfoRow | undefined> {
  try {
    // Without a row of its own, the account's place is taken by the next one's.
    return (await readProfiles(client, account, 1)).find(({ acc }) => acc === account);
  } catch (error) {
    debug.error('getNorvixAvatar error', error);
    return undefined;
  }
}

/** The first profiles from an account name on, in the order of the names. */
export async function getNorvixAvatars(
  client: ChainClient,
  lowerBound: string,
  limit = 10,
): Promise<UsersInfoRow[]> {
  try {
    return await readProfiles(client, lowerBound, limit);
  } catch (error) {
    debug.error('getNorvixAvatar error', error);
    return [];
  }
}

export async function getNvxOracleData(
  { rpc }: ChainClient,
  feedIndex: number,
): Promise<OracleData | undefined> {
  try {
    const bound = String(feedIndex);
    const query = { ...ORACLES, table: 'data', lower_bound: bound, upper_bound: bound, limit: 1 };
    return (await rpc.get_table_rows<OracleData>(query)).rows[0];
  } catch (error) {
    debug.error('getNvxOracleData error', error);
    return undefined;
  }
}

export async function getSpecificOracleData(
  { rpc }: ChainClient,
  feedIndex: number,
): Promise<OracleData | undefined> {
  try {
    const bound = String(feedIndex);
    const query = { ...ORACLES, table: 'data', lower_bound: bound, upper_bound: bound, limit: -1 };
    const [row] = (await rpc.get_table_rows<OracleData>(query)).rows;
    return row?.feed_index === feedIndex ? row : undefined;
  } catch (error) {
    debug.error('getSpecificOracleData error', error);
    return undefined;
  }
}

/** All rows of a table from a bound on. When a later page fails, the earlier ones are kept. */
async function readOracles<Row>({ rpc }: ChainClient, table: string, from?: string) {
  const rows: Row[] = [];
  try {
    for (let lower_bound = from; ; ) {
      const page = await rpc.get_table_rows<Row>({ ...ORACLES, table, lower_bound, limit: -1 });
      rows.push(...page.rows);
      // An answer that promises more without moving on would be read for ever.
      if (!page.more || !page.next_key || page.next_key === lower_bound) break;
      lower_bound = page.next_key;
    }
  } catch (error) {
    debug.error(`Oracle table "${table}" error`, error);
  }
  return rows;
}

export const getAllOracleData = (client: ChainClient, lowerBound: string) =>
  readOracles<OracleData>(client, 'data', lowerBound);

export const getAllOracleFeeds = (client: ChainClient, lowerBound?: string) =>
  readOracles<Record<string, unknown>>(client, 'feeds', lowerBound);
