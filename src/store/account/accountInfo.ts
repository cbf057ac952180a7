import { currentAuthSelector } from '@/services/accounts/accountSelectors';
import type { AccountProfile, KYCAvailableFeatures } from '@/types/accounts';
import { EBlockchains } from '@/types/chains';
import { createSameAccountCheck } from '../createSameAccountCheck';
import type { StoreOperation } from '../state';
import { setAccountChainActionCreator, updateAccountInfoActionCreator } from './actions';

/**
 * Loads the current account's data from the chain, with its permissions and votes. Returns whether that
 * succeeded.
 */
export const getAuthChainInfo =
  (): StoreOperation<Promise<boolean>> =>
  async (dispatch, getState, { repositories }) => {
    const actor = currentAuthSelector(getState())?.actor;
    if (!actor) return false;
    const isCurrent = createSameAccountCheck(getState);
    const info = await repositories.account.getAuthInfo(actor);
    if (!info || !isCurrent()) return false;
    dispatch(setAccountChainActionCreator(info));
    return true;
  };

/** Returns the profile of an account, by default of the current one. */
export const getAccountInfo =
  (actor?: string): StoreOperation<Promise<AccountProfile | undefined>> =>
  async (_dispatch, getState, { repositories }) => {
    const current = currentAuthSelector(getState());
    const name = actor ?? current?.actor;
    return current && name ? repositories.account.getAccountInfo(name) : undefined;
  };

/** Loads the profile's name and image into the current account. */
export const loadProfile = (): StoreOperation<Promise<void>> => async (dispatch, getState) => {
  const isCurrent = createSameAccountCheck(getState);
  const profile = await dispatch(getAccountInfo());
  if (!profile || !isCurrent()) return;
  const { name, avatar } = profile;
  const known = currentAuthSelector(getState());
  const hasChanged = (name && name !== known?.name) || (avatar && avatar !== known?.avatar);
  if (hasChanged) dispatch(updateAccountInfoActionCreator({ name, avatar }));
};

export const isAccountVerified =
  (actor: string): StoreOperation<Promise<boolean>> =>
  async (_dispatch, _getState, { repositories }) =>
    repositories.family === EBlockchains.NORVIX && repositories.account.isAccountVerified(actor);

/** Returns which services of the wallet's partners the user may use. */
export const getKYCInfo =
  (): StoreOperation<Promise<KYCAvailableFeatures | undefined>> =>
  async (_dispatch, getState, { repositories }) => {
    const actor = currentAuthSelector(getState())?.actor;
    if (!actor || repositories.family !== EBlockchains.NORVIX) return undefined;
    return repositories.account.getKYCAvailableFeatures(actor);
  };
