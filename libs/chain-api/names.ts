/** The characters of names. The index of each is its value in the encoded number. */
export const NAME_LETTERS = '.12345abcdefghijklmnopqrstuvwxyz';

/**
 * Returns the 64-bit number that encodes a name, as a decimal string. Requests to nodes contain this number,
 * because nodes would read a name that consists of digits as a number.
 *
 * @throws if the string is not a name, because a similar name could belong to another account
 */
export function encodeName(name: string): string {
  if (!/^[.1-5a-z]{0,12}[.1-5a-j]?$/.test(name))
    throw new Error(`"${name}" is not an account name`);
  let value = 0n;
  for (let i = 0; i < 13; i++) {
    const letter = BigInt(NAME_LETTERS.indexOf(name[i] ?? '.'));
    value = (value << (i < 12 ? 5n : 4n)) | letter;
  }
  return value.toString();
}

/** Returns the number after the one that encodes the name, as a bound in a table. */
export const keyAfter = (name: string): string => String(BigInt(encodeName(name)) + 1n);
