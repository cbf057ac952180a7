import { currentAuthSelector } from '@/services/accountSelectors';
import { isAccountsEqual } from '@/services/authUtils/authUtilsBase';
import type { RootState } from './state';

/**
 * Remembers whose data a load is for, and tells later whether that account is still the current
 * one. What arrives for another account is dropped: neither its data nor its status is stored.
 */
export function rememberAccount(getState: () => Pick<RootState, 'account'>): () => boolean {
  const before = currentAuthSelector(getState());
  return () => {
    const now = currentAuthSelector(getState());
    return now === before || (!!now && !!before && isAccountsEqual(before, now));
  };
}
