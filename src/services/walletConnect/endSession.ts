import { getErrorMessage } from '@/lib/errors';
import { ONE_SECOND } from '@/lib/time';
import { waitAtMost } from '@/lib/wait';
import { loadKit, web3wallet } from './web3wallet';

/** How long the user waits until the site has been told. */
const GOODBYE_TIMEOUT_MS = 3 * ONE_SECOND;

/**
 * Ends the session with a site. WalletKit itself would keep the session until the relay has accepted the
 * message to the site, which never happens on a bad network.
 */
export async function endSession(topic: string): Promise<void> {
  const kit = await web3wallet.require();
  const { getSdkError } = await loadKit();
  const reason = getSdkError('USER_DISCONNECTED');
  await waitAtMost(GOODBYE_TIMEOUT_MS, kit.disconnectSession({ topic, reason })).catch((error) =>
    debug.error('A site does not know that it was disconnected', getErrorMessage(error)),
  );
  // If WalletKit has ended the session, the rest does nothing.
  const { session, pendingRequest, core } = kit.engine.signClient;
  await session.delete(topic, reason);
  for (const { id } of pendingRequest.getAll({ topic })) await pendingRequest.delete(id, reason);
  await core.crypto.deleteSymKey(topic);
}
