/** Further requests are rejected, so that a site cannot bury the wallet under sheets. */
const MAX_WAITING = 10;

interface Handlers<Request> {
  /** Receives the next request to show, or undefined when none is left. */
  onTurn(request: Request | undefined): void;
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
   * Runs `work` for the approved request. The next request waits until that is over, so that its
   * sheet covers no PIN screen or dialog.
   */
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

  /**
   * Rejects all requests when the user leaves the account. A running approval sends its own
   * response.
   */
  rejectAll(): void {
    const open = this.current && !this.isDecided ? [this.current] : [];
    for (const request of [...open, ...this.waiting.splice(0)]) this.handlers.reject(request);
    if (this.current) this.next();
  }

  private claim(request: Request): boolean {
    if (request !== this.current || this.isDecided) return false;
    this.isDecided = true;
    return true;
  }

  private next(): void {
    this.current = this.waiting.shift();
    this.isDecided = false;
    this.handlers.onTurn(this.current);
  }
}
