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
    const added = this.getNotExistedAccounts(auths, this.authSequence);
    if (added.length === 0) return this.authSequence;
    return this.updateAuthSequence(this.sortAuthList([...this.authSequence, ...added]));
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

  private updateAuthSequence(list: AuthRecord[]): AuthRecord[] {
    this.authSequenceInternal = list;
    return list;
  }
}
