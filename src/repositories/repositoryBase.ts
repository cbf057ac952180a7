import { currentAuthKeysSelector } from '@/services/accounts/accountSelectors';
import type { StoreHandle } from '@/types/state';

/** What the repositories of all families share: they know the current account from the store. */
export class RepositoryBase {
  protected store?: StoreHandle;

  setStore(store: StoreHandle): void {
    this.store = store;
  }

  getStore(): StoreHandle | undefined {
    return this.store;
  }

  /** Public keys or addresses; nothing as long as there is no store. */
  getCurrentAuthKeys(): string[] | undefined {
    return this.store && currentAuthKeysSelector(this.store.getState());
  }
}

/** The repositories of one family: the only way from the store and the screens to the chains. */
export abstract class RepositoriesBase<Repository extends RepositoryBase> {
  abstract readonly account: Repository;
  abstract readonly transaction: Repository;
  abstract readonly nft: Repository;
  abstract readonly address: Repository;
  abstract readonly tokens: Repository;
  abstract readonly staking: Repository;
  abstract readonly charts: Repository;
  abstract readonly markets: Repository;

  /** Those that know the current account. Charts and markets are the same for everybody. */
  protected get ofAccount(): Repository[] {
    const { tokens, account, transaction, staking, nft, address } = this;
    return [tokens, account, transaction, staking, nft, address];
  }

  setStoreToAllRepositories(store: StoreHandle): void {
    for (const repository of this.ofAccount) repository.setStore(store);
  }

  async postInitialize(callback: (logout?: boolean) => void, _keys?: string[]): Promise<void> {
    callback();
  }
}
