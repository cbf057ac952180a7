/**
 * Creates a table whose entries are built whenever they are read. A module can then export a table with URLs
 * before the settings are set.
 */
export function builtWhenRead<T extends object>(entries: { [K in keyof T]: () => T[K] }): T {
  const table = {};
  for (const key of Object.keys(entries)) {
    Object.defineProperty(table, key, { enumerable: true, get: entries[key as keyof T] });
  }
  return table as T;
}
