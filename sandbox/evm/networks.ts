import { EVM_CHAIN_IDs, type EvmChainName } from '@/types/chains';
import { evmNetworks } from '@/types/evmNetworks';
import type { World } from '../world';
import type { Anvil } from './anvil';
import { createPastPayments } from './pastPayments';

const GWEI = 1_000_000_000n;
const DAY_MS = 86_400_000;

/** The fee in wei for storing a transaction on Ethereum. It is the same for all, unlike on real networks. */
const DATA_FEE = 2_000_000_000_000n;

/** The initial fees. One network does not support EIP-1559, so that tests cover both kinds of fee. */
const fees: Record<EvmChainName, { baseFee: bigint } | { legacyGasPrice: bigint }> = {
  ethereum: { baseFee: 9n * GWEI },
  sepolia: { baseFee: GWEI },
  optimism: { baseFee: GWEI / 100n },
  'optimism-sepolia': { baseFee: GWEI / 100n },
  tavrol2: { baseFee: GWEI / 100n },
  'tavrol2-test': { legacyGasPrice: 2n * GWEI },
};

/** Returns the node of a network, with its tokens and past transactions. */
export function evmNode({ anvils, clock }: World, network: EvmChainName): Promise<Anvil> {
  const fee = fees[network];
  return anvils.node(network, {
    // The past payments are made for the node's default fee. Afterwards `baseFee` applies.
    legacyGasPrice: 'legacyGasPrice' in fee ? fee.legacyGasPrice : undefined,
    chainId: Number(EVM_CHAIN_IDs[network]),
    genesisTime: clock.now() - 365 * DAY_MS,
    dataFee: evmNetworks[network].hasDataFee ? DATA_FEE : undefined,
    async prepare(node) {
      await createPastPayments(node, network, (daysAgo) => clock.now() - daysAgo * DAY_MS);
      if ('baseFee' in fee) {
        await node.call('anvil_setNextBlockBaseFeePerGas', `0x${fee.baseFee.toString(16)}`);
      }
      await node.followClock();
      await node.call('evm_mine');
    },
  });
}
