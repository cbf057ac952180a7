const ARABIC = /[\u0621-\u064a]/;
/** From a letter, a digit or their signs, to the last letter or digit before Arabic resumes. */
const LATIN_RUN = /[-+~@#$€£¥]{0,2}[A-Za-z\d](?:[^\u0600-\u06ff\n()]*[A-Za-z\d%])?/g;

/**
 * A line with Arabic in it, marked to run from the right even if it begins with a name, and with
 * each amount, name and address in one left-to-right piece. Unmarked, "@bob" is drawn as "bob@"
 * and "-5 NVX" as "NVX 5-".
 */
export const arabicLine = (text: string): string =>
  ARABIC.test(text) ? `\u200f${text.replace(LATIN_RUN, '\u2066$&\u2069')}` : text;
