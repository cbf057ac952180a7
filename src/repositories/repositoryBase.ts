import { currentAuthKeysSelector } from '@/services/accounts/accountSelectors';
import type { StoreHandle } from '@/types/state';

/** The base of all repositories. It reads the current account from the store. */
export class RepositoryBase {
  protected store?: StoreHandle;

  setStore(store: StoreHandle): void {
    this.store = store;
  }

  getStore(): StoreHandle | undefined {
    return this.store;
  }

  /** Returns the account's public keys or addresses, or undefined if there is no store yet. */
  getCurrentAuthKeys(): string[] | undefined {
    return this.store && currentAuthKeysSelector(this.store.getState());
  }
}

/**
 * The repositories of one family of chains: Norvix, Tavro or EVM. The store and the screens reach the chains
 * only through them.
 */
export abstract class RepositoriesBase<Repository extends RepositoryBase> {
  abstract readonly account: Repository;
  abstract readonly transaction: Repository;
  abstract readonly nft: Repository;
  abstract readonly address: Repository;
  abstract readonly tokens: Repository;
  abstract readonly staking: Repository;
  abstract readonly charts: Repository;
  abstract readonly markets: Repository;

  /** All except charts and markets, which are the same for every account. */
  protected get repositoriesOfAccount(): Repository[] {
    const { tokens, account, transaction, staking, nft, address } = this;
    return [tokens, account, transaction, staking, nft, address];
  }

  setStoreToAllRepositories(store: StoreHandle): void {
    for (const repository of this.repositoriesOfAccount) repository.setStore(store);
  }

  /**
   * Tavro and EVM wallets are opened here when the app starts. On Norvix there is nothing to open.
   * `callback(true)` logs the user out.
   */
  async postInitialize(callback: (logout?: boolean) => void, _keys?: string[]): Promise<void> {
    callback();
  }
}
