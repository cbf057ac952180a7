import { EvmRefusalError } from '@libs/evm/evmNode';
import type { EvmWallet } from '@libs/evm/evmWallet';
import type { EvmTransactionRequest } from '@libs/evm/types';
import { translate } from '@/translations/translate';

/** Older tokens say it in words, newer ones with the error `ERC20InsufficientBalance`. */
const EXCEEDS_BALANCE = /exceeds balance|0xe450d38c/;
/** The node has not run the call at all, or not to its end. These texts are translated elsewhere. */
const LACKS_GAS = /insufficient funds|out of gas|intrinsic gas/i;

/**
 * Tries a payment out at the press. Its limit must still suffice. Its price may lie a little below the
 * newest block's, as that goes up and down; far below, the payment would wait for hours.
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
