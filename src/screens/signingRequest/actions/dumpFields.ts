type Fields = Record<string, unknown>;

/** Returns whether the value has the format of a name on the chain, such as an account's. */
export const isName = (value: unknown): value is string =>
  typeof value === 'string' && /^[.1-5a-z]{1,13}$/.test(value);
const isListOfNames = (value: unknown): value is string[] =>
  Array.isArray(value) && value.length > 0 && value.every(isName);

/**
 * Formats a field. Strings that are not names are quoted, so that their line breaks cannot pose as
 * further fields.
 */
function dumpField([field, value]: [string, unknown]): string[] {
  if (value === undefined || value === null) return [];
  if (isListOfNames(value)) return [`${field}:`, ...value.map((name) => ` - ${name}`)];
  return [`${field}: ${isName(value) ? value : JSON.stringify(value, undefined, 2)}`];
}

export const dumpFields = (data: Fields): string[] =>
  Object.entries(data)
    .map((entry) => dumpField(entry).join('\n'))
    .filter(Boolean);

/** The length of the longest name on the chain. */
const MAX_SHORT_LENGTH = 13;

/** Returns whether the fields are short enough to be shown beside the action's name. */
export const fitBesideName = (data: Fields): boolean =>
  Object.values(data).every((value) => {
    // A string with a space, such as an amount with its symbol, needs the whole width.
    if (typeof value === 'string') return value.length <= MAX_SHORT_LENGTH && !value.includes(' ');
    if (Array.isArray(value)) return value.every(isName);
    return typeof value !== 'object' || value === null;
  });
