import { keychainAccessService } from '@/repositories/keychain/keychainAccessService';
import { currentAuthSelector } from '@/services/accounts/accountSelectors';
import { isSessionKey } from '@/services/web/sessionKey';
import type { AuthRecord, WaKeyRecord } from '@/types/accounts';
import { EBlockchains } from '@/types/chains';
import type { StoreOperation } from '../state';
import { getAccountsForPbKey, openSecret } from './accountsOfTypedKey';
import { setAccountCurrentAuthAndUpdateAllAuthsActionCreator } from './actions';
import { credentialKeysOf } from './credentialKeys';
import { withKeyInMemory } from './keyInMemory';

// The keys with which the browser build signs for the current account.

/** The key is a good one, but not for the current account. */
export class OtherAccountError extends Error {}

/**
 * Takes the phrase or private key of the current account again: the page has forgotten it.
 *
 * @throws OtherAccountError, or what a log-in with such a text throws
 */
export const takeKeyAgain =
  (text: string): StoreOperation<Promise<void>> =>
  async (dispatch, getState) => {
    const auth = currentAuthSelector(getState());
    if (!auth) return;
    const { secret, publicKey } = await dispatch(openSecret(text));
    const permission = await dispatch(permissionOf(publicKey, auth));
    if (!permission) throw new OtherAccountError();
    await keychainAccessService.setItem(publicKey, secret);
    const { selectedWaKey, ...stored } = auth;
    const entered = await withKeyInMemory({ ...stored, permission, keys: [publicKey] });
    const isStillCurrent = currentAuthSelector(getState())?.actor === auth.actor;
    if (isStillCurrent) dispatch(setAccountCurrentAuthAndUpdateAllAuthsActionCreator(entered));
  };

/** The key of the last log-in is known; for any other the chain is asked. */
const permissionOf =
  (publicKey: string, auth: AuthRecord): StoreOperation<Promise<string | undefined>> =>
  async (dispatch) => {
    const isKnown = auth.keys?.includes(publicKey) && !auth.selectedWaKey;
    if (isKnown && auth.permission) return auth.permission;
    const accounts = await dispatch(getAccountsForPbKey(publicKey));
    return accounts.find(({ actor }) => actor === auth.actor)?.permission;
  };

/** The keys that devices have made for the current account, without those that need a service to sign. */
export const getDeviceKeys =
  (): StoreOperation<Promise<WaKeyRecord[]>> =>
  async (_dispatch, getState, { repositories }) => {
    const actor = currentAuthSelector(getState())?.actor;
    if (!actor || repositories.family !== EBlockchains.NORVIX) return [];
    const [chainAccount, credentials] = await Promise.all([
      repositories.account.getAuthInfo(actor),
      repositories.account.fetchCredentials(actor),
    ]);
    const keys = await credentialKeysOf(chainAccount, credentials, []);
    return keys.filter(
      (key) => !isSessionKey(key) && key.fullKey.startsWith('PUB_WA_') && key.credential_id,
    );
  };
