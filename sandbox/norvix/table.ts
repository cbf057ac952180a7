import type { Fields, RecordOf, Struct } from './schema';

/**
 * A table of a contract. Its rows are divided into scopes, for example one for each account. Nodes find
 * rows by `key` or by one of the `indexes`.
 */
export interface Table<R> extends AnyTable {
  key(row: R): bigint;
  /** The keys of the other indexes, from `index_position` 2 on. */
  indexes?: ((row: R) => bigint)[];
  /** Returns what a stored row contains at a later time, for tables whose rows change without an action. */
  asOf?(row: R, now: number): R;
}

/** A table with any type of row. */
export interface AnyTable {
  name: string;
  row: Struct;
  key(row: never): bigint;
  indexes?: ((row: never) => bigint)[];
  asOf?(row: never, now: number): unknown;
}

/** The key for tables that have only one row. */
export const singleRowKey = () => 0n;

export const byId = ({ id }: { id: number | string }) => BigInt(id);

export function table<F extends Fields>(
  name: string,
  row: Struct<F>,
  key: (row: RecordOf<F>) => bigint,
  more: Pick<Table<RecordOf<F>>, 'indexes' | 'asOf'> = {},
): Table<RecordOf<F>> {
  return { name, row, key, ...more };
}
