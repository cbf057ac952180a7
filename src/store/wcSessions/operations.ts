import { somethingWentWrong } from '@/lib/errors';
import { toast } from '@/services/feedback/toast';
import { endSession } from '@/services/walletConnect/endSession';
import { readSiteMetadata } from '@/services/walletConnect/siteMetadata';
import { web3wallet } from '@/services/walletConnect/web3wallet';
import type { StoreOperation } from '../state';
import { addWCSessionActionCreator, deleteWCSessionActionCreator } from './actions';
import { wcSessionsSelector } from './selector';

/** Updates the list of connected sites to the sessions that the WalletConnect client has. */
export const syncWCSessions = (): StoreOperation<void> => (dispatch, getState) => {
  const active = web3wallet.instance?.getActiveSessions();
  if (!active) return;
  const listed = wcSessionsSelector(getState()).map(({ topic }) => topic);
  for (const topic of listed) if (!active[topic]) dispatch(deleteWCSessionActionCreator(topic));
  for (const { topic, peer } of Object.values(active)) {
    if (listed.includes(topic)) continue;
    // The state is saved, and the rest of a session can contain a megabyte of the site's own data.
    const { name, url, icons } = readSiteMetadata(peer.metadata);
    dispatch(addWCSessionActionCreator({ topic, peer: { metadata: { name, url, icons } } }));
  }
};

/** Disconnects a site, even if it cannot be told. */
export const removeWCSession =
  (topic: string): StoreOperation<Promise<void>> =>
  async (dispatch) => {
    try {
      await endSession(topic);
    } catch (error) {
      toast.error(somethingWentWrong(error));
    }
    dispatch(syncWCSessions());
  };
