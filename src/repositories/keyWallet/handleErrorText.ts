import { UnconfirmedError } from '@libs/chain-api/rpcError';
import { EvmRefusalError, WrongChainError } from '@libs/evm/evmNode';
import { InvalidAddressError } from '@libs/evm/evmWallet';
import { getLocalizedError } from '@/lib/errors';
import { UserCancelledError } from '@/platform/vault/userCancelledError';
import { translate } from '@/translations/translate';
import { EarlierLostError } from '../payments/evmSender';
import { PaidEarlierError } from '../payments/payOnce';

/** Runs a method of a transaction repository, and gives every error a message for the user. */
export async function handleErrorText<Result>(
  method: string,
  operation: () => Promise<Result>,
): Promise<Result> {
  try {
    return await operation();
  } catch (error) {
    // Screens recognise these errors by their classes, and do not report a failure.
    if (error instanceof UserCancelledError || error instanceof PaidEarlierError) throw error;
    debug.error(`Error in method "${method}":`, error);
    if (error instanceof EarlierLostError) throw error;
    if (error instanceof UnconfirmedError) {
      const reason = error.cause ? messageOf(error.cause) : undefined;
      if (reason && !isMisleading(reason, error.cause)) error.reason = reason;
      throw error;
    }
    throw new Error(messageOf(error), { cause: error });
  }
}

/**
 * Tells whether a reason says nothing about a payment whose outcome is unknown. Most of these sound as if it had
 * failed, but this very payment may have used the nonce or spent the balance.
 */
function isMisleading(reason: string, cause: unknown): boolean {
  // The wallet checks the balance before it repeats a payment. A node that refuses a transaction tells the truth.
  const isOwnCheck = !(cause instanceof EvmRefusalError);
  return (
    // The user has cancelled only the repetition.
    cause instanceof UserCancelledError ||
    reason === translate('errors.rpcError') ||
    reason === translate('errors.something_went_wrong') ||
    reason === translate('evm.nonceTaken') ||
    reason === translate('evm.tokenRefuses') ||
    (isOwnCheck && reason === translate('errors.insufficientFunds'))
  );
}

function messageOf(error: unknown): string {
  if (error instanceof InvalidAddressError) return translate('evm.invalidAddress');
  if (error instanceof WrongChainError) {
    return `${translate('errors.invalidNetwork')}: ${error.message}`;
  }
  return getLocalizedError(error);
}
