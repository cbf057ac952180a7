import { getErrorMessage } from '@/lib/errors';
import {
  currentAuthSelector,
  loginRequestAcceptedSelector,
} from '@/services/accounts/accountSelectors';
import { tellOpener } from '@/services/web/loginWindow';
import { tolvaneAccountsService } from '@/services/web/tolvaneAccountsService';
import { type LinkSession, webWalletLink } from '@/services/web/webWalletLink';
import type { AuthRecord, WaKeyRecord } from '@/types/accounts';
import type { WalletType } from '@/types/contractNames';
import { createSameAccountCheck } from '../createSameAccountCheck';
import { initState } from '../initState';
import type { StoreOperation } from '../state';
import { setLoginRequestAccepted } from './actions';
import { logout } from './logout';
import { updateAccount } from './updateAccount';

// Log-ins of the browser build, and the responses to a site that has opened it for a log-in. A log-in
// through another wallet needs a sign-in kit, which no build contains (see `connectSignInKit`).

/**
 * Makes an account the current one, and loads its data.
 *
 * @throws with a text for the user, after logging out
 */
export const setAccountAndLoadData =
  (auth: AuthRecord, loadData = true, selectKey = false): StoreOperation<Promise<void>> =>
  async (dispatch, getState) => {
    const isCurrent = createSameAccountCheck(getState);
    try {
      await dispatch(updateAccount(auth, selectKey));
      if (loadData) await initState({ dispatch }, true);
    } catch (error) {
      if (isCurrent()) await dispatch(logout());
      const text = getErrorMessage(error);
      debug.error('Error while setting account', text);
      throw new Error(text, { cause: error });
    }
  };

const accountOf = ({ auth, link }: LinkSession): AuthRecord | undefined =>
  auth && {
    actor: String(auth.actor),
    permission: String(auth.permission),
    walletType: link.walletType,
  };

/** Connects again to the other wallet through which the current account has logged in. */
export const reconnectSession =
  (name?: string, loadData = true, selectKey = false): StoreOperation<Promise<void>> =>
  async (dispatch, getState) => {
    const { actor, walletType } = currentAuthSelector(getState()) ?? {};
    if (!actor || !walletType || !name) return;
    try {
      const account = accountOf(await webWalletLink.reconnect(walletType));
      if (!account) return;
      await dispatch(setAccountAndLoadData({ ...account, name }, loadData, selectKey));
    } catch (error) {
      debug.error('Error while reconnect session', error);
    }
  };

/** Logs in through another wallet, which the user chooses. */
export const login =
  ({
    enabledWalletTypes,
  }: {
    enabledWalletTypes?: readonly WalletType[];
  } = {}): StoreOperation<Promise<void>> =>
  async (dispatch, getState) => {
    const current = currentAuthSelector(getState());
    try {
      const account = accountOf(await webWalletLink.login({ enabledWalletTypes }));
      if (!account) return;
      const selectedWaKey = tolvaneAccountsService.findAccount(account)?.selectedWaKey;
      const name = current?.actor === account.actor ? current?.name : undefined;
      await dispatch(
        setAccountAndLoadData({ ...account, name, selectedWaKey }, true, Boolean(selectedWaKey)),
      );
    } catch (error) {
      debug.error('Error while login session', error);
    }
  };

/**
 * Tells the site that has opened the wallet at `/login` who has logged in. With `force` the user may be on
 * another page by now. If no site is waiting, calls `onLoggedIn`.
 */
export const loggedIn =
  (onLoggedIn?: (key?: WaKeyRecord) => void, force = false): StoreOperation<Promise<void>> =>
  async (dispatch, getState) => {
    const { actor, permission, selectedWaKey } = currentAuthSelector(getState()) ?? {};
    if (!actor || !permission) return;
    const isSiteWaiting =
      loginRequestAcceptedSelector(getState()) &&
      globalThis.opener &&
      selectedWaKey &&
      (force || location.pathname === '/login');
    if (isSiteWaiting) {
      tellOpener({ type: 'loginSuccess', data: { actor, permission } });
      dispatch(setLoginRequestAccepted());
    } else {
      onLoggedIn?.(selectedWaKey);
    }
  };
