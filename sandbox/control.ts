/** How a service misbehaves until it is told otherwise. */
export interface Fault {
  /** Milliseconds before the service starts to work on a request. */
  delay?: number;
  /** Answers with this status, and `body` if given, in place of the service. */
  status?: number;
  body?: string;
  contentType?: string;
  /** Responds like an overloaded node: an error in the chain's form, with `status` or 503. */
  busy?: boolean;
  /** Never answers. */
  hang?: boolean;
  /** Cuts the connection after half of the answer. */
  truncate?: boolean;
  /**
   * The request reaches the service twice, and the second response is the one that arrives: what a
   * browser does by itself when a connection closes before the response begins.
   */
  twice?: boolean;
  /** Only requests whose path within the service begins like this are hit. */
  path?: string;
  /** Ends by itself after so many requests. */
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
    const answer = await response.json();
    if (!response.ok) throw new Error(answer.error);
    return answer;
  }

  /** A new world: state, clock, faults and the list of requests start afresh. */
  reset = () => this.send('reset');

  /** Sets the fault of a service, or of all whose names begin with `service` and "*"; null mends it. */
  fault = (service: string, fault: Fault | null) => this.send('fault', { service, fault });

  /** Moves the sandbox's clock forward. */
  advance = (ms: number) => this.send('advance', { ms });

  /** The requests since the start, the last reset or the last call with `clear`. */
  requests = (clear = false) => this.send<LoggedRequest[]>('requests', { clear });

  /** Runs a named operation on the state of the outside world (see world-operations.ts). */
  world = <T = unknown>(operation: string, ...args: unknown[]) =>
    this.send<T>('world', { operation, args });
}
