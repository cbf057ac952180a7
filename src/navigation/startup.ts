import type { AppInitState } from '@/hooks/useAppContext';
import { getErrorMessage } from '@/lib/errors';
import { DATA_TIMEOUT_MS, wait, waitAtMost } from '@/lib/wait';
import { loadFonts } from '@/platform/layout/fonts';
import { target } from '@/platform/target';
import { initRepositories } from '@/repositories/initRepositories';
import { keychainAccessService } from '@/repositories/keychain/keychainAccessService';
import { currentAuthSelector } from '@/services/accounts/accountSelectors';
import { appService } from '@/services/appService';
import { norvixWebConstants } from '@/services/web/norvixWebConstants';
import { tolvaneAccountsService } from '@/services/web/tolvaneAccountsService';
import { webWalletLink } from '@/services/web/webWalletLink';
import { listStoredKeys } from '@/store/account/accountsOfStoredKeys';
import { setAccountCurrentAuthAndUpdateAllAuthsActionCreator } from '@/store/account/actions';
import { withKeyInMemory } from '@/store/account/keyInMemory';
import { logout } from '@/store/account/logout';
import { updateAccount } from '@/store/account/updateAccount';
import { reconnectSession } from '@/store/account/webLogin';
import { type AppStore, configureStore } from '@/store/configureStore';
import { initCustomHooks } from '@/store/hooks';
import { initState } from '@/store/initState';
import type { AuthRecord } from '@/types/accounts';
import { WALLET_TYPES } from '@/types/contractNames';
import { rootScreens } from './rootScreens';
import { webInitialRoute } from './webInitialRoute';

/** The user's choice for the start that follows a log-out or a switch of the network. */
export interface StartOptions {
  /** The account to sign in to. */
  actor?: string;
}

/** Code that the first screen does not need is loaded after this delay. */
export const PRELOAD_DELAY_MS = 500;

let earlyStart: Promise<AppInitState> | undefined;

/** Starts the app before anything is rendered, so that data and code are loaded meanwhile. */
export function startEarly(): void {
  earlyStart = initApp({});
  // The caller of `takeEarlyStart` reports a failure. This only prevents an unhandled rejection.
  earlyStart.catch(() => {});
}

/**
 * Returns the start that `startEarly` has begun, or begins one. An early start is returned only
 * once, because a later switch of the network closes its store.
 */
export function takeEarlyStart(): Promise<AppInitState> {
  const start = earlyStart ?? initApp({});
  earlyStart = undefined;
  return start;
}

/** Creates the services, repositories and store of the chosen network, and loads the first data. */
export async function initApp(options: StartOptions): Promise<AppInitState> {
  const deadline = Date.now() + DATA_TIMEOUT_MS;
  const waitUntilDeadline = (work: Promise<unknown>) =>
    waitAtMost(Math.max(0, deadline - Date.now()), work).catch(reportFailedLoad);

  const fonts = loadFonts();
  if (target === 'web') norvixWebConstants.initialize();
  await appService.initialize();
  const repositories = await initRepositories();
  const { store, persistor } = configureStore(repositories);
  repositories.setStoreToAllRepositories(store);
  await Promise.all([
    appService.wallet.initApp(repositories, store),
    target === 'web' && tolvaneAccountsService.initialize(),
    persistor.persist(),
  ]);
  initCustomHooks({ repositories, persistor });

  if (options.actor) await waitUntilDeadline(tryLoginToStoredAccount(store, options.actor));
  if (target !== 'web') await checkStoredKeys(store);
  const auth = currentAuthSelector(store.getState());
  const data = loadFirstData(store, auth).catch(reportFailedLoad);
  // On Android the data are loaded while the user types the PIN.
  const isDataNeeded = target !== 'android';
  await waitUntilDeadline(
    Promise.all([isDataNeeded && data, auth && rootScreens.Main.preload(), fonts]),
  );
  return {
    isStoreInit: true,
    isDataLoaded: false,
    store,
    persistor,
    ...(target === 'web' && chooseWebInitialRoute(auth, options)),
  };
}

