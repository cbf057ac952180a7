import { MnemonicWallet } from '@libs/tavro-client/kit/mnemonicWallet';
import {
  MainnetConfig,
  setNetworkAsync,
  type TavroNetwork,
  TestnetConfig,
} from '@libs/tavro-client/kit/network';
import { SingletonWallet } from '@libs/tavro-client/kit/singletonWallet';
import type { TavroWallet } from '@libs/tavro-client/kit/wallet';
import { waitAtMost } from '@/lib/wait';
import { appService } from '@/services/appService';
import { isMnemonicPhrase, isNVXMnemonic, isTavroMnemonic } from '@/services/keys/mnemonic';
import { appsFlyerService, EAFEvents } from '@/services/reporting/attribution';
import { EBlockchains } from '@/types/chains';
import { ENVXTavroKeyDerivation } from '@/types/keyDerivation';
import type { SelectedUser, RepositoriesTavro as TavroSet } from '@/types/repositories';
import { KeyWalletRepositories } from '../keyWallet/keyWalletRepositories';
import {
  ChartsRepository,
  KeyWalletRepository,
  MarketsRepository,
} from '../keyWallet/keyWalletRepository';
import { AccountRepository } from './accountRepository';
import { AddressRepository } from './addressRepository';
import { StakingRepository } from './stakingRepository';
import { TokensRepository } from './tokensRepository';
import { TransactionRepository } from './transactionRepository';

/** The kind of phrase from which the open wallet was created. `None` means a private key. */
export const EMnemonicType = { None: 0, NVX: 1, Tavro: 2 } as const;
export type EMnemonicType = (typeof EMnemonicType)[keyof typeof EMnemonicType];

/** On a slow network the search for used addresses continues in the background after this time. */
const SCAN_TIMEOUT_MS = 3000;

/** The repositories of one Tavro network, which share one open wallet. */
export class RepositoriesTavro extends KeyWalletRepositories<TavroWallet> implements TavroSet {
  readonly family = EBlockchains.TAVRO;
  readonly networkID: number;
  readonly tokens: TokensRepository;
  readonly transaction: TransactionRepository;
  readonly staking: StakingRepository;
  readonly account = new AccountRepository();
  readonly address = new AddressRepository();
  readonly nft = new KeyWalletRepository<TavroWallet>();
  readonly charts = new ChartsRepository<TavroWallet>();
  readonly markets = new MarketsRepository<TavroWallet>();
  mnemonicType: EMnemonicType = EMnemonicType.None;

  constructor(network: TavroNetwork) {
    super();
    this.networkID = network.networkID;
    this.tokens = new TokensRepository(network);
    this.transaction = new TransactionRepository(network);
    this.staking = new StakingRepository(network);
  }

  static async initialize(): Promise<RepositoriesTavro> {
    // The profiles and accounts of a Tavro wallet's user are those of Norvix.
    await RepositoriesTavro.buildNorvixSet('Error initializing tavro repositories');
    const config = appService.constants.isMainnet ? MainnetConfig : TestnetConfig;
    return new RepositoriesTavro(await setNetworkAsync(config));
  }

  get hasNVXMnemonic(): boolean {
    return this.mnemonicType === EMnemonicType.NVX;
  }

  override async initWalletWithSelectedUser(args: SelectedUser) {
    const user = await super.initWalletWithSelectedUser(args);
    // The path is saved only now: if the user refuses to unlock the phrase, the open wallet stays on its old
    // path.
    if (args.path) saveDerivationPath(args.path);
    return user;
  }

  protected async openWallet(
    keyOrPhrase: string,
    path?: ENVXTavroKeyDerivation,
  ): Promise<TavroWallet> {
    if (!isMnemonicPhrase(keyOrPhrase)) {
      const wallet = new SingletonWallet(appService.wallet.parseKeyToWalletType(keyOrPhrase));
      this.mnemonicType = EMnemonicType.None;
      return wallet;
    }
    const isNVX = isNVXMnemonic(keyOrPhrase);
    if (!isNVX && !isTavroMnemonic(keyOrPhrase)) {
      const { chainName } = appService.wallet;
      throw new Error(`The mnemonic phrase is not supported on the ${chainName} network.`);
    }
    this.mnemonicType = isNVX ? EMnemonicType.NVX : EMnemonicType.Tavro;
    const wallet = MnemonicWallet.fromMnemonic(
      keyOrPhrase,
      isNVX && (await isOnNorvixDerivationPath(path)),
    );
    await waitAtMost(SCAN_TIMEOUT_MS, wallet.resetHdIndices());
    return wallet;
  }
}

const { Default, Backup } = ENVXTavroKeyDerivation;

function saveDerivationPath(path: ENVXTavroKeyDerivation): void {
  void appService.settingsManager.setNVXDerivationActive(path === Default);
  appsFlyerService.logEvent(EAFEvents.derivationPathChanged, { new_path: path });
}

/**
 * Returns whether the wallet of a Norvix phrase uses the Norvix path, which is the default. Without a given
 * path the saved choice applies.
 */
async function isOnNorvixDerivationPath(path?: ENVXTavroKeyDerivation): Promise<boolean> {
  const { settingsManager } = appService;
  if (settingsManager.isNVXDerivationActive === undefined) {
    await settingsManager.setNVXDerivationActive(true);
  }
  const saved = settingsManager.isNVXDerivationActive === false ? Backup : Default;
  const derivation_path = path ?? saved;
  appsFlyerService.logEvent(EAFEvents.tavroWalletInitialized, { derivation_path });
  return derivation_path === Default;
}
