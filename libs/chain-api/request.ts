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
  const controller = new AbortController();
  const timer = setTimeout(() => controller.abort(), TIME_LIMIT);
  try {
    const response = await fetch(url, { ...init, signal: controller.signal });
    const { ok, status } = response;
    return { ok, status, text: await response.text() };
  } catch (error) {
    debug.error(`No answer from ${url}`, error);
    throw new RpcError();
  } finally {
    clearTimeout(timer);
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
