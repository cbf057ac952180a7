// WalletConnect's JSON parser keeps numbers exact that are too large for a double. Its search for them
// takes a time that grows with the square of the number of consecutive digits: a site's message of
// 90 KB would freeze the wallet for seconds, and again at every start. This replacement takes linear time.

// Matches a long number, or a whole string, so that digits inside strings do not count. The closing quote is
// optional: otherwise, in a text that is not JSON, the search would run from each quote to the end.
const TOKEN = /"[^"\\]*(?:\\[\s\S][^"\\]*)*"?|[\d.eE+-]{16,}/g;
/** Longer numbers are parsed as usual, since no number on a chain has so many digits. */
const MAX_DIGITS = 100;

const isLarge = (token) =>
  /^\d+$/.test(token) && token.length <= MAX_DIGITS && !Number.isSafeInteger(Number(token));

function parse(json) {
  const marked = json.replace(TOKEN, (token) => (isLarge(token) ? `"${token}n"` : token));
  return JSON.parse(marked, (_, value) =>
    typeof value === 'string' && value.length <= MAX_DIGITS + 1 && /^\d+n$/.test(value)
      ? BigInt(value.slice(0, -1))
      : value,
  );
}

/** Parses JSON. A string that is not JSON is returned unchanged. */
export function safeJsonParse(value) {
  if (typeof value !== 'string') throw new Error(`Cannot parse a value of type ${typeof value}`);
  try {
    return parse(value);
  } catch {
    return value;
  }
}

export function safeJsonStringify(value) {
  if (typeof value === 'string') return value;
  return (
    JSON.stringify(value, (_, member) => (typeof member === 'bigint' ? `${member}n` : member)) || ''
  );
}
