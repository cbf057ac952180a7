const ARABIC = /[\u0621-\u064a]/;
/** Matches from a Latin letter, a digit or its sign to the last one before Arabic resumes. */
const LATIN_RUN = /[-+~@#$€£¥]{0,2}[A-Za-z\d](?:[^\u0600-\u06ff\n()]*[A-Za-z\d%])?/g;

/**
 * Adds direction marks to a line with Arabic in it: the line runs from the right even if it begins with
 * a name, and each amount, name and address from the left. Without them "@bob" is rendered as "bob@"
 * and "-5 NVX" as "NVX 5-".
 */
export const arabicLine = (text: string): string =>
  ARABIC.test(text) ? `\u200f${text.replace(LATIN_RUN, '\u2066$&\u2069')}` : text;
