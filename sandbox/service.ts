import type { WebSocket } from 'ws';
import type { World } from './world';

export interface ServiceRequest {
  method: string;
  /** The path below the service's own, beginning with "/" or empty. */
  path: string;
  query: URLSearchParams;
  headers: Record<string, string | string[] | undefined>;
  /** The parsed JSON body; a string if it is not JSON; undefined if it is empty. */
  body: unknown;
  /** The raw body. */
  bytes: Uint8Array;
  world: World;
}

/**
 * One remote service. `name` is its path below the sandbox's origin ("norvix/node1") and the name by
 * which tests fail or delay it. What `handle` returns is sent as JSON, except a `Reply`, which sets
 * its own status and type. undefined becomes the status 404, a thrown error 500.
 */
export interface Service {
  name: string;
  handle(request: ServiceRequest): unknown;
  /** Accepts a WebSocket. A fault with a `status` or `hang` cuts the open ones and refuses new ones. */
  connect?(socket: WebSocket, request: Pick<ServiceRequest, 'path' | 'query' | 'world'>): void;
}
