import type { EvmTransactionRequest } from '@libs/evm/types';
import { GasHelper } from './fees';
import type { TavroNetwork } from './network';

/** Prepares transactions for the C-Chain. The wallet's `evm` adds nonce and gas limit, and signs. */
export const TxHelper = {
  /**
   * Adds a gas price to a request without one, such as many sites send. The price stays within the network's
   * limits.
   */
  async buildCustomEvmTx(
    network: TavroNetwork,
    request: EvmTransactionRequest,
  ): Promise<EvmTransactionRequest> {
    const gasPrice = request.gasPrice ?? (await new GasHelper(network).getAdjustedGasPrice()).value;
    return { ...request, gasPrice };
  },
};
