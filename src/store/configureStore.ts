import { configureStore as createStore, type Middleware, type Store } from '@reduxjs/toolkit';
import { setAccountUpdate } from '@/repositories/norvix/repositoryNorvix';
import { setStartDataLoader } from '@/repositories/startData';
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

setAccountUpdate(updateAccount);
setStartDataLoader((store) => {
  // Not at the switch of the network: only now is the wallet's address known.
  store.dispatch(updateWalletSessions(ESessionUpdateType.All));
  return initState(store, true);
});

/** One store for each start of the app and each switch of the network, with the network's set. */
export function configureStore(repositories: RepositorySet): {
  store: AppStore;
  persistor: Persistor;
} {
  let isStopped = false;
  /** What still arrives for the network that was left must not reach the accounts of the new one. */
  const untilStopped: Middleware = () => (next) => (action) => (isStopped ? action : next(action));

  const store = createStore({
    reducer: restorable(getRootReducer()),
    middleware: (defaults) =>
      defaults({
        thunk: { extraArgument: { repositories } },
        // The state holds whole numbers of any size, and lists that the order of accounts keeps.
        immutableCheck: false,
        serializableCheck: false,
        actionCreatorCheck: false,
      }).concat(untilStopped, authsMiddleware(), tolvanesMiddleware()),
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
