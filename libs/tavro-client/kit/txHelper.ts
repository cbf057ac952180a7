import { gasPriceForSite, toBigInt } from '@libs/evm/evmWallet';
import type { EvmTransactionRequest } from '@libs/evm/types';
import { GasHelper } from './fees';
import type { TavroNetwork } from './network';

/** Prepares transactions for the C-Chain. The wallet's `evm` adds the gas limit, and signs. */
export const TxHelper = {
  /** Sets the gas price of a site's transaction. Many sites request none. */
  async buildCustomEvmTx(
    network: TavroNetwork,
    request: EvmTransactionRequest,
  ): Promise<EvmTransactionRequest> {
    const { value: ownPrice } = await new GasHelper(network).getAdjustedGasPrice();
    const gasPrice = gasPriceForSite(toBigInt(request.gasPrice) ?? ownPrice, ownPrice);
    return { ...request, gasPrice };
  },
};
