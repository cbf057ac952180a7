import { createContext, type Dispatch, type SetStateAction, useContext } from 'react';
import type { AppStore } from '@/store/configureStore';
import type { Persistor } from '@/store/persistence';
import type { AppDispatch } from '@/store/state';
import type { ChainName } from '@/types/chains';
import type { RootRoutes, TabRoutes } from '@/types/routes';

/** The state of one start of the app. A log-out and a switch of the network reset it. */
export interface AppInitState {
  /** Whether the store of this start exists. */
  isStoreInit: boolean;
  /** Whether the first screen can be shown in place of the splash screen. */
  isDataLoaded: boolean;
  store?: AppStore;
  persistor?: Persistor;
  initialRoute?: keyof RootRoutes;
  initialTab?: keyof TabRoutes;
  /** The route params with which the first tab opens. */
  initialTabParams?: object;
}

export interface AppContextValue
  extends Pick<AppInitState, 'isDataLoaded' | 'initialTab' | 'initialTabParams'> {
  /**
   * Leaves the account and starts the app again on the given network. With `actor`, the new start logs in to that
   * account.
   */
  resetAppStateWithNewChain(
    chainName: ChainName,
    dispatch: AppDispatch,
    actor?: string,
  ): Promise<void>;
  /**
   * Starts the app again on another network and logs in there: to the same wallet if it exists, otherwise
   * to `actor`, otherwise to the first account.
   */
  switchChain(chainName: ChainName, dispatch: AppDispatch, actor?: string): Promise<void>;
  setAppState: Dispatch<SetStateAction<AppInitState>>;
}

export const AppContext = createContext<AppContextValue>({} as AppContextValue);

/** Gives screens the state of the app's start, and the ways to begin a new one. */
export const useAppContext = (): AppContextValue => useContext(AppContext);
