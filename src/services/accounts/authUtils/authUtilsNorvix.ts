import type { AuthListsByNetwork, AuthRecord } from '@/types/accounts';
import { loadSavedAccounts, saveAccounts } from '../savedAccounts';
import { type AccountsListener, AuthUtilsBase } from './authUtilsBase';

/** Keeps the accounts of one Norvix network. */
export class AuthUtilsNorvix extends AuthUtilsBase {
  private readonly actualNetStoreKey: string;

  constructor(
    clevertapService: AccountsListener,
    constants: { readonly AUTH_SEQUENCE_STORE_KEY: string },
  ) {
    super(clevertapService);
    this.actualNetStoreKey = constants.AUTH_SEQUENCE_STORE_KEY;
  }

  async initialize(): Promise<void> {
    const stored = await loadSavedAccounts(this.actualNetStoreKey);
    // Tavro and EVM wallets write this item too. Only accounts are of use here.
    const accounts = stored.filter(({ actor }) => actor);
    // Tavro and EVM wallets save an account once for each of its keys, so duplicates are dropped.
    this.updateAuthSequence(this.getNotExistedAccounts(accounts));
    if (accounts.length > 0) {
      this.clevertapService.setUserAccounts(accounts.map(({ actor }) => actor ?? ''));
    }
  }

  /** Never saves an empty list, which would erase the accounts of an earlier run. */
  async saveDataToAsyncStorage(): Promise<void> {
    if (this.authSequence.length === 0) return;
    saveAccounts(this.actualNetStoreKey, this.authSequence);
  }

  getSortedAuthsAndUpdateSequence(auths: AuthRecord[] | AuthListsByNetwork): AuthRecord[] {
    if (!Array.isArray(auths)) return this.authSequence;
    const known = this.withFoundKeys(auths);
    const added = this.getNotExistedAccounts(auths, known);
    if (added.length === 0) return this.updateAuthSequence(known);
    return this.updateAuthSequence(this.sortAuthList([...known, ...added]));
  }

  getSortedAuthsWithNewAuthAndUpdateSequence(auths: AuthRecord[]): AuthRecord[] {
    const added = this.getNotExistedAccounts(auths, this.authSequence);
    return this.updateAuthSequence([...this.authSequence, ...added]);
  }

  getSortedAuthsWithCurrentAuthAndUpdateSequence(auth: AuthRecord): AuthRecord[] {
    const others = this.authSequence.filter(({ actor }) => actor !== auth.actor);
    return this.updateAuthSequence([auth, ...others]);
  }

  /** Does nothing, since a Norvix wallet has only one list. */
  async addNewAuthsToSpecificChainList(): Promise<void> {}

  /**
   * Returns the known accounts with the keys that were found for them. The user may have replaced those that were
   * saved, and a backup of these would no longer open the account.
   *
   * `found` must come from a search by all stored keys. After a search by a typed key alone, a false response could
   * replace a key that still controls its account, and with it the phrase on the backup page.
   */
  private withFoundKeys(found: AuthRecord[]): AuthRecord[] {
    // The last key is the public one: a phrase and its first private key have different names in the key store.
    const idOf = ({ actor, keys }: AuthRecord) => `${actor} ${keys?.at(-1)}`;
    const byKey = new Map(found.map((auth) => [idOf(auth), auth]));
    const byName = new Map(found.map((auth) => [auth.actor, auth]));
    return this.authSequence.map((known) => {
      const same = byKey.get(idOf(known));
      if (same) return { ...known, permission: same.permission };
      const { permission, keys, addresses } = byName.get(known.actor) ?? known;
      return { ...known, permission, keys, addresses };
    });
  }

  private updateAuthSequence(list: AuthRecord[]): AuthRecord[] {
    this.authSequenceInternal = list;
    return list;
  }
}
