/**
 * Reads the rows of a list that comes from a service. A row is unreadable if `read` throws or returns
 * undefined. It becomes undefined in the result, so that the list keeps its length: callers take a page that
 * is shorter than requested for the last one.
 *
 * @throws if there are rows and none is readable, because the list would otherwise seem to be empty
 */
export function readEachRow<Raw, Row>(
  rows: readonly Raw[],
  read: (row: Raw) => Row | undefined,
): (Row | undefined)[] {
  let cause: unknown;
  const results = rows.map((row) => {
    try {
      return read(row);
    } catch (error) {
      cause ??= error;
      return undefined;
    }
  });
  const missing = results.filter((row) => row === undefined).length;
  if (missing === 0) return results;
  if (missing === rows.length)
    throw new Error('The list in the response cannot be read', { cause });
  debug.error(`${missing} of ${rows.length} rows cannot be read`, cause);
  return results;
}

export const withoutGaps = <Row>(rows: readonly (Row | undefined)[]): Row[] =>
  rows.filter((row) => row !== undefined);

/** Returns only the readable rows. Throws like `readEachRow`. */
export const readRows = <Raw, Row>(rows: readonly Raw[], read: (row: Raw) => Row | undefined) =>
  withoutGaps(readEachRow(rows, read));
