import { createChannel, requestKeyStore } from '@/repositories/linkSessions/channelStore';
import { NorvixLinkSessionManager } from '@/repositories/linkSessions/linkSessionManager';
import { NorvixLinkSessionManagerStorage } from '@/repositories/linkSessions/managerStorage';
import { isSameSession, siteOf } from '@/repositories/linkSessions/sessionRecord';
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
import { type LinkStorage, removeSession, setSessionsEvent, setSessionsSync } from './actions';
import { sessionsSelector } from './selector';

type OpenSheet = (request: LinkRequest) => void;

/** Reads a signing link, and opens the sheet that shows its request. */
export const handleURI =
  (uri: string, openSheet: OpenSheet, session?: LinkSessionRecord): StoreOperation<Promise<void>> =>
  async (_dispatch, getState, { repositories }) => {
    const auth = currentAuthSelector(getState());
    // A link with "//link" only opens the wallet. The request itself arrives over the link session.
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

/** Removes all sessions of a linked site from the current account. `site` is that of its requests. */
export const removeSite =
  (site: string): StoreOperation<void> =>
  (dispatch, getState) => {
    const actor = currentAuthSelector(getState())?.actor ?? '';
    for (const session of sessionsSelector(getState(), actor).sessions ?? []) {
      if (siteOf(session) === site) dispatch(removeSession({ actor, session }));
    }
  };

/** Creates the link-session manager of the current account. It never changes the data of other accounts. */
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
    const requestKey = linkId && (entry().requestKey ?? (await requestKeyStore().getItem(actor)));
    const setSessions = (storage: LinkStorage) => dispatch(setSessionsSync({ actor, storage }));
    function onSessionsChange(changed: LinkStorage) {
      setSessions(changed);
      const latest = changed.sessions?.at(-1);
      if (latest) addProfile(latest.name);
    }
    const storage = requestKey
      ? NorvixLinkSessionManagerStorage.unserialize(
          JSON.stringify({ linkId, linkUrl, requestKey }),
          onSessionsChange,
          getSessions,
        )
      : new NorvixLinkSessionManagerStorage(createChannel(linkUrl), onSessionsChange, getSessions);
    // Without the request key the requests of linked sites cannot be read, so their sessions are dropped. The
    // key is lost when the user moves to another phone.
    if (linkId && !requestKey) storage.sessions = [];

    /** Adds the name and the image of the site's account. The session does not have to wait for them. */
    async function addProfile(name: string): Promise<void> {
      const info = await accountInfoService.getAccountInfo(name);
      if (!info) return;
      const profile = { avatar: info.avatar, displayName: info.name };
      const sessions = getSessions().map((session) =>
        session.name === name ? { ...session, ...profile } : session,
      );
      setSessions({ ...storage.channel, sessions });
    }

    return new NorvixLinkSessionManager({
      storage,
      ...network,
      async saveChannel() {
        await requestKeyStore().setItem(actor, storage.requestKey);
      },
      saveSessions: flush,
      async onIncomingRequest(uri, session) {
        if (!isCurrent()) return;
        function open(request: LinkRequest) {
          // The user may have removed the site while its request was being read.
          const isLinked = getSessions().some((other) => isSameSession(other, session));
          if (isLinked) openSheet(request);
          else callbackURIWithError(request.callback, REQUEST_CANCELLED);
        }
        await dispatch(handleURI(uri, open, session));
      },
      onSocketEvent: (type, event) => dispatch(setSessionsEvent({ actor, event: { type, event } })),
    });
  };
