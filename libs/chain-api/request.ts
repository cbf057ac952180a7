import { fetchWithTimeout } from '@libs/http/fetchWithTimeout';
import { RpcError } from './rpcError';

const TIME_LIMIT = 10_000;

export interface Reply {
  ok: boolean;
  status: number;
  text: string;
}

/**
 * One try over HTTP. It ends after 10 seconds, the reading of the body included.
 *
 * @throws RpcError when no whole answer came
 */
export async function request(url: string, init: RequestInit = {}): Promise<Reply> {
  try {
    return await fetchWithTimeout(url, { ...init, timeout: TIME_LIMIT });
  } catch (error) {
    debug.error(`No answer from ${url}`, error);
    throw Object.assign(new RpcError(), { cause: error });
  }
}

/** The value of a JSON text; nothing for any other text. */
export function parseJson(text: string): unknown {
  try {
    return JSON.parse(text);
  } catch {
    return undefined;
  }
}
