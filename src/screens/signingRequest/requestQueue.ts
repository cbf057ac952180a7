/** Waiting requests beyond these are refused: a site must not bury the wallet under sheets. */
const MAX_WAITING = 10;

interface Handlers<Request> {
  /** The request whose turn it is; nothing when none is left. */
  onTurn(request: Request | undefined): void;
  /** Tells the requester. It never fails. */
  reject(request: Request): void;
}

/** Requests take turns, and each gets exactly one response. */
export class RequestQueue<Request> {
  private current?: Request;
  private isAnswered = false;
  private readonly waiting: Request[] = [];

  constructor(private readonly handlers: Handlers<Request>) {}

  add(request: Request): void {
    if (this.waiting.length >= MAX_WAITING) this.handlers.reject(request);
    else this.waiting.push(request);
    if (!this.current) this.next();
  }

  /** The next one waits until `work` is over, so that its sheet covers no PIN screen or dialog. */
  async approve(request: Request, work: () => Promise<void>): Promise<void> {
    if (!this.claim(request)) return;
    try {
      await work();
    } finally {
      if (this.current === request) this.next();
    }
  }

  reject(request: Request): void {
    if (!this.claim(request)) return;
    this.handlers.reject(request);
    this.next();
  }

  /** For when the account is left. An approval that is running gives its own response. */
  rejectAll(): void {
    const open = this.current && !this.isAnswered ? [this.current] : [];
    for (const request of [...open, ...this.waiting.splice(0)]) this.handlers.reject(request);
    if (this.current) this.next();
  }

  private claim(request: Request): boolean {
    if (request !== this.current || this.isAnswered) return false;
    this.isAnswered = true;
    return true;
  }

  private next(): void {
    this.current = this.waiting.shift();
    this.isAnswered = false;
    this.handlers.onTurn(this.current);
  }
}
