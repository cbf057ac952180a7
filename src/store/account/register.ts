import { responseIsError } from '@/repositories/serviceError';
import { appService } from '@/services/appService';
import { appsFlyerService, EAFEvents } from '@/services/reporting/attribution';
import { sessionKeyRecord } from '@/services/web/sessionKey';
import type { AuthRecord, CreateAccountParams } from '@/types/accounts';
import { NORVIX_MAINNET_CHAIN_NAME, NORVIX_TESTNET_CHAIN_NAME } from '@/types/chains';
import { EPermissions } from '@/types/contractNames';
import type { StoreOperation } from '../state';
import {
  setAccountCurrentAuthAndUpdateAllAuthsActionCreator,
  setAccountTavroActionCreator,
} from './actions';
import { ESessionUpdateType, updateWalletSessions } from './walletSessions';

/** @throws with the code of the identity service when it refuses */
const createAccount =
  (data: CreateAccountParams): StoreOperation<Promise<AuthRecord>> =>
  async (dispatch, _getState, { repositories }) => {
    const answer = await repositories.account.createAccount(data);
    if (responseIsError(answer)) throw new Error(answer.error);
    if (appService.wallet.isNorvixWallet) dispatch(setAccountTavroActionCreator(answer));
    return {
      actor: answer.user.chainAccount,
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
    let user = await dispatch(createAccount(data));
    if (!appService.wallet.isNorvixWallet) {
      const { isMainnet } = appService.constants;
      const network = isMainnet ? NORVIX_MAINNET_CHAIN_NAME : NORVIX_TESTNET_CHAIN_NAME;
      await appService.authUtils.addNewAuthsToSpecificChainList([user], network);
      user = await repositories.initWalletWithSelectedUser({ user, pin });
    }
    await dispatch(enter(user));
  };

/** The same in the browser build, where the key is in the memory of the page and signs from there. */
export const registerWebAccount =
  (data: CreateAccountParams): StoreOperation<Promise<void>> =>
  async (dispatch) => {
    const user = await dispatch(createAccount(data));
    const key = sessionKeyRecord(data.ownerPublicKey);
    await dispatch(enter({ ...user, waKeys: [key], selectedWaKey: key }));
  };
