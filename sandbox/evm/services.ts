import { EVM_CHAINS, type EvmChainName } from '@/types/chains';
import { evmNetworks } from '@/types/evmNetworks';
import settings from '../../settings/sandbox.json';
import { Reply } from '../reply';
import type { Service } from '../service';
import { siteService } from '../services/sites';
import type { TavroName } from '../tavro/parameters';
import type { World } from '../world';
import type { Anvil } from './anvil';
import { tokenBalance } from './blockIndex';
import { explorerApi } from './explorer';
import { evmNode } from './networks';
import { type EvmTokenSymbol, evmTokens } from './tokens';

function servicesOf(network: EvmChainName): Service[] {
  const api = explorerApi(network);
  const nodePath = evmNetworks[network].needsProviderKey ? `/v3/${settings.evm.providerKey}` : '';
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

export const evmServices: Service[] = EVM_CHAINS.flatMap(servicesOf);

/** The name of an EVM network, or of a Tavro network for its C-Chain. */
type NodeName = EvmChainName | TavroName;

const nodeOf = (world: World, name: NodeName): Promise<Anvil> =>
  name === 'tavro' || name === 'tavro-test' ? world.tavro[name].cChain() : evmNode(world, name);

export const evmOperations = {
  /** Calls any method of the node: `control.run('evm.call', 'ethereum', 'evm_setAutomine', false)`. */
  'evm.call': async (world: World, network: NodeName, method: string, ...params: unknown[]) =>
    (await nodeOf(world, network)).call(method, ...params),

  /** Returns a balance in base units. Without a symbol it is the balance of the network's own coin. */
  async 'evm.balance'(
    world: World,
    network: NodeName,
    address: string,
    symbol?: EvmTokenSymbol,
  ): Promise<string> {
    const node = await nodeOf(world, network);
    if (symbol) return String(await tokenBalance(node, evmTokens[symbol].address, address));
    return String(BigInt(await node.call('eth_getBalance', address, 'latest')));
  },

  /**
   * Sends all requests, or only those with one of `methods`, to a node that is `blocks` behind. With 0 that
   * node has all blocks, but does not count pending transactions. Without a number all nodes are up to
   * date again.
   */
  async 'evm.lag'(world: World, network: NodeName, blocks?: number | null, ...methods: string[]) {
    const { provider } = await nodeOf(world, network);
    provider.lag = typeof blocks === 'number' ? { blocks, methods } : undefined;
  },

  /** Lets the node accept the next transactions and then drop them. */
  async 'evm.drop'(world: World, network: NodeName, times = 1) {
    (await nodeOf(world, network)).provider.drops = times;
  },
};
