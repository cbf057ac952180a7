/**
 * Reads an external list row by row. The result is undefined for a row for which `read` throws or returns
 * undefined, so that it cannot hide the others and a full page still counts as full.
 *
 * @throws if there are rows but none is readable, which is not the same as an empty list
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
  const unread = results.filter((row) => row === undefined).length;
  if (unread === 0) return results;
  if (unread === rows.length) throw new Error('The list in the response cannot be read', { cause });
  debug.error(`${unread} of ${rows.length} rows cannot be read`, cause);
  return results;
}

export const withoutGaps = <Row>(rows: readonly (Row | undefined)[]): Row[] =>
  rows.filter((row) => row !== undefined);

/** Returns the readable rows. Throws like `readEachRow`. */
export const readRows = <Raw, Row>(rows: readonly Raw[], read: (row: Raw) => Row | undefined) =>
  withoutGaps(readEachRow(rows, read));
