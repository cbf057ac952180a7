import { RpcError } from '@libs/chain-api/rpcError';
import type { PlainAction } from '@libs/chain-api/transactions';
import { getErrorMessage } from '@/lib/errors';
import { webWalletLink } from '@/services/web/webWalletLink';
import type { AuthRecord } from '@/types/accounts';

/** Has the outside wallet that the account came in with sign the actions and send them. */
export async function transact(actions: PlainAction[], auth: AuthRecord): Promise<unknown> {
  try {
    return await webWalletLink.transact(actions, true, auth.walletType);
  } catch (error) {
    debug.error('The linked wallet did not send the transaction', reasonOf(error));
    throw error;
  }
}

/** The chain's own reason, where its answer came along. */
function reasonOf(failure: unknown): string {
  const hasAnswer = typeof failure === 'object' && failure !== null && 'json' in failure;
  return hasAnswer ? new RpcError(failure.json).message : getErrorMessage(failure);
}
