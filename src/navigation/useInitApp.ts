import { useEffect, useRef, useState } from 'react';
import type { AppContextValue, AppInitState } from '@/hooks/useAppContext';
import { useEvent } from '@/hooks/useEvent';
import { AsyncWrapperStorage } from '@/lib/asyncWrapperStorage';
import { getErrorMessage } from '@/lib/errors';
import { exitApp } from '@/platform/device/app';
import { renderNow } from '@/platform/layout/renderNow';
import { target } from '@/platform/target';
import { currentAuthSelector } from '@/services/accounts/accountSelectors';
import { appService } from '@/services/appService';
import { confirmAlert } from '@/services/feedback/confirmAlert';
import { toast } from '@/services/feedback/toast';
import { webWalletLink } from '@/services/web/webWalletLink';
import { setAccountCurrentAuthAndUpdateAllAuthsActionCreator } from '@/store/account/actions';
import { setEntryAttemptActionCreator } from '@/store/entryAttempts/actions';
import { discardSavedState } from '@/store/persistence';
import { resetAppStateActions, switchChainResetActions } from '@/store/resetActions';
import { translate } from '@/translations/translate';
import type { ChainName } from '@/types/chains';
import { EStoreKeys } from '@/types/storeKeys';
import { initApp, type Pending, takeEarlyStart } from './startup';

const defaultAppState: AppInitState = { isStoreInit: false, isDataLoaded: false };

/**
 * Holds the state of the app's start, and the two ways to begin a new one. Both unmount all
 * screens, change the store, save and close it, and only then build the next one.
 */
export function useInitApp() {
  const [appState, setAppState] = useState(defaultAppState);
  const { store, persistor } = appState;
  const isLeaving = useRef(false);
  const onScreensGone = useRef(() => {});

  const start = useEvent(async (starting: Promise<AppInitState>) => {
    try {
      const started = await starting;
      // Otherwise the browser would first render a frame that stays hidden under the splash screen.
      renderNow(() => setAppState(started));
    } catch (error) {
      reportFailedStart(error);
    }
  });
  useEffect(() => {
    // Fast Refresh runs this effect again with new modules. The screens of the old ones have to go.
    setAppState(defaultAppState);
    start(takeEarlyStart());
  }, [start]);
  useEffect(() => {
    if (!store) onScreensGone.current();
  }, [store]);

  const leave = async (
    chainName: ChainName,
    pending: Pending,
    changeStore: () => void,
  ): Promise<void> => {
    await new Promise<void>((resolve) => {
      onScreensGone.current = resolve;
      setAppState(defaultAppState);
    });
    try {
      changeStore();
      await persistor?.flush(chainName);
    } catch (error) {
      debug.error('The state was not saved', getErrorMessage(error));
      // Otherwise the next start would sign in again to the account that was left.
      await discardSavedState(store?.getState());
    } finally {
      await persistor?.stop();
      start(initApp(pending));
    }
  };

  const reset: AppContextValue['resetAppStateWithNewChain'] = async (
    chainName,
    dispatch,
    route,
    actor,
  ) => {
    if (target === 'web') await webWalletLink.logout();
    await saveChainName(chainName);
    await leave(chainName, { actor, route }, () => {
      const state = store?.getState();
      for (const action of resetAppStateActions) dispatch(action);
      // Nobody was signed in: choosing another network must not reset the count of wrong PINs.
      if (state && !currentAuthSelector(state)) {
        dispatch(setEntryAttemptActionCreator(state.entryAttempts));
      }
    });
  };

  /** Ignores a second press on a network or on log-out while the first one is being handled. */
  const once = async (work: () => Promise<void>): Promise<void> => {
    if (isLeaving.current || !store) return;
    isLeaving.current = true;
    try {
      await work();
    } finally {
      isLeaving.current = false;
    }
  };

  const resetAppStateWithNewChain: AppContextValue['resetAppStateWithNewChain'] = useEvent(
    (...given) => once(() => reset(...given)),
  );

  const switchChain: AppContextValue['switchChain'] = useEvent((chainName, dispatch, actor) =>
    once(async () => {
      const before = appService.wallet.chainName;
      try {
        await saveChainName(chainName);
        await appService.initialize();
      } catch (error) {
        await saveChainName(before);
        await appService.initialize();
        toast.error(getErrorMessage(error));
        return;
      }
      const { authUtils } = appService;
      const { authSequence } = authUtils;
      const current = store && currentAuthSelector(store.getState());
      const entry =
        authSequence.find((auth) => current && authUtils.isSameWallet(auth, current)) ??
        authSequence.find((auth) => auth.actor === actor) ??
        authSequence[0];
      if (!entry) return reset(chainName, dispatch);

      if (target === 'web') await webWalletLink.logout();
      await leave(chainName, { actor: entry.actor }, () => {
        for (const action of switchChainResetActions) dispatch(action);
        dispatch(setAccountCurrentAuthAndUpdateAllAuthsActionCreator(entry));
      });
    }),
  );

  return { ...appState, setAppState, resetAppStateWithNewChain, switchChain };
}

const saveChainName = (name: ChainName): Promise<void> =>
  AsyncWrapperStorage.setItem(EStoreKeys.ChainNameKey, name);

/**
 * Tells the user that the start has failed. The splash screen stays, because there is no wallet to
 * show.
 */
function reportFailedStart(error: unknown): void {
  const text = getErrorMessage(error);
  debug.error('The start has failed', text);
  const close = { text: translate('buttons.close'), onPress: exitApp };
  const buttons = target === 'web' ? [] : [close];
  confirmAlert(translate('errors.something_went_wrong'), text, buttons);
}