const reportFailedLoad = (error: unknown): void =>
  debug.error('Something was not loaded at the start', getErrorMessage(error));

/**
 * Signs the account out if its key is missing. A phone can lose its key store and keep the saved
 * state. The account could then sign nothing, and anybody could open it with a new PIN, because a
 * PIN is checked by decrypting a stored key. If the list of keys cannot be read, the account stays
 * signed in.
 */
async function checkStoredKeys({ getState, dispatch }: AppStore): Promise<void> {
  const auth = currentAuthSelector(getState());
  const storedKeys = auth && (await keychainAccessService.getAllKeys().catch(() => undefined));
  if (!storedKeys) return;
  // On Tavro and EVM networks any stored key is enough here. If the account's own key is missing,
  // opening the wallet fails later, which also signs the account out.
  const isOwnKey = (key: string) => !appService.wallet.isNorvixWallet || auth.keys?.includes(key);
  if (!storedKeys.some(isOwnKey)) await dispatch(logout());
  else dispatch(listStoredKeys(storedKeys));
}

async function tryLoginToStoredAccount(store: AppStore, actor: string): Promise<void> {
  if (target === 'web') return tryLoginToWebStoredAccount(store, actor);
  const { authSequence } = appService.authUtils;
  const entry = authSequence.find((auth) => auth.actor === actor) ?? authSequence[0];
  if (entry) store.dispatch(setAccountCurrentAuthAndUpdateAllAuthsActionCreator(entry));
}

async function tryLoginToWebStoredAccount({ dispatch }: AppStore, actor: string): Promise<void> {
  const storedAccount = tolvaneAccountsService.findAccount({ actor }) ?? { actor };
  const { selectedWaKey } = await withKeyInMemory(storedAccount);
  const { permission } = storedAccount;
  const account = { actor, permission, walletType: WALLET_TYPES.TOLVANE, selectedWaKey };
  const onlyIfExists = true;
  try {
    await dispatch(updateAccount(account, Boolean(selectedWaKey), onlyIfExists));
  } catch (error) {
    debug.error('The account was not found', getErrorMessage(error));
    const last = tolvaneAccountsService.getList().at(-1);
    if (last) await dispatch(updateAccount(last, Boolean(last.selectedWaKey)));
  }
}

async function loadFirstData(store: AppStore, auth?: AuthRecord): Promise<void> {
  // On Tavro and EVM networks the data are loaded after the wallet has been opened.
  if (!appService.wallet.isNorvixWallet) return;
  const loads = [initState(store, Boolean(auth))];
  // At /auth the page is empty, and only the sheet with a site's request is used.
  if (auth && webWalletLink.hasSignInKit && location.pathname !== '/auth') {
    const loadData = false; // `initState` already loads it.
    const selectKey = Boolean(auth.selectedWaKey);
    loads.push(store.dispatch(reconnectSession(auth.name, loadData, selectKey)));
  }
  if (auth) loads.push(loadPayTokens());
  await Promise.all(loads);
}

/** Loads the list of tokens that can be bought. */
const loadPayTokens = async (): Promise<void> =>
  (await import('@/services/networks/tavroPayService')).tavroPayService.init();

/** Loads the code and data of the pages that the user may open next. */
export async function preloadNextScreens(): Promise<void> {
  await wait(PRELOAD_DELAY_MS);
  const { ImportAccount, Main } = rootScreens;
  const signingCode = appService.wallet.isNorvixWallet && import('@libs/chain-api/antelope');
  await Promise.all([ImportAccount.preload(), Main.preload(), loadPayTokens(), signingCode]).catch(
    reportFailedLoad,
  );
}

/** Returns the first page. Also tells `tolvaneAccountsService` which account is signed in. */
function chooseWebInitialRoute(auth: AuthRecord | undefined, options: StartOptions) {
  tolvaneAccountsService.setAuth(auth);
  return webInitialRoute({
    auth,
    path: location.pathname,
    options,
    isGettingStartedShown: Boolean(appService.settingsManager.isGettingStartedShown),
  });
}
