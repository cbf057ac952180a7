import { Reply } from '../reply';

// `ExactNumber` puts this character before and after its digits, and `exactJson` then removes it
// together with the quotes. No string on the chain contains it.
const MARK = '\u{F0000}';

/** A decimal string that becomes a JSON number without being rounded. */
export class ExactNumber {
  constructor(private readonly digits: string) {}

  toJSON(): string {
    const number = this.digits.includes('.') ? this.digits.replace(/\.?0+$/, '') : this.digits;
    return MARK + number + MARK;
  }
}

/** Responds with JSON whose amounts may have more digits than a JavaScript number can hold. */
export const exactJson = (body: unknown): Reply =>
  new Reply(200, JSON.stringify(body).replace(new RegExp(`"${MARK}([^"]*)${MARK}"`, 'gu'), '$1'));
