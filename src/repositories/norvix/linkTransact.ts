import { RpcError } from '@libs/chain-api/rpcError';
import type { PlainAction } from '@libs/chain-api/transactions';
import { getErrorMessage } from '@/lib/errors';
import { webWalletLink } from '@/services/web/webWalletLink';
import type { AuthRecord } from '@/types/accounts';

/**
 * Sends the actions to the external wallet with which the user has logged in. It signs and broadcasts them.
 */
export async function transact(actions: PlainAction[], auth: AuthRecord): Promise<unknown> {
  const broadcast = true;
  try {
    return await webWalletLink.transact(actions, broadcast, auth.walletType);
  } catch (error) {
    debug.error('The external wallet did not send the transaction', reasonOf(error));
    throw error;
  }
}

/** Returns the chain's own reason if the error contains its response. */
function reasonOf(failure: unknown): string {
  const hasResponse = typeof failure === 'object' && failure !== null && 'json' in failure;
  return hasResponse ? new RpcError(failure.json).message : getErrorMessage(failure);
}
