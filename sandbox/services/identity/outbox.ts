import { Refusal } from '../refusal';

export interface Mail {
  to: string;
  code: string;
  /** Milliseconds since the epoch. */
  sent: number;
}

const CODE_LIFETIME = 15 * 60_000;

/** Every code that the identity service has mailed. */
export class Outbox {
  readonly mails: Mail[] = [];
  /** For a person who waits for a code. */
  onMail?: (mail: Mail) => void;

  constructor(private readonly now: () => number) {}

  send(to: string): void {
    const code = String((271_828 + this.mails.length * 141_421) % 1_000_000).padStart(6, '0');
    const mail = { to, code, sent: this.now() };
    this.mails.push(mail);
    this.onMail?.(mail);
  }

  /** Only the newest code counts. */
  check(to: string, code: string): void {
    const mail = this.mails.filter((mail) => mail.to === to).at(-1);
    if (mail?.code !== code) {
      throw new Refusal('Invalid verification code', 'invalid_verification_code');
    }
    if (this.now() > mail.sent + CODE_LIFETIME) {
      throw new Refusal('The verification code has expired', 'expired_verification_code');
    }
  }
}
