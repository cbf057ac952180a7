import { isNorvixOnlyKey, isValidCAddress } from '@/services/keys/keyFormats';
import { isEVMChain, isNorvixChain, isTavroChain } from '@/services/networks/chainFamilies';
import type { AuthListsByNetwork, AuthRecord } from '@/types/accounts';
import { type ChainName, NORVIX_MAINNET_CHAIN_NAME } from '@/types/chains';
import { EStoreKeys } from '@/types/storeKeys';
import { loadSavedAccounts, saveAccounts } from '../savedAccounts';
import { type AccountIdentity, AuthUtilsBase, isAccountsEqual } from './authUtilsBase';

/**
 * Keeps the accounts of a Tavro or EVM wallet: the accounts of both Norvix networks, and in the list
 * `evm` all other keys. Their common order is saved separately.
 *
 * On Tavro and EVM networks the key is the wallet, and an account only gives it a name. So a listed key
 * is never removed, whatever happens to its account. Otherwise the user could no longer reach the
 * key's money or its backup.
 */
export class AuthUtilsEVM extends AuthUtilsBase {
  private lists: AuthListsByNetwork = { norvix: [], norvixTestnet: [], evm: [] };
  private evmSequence: AccountIdentity[] = [];

  get norvixMainnet(): AuthRecord[] {
    return this.lists.norvix;
  }
  get norvixTestnet(): AuthRecord[] {
    return this.lists.norvixTestnet;
  }
  get evm(): AuthRecord[] {
    return this.lists.evm;
  }

  override isSameWallet(a: AccountIdentity, b: AccountIdentity): boolean {
    const key = a.keys?.[0];
    return key === undefined ? isAccountsEqual(a, b) : key === b.keys?.[0];
  }

  async initialize(): Promise<void> {
    this.lists = {
      norvix: await loadSavedAccounts(EStoreKeys.AuthSequence),
      norvixTestnet: await loadSavedAccounts(EStoreKeys.AuthSequenceTestnet),
      evm: await loadSavedAccounts(EStoreKeys.AuthEVMAccounts),
    };
    this.evmSequence = await loadSavedAccounts(EStoreKeys.AuthSequenceEVM);
    this.restoreLostKeys(this.evmSequence);
    this.updateAuthSequence(this.sortAuthList(this.allAccounts(), this.evmSequence));

    const addresses = this.evm.flatMap(
      ({ addresses, keys }) => addresses?.[0] ?? keys?.find(isValidCAddress) ?? [],
    );
    this.clevertapService.setUserAccounts(addresses);
  }

  async saveDataToAsyncStorage(): Promise<void> {
    saveAccounts(EStoreKeys.AuthEVMAccounts, this.evm);
    saveAccounts(EStoreKeys.AuthSequenceEVM, this.evmSequence);
    saveAccounts(EStoreKeys.AuthSequence, this.norvixMainnet);
    saveAccounts(EStoreKeys.AuthSequenceTestnet, this.norvixTestnet);
  }

  getSortedAuthsAndUpdateSequence(auths: AuthRecord[] | AuthListsByNetwork): AuthRecord[] {
    if (Array.isArray(auths)) this.addToList('evm', auths);
    else {
      this.lists = {
        norvix: auths.norvix.map((auth) => this.withSavedFields(auth, this.norvixMainnet)),
        norvixTestnet: auths.norvixTestnet.map((auth) =>
          this.withSavedFields(auth, this.norvixTestnet),
        ),
        evm: auths.evm,
      };
    }
    this.restoreLostKeys(this.authSequence);
    return this.updateAuthSequence(this.sortAuthList(this.allAccounts(), this.evmSequence));
  }

  getSortedAuthsWithNewAuthAndUpdateSequence(auths: AuthRecord[]): AuthRecord[] {
    return this.addToListAndSequence('evm', auths);
  }

  async addNewAuthsToSpecificChainList(auths: AuthRecord[], chainName: ChainName): Promise<void> {
    const list = listNameOf(chainName);
    if (list) this.addToListAndSequence(list, auths);
    await this.saveDataToAsyncStorage();
  }

  getSortedAuthsWithCurrentAuthAndUpdateSequence(
    auth: AuthRecord,
    updateEntry = false,
  ): AuthRecord[] {
    const { norvix, norvixTestnet, evm } = this.lists;
    this.lists = {
      norvix: this.withUpdatedInfo(norvix, auth),
      norvixTestnet: this.withUpdatedInfo(norvixTestnet, auth),
      evm: updateEntry
        ? evm.map((entry) => (this.isSameWallet(auth, entry) ? { ...entry, ...auth } : entry))
        : evm,
    };
    const others = this.authSequence.filter((entry) => !this.isSameWallet(entry, auth));
    return this.updateAuthSequence([auth, ...others]);
  }

