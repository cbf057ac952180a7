import { ESessionsActions } from '@/types/actionTypes';
import type { LinkSessionRecord } from '@/types/signingRequests';
import { createAction } from '../createAction';

/** The data of the link-session manager. `requestKey` is a secret, and is never saved with the store. */
export interface LinkStorage {
  linkId: string;
  linkUrl?: string;
  sessions?: LinkSessionRecord[];
  requestKey?: { toString(): string };
}

export const setSessionsEvent = createAction<{
  actor: string;
  event: { type: string; event: unknown };
}>(ESessionsActions.SET_SESSIONS_EVENT);
export const setSessionsSync = createAction<{ actor: string; storage: LinkStorage }>(
  ESessionsActions.SET_SESSIONS_SYNC,
);
export const removeSession = createAction<{ actor: string; session: LinkSessionRecord }>(
  ESessionsActions.REMOVE_SESSION,
);
export const resetSessionsActionCreator = createAction(ESessionsActions.RESET_SESSIONS);
