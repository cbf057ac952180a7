import { createContext, type Dispatch, type SetStateAction, useContext } from 'react';
import type { AppStore } from '@/store/configureStore';
import type { Persistor } from '@/store/persistence';
import type { AppDispatch } from '@/store/state';
import type { ChainName } from '@/types/chains';
import type { RootRoutes, TabRoutes } from '@/types/routes';

/** One start of the app: a log-out and a switch of the network put it back to the beginning. */
export interface AppInitState {
  /** The store of this start is there. */
  isStoreInit: boolean;
  /** The first screen can be shown: the splash screen goes. */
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
   * Leaves the account and starts anew, on the given network. The first screen is `initialRoute`;
   * with `actor` that account is signed in to.
   */
  resetAppStateWithNewChain(
    chainName: ChainName,
    dispatch: AppDispatch,
    initialRoute?: keyof RootRoutes,
    actor?: string,
  ): Promise<void>;
  /** Starts anew on another network, signed in to the user's account there, if there is one. */
  switchChain(chainName: ChainName, dispatch: AppDispatch, actor?: string): Promise<void>;
  setAppState: Dispatch<SetStateAction<AppInitState>>;
}

export const AppContext = createContext<AppContextValue>({} as AppContextValue);

/** What screens know of the start, and how they begin a new one. */
export const useAppContext = (): AppContextValue => useContext(AppContext);
