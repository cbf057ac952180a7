import { saveJson } from '@/lib/storedJson';
import { isValidCAddress } from '@/services/keys/keyFormats';
import { isEVMChain, isNorvixChain, isTavroChain } from '@/services/networks/chainFamilies';
import type { AuthListsByNetwork, AuthRecord } from '@/types/accounts';
import { type ChainName, NORVIX_MAINNET_CHAIN_NAME } from '@/types/chains';
import { EStoreKeys } from '@/types/storeKeys';
import { loadSavedAccounts } from '../savedAccounts';
import { type AccountIdentity, AuthUtilsBase, isAccountsEqual } from './authUtilsBase';

/**
 * The accounts of a Tavro or EVM wallet: entries that are known by a key alone, and the accounts of
 * both Norvix networks. The order of all of them is kept beside the lists.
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

  async initialize(): Promise<void> {
    this.lists = {
      norvix: await loadSavedAccounts(EStoreKeys.AuthSequence),
      norvixTestnet: await loadSavedAccounts(EStoreKeys.AuthSequenceTestnet),
      evm: await loadSavedAccounts(EStoreKeys.AuthEVMAccounts),
    };
    this.evmSequence = await loadSavedAccounts(EStoreKeys.AuthSequenceEVM);
    this.authSequenceInternal = this.sortAuthList(this.allAccounts(), this.evmSequence);

    const addresses = this.evm.flatMap(({ keys }) => keys?.find(isValidCAddress) ?? []);
    this.clevertapService.setUserAccounts(addresses);
  }

  async saveDataToAsyncStorage(): Promise<void> {
    saveJson(EStoreKeys.AuthEVMAccounts, this.evm);
    saveJson(EStoreKeys.AuthSequenceEVM, this.evmSequence);
    saveJson(EStoreKeys.AuthSequence, this.norvixMainnet);
    saveJson(EStoreKeys.AuthSequenceTestnet, this.norvixTestnet);
  }

  getSortedAuthsAndUpdateSequence(auths: AuthRecord[] | AuthListsByNetwork): AuthRecord[] {
    if (Array.isArray(auths)) this.addToList('evm', auths);
    else this.lists = auths;
    return this.updateAuthSequence(this.sortAuthList(this.allAccounts(), this.evmSequence));
  }

  getSortedAuthsWithNewAuthAndUpdateSequence(auths: AuthRecord[]): AuthRecord[] {
    return this.addBehind('evm', auths);
  }

  async addNewAuthsToSpecificChainList(auths: AuthRecord[], chainName: ChainName): Promise<void> {
    const list = listOf(chainName);
    if (list) this.addBehind(list, auths);
    await this.saveDataToAsyncStorage();
  }

  getSortedAuthsWithCurrentAuthAndUpdateSequence(
    auth: AuthRecord,
    updateEntry = false,
  ): AuthRecord[] {
    const { norvix, norvixTestnet, evm } = this.lists;
    this.lists = {
      norvix: this.getUpdatedSequenceWithNewAuthInfo(norvix, auth),
      norvixTestnet: this.getUpdatedSequenceWithNewAuthInfo(norvixTestnet, auth),
      evm: updateEntry
        ? evm.map((entry) => (isAccountsEqual(auth, entry) ? { ...entry, ...auth } : entry))
        : evm,
    };
    const others = this.authSequence.filter((entry) => !isAccountsEqual(entry, auth));
    return this.updateAuthSequence([auth, ...others]);
  }

  /** Accounts of one name on both Norvix networks show once. */
  private allAccounts(): AuthRecord[] {
    const { norvix, norvixTestnet, evm } = this.lists;
    const onlyOnTestnet = norvixTestnet.filter(
      (test) => !norvix.some((main) => isAccountsEqual(main, test)),
    );
    return [...evm, ...norvix, ...onlyOnTestnet];
  }

  private addToList(list: keyof AuthListsByNetwork, auths: AuthRecord[]): AuthRecord[] {
    const added = this.getNotExistedAccounts(auths, this.lists[list]);
    this.lists = { ...this.lists, [list]: [...this.lists[list], ...added] };
    return added;
  }

  private addBehind(list: keyof AuthListsByNetwork, auths: AuthRecord[]): AuthRecord[] {
    const added = this.getNotExistedAccounts(this.addToList(list, auths), this.authSequence);
    return this.updateAuthSequence([...this.authSequence, ...added]);
  }

  private updateAuthSequence(list: AuthRecord[]): AuthRecord[] {
    this.evmSequence = list.map(({ actor, keys }) => ({ actor, keys }));
    this.authSequenceInternal = list;
    return list;
  }
}

function listOf(chainName: ChainName): keyof AuthListsByNetwork | undefined {
  if (isTavroChain(chainName) || isEVMChain(chainName)) return 'evm';
  if (!isNorvixChain(chainName)) return undefined;
  return chainName === NORVIX_MAINNET_CHAIN_NAME ? 'norvix' : 'norvixTestnet';
}
