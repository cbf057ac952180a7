import { symbolToKey } from './amounts';
import { ChainError } from './errors';

const LETTERS = '.12345abcdefghijklmnopqrstuvwxyz';

/** Returns the 64-bit number that encodes the name of an account, a table or a permission. */
export function nameToKey(name: string): bigint {
  let key = 0n;
  for (let i = 0; i < 13; i++) {
    const letter = i < name.length ? LETTERS.indexOf(name[i] as string) : 0;
    if (letter < 0 || (i === 12 && letter > 15)) return refuse(name);
    // The thirteenth letter has only four bits.
    const bits = i < 12 ? 5n : 4n;
    key = (key << bits) | BigInt(letter);
  }
  return name.length > 13 || name.endsWith('.') ? refuse(name) : key;
}

function refuse(name: string): never {
  throw new ChainError('name_type_exception', `Invalid name: ${JSON.stringify(name)}`);
}

const isName = (text: string): boolean =>
  /^(|[.1-5a-z]{0,11}[1-5a-z]|[.1-5a-z]{12}[1-5a-j])$/.test(text);

/** Returns the name that a 64-bit number encodes. */
export function keyToName(key: bigint): string {
  let name = LETTERS[Number(key & 15n)] as string;
  let rest = key >> 4n;
  for (let i = 0; i < 12; i++) {
    name = LETTERS[Number(rest & 31n)] + name;
    rest >>= 5n;
  }
  return name.replace(/\.+$/, '');
}

const cachedKeys = new Map<string, bigint>();

/**
 * Parses the scope or a bound of a table request. It can be a number, a name, or the symbol of a token
 * with or without its decimals ("4,NVX").
 */
export function parseKey(text: string): bigint {
  let key = cachedKeys.get(text);
  if (key === undefined) {
    if (/^\d+$/.test(text)) key = BigInt(text);
    else if (isName(text)) key = nameToKey(text);
    else if (/^\d+,[A-Z]{1,7}$/.test(text)) {
      const [precision = '', symbol = ''] = text.split(',');
      key = (symbolToKey(symbol) << 8n) | BigInt(precision);
    } else if (/^[A-Z]{1,7}$/.test(text)) key = symbolToKey(text);
    else throw new ChainError('name_type_exception', `Could not convert '${text}' to a key`);
    cachedKeys.set(text, key);
  }
  return key;
}
