import { wait } from '@/lib/wait';
import { currentAuthSelector } from '@/services/accounts/accountSelectors';
import { EBlockchains } from '@/types/chains';
import { rememberAccount } from '../rememberAccount';
import type { StoreOperation } from '../state';
import { loadProfile } from './accountInfo';
import { updateAccountInfoActionCreator } from './actions';

/** Milliseconds until the nodes show what was written. */
const READ_BACK_DELAY = 1000;

/** Changes what is given. A Norvix profile is on the chain; the other families have a local name. */
export const updateProfile =
  (changes: { displayName?: string; avatar?: string }): StoreOperation<Promise<void>> =>
  async (dispatch, getState, { repositories }) => {
    if (repositories.family !== EBlockchains.NORVIX) {
      dispatch(updateAccountInfoActionCreator({ name: changes.displayName }));
      return;
    }
    const auth = currentAuthSelector(getState());
    if (!auth) return;
    const isCurrent = rememberAccount(getState);
    await repositories.account.updateProfile({ auth, ...changes });
    await wait(READ_BACK_DELAY);
    if (isCurrent()) await dispatch(loadProfile());
  };
