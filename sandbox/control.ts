/** How a service misbehaves until the fault is removed. */
export interface Fault {
  /** The service handles a request only after this many milliseconds. */
  delay?: number;
  /** The service is not called, and the response has this status. */
  status?: number;
  /** The service is not called, and the response has this body. */
  body?: string;
  contentType?: string;
  /** The response to a request that the service handles has these headers, too. */
  headers?: Record<string, string>;
  /** The response is the error of an overloaded node, with `status` or 503. */
  busy?: boolean;
  /** The request never gets a response. */
  hang?: boolean;
  /** The connection is closed after half of the response. */
  truncate?: boolean;
  /**
   * The service receives the request twice, and the caller receives the second response. Browsers repeat
   * a request like this when the connection closes before the response begins.
   */
  twice?: boolean;
  /** The fault affects only requests whose path, after the service's name, begins with one of these. */
  path?: string | string[];
  /** The fault ends after this many requests. */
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

/** Controls a running sandbox. Each operation is a POST request to /control/NAME. */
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

  /** Restores the initial chains, services and clock, and removes all faults and logged requests. */
  reset = () => this.send('reset');

  /** Sets the fault of a service, or of several with a name like "norvix/node*". With null it is removed. */
  fault = (service: string, fault: Fault | null) => this.send('fault', { service, fault });

  /** Moves the sandbox's clock forward. */
  advance = (ms: number) => this.send('advance', { ms });

  /** Returns the requests since the start, the last reset or the last call of `takeRequests`. */
  requests = () => this.send<LoggedRequest[]>('requests', { clear: false });

  /** Returns the same requests as `requests`, and clears the list. */
  takeRequests = () => this.send<LoggedRequest[]>('requests', { clear: true });

  /** Runs one of the operations in worldOperations.ts, which read and change the chains and services. */
  run = <T = unknown>(operation: string, ...args: unknown[]) =>
    this.send<T>('run', { operation, args });
}
