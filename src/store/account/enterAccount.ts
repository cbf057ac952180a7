import { waitBriefly } from '@/lib/wait';
import { appsFlyerService, EAFEvents } from '@/services/reporting/attribution';
import type { AuthRecord } from '@/types/accounts';
import { createSameAccountCheck } from '../createSameAccountCheck';
import { initState } from '../initState';
import type { StoreOperation } from '../state';
import { setAccountCurrentAuthAndUpdateAllAuthsActionCreator } from './actions';
import { ESessionUpdateType, updateWalletSessions } from './walletSessions';

/**
 * Logs in to an account, and waits at most a few seconds for its first data. Returns false if the user
 * has left the account in the meantime: then the tabs must not open.
 */
export const enterAccount =
  (auth: AuthRecord, loadAccountInfo = false): StoreOperation<Promise<boolean>> =>
  async (dispatch, getState) => {
    dispatch(setAccountCurrentAuthAndUpdateAllAuthsActionCreator(auth));
    const isCurrent = createSameAccountCheck(getState);
    const loadData = true;
    await waitBriefly(initState({ dispatch }, loadData, loadAccountInfo));
    if (!isCurrent()) return false;
    appsFlyerService.logEvent(EAFEvents.login);
    await dispatch(updateWalletSessions(ESessionUpdateType.All));
    return true;
  };
