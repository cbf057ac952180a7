import { EErrorCodes } from '@/lib/errors';
import { wait, waitAtMost } from '@/lib/wait';
import { keychainAccessService } from '@/repositories/keychain/keychainAccessService';
import { responseIsError } from '@/repositories/webServices/serviceError';
import { appService } from '@/services/appService';
import { appsFlyerService, EAFEvents } from '@/services/reporting/attribution';
import { enteredKeyRecord } from '@/services/web/enteredKey';
import type {
  AuthenticationMethod,
  AuthRecord,
  CreateAccountParams,
  DecodedKey,
  ServiceError,
} from '@/types/accounts';
import { NORVIX_MAINNET_CHAIN_NAME, NORVIX_TESTNET_CHAIN_NAME } from '@/types/chains';
import { EPermissions } from '@/types/contractNames';
import type { StoreOperation } from '../state';
import {
  setAccountCurrentAuthAndUpdateAllAuthsActionCreator,
  setAccountTavroActionCreator,
} from './actions';
import { passkeyRecord, publishPasskey } from './passkeys';
import { ESessionUpdateType, updateWalletSessions } from './walletSessions';

/**
 * The identity service's error code for an invalid field. Its translation is "Email was not provided", but
 * every request of the wallet contains an e-mail address. So the invalid field is the account's name.
 */
export const INVALID_PARAMETERS = 'invalid_parameters';

/**
 * Tells whether an account has this name.
 *
 * @throws if no node responds
 */
export const isNameTaken =
  (name: string): StoreOperation<Promise<boolean>> =>
  (_dispatch, _getState, { repositories }) =>
    repositories.account.accountExists(name);

/**
 * Creates an account. If the verification code is missing, the identity service sends one by e-mail and
 * returns an error.
 */
export const createAccount =
  (data: CreateAccountParams): StoreOperation<Promise<Created | ServiceError>> =>
  (_dispatch, _getState, { repositories }) =>
    repositories.account.createAccount(data);

type Created = { user: { chainAccount: string } };

/**
 * Tells whether the account name of a sign-up belongs to the user's own keys ("self"), to somebody else
 * ("other"), or to nobody (undefined).
 */
export const findNameOwner =
  (data: CreateAccountParams): StoreOperation<Promise<'self' | 'other' | undefined>> =>
  async (_dispatch, _getState, { repositories }) => {
    const account = await repositories.account.getAuthInfo(data.chainAccount);
    if (!account) return undefined;
    const { isAmongKeys } = await import('@libs/chain-api/antelope');
    const belongsOnlyTo = (ownKey: string, permission: string) => {
      const record = account.permissions.find(({ perm_name }) => perm_name === permission);
      const { keys = [], accounts = [], waits = [] } = record?.required_auth ?? {};
      return (
        keys.length === 1 &&
        accounts.length === 0 &&
        // Whoever delays a transaction for such a time needs no key.
        waits.length === 0 &&
        isAmongKeys(
          ownKey,
          keys.map(({ key }) => key),
        )
      );
    };
    // The account must have only these two permissions, and only the user's key in both: any other key could move the
    // money.
    const isOwn =
      account.permissions.length === 2 &&
      belongsOnlyTo(data.ownerPublicKey, EPermissions.owner) &&
      belongsOnlyTo(data.activePublicKey, EPermissions.active);
    return isOwn ? 'self' : 'other';
  };

/** How long to wait until the nodes know the account that the identity service has reported. */
const CHECK_TIMEOUT_MS = 10_000;
const CHECK_INTERVAL_MS = 1000;

const waitForNameOwner =
  (data: CreateAccountParams): StoreOperation<Promise<'self' | 'other' | undefined>> =>
  async (dispatch) => {
    const deadline = Date.now() + CHECK_TIMEOUT_MS;
    for (;;) {
      const owner = await waitAtMost(deadline - Date.now(), dispatch(findNameOwner(data)));
      // Until the other nodes know the account, a single one could report another owner.
      if (owner === 'self' || Date.now() + CHECK_INTERVAL_MS > deadline) return owner;
      await wait(CHECK_INTERVAL_MS);
    }
  };

/**
 * Registers an account. Resolves only when a node returns the account with the user's own keys, because the response
 * of the identity service does not prove that it has created the account.
 *
 * @throws with the error code of the identity service, or with `INVALID_PARAMETERS` if no node returns
 * the account with these keys
 */
const register =
  (data: CreateAccountParams): StoreOperation<Promise<AuthRecord>> =>
  async (dispatch) => {
    let response = await dispatch(createAccount(data));
    if (!responseIsError(response) && response.user.chainAccount !== data.chainAccount) {
      response = { error: EErrorCodes.SomethingWentWrong };
    }
    if (responseIsError(response)) {
      // If the response to an earlier attempt was lost, the account exists in spite of the error.
      if ((await dispatch(findNameOwner(data))) !== 'self') throw new Error(response.error);
    } else if ((await dispatch(waitForNameOwner(data))) !== 'self') {
      throw new Error(INVALID_PARAMETERS);
    }
    const { chainAccount } = data;
    // In spite of its name, this action stores the response to a sign-up. Only the name is kept: a long response would
    // prevent that the accounts are saved, and the user would be logged out at the next start.
    if (appService.wallet.isNorvixWallet) {
      dispatch(setAccountTavroActionCreator({ user: { chainAccount } }));
    }
    return {
      actor: chainAccount,
      permission: EPermissions.active,
      name: data.name,
      keys: [data.ownerPublicKey],
    };
  };

const selectNewAccount =
  (user: AuthRecord): StoreOperation<Promise<void>> =>
  async (dispatch) => {
    dispatch(setAccountCurrentAuthAndUpdateAllAuthsActionCreator(user));
    await dispatch(updateWalletSessions(ESessionUpdateType.All));
    appsFlyerService.logEvent(EAFEvents.register);
  };

/** Creates an account on the Norvix chain for a key of the device, and makes it the current one. */
export const registerAccount =
  (data: CreateAccountParams, pin?: string): StoreOperation<Promise<void>> =>
  async (dispatch, _getState, { repositories }) => {
    let user = await dispatch(register(data));
    if (!appService.wallet.isNorvixWallet) {
      const { isMainnet } = appService.constants;
      const network = isMainnet ? NORVIX_MAINNET_CHAIN_NAME : NORVIX_TESTNET_CHAIN_NAME;
      await appService.authUtils.addNewAuthsToSpecificChainList([user], network);
      user = await repositories.initWalletWithSelectedUser({ user, pin });
    }
    await dispatch(selectNewAccount(user));
  };

/**
 * Creates an account in the browser build, and makes it the current one. If there is a passkey
 * (`decodedKey`), the account signs with it, and the phrase is removed from memory. Otherwise the account
 * signs with the phrase's key, which stays in memory.
 */
export const registerWebAccount =
  (
    data: CreateAccountParams,
    decodedKey?: DecodedKey,
    deviceName = '',
    authenticationMethod?: AuthenticationMethod,
  ): StoreOperation<Promise<void>> =>
  async (dispatch) => {
    const user = await dispatch(register(data));
    const name =
      deviceName || (authenticationMethod === 'cross-platform' ? 'Security key' : 'Passkey');
    const key = decodedKey
      ? passkeyRecord(decodedKey, name)
      : enteredKeyRecord(data.ownerPublicKey);
    await dispatch(selectNewAccount({ ...user, waKeys: [key], selectedWaKey: key }));
    if (!decodedKey) return;
    await dispatch(publishPasskey(data.chainAccount, decodedKey, name));
    await keychainAccessService.removeItem(data.ownerPublicKey);
  };