  /** Skips accounts whose key opens no Tavro or EVM wallet. They remain in the Norvix lists. */
  protected override getNotExistedAccounts(auths: AuthRecord[], list?: AuthRecord[]): AuthRecord[] {
    const opensWallet = ({ keys }: AuthRecord) => !isNorvixOnlyKey(keys?.[0] ?? '');
    return super.getNotExistedAccounts(auths.filter(opensWallet), list);
  }

  /** Returns one entry for each key, with its account if there is one. */
  private allAccounts(): AuthRecord[] {
    const { norvix, norvixTestnet, evm } = this.lists;
    // Strangers can create accounts for the user's key, whose names and images could ask for the recovery phrase in the
    // wallet's name. They must not take the place of a wallet that the user has named, or has left without a name.
    const named = evm.filter((auth) => auth.name || auth.shouldNotAskAccountName);
    return this.getNotExistedAccounts([...named, ...norvix, ...norvixTestnet, ...evm]);
  }

  /** Adds those earlier entries to the list `evm` whose key is in no list any more. */
  private restoreLostKeys(earlier: AuthRecord[]): void {
    const { evm } = this.lists;
    const lost = this.getNotExistedAccounts(earlier, this.allAccounts());
    this.lists = { ...this.lists, evm: [...evm, ...lost] };
  }

  /** Copies the name and the image of an account to its entry in a list. */
  private withUpdatedInfo(list: AuthRecord[], auth: AuthRecord): AuthRecord[] {
    const { name, avatar, shouldNotAskAccountName } = auth;
    const info = { name, avatar, ...(shouldNotAskAccountName && { shouldNotAskAccountName }) };
    return list.map((entry) =>
      this.isSameAccountAndKey(entry, auth) ? { ...entry, ...info } : entry,
    );
  }

  /** Adds fields that nodes do not know, such as the name that the user has given to the account. */
  private withSavedFields(auth: AuthRecord, saved: AuthRecord[]): AuthRecord {
    return { ...saved.find((entry) => this.isSameAccountAndKey(entry, auth)), ...auth };
  }

  private isSameAccountAndKey(a: AuthRecord, b: AuthRecord): boolean {
    return this.isSameWallet(a, b) && isAccountsEqual(a, b);
  }

  /** Adds accounts to the list of a network, and returns those that it has added. */
  private addToList(list: keyof AuthListsByNetwork, auths: AuthRecord[]): AuthRecord[] {
    // On a Norvix network the name identifies the account, while its keys may have changed.
    const isReplaced = (entry: AuthRecord) =>
      list !== 'evm' && auths.some(({ actor }) => actor === entry.actor);
    const others = this.lists[list].filter((entry) => !isReplaced(entry));
    const added = this.getNotExistedAccounts(auths, others);
    this.lists = { ...this.lists, [list]: [...others, ...added] };
    this.restoreLostKeys(this.authSequence);
    return added;
  }

  private addToListAndSequence(list: keyof AuthListsByNetwork, auths: AuthRecord[]): AuthRecord[] {
    const added = this.getNotExistedAccounts(this.addToList(list, auths), this.authSequence);
    return this.updateAuthSequence([...this.authSequence, ...added]);
  }

  private updateAuthSequence(list: AuthRecord[]): AuthRecord[] {
    // Accounts that were read from a chain have no addresses.
    const savedAddresses = new Map(
      this.evmSequence.map(({ keys, addresses }) => [keys?.[0], addresses]),
    );
    const auths = list.map((auth) => ({
      ...auth,
      addresses: auth.addresses ?? savedAddresses.get(auth.keys?.[0]),
    }));
    this.evmSequence = auths.map(({ actor, keys, addresses }) => ({ actor, keys, addresses }));
    this.authSequenceInternal = auths;
    return auths;
  }
}

function listNameOf(chainName: ChainName): keyof AuthListsByNetwork | undefined {
  if (isTavroChain(chainName) || isEVMChain(chainName)) return 'evm';
  if (!isNorvixChain(chainName)) return undefined;
  return chainName === NORVIX_MAINNET_CHAIN_NAME ? 'norvix' : 'norvixTestnet';
}
