import { getErrorMessage } from '@/lib/errors';
import { createChannel, requestKeys } from '@/repositories/linkSessions/channelStore';
import { NorvixLinkSessionManager } from '@/repositories/linkSessions/linkSessionManager';
import { NorvixLinkSessionManagerStorage } from '@/repositories/linkSessions/managerStorage';
import { signerOf } from '@/repositories/norvix/ownAction';
import { accountInfoService } from '@/services/accounts/accountInfoService';
import { currentAuthSelector } from '@/services/accounts/accountSelectors';
import { DEFAULT_SERVICE } from '@/services/networks/endpoints';
import { linkNetwork } from '@/services/networks/linkNetwork';
import { callbackURIWithError, REQUEST_CANCELLED } from '@/services/web/callbacks';
import { translate } from '@/translations/translate';
import { EBlockchains } from '@/types/chains';
import type { LinkRequest, LinkSessionRecord } from '@/types/signingRequests';
import { createSameAccountCheck } from '../createSameAccountCheck';
import type { Persistor } from '../persistence';
import type { StoreOperation } from '../state';
import { type LinkStorage, setSessionsEvent, setSessionsSync } from './actions';
import { sessionsSelector } from './selector';

type OpenSheet = (request: LinkRequest) => void;

/** Opens the sheet for a signing link. */
export const handleURI =
  (uri: string, openSheet: OpenSheet, session?: LinkSessionRecord): StoreOperation<Promise<void>> =>
  async (_dispatch, getState, { repositories }) => {
    const auth = currentAuthSelector(getState());
    // "//link" only brings the wallet to the front: the request comes over its session.
    if (!auth || uri.includes('//link')) return;
    const network = linkNetwork();
    if (!network || repositories.family !== EBlockchains.NORVIX) {
      throw new Error(translate('errors.invalidNetwork'));
    }
    const isCurrent = createSameAccountCheck(getState);
    const { parseURI } = await import('@/repositories/signingRequests/parseURI');
    const request = await parseURI(uri, { signer: signerOf(auth), network, repositories }, session);
    if (isCurrent()) openSheet(request);
    else callbackURIWithError(request.callback, REQUEST_CANCELLED);
  };

/** Creates the manager for the current account. It never changes the entry of another account. */
export const createSessionManager =
  (
    openSheet: OpenSheet,
    { flush }: Pick<Persistor, 'flush'>,
  ): StoreOperation<Promise<NorvixLinkSessionManager | undefined>> =>
  async (dispatch, getState) => {
    const actor = currentAuthSelector(getState())?.actor;
    const network = linkNetwork();
    if (!actor || !network) return undefined;
    const isCurrent = createSameAccountCheck(getState);
    const entry = () => sessionsSelector(getState(), actor);
    const getSessions = () => entry().sessions ?? [];

    const { linkId, linkUrl = DEFAULT_SERVICE } = entry();
    const requestKey = linkId && (entry().requestKey ?? (await requestKeys().getItem(actor)));
    const setSessions = (storage: LinkStorage) => dispatch(setSessionsSync({ actor, storage }));
    function keepSessions(changed: LinkStorage) {
      setSessions(changed);
      const latest = changed.sessions?.at(-1);
      if (latest) addProfile(latest.name);
    }
    const storage = requestKey
      ? NorvixLinkSessionManagerStorage.unserialize(
          JSON.stringify({ linkId, linkUrl, requestKey }),
          keepSessions,
          getSessions,
        )
      : new NorvixLinkSessionManagerStorage(createChannel(linkUrl), keepSessions, getSessions);
    // Without the key, as after moving to another phone, no request of these sites can be read.
    if (linkId && !requestKey) storage.sessions = [];

    /**
     * Adds the name and the image of the account later, so that the session need not wait for them.
     */
    async function addProfile(name: string): Promise<void> {
      const info = await accountInfoService.getAccountInfo(name);
      if (!info) return;
      const profile = { avatar: info.avatar, displayName: info.name };
      const sessions = getSessions().map((one) =>
        one.name === name ? { ...one, ...profile } : one,
      );
      setSessions({ ...storage.channel, sessions });
    }

    return new NorvixLinkSessionManager({
      storage,
      ...network,
      async saveChannel() {
        await requestKeys().setItem(actor, storage.requestKey);
      },
      saveSessions: flush,
      onIncomingRequest(uri, session) {
        if (!isCurrent()) return;
        dispatch(handleURI(uri, openSheet, session)).catch((error) =>
          debug.log('A request of a linked site was refused', getErrorMessage(error)),
        );
      },
      onSocketEvent: (type, event) => dispatch(setSessionsEvent({ actor, event: { type, event } })),
    });
  };
