const ARABIC = /[\u0621-\u064a]/;
/** Matches amounts, names and addresses, with the punctuation between them. */
const LATIN_RUN = /[-+~@#$€£¥]{0,2}[A-Za-z\d](?:[^\u0600-\u06ff\n()]*[A-Za-z\d%])?/g;

/**
 * Adds direction marks to a line that contains Arabic. The line then runs from right to left even if it
 * begins with a name, and each amount, name and address in it from left to right. Without the marks
 * "@bob" is rendered as "bob@" and "-5 NVX" as "NVX 5-".
 */
export const arabicLine = (text: string): string =>
  ARABIC.test(text) ? `\u200f${text.replace(LATIN_RUN, '\u2066$&\u2069')}` : text;
