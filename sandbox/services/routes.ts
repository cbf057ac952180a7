import { ChainError } from '../norvix/errors';
import { Reply } from '../reply';
import type { Service, ServiceRequest } from '../service';
import { Refusal } from './refusal';

type Answer = (request: ServiceRequest, ...parts: string[]) => unknown;

/** The calls of a service by method and path ("GET /v1/users/*"); a "*" is given as an argument. */
export function routes(calls: Record<string, Answer>): Service['handle'] {
  const entries = Object.entries(calls).map(([call, answer]) => {
    const [method, path = ''] = call.split(' ');
    const pattern = path.replaceAll('.', '\\.').replaceAll('*', '([^/]+)');
    return { method, pattern: new RegExp(`^${pattern}/?$`), answer };
  });
  return async (request) => {
    for (const { method, pattern, answer } of entries) {
      const parts = request.method === method && pattern.exec(request.path)?.slice(1);
      if (!parts) continue;
      try {
        return await answer(request, ...parts.map(decodeURIComponent));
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

/** A number in the query, or what counts when it is left out. */
export function queryNumber(query: URLSearchParams, name: string, otherwise: number): number {
  const value = Number(query.get(name) ?? Number.NaN);
  return Number.isFinite(value) ? value : otherwise;
}

/** The address under which the caller reaches the sandbox. */
export const originOf = ({ headers }: ServiceRequest): string => `http://${headers.host}`;
