/*
 * Serves one JSON document per Norvix network that tells clients which node, history and light API
 * URLs to use. The URLs are built from the request's origin, so they follow the sandbox's port.
 */
import type { NetworkName } from '../norvix/genesis';
import type { Service } from '../service';
import { originOf, routes } from './routes';

/** Returns the URLs that a network's public document recommends, best first. */
function endpoints(origin: string, network: NetworkName) {
  // For example, "node1" on "norvix" becomes the origin followed by "/norvix/node1".
  const urlOf = (service: string) => `${origin}/${network}/${service}`;
  return {
    rpcEndpoints: [urlOf('node1'), urlOf('node2'), urlOf('node3')],
    actionsRpcEndpoints: [urlOf('node2'), urlOf('node3')],
    hyperionEndpoints: [urlOf('hyperion'), urlOf('hyperion2')],
    lightEndpoints: [urlOf('light-api')],
  };
}

export const chainInfoService: Service = {
  name: 'documents',
  handle: routes({
    'GET /mainnet.json': (request) => endpoints(originOf(request), 'norvix'),
    'GET /testnet.json': (request) => endpoints(originOf(request), 'norvix-test'),
  }),
};
