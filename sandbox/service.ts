import type { WebSocket } from 'ws';
import type { World } from './world';

export interface ServiceRequest {
  method: string;
  /** What follows the service's own address, beginning with "/" or empty. */
  path: string;
  query: URLSearchParams;
  headers: Record<string, string | string[] | undefined>;
  /** The parsed JSON body; the raw text if it is no JSON; undefined if there is none. */
  body: unknown;
  /** The body as it came. */
  bytes: Uint8Array;
  world: World;
}

/**
 * One remote service. `name` is its address below the sandbox's origin ("norvix/node1") and the
 * name by which tests fail or delay it. What `handle` returns is sent as JSON; a Reply as it says;
 * undefined is "404 Not Found"; a thrown error is a "500".
 */
export interface Service {
  name: string;
  handle(request: ServiceRequest): unknown;
  /** Takes a WebSocket. A fault with a `status` or `hang` cuts those that are open and refuses new ones. */
  connect?(socket: WebSocket, request: Pick<ServiceRequest, 'path' | 'query' | 'world'>): void;
}
