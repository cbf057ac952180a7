/** How a service misbehaves until the fault is taken back. */
export interface Fault {
  /** The service starts to work on a request only after so many milliseconds. */
  delay?: number;
  /** The response has this status, and `body` if given, and the service is not called. */
  status?: number;
  body?: string;
  contentType?: string;
  /** The response is an overloaded node's: a chain error with `status`, or 503. */
  busy?: boolean;
  /** The request never gets a response. */
  hang?: boolean;
  /** The connection is cut after half of the response. */
  truncate?: boolean;
  /**
   * The request reaches the service twice, and the second response is the one that arrives. A browser
   * does this by itself when a connection closes before the response begins.
   */
  twice?: boolean;
  /** The fault hits only requests whose path within the service begins like this. */
  path?: string;
  /** The number of requests after which the fault ends by itself. */
  times?: number;
}

export interface LoggedRequest {
  service: string;
  method: string;
  path: string;
  /** Milliseconds since the epoch, on the real clock. */
  start: number;
  end?: number;
  status?: number;
}

/** Steers a running sandbox, from a test or by hand: every operation is a POST to /control/<name>. */
export class SandboxControl {
  constructor(private readonly origin: string) {}

  private async send<T = void>(operation: string, body: unknown = null): Promise<T> {
    const response = await fetch(`${this.origin}/control/${operation}`, {
      method: 'POST',
      headers: { 'Content-Type': 'application/json' },
      body: JSON.stringify(body),
    });
    const result = await response.json();
    if (!response.ok) throw new Error(result.error);
    return result;
  }

  /** Starts a new world: state, clock, faults and the list of requests begin afresh. */
  reset = () => this.send('reset');

  /** Sets the fault of a service, or of several with a name like "norvix/node*"; null takes it back. */
  fault = (service: string, fault: Fault | null) => this.send('fault', { service, fault });

  /** Moves the sandbox's clock forward. */
  advance = (ms: number) => this.send('advance', { ms });

  /** Returns the requests since the start, the last reset or the last call with `clear`. */
  requests = (clear = false) => this.send<LoggedRequest[]>('requests', { clear });

  /** Runs a named operation on the state of the outside world (see worldOperations.ts). */
  world = <T = unknown>(operation: string, ...args: unknown[]) =>
    this.send<T>('world', { operation, args });
}
