/*
 * Assembles the repositories of an EVM network and opens the wallet they work with. `initialize`
 * awaits the shared Norvix setup before it constructs the set, so a failed setup rejects and
 * yields no set. `openWallet` turns a key or phrase into an `EvmWallet` that is tied to a node of
 * the current network.
 */
import { EvmNode } from '@libs/evm/evmNode';
import { EvmWallet } from '@libs/evm/evmWallet';
import { appService } from '@/services/appService';
import { EBlockchains } from '@/types/chains';
import type { RepositoriesEVM as EvmSet } from '@/types/repositories';
import { KeyWalletRepositories } from '../keyWallet/keyWalletRepositories';
import {
  ChartsRepository,
  KeyWalletRepository,
  MarketsRepository,
} from '../keyWallet/keyWalletRepository';
import { AccountRepository } from './accountRepository';
import { currentNetwork } from './network';
import { TokensRepository } from './tokensRepository';
import { TransactionRepository } from './transactionRepository';

class AddressRepository extends KeyWalletRepository<EvmWallet> {
  getAddress(): string {
    // Without an open wallet this gives an empty string instead of throwing, so callers must treat
    // '' as "no address".
    return this.wallet?.address ?? '';
  }
}

/** The repositories of one EVM network, around one wallet. */
export class RepositoriesEVM extends KeyWalletRepositories<EvmWallet> implements EvmSet {
  readonly family = EBlockchains.EVM;
  readonly tokens = new TokensRepository();
  readonly account = new AccountRepository();
  readonly transaction = new TransactionRepository();
  readonly address = new AddressRepository();
  readonly charts = new ChartsRepository<EvmWallet>();
  readonly markets = new MarketsRepository<EvmWallet>();
  // The wallet supports neither staking nor NFTs on these networks.
  readonly staking = new KeyWalletRepository<EvmWallet>();
  readonly nft = new KeyWalletRepository<EvmWallet>();

  static async initialize(): Promise<RepositoriesEVM> {
    await RepositoriesEVM.buildNorvixSet('Error initializing EVM repositories');
    return new RepositoriesEVM();
  }

  protected async openWallet(keyOrPhrase: string): Promise<EvmWallet> {
    // The network is read at each opening. The wallet keeps the node built here, so another
    // network needs a newly opened wallet.
    const { providerUrl, chainId, hasDataFee } = currentNetwork();
    const privateKey = appService.wallet.parseKeyToWalletType(keyOrPhrase);
    return new EvmWallet(privateKey, new EvmNode(providerUrl, chainId, hasDataFee));
  }
}
