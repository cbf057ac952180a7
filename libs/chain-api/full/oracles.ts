import { readOr } from '@libs/http/readOr';
import type { ChainClient } from '../chainClient';
import { readPages } from '../pages';

export interface OracleData {
  feed_index: number;
  [member: string]: unknown;
}

const ORACLES = { code: 'oracles', scope: 'oracles' };

async function readFeedData({ rpc }: ChainClient, feedIndex: number, limit: number) {
  const bound = String(feedIndex);
  const query = { ...ORACLES, table: 'data', lower_bound: bound, upper_bound: bound, limit };
  return (await rpc.get_table_rows<OracleData>(query)).rows[0];
}

export const getNvxOracleData = (client: ChainClient, feedIndex: number) =>
  readOr(undefined, 'getNvxOracleData error', () => readFeedData(client, feedIndex, 1));

/** Returns the data like `getNvxOracleData`, and checks that the node has respected the bounds. */
export const getSpecificOracleData = (client: ChainClient, feedIndex: number) =>
  readOr(undefined, 'getSpecificOracleData error', async () => {
    const row = await readFeedData(client, feedIndex, -1);
    return row?.feed_index === feedIndex ? row : undefined;
  });

/** Returns the rows of all pages. If a page fails, the rows of the earlier pages are returned. */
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
