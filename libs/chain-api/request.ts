import { fetchWithTimeout, type TextResponse } from '@libs/http/fetchWithTimeout';
import { RpcError } from './rpcError';

const TIMEOUT_MS = 10_000;

/**
 * Sends one HTTP request. It ends after 10 seconds, even if the body is incomplete.
 *
 * @throws RpcError if there is no complete response
 */
export async function request(url: string, init: RequestInit = {}): Promise<TextResponse> {
  try {
    return await fetchWithTimeout(url, { ...init, timeout: TIMEOUT_MS });
  } catch (error) {
    debug.error(`No response from ${url}`, error);
    throw Object.assign(new RpcError(), { cause: error });
  }
}

/** Returns the value of a JSON string, or undefined for any other string. */
export function parseJson(text: string): unknown {
  try {
    return JSON.parse(text);
  } catch {
    return undefined;
  }
}
