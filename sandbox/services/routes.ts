import { ChainError } from '../norvix/errors';
import { Reply } from '../reply';
import type { Service, ServiceRequest } from '../service';
import { Refusal } from './refusal';

type Handler = (request: ServiceRequest, ...parts: string[]) => unknown;

/**
 * Creates the handler of a service from the handlers of its endpoints. The handler of "GET /v1/users/*"
 * receives the part of the path that matches "*".
 */
export function routes(endpoints: Record<string, Handler>): Service['handle'] {
  const entries = Object.entries(endpoints).map(([endpoint, handler]) => {
    const [method, path = ''] = endpoint.split(' ');
    const pattern = path.replaceAll('.', '\\.').replaceAll('*', '([^/]+)');
    return { method, pattern: new RegExp(`^${pattern}/?$`), handler };
  });
  return async (request) => {
    for (const { method, pattern, handler } of entries) {
      const parts = request.method === method && pattern.exec(request.path)?.slice(1);
      if (!parts) continue;
      try {
        return await handler(request, ...parts.map(decodeURIComponent));
      } catch (error) {
        if (error instanceof ChainError) return toReply(new Refusal(error.message));
        if (error instanceof Refusal) return toReply(error);
        throw error;
      }
    }
    return undefined;
  };
}

const toReply = ({ code, message, status }: Refusal) => new Reply(status, { error: code, message });

/** Returns a number in the query, or `fallback` if it is missing or not a number. */
export function queryNumber(query: URLSearchParams, name: string, fallback: number): number {
  const value = Number(query.get(name) ?? Number.NaN);
  return Number.isFinite(value) ? value : fallback;
}

/** Returns the sandbox's origin, with the host and port that the caller used. */
export const originOf = ({ headers }: ServiceRequest): string => `http://${headers.host}`;
