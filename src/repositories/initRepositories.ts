import { appService } from '@/services/appService';
import type { RepositorySet } from '@/types/repositories';
import { RepositoriesNorvix } from './norvix/repositoriesNorvix';

/** Creates the repositories of the selected network. */
export async function initRepositories(): Promise<RepositorySet> {
  if (appService.wallet.isNorvixWallet) return RepositoriesNorvix.initialize();
  if (appService.wallet.isTavroWallet) {
    return (await import('./tavro/repositoriesTavro')).RepositoriesTavro.initialize();
  }
  return (await import('./evm/repositoriesEVM')).RepositoriesEVM.initialize();
}
