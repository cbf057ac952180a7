import { keychainAccessService } from '@/repositories/keychain/keychainAccessService';
import { currentAuthSelector } from '@/services/accounts/accountSelectors';
import type { AuthRecord, WaKeyRecord } from '@/types/accounts';
import { EBlockchains } from '@/types/chains';
import type { StoreOperation } from '../state';
import { getAccountsForPbKey, openSecret } from './accountsOfTypedKey';
import { setAccountCurrentAuthAndUpdateAllAuthsActionCreator } from './actions';
import { credentialKeysOf } from './credentialKeys';
import { withKeyInMemory } from './keyInMemory';

/** The key is valid, but belongs to another account. */
export class OtherAccountError extends Error {}

/**
 * Accepts the phrase or private key of the current account again, after a reload of the page has
 * lost it.
 *
 * @throws OtherAccountError, and the errors of `openSecret` and `getAccountsForPbKey`
 */
export const reenterKey =
  (text: string): StoreOperation<Promise<void>> =>
  async (dispatch, getState) => {
    const auth = currentAuthSelector(getState());
    if (!auth) return;
    const { secret, publicKey } = await dispatch(openSecret(text));
    const permission = await dispatch(permissionOf(publicKey, auth));
    if (!permission) throw new OtherAccountError();
    await keychainAccessService.setItem(publicKey, secret);
    const { selectedWaKey, ...stored } = auth;
    const updated = await withKeyInMemory({ ...stored, permission, keys: [publicKey] });
    const isStillCurrent = currentAuthSelector(getState())?.actor === auth.actor;
    if (isStillCurrent) dispatch(setAccountCurrentAuthAndUpdateAllAuthsActionCreator(updated));
  };

/**
 * Returns the key's permission in the account. For the key of the last log-in no request is needed,
 * unless the user has selected a passkey: then `auth` contains the permission of the passkey.
 */
const permissionOf =
  (publicKey: string, auth: AuthRecord): StoreOperation<Promise<string | undefined>> =>
  async (dispatch) => {
    const isKnown = auth.keys?.includes(publicKey) && !auth.selectedWaKey;
    if (isKnown && auth.permission) return auth.permission;
    const accounts = await dispatch(getAccountsForPbKey(publicKey));
    return accounts.find(({ actor }) => actor === auth.actor)?.permission;
  };

/**
 * Returns those passkeys of the current account whose credential id is known. Browsers cannot sign with
 * other credential keys.
 */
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
    return keys.filter((key) => key.fullKey.startsWith('PUB_WA_') && key.credential_id);
  };
