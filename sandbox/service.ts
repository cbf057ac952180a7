import type { WebSocket } from 'ws';
import type { World } from './world';

export interface ServiceRequest {
  method: string;
  /** The path below the service's own. It begins with "/" or is empty. */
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
 * A simulated service. `name` is its path below the sandbox's origin ("norvix/node1"), and tests use the
 * name to set its faults. `handle` returns a value that is sent as JSON, or a `Reply`. If it returns
 * undefined, the status is 404. If it throws, the status is 500.
 */
export interface Service {
  name: string;
  handle(request: ServiceRequest): unknown;
  /** Accepts a WebSocket. A fault with `status` or `hang` closes the open WebSockets and refuses new ones. */
  connect?(socket: WebSocket, request: Pick<ServiceRequest, 'path' | 'query' | 'world'>): void;
}

/**
 * Creates a service without endpoints, for a URL in the settings that the wallet never requests as it is.
 * The services below that URL have their own faults: a fault for "NAME*" affects them all.
 */
export const baseService = (name: string): Service => ({ name, handle: () => undefined });
