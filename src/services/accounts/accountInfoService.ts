import { nullish, number, object, recordOf, string } from '@/lib/shape';
import { loadStoredJson, saveJson } from '@/lib/storedJson';
import { ONE_WEEK, time } from '@/lib/time';
import type { AccountProfile } from '@/types/accounts';
import { NORVIX_MAINNET_CHAIN_NAME, type NorvixChainName } from '@/types/chains';
import { EStoreKeys } from '@/types/storeKeys';

export type AccountInfo = Pick<AccountProfile, 'name' | 'avatar'>;

interface AccountInfoCacheEntry extends AccountInfo {
  /** When the entry was loaded, in milliseconds since the epoch. */
  date: number;
}

interface ProfileRepositories {
  account: { getAccountInfo(actor: string): Promise<AccountInfo | undefined> };
}

/**
 * The size limit of the saved cache, in characters. Avatars are images as strings, while Android's
 * storage holds only 6 MB and can't read back an item of more than 2 MB.
 */
const MAX_CACHE_LENGTH = 500_000;

/** Caches the names and images of accounts on the Norvix networks for a week. */
class AccountInfoService {
  private repositories?: ProfileRepositories;
  private chainName: NorvixChainName = NORVIX_MAINNET_CHAIN_NAME;
  /** A Map, because "constructor" is a valid account name and a property of every object. */
  private cache = new Map<string, AccountInfoCacheEntry>();

  async initialize(repositories: ProfileRepositories, chainName: NorvixChainName): Promise<void> {
    this.repositories = repositories;
    this.chainName = chainName;
    await this.restoreCache();
  }

  async restoreCache(): Promise<void> {
    const stored = await loadStoredJson(EStoreKeys.AccountsInfoCache, isCache);
    // `ONE_WEEK` is a number of days.
    const ageInDays = (date: number) => time().diff(date, 'day');
    const fresh = Object.entries(stored ?? {}).filter(([, { date }]) => ageInDays(date) < ONE_WEEK);
    this.cache = new Map(fresh);
  }

  /** Returns what is known about an account without a request. */
  getCachedInfo(actor: string): AccountInfo | undefined {
    const cached = this.cache.get(this.keyOf(actor));
    return cached && { name: cached.name, avatar: cached.avatar };
  }

  async getAccountInfo(actor: string): Promise<AccountInfo | undefined> {
    const key = this.keyOf(actor);
    const cached = this.getCachedInfo(actor);
    // An account without a name and an image may have got one since, so it is loaded again.
    if (cached?.name || cached?.avatar) return cached;
    const profile = await this.repositories?.account.getAccountInfo(actor);
    if (!profile) return undefined;
    const info = { name: profile.name, avatar: profile.avatar };
    this.remember(key, info);
    return info;
  }

  cacheAccount(actor: string, info?: AccountInfo): void {
    if (info) this.remember(this.keyOf(actor), info);
  }

  /** Accounts of the two Norvix networks can have the same name, and must not share an entry. */
  private keyOf(actor: string): string {
    return this.chainName === NORVIX_MAINNET_CHAIN_NAME ? actor : `${this.chainName}:${actor}`;
  }

  private remember(key: string, info: AccountInfo): void {
    this.cache.delete(key);
    this.cache.set(key, { ...info, date: Date.now() });
    saveJson(EStoreKeys.AccountsInfoCache, Object.fromEntries(this.newestThatFit()));
  }

  /** Returns the newest entries that fit into `MAX_CACHE_LENGTH`, the oldest of them first. */
  private newestThatFit(): [string, AccountInfoCacheEntry][] {
    let room = MAX_CACHE_LENGTH;
    const fits = ([, entry]: [string, AccountInfoCacheEntry]) => {
      // This runs for each new profile, and stringifying thousands of images each time would freeze the app.
      if ((entry.avatar?.length ?? 0) > room) return false;
      const { length } = JSON.stringify(entry);
      if (length > room) return false;
      room -= length;
      return true;
    };
    return [...this.cache].reverse().filter(fits).reverse();
  }
}

const isCache = (value: unknown): value is Record<string, AccountInfoCacheEntry> =>
  recordOf(object({ date: number, name: nullish(string), avatar: nullish(string) }))(value);

export const accountInfoService = new AccountInfoService();
