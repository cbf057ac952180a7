import type { EvmTransactionRequest } from '@libs/evm/types';
import { GasHelper } from './fees';
import type { TavroNetwork } from './network';

/** Prepares transactions for the C-Chain. The wallet's `evm` adds nonce and gas limit, and signs. */
export const TxHelper = {
  /** Many sites specify no gas price. The adjusted price stays within the network's limits. */
  async buildCustomEvmTx(
    network: TavroNetwork,
    request: EvmTransactionRequest,
  ): Promise<EvmTransactionRequest> {
    const gasPrice = request.gasPrice ?? (await new GasHelper(network).getAdjustedGasPrice()).value;
    return { ...request, gasPrice };
  },
};
