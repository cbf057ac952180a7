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
import { tolvaneAccountsService } from '@/services/web/tolvaneAccountsService';
import { webWalletLink } from '@/services/web/webWalletLink';
import { setAccountCurrentAuthAndUpdateAllAuthsActionCreator } from '@/store/account/actions';
import { saveEntryAttempts } from '@/store/entryAttempts/savedAttempts';
import { DEFAULT_ENTRY_ATTEMPTS } from '@/store/entryAttempts/state';
import { discardSavedState } from '@/store/persistence';
import { resetAppStateActions, switchChainResetActions } from '@/store/resetActions';
import { translate } from '@/translations/translate';
import type { ChainName } from '@/types/chains';
import { EStoreKeys } from '@/types/storeKeys';
import { initApp, type StartOptions, takeEarlyStart } from './startup';

const defaultAppState: AppInitState = { isStoreInit: false, isDataLoaded: false };

/**
 * Starts the app and holds the state of this start. A log-out and a switch of the network start it
 * again: they unmount all screens, change the store, save and close it, and then create a new one.
 */
export function useInitApp() {
  const [appState, setAppState] = useState(defaultAppState);
  const { store, persistor } = appState;
  const isRestarting = useRef(false);
  const onScreensUnmounted = useRef(() => {});

  const finishStart = useEvent(async (starting: Promise<AppInitState>) => {
    try {
      const started = await starting;
      // With a normal update the first screen would be rendered one frame later.
      renderNow(() => setAppState(started));
    } catch (error) {
      reportFailedStart(error);
    }
  });
  useEffect(() => {
    // Fast Refresh runs this effect again with new modules. The default state unmounts the screens
    // that still use the old ones.
    setAppState(defaultAppState);
    finishStart(takeEarlyStart());
  }, [finishStart]);
  useEffect(() => {
    if (!store) onScreensUnmounted.current();
  }, [store]);

  const restart = async (
    chainName: ChainName,
    options: StartOptions,
    changeStore: () => void,
  ): Promise<void> => {
    await new Promise<void>((resolve) => {
      onScreensUnmounted.current = resolve;
      setAppState(defaultAppState);
    });
    try {
      changeStore();
      await persistor?.flush(chainName);
    } catch (error) {
      debug.error('The state was not saved', getErrorMessage(error));
      // Otherwise the next start would sign in again to the account that was left.
      await discardSavedState();
    } finally {
      await persistor?.stop();
      finishStart(initApp(options));
    }
  };

  const resetAndRestart: AppContextValue['resetAppStateWithNewChain'] = async (
    chainName,
    dispatch,
    actor,
  ) => {
    if (target === 'web') await webWalletLink.logout();
    // A log-out keeps the network, and must also work while the storage is full.
    if (chainName !== appService.wallet.chainName) await saveChainName(chainName);
    // If nobody is signed in, the user has only chosen another network. That must not reset the saved
    // count of wrong PINs.
    if (store && currentAuthSelector(store.getState())) {
      await saveEntryAttempts(DEFAULT_ENTRY_ATTEMPTS).catch((error) =>
        debug.error('The count of wrong PINs was not reset', getErrorMessage(error)),
      );
    }
    await restart(chainName, { actor }, () => {
      for (const action of resetAppStateActions) dispatch(action);
    });
  };

  /** A second press on a network or on log-out is ignored while the first one is being handled. */
  const unlessRestarting = async (work: () => Promise<void>): Promise<void> => {
    if (isRestarting.current || !store) return;
    isRestarting.current = true;
    try {
      await work();
    } finally {
      isRestarting.current = false;
    }
  };

  const resetAppStateWithNewChain: AppContextValue['resetAppStateWithNewChain'] = useEvent(
    (...args) => unlessRestarting(() => resetAndRestart(...args)),
  );

  const switchChain: AppContextValue['switchChain'] = useEvent((chainName, dispatch, actor) =>
    unlessRestarting(async () => {
      const previousChain = appService.wallet.chainName;
      try {
        await saveChainName(chainName);
        await appService.initialize();
      } catch (error) {
        toast.error(getErrorMessage(error));
        // A full storage refuses this too, but it still contains the previous network.
        await saveChainName(previousChain).catch(() => {});
        await appService.initialize();
        return;
      }
      const { authUtils } = appService;
      const { authSequence } = authUtils;
      const current = store && currentAuthSelector(store.getState());
      const nextAccount =
        authSequence.find((auth) => current && authUtils.isSameWallet(auth, current)) ??
        authSequence.find((auth) => auth.actor === actor) ??
        authSequence[0];
      if (!nextAccount) return resetAndRestart(chainName, dispatch);

      if (target === 'web') {
        await webWalletLink.logout();
        // Otherwise the account would be added to the previous network's list, where its name may be a stranger's.
        await tolvaneAccountsService.initialize();
      }
      await restart(chainName, { actor: nextAccount.actor }, () => {
        for (const action of switchChainResetActions) dispatch(action);
        dispatch(setAccountCurrentAuthAndUpdateAllAuthsActionCreator(nextAccount));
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
