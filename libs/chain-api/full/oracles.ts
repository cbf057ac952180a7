import type { ChainClient } from '../chainClient';
import { readPages } from '../pages';

export interface OracleData {
  feed_index: number;
  [member: string]: unknown;
}

const ORACLES = { code: 'oracles', scope: 'oracles' };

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

/** When a later page fails, the earlier ones are kept. */
const readAll = <Row>({ rpc }: ChainClient, table: string, lower_bound?: string) =>
  readPages<Row>(
    rpc,
    { ...ORACLES, table, lower_bound, limit: -1 },
    { onFailure: (error) => debug.error(`Oracle table "${table}" error`, error) },
  );

export const getAllOracleData = (client: ChainClient, lowerBound: string) =>
  readAll<OracleData>(client, 'data', lowerBound);

export const getAllOracleFeeds = (client: ChainClient, lowerBound?: string) =>
  readAll<Record<string, unknown>>(client, 'feeds', lowerBound);
