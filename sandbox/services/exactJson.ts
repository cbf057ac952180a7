import { Reply } from '../reply';

// Stands around a number while the rest becomes JSON; no text of the chain holds it.
const MARK = '\u{F0000}';

/** A decimal text that is written into JSON as a number, with all its digits. */
export class ExactNumber {
  constructor(private readonly digits: string) {}

  toJSON(): string {
    const shown = this.digits.includes('.') ? this.digits.replace(/\.?0+$/, '') : this.digits;
    return MARK + shown + MARK;
  }
}

/** JSON in which an amount may have more digits than a number of JavaScript holds. */
export const exactJson = (body: unknown): Reply =>
  new Reply(200, JSON.stringify(body).replace(new RegExp(`"${MARK}([^"]*)${MARK}"`, 'gu'), '$1'));
