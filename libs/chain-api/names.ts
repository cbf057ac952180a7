/** The letters of names. The index of a letter is its value. */
export const NAME_LETTERS = '.12345abcdefghijklmnopqrstuvwxyz';

/**
 * Returns the 64-bit number of an account, table or permission name as a decimal string. Tables are
 * searched by it, and scopes are named by it, because a name that consists of digits would be read as a
 * number.
 *
 * @throws if the string is not a name, since the number of a similar name would find another account
 */
export function encodeName(name: string): string {
  if (!/^[.1-5a-z]{0,12}[.1-5a-j]?$/.test(name)) throw new Error(`"${name}" is no account name`);
  let value = 0n;
  for (let i = 0; i < 13; i++) {
    const letter = BigInt(NAME_LETTERS.indexOf(name[i] ?? '.'));
    value = (value << (i < 12 ? 5n : 4n)) | letter;
  }
  return value.toString();
}

/** Returns the first key of a table that follows this name's. */
export const keyAfter = (name: string): string => String(BigInt(encodeName(name)) + 1n);
