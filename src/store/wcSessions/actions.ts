/*
 * Makes the three actions that change the saved list of sessions: adding takes a whole session,
 * deleting only its topic, resetting nothing.
 */
import { EWCSessionsActions } from '@/types/actionTypes';
import { createAction } from '../createAction';
import type { WcSession } from './state';

export const addWCSessionActionCreator = createAction<WcSession>(EWCSessionsActions.ADD_SESSION);
export const deleteWCSessionActionCreator = createAction<string>(EWCSessionsActions.DELETE_SESSION);
export const resetWCSessionsActionCreator = createAction(EWCSessionsActions.RESET);
