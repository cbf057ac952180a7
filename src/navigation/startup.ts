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

/** The account and the route with which the app must start after a log-out or a switch of the network. */
export interface Pending {
  /** The account to sign in to. */
  actor?: string;
  route?: AppInitState['initialRoute'];
}

/** Code that is not needed yet loads only after this time, so that it does not delay the first screen. */
export const IDLE_MS = 500;

let earlyStart: Promise<AppInitState> | undefined;

/** Starts the app before anything is rendered, so that data and scripts load meanwhile. */
export function startEarly(): void {
  earlyStart = initApp({});
  // The caller of `takeEarlyStart` reports a failure. This only prevents an unhandled rejection.
  earlyStart.catch(() => {});
}

/** Returns the early start, but only once: a switch of the network may have ended it since. */
export function takeEarlyStart(): Promise<AppInitState> {
  const start = earlyStart ?? initApp({});
  earlyStart = undefined;
  return start;
}

/** Creates the services, repositories and store of the chosen network, and loads the first data. */
export async function initApp(pending: Pending): Promise<AppInitState> {
  const deadline = Date.now() + DATA_TIMEOUT_MS;
  const waitUntilDeadline = (work: Promise<unknown>) =>
    waitAtMost(Math.max(0, deadline - Date.now()), work).catch(reportMissing);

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

  if (pending.actor) await waitUntilDeadline(tryLoginToStoredAccount(store, pending.actor));
  if (target !== 'web') await signOutWithoutKey(store);
  const auth = currentAuthSelector(store.getState());
  const data = loadFirstData(store, auth).catch(reportMissing);
  // On Android the data load while the user types the PIN.
  const isDataNeeded = target !== 'android';
  await waitUntilDeadline(
    Promise.all([isDataNeeded && data, auth && rootScreens.Main.preload(), fonts]),
  );
  return {
    isStoreInit: true,
    isDataLoaded: false,
    store,
    persistor,
    initialRoute: pending.route,
    ...(target === 'web' && chooseWebInitialRoute(auth, pending)),
  };
}

const reportMissing = (error: unknown): void =>
  debug.error('Something was not loaded at the start', getErrorMessage(error));

/**
 * Signs the account out if its key is missing. A phone can lose its key store and keep the saved
 * state: the account could sign nothing then, and with no key to test a PIN on, anybody could
 * choose one. If the list of keys cannot be read, the account stays signed in.
 */
async function signOutWithoutKey({ getState, dispatch }: AppStore): Promise<void> {
  const auth = currentAuthSelector(getState());
  const stored = auth && (await keychainAccessService.getAllKeys().catch(() => undefined));
  if (!stored) return;
  // Wallets of the other families notice a wrong key when they open it.
  const isOwn = (key: string) => !appService.wallet.isNorvixWallet || auth.keys?.includes(key);
  if (!stored.some(isOwn)) await dispatch(logout());
}

async function tryLoginToStoredAccount(store: AppStore, actor: string): Promise<void> {
  if (target === 'web') return tryLoginToWebStoredAccount(store, actor);
  const { authSequence } = appService.authUtils;
  const entry = authSequence.find((auth) => auth.actor === actor) ?? authSequence[0];
  if (entry) store.dispatch(setAccountCurrentAuthAndUpdateAllAuthsActionCreator(entry));
}

async function tryLoginToWebStoredAccount({ dispatch }: AppStore, actor: string): Promise<void> {
  const known = tolvaneAccountsService.findAccount({ actor }) ?? { actor };
  const { selectedWaKey } = await withKeyInMemory(known);
  const { permission } = known;
  const account = { actor, permission, walletType: WALLET_TYPES.TOLVANE, selectedWaKey };
  try {
    await dispatch(updateAccount(account, Boolean(selectedWaKey), true));
  } catch (error) {
    debug.error('The account was not found', getErrorMessage(error));
    const last = tolvaneAccountsService.getList().at(-1);
    if (last) await dispatch(updateAccount(last, Boolean(last.selectedWaKey)));
  }
}

async function loadFirstData(store: AppStore, auth?: AuthRecord): Promise<void> {
  // The other families load their data after the wallet has been opened.
  if (!appService.wallet.isNorvixWallet) return;
  const loads = [initState(store, Boolean(auth))];
  if (auth && webWalletLink.hasKit && location.pathname !== '/auth') {
    loads.push(store.dispatch(reconnectSession(auth.name, false, Boolean(auth.selectedWaKey))));
  }
  if (auth) loads.push(loadPayTokens());
  await Promise.all(loads);
}

/** Loads the list of tokens that can be bought. */
const loadPayTokens = async (): Promise<void> =>
  (await import('@/services/networks/tavroPayService')).tavroPayService.init();

/** Loads in advance what a visitor needs next, so that later pages open without waiting. */
export async function preloadNextScreens(): Promise<void> {
  await wait(IDLE_MS);
  const { ImportAccount, Main } = rootScreens;
  const signing = appService.wallet.isNorvixWallet && import('@libs/chain-api/antelope');
  await Promise.all([ImportAccount.preload(), Main.preload(), loadPayTokens(), signing]).catch(
    reportMissing,
  );
}

function chooseWebInitialRoute(auth: AuthRecord | undefined, pending: Pending) {
  tolvaneAccountsService.setAuth(auth);
  return webInitialRoute({
    auth,
    path: location.pathname,
    pending,
    isGettingStartedShown: Boolean(appService.settingsManager.isGettingStartedShown),
  });
}
