import { fetchWithTimeout } from '@libs/http/fetchWithTimeout';

const TIME_LIMIT = 10_000;

/** One service of a Tavro node, reached by JSON-RPC at its own path. */
export class NodeAPI {
  constructor(
    private readonly core: AvalancheCore,
    readonly basePath: string,
    readonly blockchainID?: string,
  ) {}

  /** Gives the result; fails with the node's own message when it answers with an error. */
  async callMethod(method: string, params: object = {}): Promise<unknown> {
    const response = await fetchWithTimeout(this.core.url + this.basePath, {
      method: 'POST',
      headers: { 'Content-Type': 'application/json' },
      body: JSON.stringify({ jsonrpc: '2.0', id: 1, method, params }),
      timeout: TIME_LIMIT,
    });
    const answer: { result?: unknown; error?: { message?: string } } = JSON.parse(response.text);
    if (answer.error || !response.ok) throw new Error(answer.error?.message ?? 'Error');
    return answer.result;
  }
}

export interface NodeAPIClass<T extends NodeAPI = NodeAPI> {
  /** Where the service stands unless another path is given. */
  readonly defaultPath: string;
  new (core: AvalancheCore, basePath: string, blockchainID?: string): T;
}

/** A node's address, the network it belongs to, and its services by name. */
export class AvalancheCore {
  networkID = 0;
  hrp = '';
  readonly url: string;
  private readonly apis = new Map<string, NodeAPI>();

  constructor(host = 'localhost', port?: number, protocol = 'http') {
    this.url = `${protocol}://${host}${port ? `:${port}` : ''}`;
  }

  addAPI(name: string, API: NodeAPIClass, basePath?: string, blockchainID?: string): void {
    this.apis.set(name, new API(this, basePath ?? API.defaultPath, blockchainID));
  }

  api(name: string): NodeAPI | undefined {
    return this.apis.get(name);
  }
}
