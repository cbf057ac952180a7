/** Further requests are rejected, so that a site cannot open one sheet after another. */
const MAX_WAITING = 10;

interface Handlers<Request> {
  /** Receives the next request to show, or undefined when none is left. */
  onNext(request: Request | undefined): void;
  /** Tells the requester that the request was rejected. This function must not throw. */
  reject(request: Request): void;
}

/** Shows one request at a time, and makes sure that each gets exactly one response. */
export class RequestQueue<Request> {
  private current?: Request;
  private isDecided = false;
  private readonly waiting: Request[] = [];

  constructor(private readonly handlers: Handlers<Request>) {}

  add(request: Request): void {
    if (this.waiting.length >= MAX_WAITING) this.handlers.reject(request);
    else this.waiting.push(request);
    if (!this.current) this.next();
  }

  /**
   * Runs `work`, which responds to the request. The next request waits until `work` has ended, so
   * that its sheet does not cover the PIN screen or a dialog of this one.
   */
  async handle(request: Request, work: () => Promise<void>): Promise<void> {
    if (!this.markAsDecided(request)) return;
    try {
      await work();
    } finally {
      if (this.current === request) this.next();
    }
  }

  reject(request: Request): void {
    if (!this.markAsDecided(request)) return;
    this.handlers.reject(request);
    this.next();
  }

  /** Rejects the waiting requests for which the function returns true. */
  rejectWaiting(isRejected: (request: Request) => boolean): void {
    const waiting = this.waiting.splice(0);
    this.waiting.push(...waiting.filter((request) => !isRejected(request)));
    for (const request of waiting.filter(isRejected)) this.handlers.reject(request);
  }

  /**
   * Rejects all requests when the user leaves the account. A running approval sends its own
   * response.
   */
  rejectAll(): void {
    const undecided = this.current && !this.isDecided ? [this.current] : [];
    for (const request of [...undecided, ...this.waiting.splice(0)]) this.handlers.reject(request);
    if (this.current) this.next();
  }

  /** Returns false if the request is not shown or has already been decided. */
  private markAsDecided(request: Request): boolean {
    if (request !== this.current || this.isDecided) return false;
    this.isDecided = true;
    return true;
  }

  private next(): void {
    this.current = this.waiting.shift();
    this.isDecided = false;
    this.handlers.onNext(this.current);
  }
}
