import { EvmRefusalError } from '@libs/evm/evmNode';
import { type EvmWallet, toBigInt } from '@libs/evm/evmWallet';
import type { EvmTransactionRequest } from '@libs/evm/types';
import { translate } from '@/translations/translate';

/** Older tokens use a message, newer ones the error `ERC20InsufficientBalance`. */
const EXCEEDS_BALANCE = /exceeds balance|0xe450d38c/;

/**
 * Throws if the balance does not cover the transaction, or if its gas price is below the base fee of the newest
 * block: the transaction would wait, perhaps for hours, and the user's next payments with it.
 *
 * Nodes refuse such a transaction, but after its broadcast the wallet could no longer say that it has failed.
 */
export async function throwIfUnaffordable(
  wallet: EvmWallet,
  request: EvmTransactionRequest,
): Promise<void> {
  const [{ transaction, gasFee, dataFee }, balance, baseFee = 0n] = await Promise.all([
    wallet.quoteFee(request),
    wallet.node.getBalance(wallet.address),
    wallet.node.getBaseFee(),
  ]);
  if (baseFee * transaction.gasLimit > gasFee) {
    throw new Error(translate('evm.feeTooLow'));
  }
  if (gasFee + dataFee + (toBigInt(request.value) ?? 0n) > balance) {
    throw new Error(translate('errors.insufficientFunds'));
  }
}

/** Simulates a payment when the user confirms it, and returns the contract's result. */
export const simulatePayment = (
  wallet: EvmWallet,
  request: EvmTransactionRequest,
): Promise<string> => wallet.simulate(request).catch(explainRevert);

/** Throws an error that tells the user why a contract has reverted a simulated call. */
export function explainRevert(error: unknown): never {
  // Any other error is the node's own. It has not received the newest block, or the gas limit does not suffice.
  const isRevert =
    error instanceof EvmRefusalError &&
    (typeof error.data === 'string' || /revert|opcode/i.test(error.message));
  if (!isRevert) throw error;
  const isBalanceTooLow = EXCEEDS_BALANCE.test(`${error.message} ${error.data}`);
  throw new Error(translate(isBalanceTooLow ? 'errors.insufficientFunds' : 'evm.tokenRefuses'), {
    cause: error,
  });
}
