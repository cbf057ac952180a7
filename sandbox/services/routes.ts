import { ChainError } from '../norvix/errors';
import { Reply } from '../reply';
import type { Service, ServiceRequest } from '../service';
import { Refusal } from './refusal';

type Handler = (request: ServiceRequest, ...parts: string[]) => unknown;

/**
 * Handles calls by method and path ("GET /v1/users/*"). The handler gets each part that a "*"
 * matches.
 */
export function routes(calls: Record<string, Handler>): Service['handle'] {
  const entries = Object.entries(calls).map(([call, handler]) => {
    const [method, path = ''] = call.split(' ');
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
        if (error instanceof ChainError) return refuse(new Refusal(error.message));
        if (error instanceof Refusal) return refuse(error);
        throw error;
      }
    }
    return undefined;
  };
}

const refuse = ({ code, message, status }: Refusal) => new Reply(status, { error: code, message });

/** Returns a number in the query, or `fallback` if it is missing. */
export function queryNumber(query: URLSearchParams, name: string, fallback: number): number {
  const value = Number(query.get(name) ?? Number.NaN);
  return Number.isFinite(value) ? value : fallback;
}

/** Returns the origin under which the caller reaches the sandbox. */
export const originOf = ({ headers }: ServiceRequest): string => `http://${headers.host}`;
