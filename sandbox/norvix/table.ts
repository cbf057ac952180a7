import type { Fields, RecordOf, Struct } from './schema';

/** One kind of rows that a contract keeps. The nodes find them by `key` or by one of `indexes`. */
export interface Table<R> extends AnyTable {
  key(row: R): bigint;
  /** Further orders, from `index_position` 2 on. */
  indexes?: ((row: R) => bigint)[];
  /** What has become of a row by a later time, when it changes without any action. */
  asOf?(row: R, now: number): R;
}

/** A table whose rows are of some kind or other. */
export interface AnyTable {
  name: string;
  row: Struct;
  key(row: never): bigint;
  indexes?: ((row: never) => bigint)[];
  asOf?(row: never, now: number): unknown;
}

export function table<F extends Fields>(
  name: string,
  row: Struct<F>,
  key: (row: RecordOf<F>) => bigint,
  more: Pick<Table<RecordOf<F>>, 'indexes' | 'asOf'> = {},
): Table<RecordOf<F>> {
  return { name, row, key, ...more };
}
