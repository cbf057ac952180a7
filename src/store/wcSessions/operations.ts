import { getErrorMessage } from '@/lib/errors';
import { readSiteMetadata } from '@/services/walletConnect/siteMetadata';
import { loadKit, web3wallet } from '@/services/walletConnect/web3wallet';
import type { StoreOperation } from '../state';
import { addWCSessionActionCreator, deleteWCSessionActionCreator } from './actions';
import { wcSessionsSelector } from './selector';

/** Updates the list of connected sites to the sessions that the WalletConnect client has. */
export const syncWCSessions = (): StoreOperation<void> => (dispatch, getState) => {
  const active = web3wallet.instance?.getActiveSessions();
  if (!active) return;
  const listed = wcSessionsSelector(getState()).map(({ topic }) => topic);
  for (const topic of listed) if (!active[topic]) dispatch(deleteWCSessionActionCreator(topic));
  for (const session of Object.values(active)) {
    if (listed.includes(session.topic)) continue;
    const peer = { ...session.peer, metadata: readSiteMetadata(session.peer.metadata) };
    dispatch(addWCSessionActionCreator({ ...session, peer }));
  }
};

/** Disconnects a site. If that fails, it stays in the list, since its session is still open. */
export const removeWCSession =
  (topic: string): StoreOperation<Promise<void>> =>
  async (dispatch) => {
    await web3wallet.initialize();
    const client = web3wallet.instance;
    try {
      if (client?.getActiveSessions()[topic]) {
        const { getSdkError } = await loadKit();
        await client.disconnectSession({ topic, reason: getSdkError('USER_DISCONNECTED') });
      }
      dispatch(deleteWCSessionActionCreator(topic));
    } catch (error) {
      debug.error('Removing WC session error:', getErrorMessage(error));
    }
  };
