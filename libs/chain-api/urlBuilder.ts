type Value = string | number | boolean | readonly string[] | object | undefined | null;

const write = (value: NonNullable<Value>): string =>
  typeof value === 'object' && !Array.isArray(value) ? JSON.stringify(value) : String(value);

/**
 * Returns the URL of a GET request. In the query a list is joined by commas, an object becomes JSON, and an
 * undefined member is omitted.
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

/** Encodes a string as a single segment of a path, so that it cannot lead to another path. */
export function pathPart(text: string): string {
  // Browsers resolve these two even if they are percent-encoded.
  if (text === '.' || text === '..') throw new Error(`"${text}" cannot be part of a URL`);
  return encodeURIComponent(text);
}
