import { allAuthsSelector, currentAuthSelector } from '@/services/accounts/accountSelectors';
import { getPermission } from '@/services/keys/permissions';
import { sortAndSaveWaKeys } from '@/services/keys/waKeyOrder';
import { tolvaneAccountsService } from '@/services/web/tolvaneAccountsService';
import type { AuthRecord } from '@/types/accounts';
import { EBlockchains } from '@/types/chains';
import { createSameAccountCheck } from '../createSameAccountCheck';
import type { StoreOperation } from '../state';
import {
  addAccountAuthsActionCreator,
  setAccountAuthListActionCreator,
  setAccountChainActionCreator,
  setAccountCurrentAuthActionCreator,
} from './actions';
import { credentialKeysOf, isWAKeysEqual } from './credentialKeys';

/**
 * Makes a Norvix account the current one, and loads its profile and the keys that can sign for it from
 * the chain. With `selectKey` one of these keys is selected. A new account is added to the list only if a key
 * is selected. With `onlyIfExists` nothing happens if the account has no profile.
 */
export const updateAccount =
  (auth: AuthRecord, selectKey = false, onlyIfExists = false): StoreOperation<Promise<void>> =>
  async (dispatch, getState, { repositories }) => {
    const { actor, permission, name, walletType, selectedWaKey } = auth;
    if (!actor) throw new Error('No account found');
    const isSameActor = (other?: AuthRecord) => other?.actor === actor;
    const isCurrent = createSameAccountCheck(getState);

    const [chainAccount, profile] = await Promise.all([
      repositories.account.getAuthInfo(actor),
      repositories.account.getAccountInfo(actor),
    ]);
    if (onlyIfExists && !profile) return;
    const credentials =
      repositories.family === EBlockchains.NORVIX
        ? await repositories.account.fetchCredentials(actor)
        : [];

    const known = [currentAuthSelector(getState()), ...(allAuthsSelector(getState()) ?? [])].find(
      isSameActor,
    );
    const knownKeys = [...(known?.waKeys ?? []), ...(selectedWaKey ? [selectedWaKey] : [])];
    const waKeys = await sortAndSaveWaKeys(
      await credentialKeysOf(chainAccount, credentials, knownKeys),
      actor,
    );
    const findKey = (key: AuthRecord['selectedWaKey']) =>
      key && waKeys.find((other) => isWAKeysEqual(other, key));
    const selected = selectKey
      ? (findKey(selectedWaKey) ?? findKey(known?.selectedWaKey) ?? waKeys[0])
      : undefined;
    const signingKey = selected ?? waKeys[0];
    const record: AuthRecord = {
      ...known,
      actor,
      avatar: profile?.avatar ?? known?.avatar,
      waKeys,
      selectedWaKey: selected,
      walletType,
      permission: getPermission(
        actor,
        permission || (signingKey ? undefined : known?.permission),
        signingKey,
      ),
      name: name ?? profile?.name ?? known?.name,
    };

    // The user may have switched the account or logged out in the meantime.
    if (!isCurrent()) return;
    dispatch(setAccountCurrentAuthActionCreator(record));
    tolvaneAccountsService.updateAccount(record);
    if (chainAccount) dispatch(setAccountChainActionCreator(chainAccount));
    const allAuths = allAuthsSelector(getState()) ?? [];
    if (allAuths.some(isSameActor)) {
      const list = allAuths.map((entry) => (isSameActor(entry) ? { ...entry, ...record } : entry));
      dispatch(setAccountAuthListActionCreator(list));
    } else if (selected) {
      dispatch(addAccountAuthsActionCreator([record]));
    }
  };
