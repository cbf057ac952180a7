import { saveJson } from '@/lib/storedJson';
import { loadSavedAccounts, saveAccounts } from '@/services/accounts/savedAccounts';
import { appService } from '@/services/appService';
import { getPermission } from '@/services/keys/permissions';
import type { AuthRecord, WaKeyRecord } from '@/types/accounts';
import { NORVIX_MAINNET_CHAIN_NAME } from '@/types/chains';
import { EStoreKeys } from '@/types/storeKeys';
import { isEnteredKey } from './enteredKey';

/**
 * Keeps the accounts that have logged in on this browser, for each network, and the current one.
 */
class TolvaneAccountsService {
  private accounts: AuthRecord[] = [];
  private storeKey: string = EStoreKeys.TolvaneAccounts;
  private currentAuth?: AuthRecord;

  async initialize(): Promise<void> {
    const isMainnet = appService.wallet.chainName === NORVIX_MAINNET_CHAIN_NAME;
    this.storeKey = isMainnet ? EStoreKeys.TolvaneAccounts : EStoreKeys.TolvaneAccountsTestnet;
    this.accounts = await loadSavedAccounts(this.storeKey);
  }

  getList(): AuthRecord[] {
    return this.accounts;
  }

  findAccount({ actor }: Pick<AuthRecord, 'actor'>): AuthRecord | undefined {
    return this.accounts.find((account) => account.actor === actor);
  }

  /** Keeps the account's passkeys when a key is typed, because the user may lose the recovery phrase later. */
  addAccount(auth: AuthRecord): void {
    const known = this.findAccount(auth);
    const { waKeys = [] } = auth;
    const isAdded = (key: WaKeyRecord) => waKeys.some(({ fullKey }) => fullKey === key.fullKey);
    const passkeys = known?.waKeys?.filter((key) => !isEnteredKey(key) && !isAdded(key)) ?? [];
    // The permission of `auth` is that of its own key, so another one must not stay selected.
    const { selectedWaKey } = auth;
    this.store({ ...known, ...auth, selectedWaKey, waKeys: [...waKeys, ...passkeys] });
  }

  /** Sets the current account. Without an argument there is none afterwards. */
  setCurrentAuth(auth?: AuthRecord): void {
    this.currentAuth = auth;
    if (!auth?.selectedWaKey) return;
    const { actor, permission } = auth;
    saveJson(EStoreKeys.NorvixStorageUserAuth, { actor, permission });
  }

  /** Sets the current account. Without an argument it stays as it is. */
  setAuth(auth?: AuthRecord): void {
    if (auth) this.setCurrentAuth(auth);
  }

  setSelectedWaKey(key: WaKeyRecord): void {
    if (!this.currentAuth) return;
    const permission = getPermission(this.currentAuth.actor ?? '', undefined, key);
    this.updateAccount({ selectedWaKey: key, permission });
  }

  /** Updates the current account. Empty fields do not replace stored values. */
  updateAccount(fields: AuthRecord): void {
    if (!this.currentAuth) return;
    const merged = { ...this.currentAuth, ...fields };
    const stored = this.findAccount(merged);
    if (!stored) {
      this.setCurrentAuth(merged);
      if (merged.selectedWaKey) this.store(merged);
      return;
    }
    const updated = {
      ...stored,
      name: merged.name || stored.name,
      avatar: merged.avatar || stored.avatar,
      selectedWaKey: merged.selectedWaKey ?? stored.selectedWaKey,
      permission: merged.permission || stored.permission,
      // After a typed key, `currentAuth` lacks the passkeys that the list has kept.
      waKeys: fields.waKeys?.length ? fields.waKeys : stored.waKeys,
    };
    this.setCurrentAuth(updated);
    this.store(updated);
  }

  private store(auth: AuthRecord): void {
    const isKnown = this.findAccount(auth) !== undefined;
    this.accounts = isKnown
      ? this.accounts.map((account) => (account.actor === auth.actor ? auth : account))
      : [...this.accounts, auth];
    this.save();
  }

  /** Keeps the accounts that another tab has added since this one has loaded the list. */
  private async save(): Promise<void> {
    const { accounts, storeKey } = this;
    const saved = await loadSavedAccounts(storeKey);
    const added = saved.filter(({ actor }) => !accounts.some((account) => account.actor === actor));
    saveAccounts(storeKey, [...accounts, ...added]);
  }
}

export const tolvaneAccountsService = new TolvaneAccountsService();
