/**
 * A table whose entries are made at each reading, so that it can be exported from a module that
 * loads before the addresses in it are known.
 */
export function builtWhenRead<T extends object>(entries: { [K in keyof T]: () => T[K] }): T {
  const table = {};
  for (const key of Object.keys(entries)) {
    Object.defineProperty(table, key, { enumerable: true, get: entries[key as keyof T] });
  }
  return table as T;
}
