import type { EvmChainName } from '@/types/chains';
import settings from '../../settings/sandbox.json';
import { Reply } from '../reply';
import type { Service } from '../service';
import { siteService } from '../services/sites';
import type { World } from '../world';
import { tokenBalance } from './blockIndex';
import { explorerApi } from './explorer';
import { evmNetworks, evmNode } from './networks';
import { type EvmTokenSymbol, evmTokens } from './tokens';

function servicesOf(network: EvmChainName): Service[] {
  const api = explorerApi(network);
  // Tavro L2 has nodes of its own; the provider of the others wants its key.
  const nodePath = network.startsWith('tavrol2') ? '' : `/v3/${settings.evm.providerKey}`;
  return [
    {
      name: `evm/${network}`,
      handle: async ({ path, body, world }) =>
        path === nodePath
          ? (await evmNode(world, network)).serve(body)
          : new Reply(401, 'invalid project id', 'text/plain'),
    },
    {
      name: `evm-explorer/${network}`,
      handle: (request) =>
        request.path.startsWith('/api/')
          ? api(request)
          : siteService.handle({ ...request, path: `/${network}-explorer${request.path}` }),
    },
  ];
}

export const evmServices: Service[] = evmNetworks.flatMap(servicesOf);

export const evmOperations = {
  /** Any method of the node: `world('evm.call', 'ethereum', 'evm_setAutomine', false)`. */
  'evm.call': async (world: World, network: EvmChainName, method: string, ...params: unknown[]) =>
    (await evmNode(world, network)).call(method, ...params),

  /** In base units, as a decimal string. Without a symbol, of the network's own coin. */
  async 'evm.balance'(
    world: World,
    network: EvmChainName,
    address: string,
    symbol?: EvmTokenSymbol,
  ): Promise<string> {
    const node = await evmNode(world, network);
    if (symbol) return String(await tokenBalance(node, evmTokens[symbol].address, address));
    return String(BigInt(await node.call('eth_getBalance', address, 'latest')));
  },
};
