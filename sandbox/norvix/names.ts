import { symbolKey } from './amounts';
import { ChainError } from './errors';

const LETTERS = '.12345abcdefghijklmnopqrstuvwxyz';

/** Returns the 64-bit number that encodes the name of an account, a table or a permission. */
export function nameKey(name: string): bigint {
  let key = 0n;
  for (let i = 0; i < 13; i++) {
    const letter = i < name.length ? LETTERS.indexOf(name[i] as string) : 0;
    if (letter < 0 || (i === 12 && letter > 15)) return refuse(name);
    key = i < 12 ? (key << 5n) | BigInt(letter) : (key << 4n) | BigInt(letter);
  }
  return name.length > 13 || name.endsWith('.') ? refuse(name) : key;
}

function refuse(name: string): never {
  throw new ChainError('name_type_exception', `Invalid name: ${JSON.stringify(name)}`);
}

const isName = (text: string): boolean =>
  /^(|[.1-5a-z]{0,11}[1-5a-z]|[.1-5a-z]{12}[1-5a-j])$/.test(text);

/** Decodes the name from its 64-bit number. */
export function keyName(key: bigint): string {
  let name = LETTERS[Number(key & 15n)] as string;
  for (let rest = key >> 4n, i = 0; i < 12; i++, rest >>= 5n)
    name = LETTERS[Number(rest & 31n)] + name;
  return name.replace(/\.+$/, '');
}

const keys = new Map<string, bigint>();

/**
 * Returns the 64-bit number for a scope or a bound, which can be written as the number itself, as a
 * name, or as a token's symbol with or without its decimals.
 */
export function toKey(text: string): bigint {
  let key = keys.get(text);
  if (key === undefined) {
    if (/^\d+$/.test(text)) key = BigInt(text);
    else if (isName(text)) key = nameKey(text);
    else if (/^\d+,[A-Z]{1,7}$/.test(text)) {
      const [precision = '', symbol = ''] = text.split(',');
      key = (symbolKey(symbol) << 8n) | BigInt(precision);
    } else if (/^[A-Z]{1,7}$/.test(text)) key = symbolKey(text);
    else throw new ChainError('name_type_exception', `Could not convert '${text}' to a key`);
    keys.set(text, key);
  }
  return key;
}
