type Value = string | number | boolean | readonly string[] | object | undefined | null;

const write = (value: NonNullable<Value>): string =>
  typeof value === 'object' && !Array.isArray(value) ? JSON.stringify(value) : String(value);

/**
 * The address of a GET request. In the query a list is joined by commas, a record is JSON text and
 * an absent member is left out.
 */
export function urlBuilder(
  base: string,
  service: string | undefined,
  params: Record<string, Value>,
): string {
  const query = Object.entries(params).flatMap(([key, value]) =>
    value === undefined || value === null
      ? []
      : `${encodeURIComponent(key)}=${encodeURIComponent(write(value))}`,
  );
  return `${base}${service ? `/${service}` : ''}?${query.join('&')}`;
}

/** A text as one part of a path; it cannot lead anywhere else. */
export function pathPart(text: string): string {
  // Browsers resolve these two even when they are percent-encoded.
  if (text === '.' || text === '..') throw new Error(`"${text}" cannot stand in an address`);
  return encodeURIComponent(text);
}
