import { currentAuthSelector } from '@/services/accounts/accountSelectors';
import { translate } from '@/translations/translate';
import type { AuthRecord } from '@/types/accounts';
import { EBlockchains } from '@/types/chains';
import type { NorvixTransactionRepository, RepositorySet } from '@/types/repositories';
import type { RootState } from '../state';

/** Returns the repository that sends the transactions of Norvix accounts. */
export function norvixTransactions(repositories: RepositorySet): NorvixTransactionRepository {
  if (repositories.family === EBlockchains.NORVIX) return repositories.transaction;
  throw new Error(translate('errors.invalidNetwork'));
}

/** Returns the current account, with which the user signs. */
export function currentSigner(getState: () => RootState): AuthRecord & { actor: string } {
  const auth = currentAuthSelector(getState());
  if (!auth?.actor) throw new Error('Current auth not found');
  return { ...auth, actor: auth.actor };
}
