type Value = string | number | boolean | readonly string[] | object | undefined | null;

const toText = (value: NonNullable<Value>): string =>
  typeof value === 'object' && !Array.isArray(value) ? JSON.stringify(value) : String(value);

/**
 * Returns the URL of a GET request. In its query, lists are joined by commas, objects become JSON, and
 * members that are undefined or null are omitted.
 */
export function urlBuilder(
  base: string,
  service: string | undefined,
  params: Record<string, Value>,
): string {
  const query = Object.entries(params).flatMap(([key, value]) =>
    value === undefined || value === null
      ? []
      : `${encodeURIComponent(key)}=${encodeURIComponent(toText(value))}`,
  );
  return `${base}${service ? `/${service}` : ''}?${query.join('&')}`;
}

/** Encodes a string as one segment of a URL's path, so that it cannot lead to another path. */
export function pathPart(text: string): string {
  // Browsers resolve these two as folders, even if they are percent-encoded.
  if (text === '.' || text === '..') throw new Error(`"${text}" cannot be part of a URL`);
  return encodeURIComponent(text);
}
