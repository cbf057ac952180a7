/** Converts each entry of a record, in the order of the keys. */
export const mapObj = <Value, Result>(
  map: Readonly<Record<string, Value>>,
  convert: (value: Value, key: string, isLast: boolean) => Result,
): Result[] =>
  Object.entries(map).map(([key, value], index, all) =>
    convert(value, key, index === all.length - 1),
  );
