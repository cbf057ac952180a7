// WalletConnect's JSON keeps numbers exact that are too large for a double. Its own parser searches
// for them in a time that grows with the square of the digits in a row: a site's message of 90 KB
// would freeze the wallet for seconds, and again at every start. This one is linear.

// A string, so that nothing inside counts as a number, or a long number. The closing quote is optional,
// or else every quote of a text that is no JSON would be followed to its end.
const TOKEN = /"[^"\\]*(?:\\[\s\S][^"\\]*)*"?|[\d.eE+-]{16,}/g;
/** No value of a chain has more digits. */
const LONGEST = 100;

const isLarge = (token) =>
  /^\d+$/.test(token) && token.length <= LONGEST && !Number.isSafeInteger(Number(token));

function parse(json) {
  const marked = json.replace(TOKEN, (token) => (isLarge(token) ? `"${token}n"` : token));
  return JSON.parse(marked, (_, value) =>
    typeof value === 'string' && value.length <= LONGEST + 1 && /^\d+n$/.test(value)
      ? BigInt(value.slice(0, -1))
      : value,
  );
}

/** Gives back what is no JSON. */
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
  return JSON.stringify(value, (_, one) => (typeof one === 'bigint' ? `${one}n` : one)) || '';
}
