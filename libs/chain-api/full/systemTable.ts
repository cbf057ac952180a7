import type { ChainClient } from '../chainClient';
import type { TableQuery } from '../nodeClient';

/** A row that the client returns without reading its columns. */
export type Row = Record<string, unknown>;

/** Returns one page of a table of the system contract. The default scope is the contract's own name. */
export async function systemRows<R = Row>(
  { constants, rpc }: ChainClient,
  table: string,
  query: Partial<TableQuery> = {},
): Promise<R[]> {
  const { EOSIO: code } = constants;
  return (await rpc.get_table_rows<R>({ code, scope: code, table, ...query })).rows;
}
