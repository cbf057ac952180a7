import { fetchWithTimeout } from '@libs/http/fetchWithTimeout';
import { RefusedError, TavroNetworkError } from './errors';

const TIMEOUT_MS = 10_000;
/** JSON-RPC's "internal error" does not mean that the node refuses the request. */
const INTERNAL_ERROR = -32603;

/** Some services write null where others omit the member. */
const withoutNull = (_name: string, value: unknown): unknown => value ?? undefined;

export async function fetchJson(
  url: string,
  request: Parameters<typeof fetchWithTimeout>[1] = { isRead: true },
): Promise<unknown> {
  const response = await fetchWithTimeout(url, { timeout: TIMEOUT_MS, ...request }).catch(
    (cause) => {
      throw new TavroNetworkError('The Tavro network cannot be reached.', { cause });
    },
  );
  try {
    if (response.ok) return JSON.parse(response.text, withoutNull);
  } catch {}
  throw new TavroNetworkError(
    `The response of the Tavro network cannot be read (HTTP ${response.status}).`,
  );
}

export class JsonRpcEndpoint {
  constructor(private readonly url: string) {}

  /** @throws RefusedError with the node's own message */
  async call(method: string, params: object): Promise<unknown> {
    const response = await fetchJson(this.url, {
      method: 'POST',
      headers: { 'Content-Type': 'application/json' },
      body: JSON.stringify({ jsonrpc: '2.0', id: 1, method, params }),
      isRead: method.startsWith('get'),
    });
    const { result, error } = (response ?? {}) as {
      result?: unknown;
      error?: { code?: number; message?: string };
    };
    if (!error) return result;
    if (error.code === INTERNAL_ERROR) {
      throw new TavroNetworkError('The Tavro node has failed.', { cause: error });
    }
    throw new RefusedError(error.message ?? 'Error');
  }
}
