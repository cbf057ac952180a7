import type { NodeClient, TableQuery } from './nodeClient';

interface Paging<Row> {
  /**
   * Returns the start of the next page from the last row of this one. By default it is the node's
   * `next_key`.
   */
  boundAfter?(last: Row): string;
  /** With this function, a failure ends the reading, and the earlier pages are kept. */
  onFailure?(error: unknown): void;
}

/** Returns all rows of a query. The reading also ends if a node repeats a page. */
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
      // A page with the same start as an earlier one is the same page.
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
