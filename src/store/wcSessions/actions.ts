import { EWCSessionsActions } from '@/types/actionTypes';
import { createAction } from '../createAction';

/** A session as the WalletConnect client gives it; the store keeps it whole. */
export interface WcSession {
  topic: string;
  peer: { metadata: { name: string; url: string; icons: string[] } };
}

export const addWCSessionActionCreator = createAction<WcSession>(EWCSessionsActions.ADD_SESSION);
export const deleteWCSessionActionCreator = createAction<string>(EWCSessionsActions.DELETE_SESSION);
export const resetWCSessionsActionCreator = createAction(EWCSessionsActions.RESET);
