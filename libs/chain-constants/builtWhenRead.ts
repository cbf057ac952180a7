/**
 * Creates a table whose entries are built at each access, so that a module can export it before the URLs in
 * it are set.
 */
export function builtWhenRead<T extends object>(entries: { [K in keyof T]: () => T[K] }): T {
  const table = {};
  for (const key of Object.keys(entries)) {
    Object.defineProperty(table, key, { enumerable: true, get: entries[key as keyof T] });
  }
  return table as T;
}
