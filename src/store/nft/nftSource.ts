import { currentAuthSelector } from '@/services/accounts/accountSelectors';
import { EBlockchains } from '@/types/chains';
import type { RepositorySet } from '@/types/repositories';
import type { RootState } from '../state';

/** Whose NFTs are read, and by what. Only Norvix accounts have any. */
export function nftSource(getState: () => RootState, repositories: RepositorySet) {
  const actor = currentAuthSelector(getState())?.actor;
  if (!actor || repositories.family !== EBlockchains.NORVIX) return undefined;
  return { actor, nft: repositories.nft };
}
