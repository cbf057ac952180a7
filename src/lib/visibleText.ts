/**
 * Matches control characters except the line break, zero-width spaces, Unicode line separators, and
 * characters that change the text's direction.
 */
const INVISIBLE = /(?!\n)[\p{Cc}\u061c\u200b\u200e\u200f\u2028-\u202e\u2066-\u2069]/gu;

/** Replaces characters with which a stranger's text could hide or reverse the text beside it. */
export const visibleText = (text: string): string => text.replace(INVISIBLE, '\ufffd');

/**
 * Removes blanks at both ends, and the invisible characters that some pages and messengers add to copied text. An
 * address or a memo with one looks right, but leads nowhere.
 */
export const trimPasted = (text: string): string => text.replace(/\p{Cf}/gu, '').trim();
