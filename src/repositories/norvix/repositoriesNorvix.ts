import type { ApiClass } from '@libs/chain-api/apiClass';
import type { ChainEndpointsInfo } from '@libs/chain-api/walletServices';
import type { Constants } from '@libs/chain-constants/constants';
import type { AuthRecord } from '@/types/accounts';
import { EBlockchains, type NorvixChainName } from '@/types/chains';
import type { RepositoriesNorvix as NorvixSet } from '@/types/repositories';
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
  readonly chainInfo?: Promise<unknown>;
  readonly tokens: TokensRepository;
  readonly account: AccountRepository;
  readonly transaction: TransactionRepository;
  readonly staking: StakingRepository;
  readonly nft: NFTRepository;
  readonly address: AddressRepository;
  readonly charts: ChartsRepository;
  readonly markets: MarketsRepository;

  constructor(
    ...context: [
      client: ApiClass,
      constants: Constants,
      info?: Promise<ChainEndpointsInfo | undefined>,
    ]
  ) {
    super();
    this.chainInfo = context[2];
    this.tokens = new TokensRepository(...context);
    this.account = new AccountRepository(...context);
    this.transaction = new TransactionRepository(...context);
    this.staking = new StakingRepository(...context);
    this.nft = new NFTRepository(...context);
    this.address = new AddressRepository(...context);
    this.charts = new ChartsRepository(...context);
    this.markets = new MarketsRepository(...context);
  }

  /** Builds the set for the wallet's network or for another one, even if services are down. */
  static async initialize(chainName?: NorvixChainName): Promise<RepositoriesNorvix> {
    const { apiClient, constants, chainInfo } = await createApiContext(chainName);
    return new RepositoriesNorvix(apiClient, constants, chainInfo);
  }

  /** Only the browser build calls this. */
  setProviderToAllRepositories(provider: unknown): void {
    for (const repository of this.repositoriesOfAccount) repository.setProvider(provider);
  }

  // Keys stay in the key store until something is signed, so there is no wallet to open.

  async initWallet(): Promise<void> {}

  async initWalletWithSelectedUser({ user }: { user: AuthRecord }): Promise<AuthRecord> {
    return user;
  }
}
