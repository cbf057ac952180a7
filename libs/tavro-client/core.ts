import { JsonRpcEndpoint } from './kit/http';

/** A service of a Tavro node, which is called by JSON-RPC at its own path. */
export class NodeAPI {
  constructor(
    protected readonly core: AvalancheCore,
    readonly basePath: string,
    readonly blockchainID?: string,
  ) {}

  /** @throws RefusedError with the node's own message */
  callMethod(method: string, params: object = {}): Promise<unknown> {
    return new JsonRpcEndpoint(this.core.url + this.basePath).call(method, params);
  }
}

export interface NodeAPIClass<T extends NodeAPI = NodeAPI> {
  /** The path of the service unless another one is given. */
  readonly defaultPath: string;
  new (core: AvalancheCore, basePath: string, blockchainID?: string): T;
}

/** A node's URL, its network, and its services by name. */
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
