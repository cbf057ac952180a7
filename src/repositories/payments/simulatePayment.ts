import { EvmRefusalError } from '@libs/evm/evmNode';
import type { EvmWallet } from '@libs/evm/evmWallet';
import type { EvmTransactionRequest } from '@libs/evm/types';
import { translate } from '@/translations/translate';

/** Older tokens use a message, newer ones the error `ERC20InsufficientBalance`. */
const EXCEEDS_BALANCE = /exceeds balance|0xe450d38c/;
/**
 * With these errors the contract has not refused the payment, but the coins or the gas limit do not suffice.
 * They are thrown unchanged, because `getLocalizedError` translates their messages.
 */
const LACKS_GAS = /insufficient funds|out of gas|intrinsic gas/i;

/**
 * Simulates a payment when the user confirms it, and returns the contract's result. Throws if the gas limit no
 * longer suffices, or if the gas price is far below the base fee of the newest block: the payment would wait
 * for hours. A slightly lower price is allowed, because the base fee varies.
 */
export async function simulatePayment(
  wallet: EvmWallet,
  request: EvmTransactionRequest & { gasPrice: bigint },
): Promise<string> {
  const [result, baseFee = 0n] = await Promise.all([
    wallet.simulate(request).catch(explainRevert),
    wallet.node.getBaseFee(),
  ]);
  if (baseFee > (request.gasPrice * 5n) / 4n) throw new Error(translate('evm.feeTooLow'));
  return result;
}

/** Throws an error that tells the user why a contract has reverted a simulated call. */
export function explainRevert(error: unknown): never {
  if (!(error instanceof EvmRefusalError) || LACKS_GAS.test(error.message)) throw error;
  const isBalanceTooLow = EXCEEDS_BALANCE.test(`${error.message} ${error.data}`);
  throw new Error(translate(isBalanceTooLow ? 'errors.insufficientFunds' : 'evm.tokenRefuses'), {
    cause: error,
  });
}
