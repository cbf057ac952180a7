import { toBigInt } from '@libs/evm/evmWallet';
import type { EvmTransactionRequest } from '@libs/evm/types';
import { BN } from '../bn';
import { GasHelper } from './fees';
import type { TavroNetwork } from './network';

/** Prepares transactions for the C-Chain. The wallet's `evm` adds nonce and gas limit, and signs. */
export const TxHelper = {
  /**
   * Adds a gas price to a request without one, such as many sites send, and raises one that is too low: the
   * transaction could wait for days, and the user could pay nobody meanwhile.
   */
  async buildCustomEvmTx(
    network: TavroNetwork,
    request: EvmTransactionRequest,
  ): Promise<EvmTransactionRequest> {
    const ownPrice = await new GasHelper(network).getAdjustedGasPrice();
    const requestedPrice = new BN(toBigInt(request.gasPrice) ?? 0n);
    return { ...request, gasPrice: BN.max(requestedPrice, ownPrice).value };
  },
};
