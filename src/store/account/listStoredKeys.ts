import { appService } from '@/services/appService';
import { isNorvixOnlyKey } from '@/services/keys/keyFormats';
import type { AuthRecord } from '@/types/accounts';
import type { StoreOperation } from '../state';
import { addAccountAuthsActionCreator } from './actions';

/** Returns a record for each key that none of the listed ones has, if it opens a Tavro or EVM wallet. */
export function recordsOfUnlistedKeys(keys: string[], listed: AuthRecord[]): AuthRecord[] {
  const listedKeys = listed.map((auth) => auth.keys?.[0]);
  return keys
    .filter((key) => !listedKeys.includes(key) && !isNorvixOnlyKey(key))
    .map((key) => ({ actor: '', name: '', keys: [key] }));
}

/**
 * Lists each stored key on Tavro and EVM networks, where it opens a wallet even if it has no account. The Norvix network
 * lists only accounts, with the keys that they have now, and an iPhone keeps its keys when the app is deleted.
 */
export const listStoredKeys =
  (keys: string[]): StoreOperation<void> =>
  (dispatch) => {
    const { authUtils, wallet } = appService;
    if (wallet.isNorvixWallet) return;
    const unlisted = recordsOfUnlistedKeys(keys, authUtils.authSequence);
    if (unlisted.length > 0) dispatch(addAccountAuthsActionCreator(unlisted));
  };
