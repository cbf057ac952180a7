import type { ApiClass } from '@libs/chain-api/apiClass';
import type { Constants } from '@libs/chain-constants/constants';
import { target } from '@/platform/target';
import type { AuthRecord } from '@/types/accounts';
import { EBlockchains, type NorvixChainName } from '@/types/chains';
import type { RepositoriesNorvix as NorvixSet } from '@/types/repositories';
import { keychainAccessService } from '../keychain/keychainAccessService';
import { RepositoriesBase } from '../repositoryBase';
import { AccountRepository } from './accountRepository';
import { AddressRepository } from './addressRepository';
import { createApiContext } from './apiContext';
import { ChartsRepository } from './chartsRepository';
import { MarketsRepository } from './marketsRepository';
import { NFTRepository } from './nftRepository';
import type { RepositoryNorvix } from './repositoryNorvix';
import { StakingRepository } from './stakingRepository';
import { TokensRepository } from './tokensRepository';
import { TransactionRepository } from './transactionRepository';

/** The repositories of one Norvix network, which share one client. */
export class RepositoriesNorvix extends RepositoriesBase<RepositoryNorvix> implements NorvixSet {
  readonly family = EBlockchains.NORVIX;
  readonly tokens: TokensRepository;
  readonly account: AccountRepository;
  readonly transaction: TransactionRepository;
  readonly staking: StakingRepository;
  readonly nft: NFTRepository;
  readonly address: AddressRepository;
  readonly charts: ChartsRepository;
  readonly markets: MarketsRepository;

  constructor(client: ApiClass, constants: Constants) {
    super();
    this.tokens = new TokensRepository(client, constants);
    this.account = new AccountRepository(client, constants);
    this.transaction = new TransactionRepository(client, constants);
    this.staking = new StakingRepository(client, constants);
    this.nft = new NFTRepository(client, constants);
    this.address = new AddressRepository(client, constants);
    this.charts = new ChartsRepository(client, constants);
    this.markets = new MarketsRepository(client, constants);
  }

  /** Creates the repositories of a network (by default the selected one). It needs no service to respond. */
  static async initialize(chainName?: NorvixChainName): Promise<RepositoriesNorvix> {
    const { apiClient, constants } = await createApiContext(chainName);
    return new RepositoriesNorvix(apiClient, constants);
  }

  /** Only the browser build calls this. */
  setProviderToAllRepositories(provider: unknown): void {
    for (const repository of this.repositoriesOfAccount) repository.setProvider(provider);
  }

  // Other families open a wallet here. On Norvix the keys stay in the key store until something is signed.

  async initWallet(): Promise<void> {}

  /**
   * Throws if the phone lacks the account's key. A phone that was restored from a backup still lists its accounts,
   * and the user must not believe that their keys have moved, too.
   */
  async initWalletWithSelectedUser({ user }: { user: AuthRecord }): Promise<AuthRecord> {
    if (target === 'web') return user;
    const storedKeys = await keychainAccessService.getAllKeys();
    if (!user.keys?.some((key) => storedKeys.includes(key))) {
      throw new Error('No private key found in keychain');
    }
    return user;
  }
}
