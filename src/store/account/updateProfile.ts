import { wait } from '@/lib/wait';
import { currentAuthSelector } from '@/services/accounts/accountSelectors';
import { EBlockchains } from '@/types/chains';
import { createSameAccountCheck } from '../createSameAccountCheck';
import type { StoreOperation } from '../state';
import { loadProfile } from './accountInfo';
import { updateAccountInfoActionCreator } from './actions';

/** After this time the nodes return the new profile. */
const READ_BACK_DELAY_MS = 1000;

/**
 * Changes the given fields of the current account's profile. Norvix accounts have it on the chain. For the
 * others only the name is changed, and kept on the device.
 */
export const updateProfile =
  (changes: { displayName?: string; avatar?: string }): StoreOperation<Promise<void>> =>
  async (dispatch, getState, { repositories }) => {
    if (repositories.family !== EBlockchains.NORVIX) {
      dispatch(updateAccountInfoActionCreator({ name: changes.displayName }));
      return;
    }
    const auth = currentAuthSelector(getState());
    if (!auth) return;
    const isCurrent = createSameAccountCheck(getState);
    await repositories.account.updateProfile({ auth, ...changes });
    await wait(READ_BACK_DELAY_MS);
    if (isCurrent()) await dispatch(loadProfile());
  };
