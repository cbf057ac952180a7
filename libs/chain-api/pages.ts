import type { NodeClient, TableQuery } from './nodeClient';

interface Paging<Row> {
  /** Where the next page begins, from the last row of this one; else at the node's `next_key`. */
  boundAfter?(last: Row): string;
  /** With this, a failure ends the reading and the pages before it are kept. */
  onFailure?(error: unknown): void;
}

/** All rows of a query. It also ends when a node promises more without moving on. */
export async function readPages<Row>(
  rpc: NodeClient,
  query: TableQuery,
  { boundAfter, onFailure }: Paging<Row> = {},
): Promise<Row[]> {
  const all: Row[] = [];
  const bounds = new Set<string>();
  try {
    for (let { lower_bound } = query; ; ) {
      const { rows, more, next_key } = await rpc.get_table_rows<Row>({ ...query, lower_bound });
      const last = rows.at(-1);
      lower_bound = boundAfter ? last && boundAfter(last) : next_key;
      // A page that leads where an earlier one did is that page again.
      if (lower_bound && bounds.has(lower_bound)) break;
      all.push(...rows);
      if (!more || !lower_bound) break;
      bounds.add(lower_bound);
    }
  } catch (error) {
    if (!onFailure) throw error;
    onFailure(error);
  }
  return all;
}
