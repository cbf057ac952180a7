/*
 * Creates the actions that report whether the wallet is open and how its first load of data is
 * going.
 */
import { EAppStatusActions } from '@/types/actionTypes';
import type { EApplicationInitStates } from '@/types/enums';
import { createAction } from '../createAction';

export const setAuthActionCreator = createAction<boolean>(EAppStatusActions.SET_AUTH);
export const setAppInitStatusActionCreator = createAction<EApplicationInitStates>(
  EAppStatusActions.SET_INIT_STATUS,
);
