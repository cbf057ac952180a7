import type { NodeClient, TableQuery } from './nodeClient';

interface Paging<Row> {
  /**
   * Returns the lower bound of the next page, computed from the last row of the current page. By default it is
   * the node's `next_key`.
   */
  boundAfter?(last: Row): string;
  /** If this function is given, the earlier pages are returned after a failure. */
  onFailure?(error: unknown): void;
}

/** Returns the rows of all pages of a query. It stops if a node repeats a page. */
export async function readPages<Row>(
  rpc: NodeClient,
  query: TableQuery,
  { boundAfter, onFailure }: Paging<Row> = {},
): Promise<Row[]> {
  const all: Row[] = [];
  const usedBounds = new Set<string>();
  try {
    let { lower_bound } = query;
    for (;;) {
      const { rows, more, next_key } = await rpc.get_table_rows<Row>({ ...query, lower_bound });
      const last = rows.at(-1);
      lower_bound = boundAfter ? last && boundAfter(last) : next_key;
      if (lower_bound && usedBounds.has(lower_bound)) break;
      all.push(...rows);
      if (!more || !lower_bound) break;
      usedBounds.add(lower_bound);
    }
  } catch (error) {
    if (!onFailure) throw error;
    onFailure(error);
  }
  return all;
}
