import type { NetworkName } from '../norvix/genesis';
import type { Service } from '../service';
import { originOf, routes } from './routes';

/** The services of a network that its public document recommends, best first. */
function endpoints(origin: string, network: NetworkName) {
  const at = (service: string) => `${origin}/${network}/${service}`;
  return {
    rpcEndpoints: [at('node1'), at('node2'), at('node3')],
    actionsRpcEndpoints: [at('node2'), at('node3')],
    hyperionEndpoints: [at('hyperion'), at('hyperion2')],
    lightEndpoints: [at('light-api')],
  };
}

export const chainInfoService: Service = {
  name: 'documents',
  handle: routes({
    'GET /mainnet.json': (request) => endpoints(originOf(request), 'norvix'),
    'GET /testnet.json': (request) => endpoints(originOf(request), 'norvix-test'),
  }),
};
