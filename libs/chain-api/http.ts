import { parseJson, request } from './request';
import { RpcError } from './rpcError';

type HeaderSet = Record<string, string>;

interface HttpRequest {
  /** The whole URL. */
  path: string;
  method: string;
  body?: string;
  headers?: HeaderSet;
}

const JSON_HEADERS: HeaderSet = { 'Content-Type': 'application/json' };

/**
 * Returns the JSON response of a web service, or undefined if it succeeded without one.
 *
 * @throws RpcError if the service refused or did not respond
 */
export async function http<T>({ path, method, body, headers = JSON_HEADERS }: HttpRequest) {
  const response = await request(path, { method, body, headers });
  const json = parseJson(response.text);
  if (!response.ok) throw new RpcError(json, response.status);
  return json as T | undefined;
}

export const get = <T>(path: string, headers?: HeaderSet) =>
  http<T>({ path, method: 'GET', headers });

export const post = <T>(path: string, body: unknown) =>
  http<T>({ path, method: 'POST', body: JSON.stringify(body) });

export const patch = <T>(path: string, body?: unknown, headers?: HeaderSet) =>
  http<T>({ path, method: 'PATCH', body: JSON.stringify(body), headers });
