import { configureStore as createStore, type Middleware, type Store } from '@reduxjs/toolkit';
import { setStartDataLoader } from '@/repositories/keyWallet/startData';
import { setAccountUpdate } from '@/repositories/norvix/repositoryNorvix';
import type { RepositorySet } from '@/types/repositories';
import { updateAccount } from './account/updateAccount';
import { ESessionUpdateType, updateWalletSessions } from './account/walletSessions';
import { initState } from './initState';
import { authsMiddleware } from './middlewares/authsMiddleware';
import { tolvanesMiddleware } from './middlewares/tolvanesMiddleware';
import { type Persistor, persistStore, restorable } from './persistence';
import { getRootReducer } from './rootReducer';
import type { AppDispatch, RootState } from './state';

export interface AppStore extends Omit<Store<RootState>, 'dispatch'> {
  dispatch: AppDispatch;
}

// The repositories cannot import the store, so they receive its operations here.
setAccountUpdate(updateAccount);
setStartDataLoader((store) => {
  // Connected sites are told of a switch of networks only now, since the wallet's address was not known at
  // the switch itself.
  store.dispatch(updateWalletSessions(ESessionUpdateType.All));
  return initState(store, true);
});

/**
 * Creates the store. Each start of the app and each switch of the network needs a new one, with the
 * repositories of that network.
 */
export function configureStore(repositories: RepositorySet): {
  store: AppStore;
  persistor: Persistor;
} {
  let isStopped = false;
  /** Data of the previous network that arrive late must not reach the accounts of the new one. */
  const dropWhenStopped: Middleware = () => (next) => (action) =>
    isStopped ? action : next(action);

  const store = createStore({
    reducer: restorable(getRootReducer()),
    middleware: (defaults) =>
      defaults({
        thunk: { extraArgument: { repositories } },
        // The state holds big integers, and lists that it shares with `authUtils`.
        immutableCheck: false,
        serializableCheck: false,
        actionCreatorCheck: false,
      }).concat(dropWhenStopped, authsMiddleware(), tolvanesMiddleware()),
    devTools: false,
  });
  const persistor = persistStore(store);
  return {
    store,
    persistor: {
      ...persistor,
      stop() {
        isStopped = true;
        return persistor.stop();
      },
    },
  };
}
