import { appService } from '@/services/appService';
import {
  NORVIX_MAINNET_CHAIN_NAME,
  NORVIX_TESTNET_CHAIN_NAME,
  type NorvixChainName,
} from '@/types/chains';
import type { PinCodeNavigation } from '@/types/pinCode';
import type { StoreHandle } from '@/types/state';
import { RepositoriesNorvix } from './repositoriesNorvix';

/**
 * Holds a set of repositories for each Norvix network. Tavro and EVM wallets reach these networks through it.
 */
class NorvixRepositorySet {
  private readonly sets = new Map<NorvixChainName, RepositoriesNorvix>();
  private readonly runningBuilds = new Map<NorvixChainName, Promise<RepositoriesNorvix>>();
  private store?: StoreHandle;
  private navigation?: PinCodeNavigation;

  /** The Norvix main network if the wallet is on a main network, otherwise the Norvix test network. */
  get activeChain(): NorvixChainName {
    const { isMainnet } = appService.constants;
    return isMainnet ? NORVIX_MAINNET_CHAIN_NAME : NORVIX_TESTNET_CHAIN_NAME;
  }

  async fetchRepositories(chainName = this.activeChain): Promise<RepositoriesNorvix> {
    return (
      this.runningBuilds.get(chainName) ??
      this.sets.get(chainName) ??
      (await this.initialize(chainName))
    );
  }

  /** Rebuilds the set, unless it is already being built. */
  initialize(chainName = this.activeChain): Promise<RepositoriesNorvix> {
    const running = this.runningBuilds.get(chainName);
    if (running) return running;
    const build = this.build(chainName).finally(() => this.runningBuilds.delete(chainName));
    this.runningBuilds.set(chainName, build);
    return build;
  }

  private async build(chainName: NorvixChainName): Promise<RepositoriesNorvix> {
    const set = await RepositoriesNorvix.initialize(chainName);
    this.setRepository(chainName, set);
    return set;
  }

  setRepository(chainName: NorvixChainName, set: RepositoriesNorvix): void {
    this.sets.set(chainName, set);
    if (this.store) set.transaction.setStoreToSignatureProvider(this.store);
    if (this.navigation) set.transaction.setNavigationToSignatureProvider(this.navigation);
  }

  async executeAction<Result>(
    action: (set: RepositoriesNorvix) => Result,
    chainName = this.activeChain,
  ): Promise<Awaited<Result>> {
    const set = await this.fetchRepositories(chainName).catch((error) => {
      debug.error('The repositories of a Norvix network could not be built', error);
      throw new Error('Chain client initialized with error', { cause: error });
    });
    return await action(set);
  }

  /** Sets the store for all sets, including those that are built later. */
  setStore(store: StoreHandle): void {
    this.store = store;
    for (const set of this.sets.values()) set.transaction.setStoreToSignatureProvider(store);
  }

  setNavigation(navigation: PinCodeNavigation): void {
    this.navigation = navigation;
    for (const set of this.sets.values()) {
      set.transaction.setNavigationToSignatureProvider(navigation);
    }
  }
}

export const norvixRepositorySet = new NorvixRepositorySet();
