import { Refusal } from '../refusal';

export interface Mail {
  to: string;
  code: string;
  /** Milliseconds since the epoch. */
  sent: number;
}

const CODE_LIFETIME_MS = 15 * 60_000;

/** The mails of the identity service. Each contains a verification code. */
export class Outbox {
  readonly mails: Mail[] = [];
  /** Called with each mail, so that `npm start` can print its code. */
  onMail?: (mail: Mail) => void;

  constructor(private readonly now: () => number) {}

  send(to: string): void {
    const code = String((271_828 + this.mails.length * 141_421) % 1_000_000).padStart(6, '0');
    const mail = { to, code, sent: this.now() };
    this.mails.push(mail);
    this.onMail?.(mail);
  }

  /** Throws unless `code` is the newest one for this address and has not expired. */
  check(to: string, code: string): void {
    const mail = this.mails.filter((mail) => mail.to === to).at(-1);
    if (mail?.code !== code) {
      throw new Refusal('Invalid verification code', 'invalid_verification_code');
    }
    if (this.now() > mail.sent + CODE_LIFETIME_MS) {
      throw new Refusal('The verification code has expired', 'expired_verification_code');
    }
  }
}
