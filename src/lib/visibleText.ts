/**
 * Matches control characters except the line break, zero-width spaces, Unicode line separators, and
 * characters that change the text's direction.
 */
const INVISIBLE = /(?!\n)[\p{Cc}\u061c\u200b\u200e\u200f\u2028-\u202e\u2066-\u2069]/gu;

/** Replaces characters with which a stranger's text could hide or reverse the text beside it. */
export const visibleText = (text: string): string => text.replace(INVISIBLE, '\ufffd');

/** Matches the digits of Arabic, Persian and full-width keyboards. The last four bits are the digit's value. */
const OTHER_DIGITS = /[\u0660-\u0669\u06f0-\u06f9\uff10-\uff19]/g;

/**
 * Removes blanks at both ends, and the invisible characters that some pages and messengers add to copied text. Digits
 * of other alphabets become 0 to 9. An address, a memo or a code would otherwise look right, but lead nowhere.
 */
export const cleanInput = (text: string): string =>
  text
    .replace(/\p{Cf}/gu, '')
    .replace(OTHER_DIGITS, (digit) => String(digit.charCodeAt(0) % 16))
    .trim();
