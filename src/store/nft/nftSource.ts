import { currentAuthSelector } from '@/services/accounts/accountSelectors';
import { EBlockchains } from '@/types/chains';
import type { RepositorySet } from '@/types/repositories';
import type { RootState } from '../state';

/** Returns the current account's name and the NFT repository, or undefined if it is not a Norvix account. */
export function nftSource(getState: () => RootState, repositories: RepositorySet) {
  const actor = currentAuthSelector(getState())?.actor;
  if (!actor || repositories.family !== EBlockchains.NORVIX) return undefined;
  return { actor, nft: repositories.nft };
}
