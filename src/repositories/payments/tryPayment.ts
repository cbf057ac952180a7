import { EvmRefusalError } from '@libs/evm/evmNode';
import type { EvmWallet } from '@libs/evm/evmWallet';
import type { EvmTransactionRequest } from '@libs/evm/types';
import { translate } from '@/translations/translate';

/** Older tokens use a message, newer ones the error `ERC20InsufficientBalance`. */
const EXCEEDS_BALANCE = /exceeds balance|0xe450d38c/;
/** The node has not executed the call completely. These messages are translated elsewhere. */
const LACKS_GAS = /insufficient funds|out of gas|intrinsic gas/i;

/**
 * Simulates a payment at the press. Its gas limit must still suffice. Its price may be slightly below that
 * of the newest block, which varies. With a much lower price the payment would wait for hours.
 */
export async function tryPayment(
  wallet: EvmWallet,
  request: EvmTransactionRequest & { gasPrice: bigint },
): Promise<string> {
  const [result, baseFee = 0n] = await Promise.all([
    wallet.tryOut(request).catch(explainRevert),
    wallet.node.getBaseFee(),
  ]);
  if (baseFee > (request.gasPrice * 5n) / 4n) throw new Error(translate('evm.feeTooLow'));
  return result;
}

export function explainRevert(error: unknown): never {
  if (!(error instanceof EvmRefusalError) || LACKS_GAS.test(error.message)) throw error;
  const isShort = EXCEEDS_BALANCE.test(`${error.message} ${error.data}`);
  throw new Error(translate(isShort ? 'errors.insufficientFunds' : 'evm.tokenRefuses'), {
    cause: error,
  });
}
