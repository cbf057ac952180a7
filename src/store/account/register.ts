import { EErrorCodes } from '@/lib/errors';
import { wait, waitAtMost } from '@/lib/wait';
import { keychainAccessService } from '@/repositories/keychain/keychainAccessService';
import { responseIsError } from '@/repositories/serviceError';
import { appService } from '@/services/appService';
import { appsFlyerService, EAFEvents } from '@/services/reporting/attribution';
import { sessionKeyRecord } from '@/services/web/sessionKey';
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
 * The identity service's code for any field that it refuses. Its own text speaks of a missing e-mail
 * address, but no request goes without one: it is a name that was refused.
 */
export const INVALID_PARAMETERS = 'invalid_parameters';

/** Whether an account has this name. A node that cannot be asked counts as "no". */
export const validateAccount =
  (name: string): StoreOperation<Promise<boolean>> =>
  async (_dispatch, _getState, { repositories }) =>
    Boolean(await repositories.account.getAuthInfo(name));

/** Without a code the identity service mails one, and responds with an error that says so. */
export const createAccount =
  (data: CreateAccountParams): StoreOperation<Promise<Created | ServiceError>> =>
  (_dispatch, _getState, { repositories }) =>
    repositories.account.createAccount(data);

type Created = { user: { chainAccount: string } };

/** Who has the name that a sign-up asks for: its own key, somebody else, or nobody. */
export const holderOfName =
  (data: CreateAccountParams): StoreOperation<Promise<'self' | 'other' | undefined>> =>
  async (_dispatch, _getState, { repositories }) => {
    const account = await repositories.account.getAuthInfo(data.chainAccount);
    if (!account) return undefined;
    const { isAmongKeys } = await import('@libs/chain-api/antelope');
    const isHeldBy = (permission: string, ownKey: string) => {
      const held = account.permissions.find(({ perm_name }) => perm_name === permission);
      const { keys = [], accounts = [] } = held?.required_auth ?? {};
      return (
        keys.length === 1 &&
        accounts.length === 0 &&
        isAmongKeys(
          ownKey,
          keys.map(({ key }) => key),
        )
      );
    };
    // Both: with a stranger's key on one of them the account is the stranger's, too.
    const isOwn =
      isHeldBy(EPermissions.owner, data.ownerPublicKey) &&
      isHeldBy(EPermissions.active, data.activePublicKey);
    return isOwn ? 'self' : 'other';
  };

/** Until a node shows what the identity service has reported. */
const LONGEST_CHECK_MS = 10_000;
const CHECK_INTERVAL_MS = 1000;

const awaitHolder =
  (data: CreateAccountParams): StoreOperation<Promise<'self' | 'other' | undefined>> =>
  async (dispatch) => {
    const deadline = Date.now() + LONGEST_CHECK_MS;
    for (;;) {
      const holder = await waitAtMost(deadline - Date.now(), dispatch(holderOfName(data)));
      if (holder || Date.now() + CHECK_INTERVAL_MS > deadline) return holder;
      await wait(CHECK_INTERVAL_MS);
    }
  };

/**
 * Ends only when a node shows the account with the user's own keys. The identity service can report
 * one that it never made: a stranger could register the name later, and the wallet would show the
 * stranger's money as the user's.
 *
 * @throws with the code of the identity service when it refuses, and as for a refused name when no
 * node shows the account
 */
const register =
  (data: CreateAccountParams): StoreOperation<Promise<AuthRecord>> =>
  async (dispatch) => {
    let response = await dispatch(createAccount(data));
    if (!responseIsError(response) && response.user.chainAccount !== data.chainAccount) {
      response = { error: EErrorCodes.SomethingWentWrong };
    }
    if (responseIsError(response)) {
      // The account is there all the same if this response was lost, or that to an earlier try.
      if ((await dispatch(holderOfName(data))) !== 'self') throw new Error(response.error);
      response = { user: { chainAccount: data.chainAccount } };
    } else if ((await dispatch(awaitHolder(data))) !== 'self') {
      throw new Error(INVALID_PARAMETERS);
    }
    if (appService.wallet.isNorvixWallet) dispatch(setAccountTavroActionCreator(response));
    return {
      actor: response.user.chainAccount,
      permission: EPermissions.active,
      name: data.name,
      keys: [data.ownerPublicKey],
    };
  };

const enter =
  (user: AuthRecord): StoreOperation<Promise<void>> =>
  async (dispatch) => {
    dispatch(setAccountCurrentAuthAndUpdateAllAuthsActionCreator(user));
    await dispatch(updateWalletSessions(ESessionUpdateType.All));
    appsFlyerService.logEvent(EAFEvents.register);
  };

/** Creates an account on the Norvix chain for a key that the device holds, and makes it current. */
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
    await dispatch(enter(user));
  };

/**
 * The same in the browser build. With a passkey the account signs by that, and the page forgets the
 * phrase; without one the phrase's key signs from the memory of the page.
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
      : sessionKeyRecord(data.ownerPublicKey);
    await dispatch(enter({ ...user, waKeys: [key], selectedWaKey: key }));
    if (!decodedKey) return;
    await dispatch(publishPasskey(data.chainAccount, decodedKey, name));
    await keychainAccessService.removeItem(data.ownerPublicKey);
  };
