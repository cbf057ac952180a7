import { currentAuthSelector } from '@/services/accounts/accountSelectors';
import type { AuthRecord } from '@/types/accounts';
import type { RootState, StoreOperation } from '../state';

function requireAuth(state: RootState): AuthRecord {
  const auth = currentAuthSelector(state);
  if (!auth) throw new Error('Current authentication is not defined');
  return auth;
}

/**
 * Logs in to the identity service with a signature of the current account. The token is never
 * stored.
 */
export const getAuthToken =
  (email?: string, verificationCode?: string): StoreOperation<Promise<string>> =>
  async (_dispatch, getState, { repositories }) =>
    repositories.account.getAuthToken(requireAuth(getState()), email, verificationCode);

export const acceptTermsOfService =
  (token: string): StoreOperation<Promise<void>> =>
  (_dispatch, _getState, { repositories }) =>
    repositories.account.acceptTermsOfService(token);

export const isTermsOfServiceAccepted =
  (): StoreOperation<Promise<boolean>> =>
  async (_dispatch, getState, { repositories }) =>
    repositories.account.isTermsOfServiceAccepted(requireAuth(getState()).actor ?? '');
