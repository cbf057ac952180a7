/**
 * A list from outside, row by row. A row for which `read` throws or gives nothing is undefined in the
 * result, so that it cannot hide the others and a full page is still known to be full.
 *
 * @throws when there are rows and none can be read, which is not the same as an empty list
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

/** The rows that can be read. Throws like `readEachRow`. */
export const readRows = <Raw, Row>(rows: readonly Raw[], read: (row: Raw) => Row | undefined) =>
  withoutGaps(readEachRow(rows, read));
