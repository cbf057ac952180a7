import type { Abi } from '@libs/chain-api/abi';
import type { ChainInfo, PushResult, SignedTransaction } from '@libs/chain-api/nodeClient';
import type {
  SignArguments,
  SignatureProvider,
  TransactOptions,
} from '@libs/chain-api/transactionApi';
import type {
  PackedAction,
  PlainAction,
  PlainTransaction,
  TaposHeader,
} from '@libs/chain-api/transactions';
import type {
  EvmFeeData,
  EvmFeeQuote,
  EvmTransactionRequest,
  EvmTypedData,
  PricedEvmTransaction,
} from '@libs/evm/types';
import type { BN } from '@libs/tavro-client/bn';
import type {
  AssetDescription,
  PChainTxStatus,
  PChainUTXO,
  PriceHistory,
} from '@libs/tavro-client/kit/types';
import type {
  AccountProfile,
  AuthorizerEntry,
  AuthRecord,
  ChainAccount,
  CreateAccountParams,
  CredentialRow,
  DecodedKey,
  KYCAvailableFeatures,
  PermissionLevel,
  ServiceError,
  WaKeyRecord,
} from './accounts';
import type {
  AccountAsset,
  ChartPoint,
  ChartQuery,
  DepositAddressRow,
  DexMarket,
  SyncedResponse,
  TokenListEntry,
  WithdrawalFee,
} from './assets';
import type { ETokenType } from './enums';
import type { NorvixAction, TavroHistoryTx, TransferRecord } from './history';
import type { ENVXTavroKeyDerivation } from './keyDerivation';
import type {
  NftAccountSummary,
  NftAssetRecord,
  NftAssetSaleRecord,
  NftInventoryEntry,
  NftPage,
  NftSaleRecord,
  NftTemplateRecord,
  NftTemplateSale,
} from './nft';
import type { PinCodeNavigation } from './pinCode';
import type {
  MinStakeAmounts,
  PChainValidator,
  Producer,
  RefundRow,
  StakeRow,
  ValidatorsMetadata,
  VoterRow,
} from './staking';
import type { StoreHandle } from './state';

export interface KeyPairStrings {
  publicKey: string;
  privateKey?: string;
}

/** A signed transaction that was not broadcast: proof that the signer holds the account's key. */
export interface SuccessTransactData {
  signatures: string[];
  transaction: Record<string, unknown>;
  signer: PermissionLevel;
}

/** What signing gives: with `broadcast: false` the signed transaction as plain data. */
export interface TransactResult {
  signatures?: string[];
  serializedTransaction?: Uint8Array;
  transactionHeader?: Record<string, unknown>;
  processed?: { block_num: number };
  transaction_id?: string;
  /** Beside an unsent transaction of the browser build: who signed it, and what. */
  signer?: PermissionLevel;
  resolvedTransaction?: Record<string, unknown>;
}

/** What every family's account repository answers. */
interface AccountRepositoryBase {
  getAccountInfo(actor: string, chain?: string): Promise<AccountProfile | undefined>;
  getAuthInfo(actor: string): Promise<ChainAccount | null>;
  createAccount(
    params: CreateAccountParams,
  ): Promise<{ user: { chainAccount: string } } | ServiceError>;
  isTermsOfServiceAccepted(actor: string): Promise<boolean>;
  acceptTermsOfService(token: string): Promise<void>;
  getAuthToken(auth: AuthRecord, email?: string, verificationCode?: string): Promise<string>;
  getPbAndPvtKeysFromKeyOrPhrase(keyOrPhrase: string): KeyPairStrings;
}

interface TransactionRepositoryBase {
  setStoreToSignatureProvider(store: StoreHandle): void;
  /** The navigation handle through which the PIN screen is opened. */
  setNavigationToSignatureProvider(navigation: Pick<PinCodeNavigation, 'navigate'>): void;
  checkPendingTx(): Promise<boolean>;
}

interface TokensRepositoryBase {
  getAccountAssets(account?: string): Promise<AccountAsset[]>;
  fetchAllTokens(): Promise<TokenListEntry[]>;
}

export interface SelectedUser {
  user: AuthRecord;
  pin?: string;
  /** Of a Norvix phrase's Tavro wallet, and from now on: without it the path stays as it is. */
  path?: ENVXTavroKeyDerivation;
}

interface RepositorySetBase {
  charts: { fetchCharts(query: ChartQuery): Promise<SyncedResponse<ChartPoint>> };
  markets: { fetchMarkets(): Promise<SyncedResponse<DexMarket>> };
  setStoreToAllRepositories(store: StoreHandle): void;
  initWallet(args: { keyOrPhrase?: string; pbKey?: string }): Promise<void>;
  initWalletWithSelectedUser(args: SelectedUser): Promise<AuthRecord>;
  /** Calls back without an argument when data may load, with true when the user must log in anew. */
  postInitialize(callback: (logout?: boolean) => void, keys?: string[]): Promise<void>;
}

export interface NorvixAccountRepository extends AccountRepositoryBase {
  /** @throws with a text for the user when no node could say */
  accountExists(actor: string): Promise<boolean>;
  getAccountsByAuthorizers(keys: string[]): Promise<AuthorizerEntry[] | undefined>;
  getKeyAccounts(publicKey: string): Promise<string[] | null>;
  searchAccounts(text: string): Promise<AccountProfile[]>;
  isAccountVerified(actor: string): Promise<boolean>;
  updateProfile(change: {
    auth: AuthRecord;
    avatar?: string;
    displayName?: string;
  }): Promise<TransactResult | undefined>;
  getActionsFromHyperion(
    actor: string,
    symbol: string,
    contract: string,
    action: string,
  ): Promise<NorvixAction[] | ServiceError>;
  fetchCredentials(actor: string): Promise<CredentialRow[]>;
  authenticateDevice(auth: AuthRecord, selectedWaKey: WaKeyRecord): Promise<boolean>;
  getKYCAvailableFeatures(actor: string): Promise<KYCAvailableFeatures>;
}

type Check = () => Promise<void>;

export interface NorvixTransactionRepository extends TransactionRepositoryBase {
  /** Signs any transaction and sends it; with `broadcast: false` it is only signed. */
  transact(
    transaction: PlainTransaction,
    auth: AuthRecord,
    params?: TransactOptions,
  ): Promise<TransactResult>;
  /** Gives an account that was just made the key of a device; its owner key signs. */
  addAccountKey(key: {
    decodedKey: DecodedKey;
    deviceName: string;
    createdActor: string;
  }): Promise<TransactResult>;
  /** The public keys with which the current account can sign. */
  getAvailableKeys(): Promise<string[]>;
  /** Has somebody else sign from now on, such as the holder of a key that was just made. */
  initSignatureProvider(provider: SignatureProvider): void;
  sendToken(args: {
    /** `quantity` is the asset text: "1.0000 NVX". */
    asset: { quantity: string; contract: string };
    from: string;
    to: string;
    memo: string;
    auth: AuthRecord;
  }): Promise<TransactResult>;
  sendNFTs(args: {
    assetIds: string[];
    from: string;
    to: string;
    memo: string;
    auth: AuthRecord;
  }): Promise<TransactResult>;
  /**
   * Amounts of staking are decimal texts in NVX. `check` runs before anything is signed, and stops it
   * by failing.
   */
  stake(
    auth: AuthRecord,
    amount: string,
    producers?: string[],
    check?: Check,
  ): Promise<TransactResult>;
  unstake(
    auth: AuthRecord,
    amount: string,
    producers?: string[],
    check?: Check,
  ): Promise<TransactResult>;
  selectValidators(auth: AuthRecord, producers: string[], check?: Check): Promise<TransactResult>;
  /** `since` tells what has come due from what came due before: the time of the last claim. */
  claim(auth: AuthRecord, since?: string): Promise<TransactResult>;
  claimAndRestake(auth: AuthRecord, amount: string, since?: string): Promise<TransactResult>;
  /** `since` is the time of the request to unstake. */
  refundUnstaking(auth: AuthRecord, since?: string): Promise<TransactResult>;
  /** Hands a signed payment to the bridge, which takes it to the chain. */
  sendWithdrawal(
    order: {
      address: string;
      amount: string;
      fee: string;
      auth: AuthRecord;
      coin: {
        coin: string;
        xtokenContract: string;
        xtokenPrecision: number;
        xtokenSymbol: string;
      };
      wallet: { network: string };
    },
    quoteId: string,
  ): Promise<TransactResult>;
  /** Reads now what signing such an action will need. It never fails. */
  readAhead(auth: AuthRecord, contract: string, action: string): Promise<void>;
  getWithdrawalFee(currency: string, network: string): Promise<WithdrawalFee | undefined>;

  // What requests of other applications need
  /** A node's word: good for filling in a request, not for showing it. */
  getAbi(account: string): Promise<Abi>;
  readRequestedAction(action: PackedAction): Promise<PlainAction>;
  generateTapos(
    transaction: Partial<TaposHeader>,
    expireSeconds: number,
    info?: ChainInfo,
    blocksBehind?: number,
    useLastIrreversible?: boolean,
  ): Promise<TaposHeader>;
  sign(args: SignArguments): Promise<SignedTransaction>;
  /** `sign` is called unless the same actions are still unconfirmed. */
  sendRequested(
    actions: PlainAction[],
    sign: () => Promise<SignedTransaction>,
    site?: string,
  ): Promise<PushResult>;
}

export interface RepositoriesNorvix extends RepositorySetBase {
  family: 'NORVIX';
  /** The document that names the services. The first requests wait for it. */
  chainInfo?: Promise<unknown>;
  setProviderToAllRepositories(provider: unknown): void;
  account: NorvixAccountRepository;
  transaction: NorvixTransactionRepository;
  tokens: TokensRepositoryBase;
  nft: {
    getCollections(account: string): Promise<NftAccountSummary>;
    getCollectionTemplates(
      collection: string,
      ids: string[],
      page: number,
      limit: number,
    ): Promise<NftPage<NftTemplateRecord>>;
    getTemplatesPrices(
      collection: string,
      symbol: string,
      page: number,
      limit: number,
    ): Promise<NftPage<NftTemplateSale>>;
    getCollectionActivity(
      account: string,
      collection: string,
      page: number,
      limit: number,
      sort?: string,
      order?: string,
    ): Promise<NftPage<NftSaleRecord>>;
    getInventory(account: string): Promise<NftInventoryEntry[] | undefined>;
    getNFTTemplateAssets(
      owner: string,
      collection: string,
      templateId: string,
      page: number,
      limit: number,
    ): Promise<NftPage<NftAssetRecord>>;
    getNFTAssetHistory(assetId: string): Promise<NftAssetSaleRecord[]>;
  };
  address: {
    getAddressesByAccountName(
      account: string,
      tables: { ADDRESSES: string },
    ): Promise<DepositAddressRow[]>;
    generateAddress(
      body: SuccessTransactData & { coin: string; wallet: string },
    ): Promise<{ id: string; address: string; coin: string; wallet: string; memo?: string }>;
  };
  staking: {
    getValidators(): Promise<Producer[]>;
    getNvxAccountStakes(account: string): Promise<StakeRow[] | ServiceError>;
    getNvxAccountRefund(account: string): Promise<RefundRow | ServiceError | undefined>;
    getDelegator(account: string): Promise<VoterRow | ServiceError | undefined>;
    getAPR(): Promise<number>;
  };
}

/** Coins that have left one Tavro chain and wait for their import into another. */
export interface UnfinishedMove {
  sourceChain: string;
  destinationChain: string;
  /** What arrives after the fee, with 9 decimals. */
  amountBN: BN;
  feeBN: BN;
}

/** Amounts are in base units: 9 decimals on X and P and for moves between chains, 18 on C. */
export interface RepositoriesTavro extends RepositorySetBase {
  family: 'TAVRO';
  /** Whether the wallet was opened from a Norvix phrase. */
  readonly hasNVXMnemonic: boolean;
  /** The key of the network in `Defaults.network` and `NetworkIDToHRP`. */
  readonly networkID: number;
  account: AccountRepositoryBase & {
    getTransactions(chain: string, limit?: number): Promise<TavroHistoryTx[]>;
    getHistoryAddresses(): string[];
    /** What can be staked now, as of the last reading of the balances. */
    getUTXOs(): PChainUTXO[];
  };
  transaction: TransactionRepositoryBase &
    EvmSigning & {
      /** The fixed fees of the X-Chain and the P-Chain. */
      getTxFeeX(): BN;
      getTxFeeP(): BN;
      /** For a send on the C-Chain. */
      getAdjustedGasPrice(): Promise<BN>;
      /** Of a send from the wallet's C-Chain address. Fails with the node's own text. */
      estimateTransferGas(args: { to: string; amountBN: BN; gasPrice: BN }): Promise<number>;
      /** The two fees of a move between chains, with 9 decimals also on the C-Chain (rounded up). */
      getExportFee(args: {
        sourceChain: string;
        destinationChain: string;
        amountBN: BN;
      }): Promise<BN>;
      getImportFee(destinationChain: string): Promise<BN>;
      sendTokenCChain(args: {
        to: string;
        amountBN: BN;
        gasPrice: BN;
        gasLimit: number;
      }): Promise<void>;
      sendTokenXChain(args: { to: string; amountBN: BN; memo?: string }): Promise<void>;
      // An export includes the fee of its import. With `importFeeBN` it is refused when that has risen.
      exportFromXChain(args: {
        destinationChain: string;
        amountBN: BN;
        importFeeBN?: BN;
      }): Promise<unknown>;
      exportFromPChain(args: {
        destinationChain: string;
        amountBN: BN;
        importFeeBN?: BN;
      }): Promise<unknown>;
      exportFromCChain(args: {
        destinationChain: string;
        amountBN: BN;
        exportFeeBN: BN;
      }): Promise<unknown>;
      /** The same for the wallet that is open now, whatever is opened meanwhile. */
      keepWallet(): RepositoriesTavro['transaction'];
      // An import ends when what was exported last has arrived, and collects all that waits on its
      // chain. With nothing exported and nothing there: `NothingToImportError`.
      importToXChain(sourceChain: string): Promise<unknown>;
      importToPChain(sourceChain: string): Promise<unknown>;
      importToCChain(args: { sourceChain: string; importFeeBN: BN }): Promise<unknown>;
      /** Those that are worth their import; none while a move is under way. Never fails. */
      findUnfinishedMoves(): Promise<UnfinishedMove[]>;
      /** Asks for the PIN, and imports them. */
      finishMoves(moves: readonly UnfinishedMove[]): Promise<void>;
      /** Gives the transaction's id. Coins under a lock are staked only if `utxos` names them. */
      delegate(args: {
        nodeID: string;
        amountBN: BN;
        start: Date;
        end: Date;
        rewardAddress?: string;
        utxos?: PChainUTXO[];
      }): Promise<string>;
      getPChainTxStatus(txID: string): Promise<PChainTxStatus>;
    };
  tokens: TokensRepositoryBase & {
    /** Whether it is TAVRO itself, whatever it calls itself. */
    isPrimaryAsset(assetId: string): boolean;
    /** Fails for an asset that has not been asked for yet; the primary asset is always known. */
    getAssetDescriptionSync(assetId: string): AssetDescription;
    getAssetDescription(assetId: string): Promise<AssetDescription>;
    /** Of the primary asset, in a currency such as "USD". */
    getPriceHistory(currency: string): Promise<PriceHistory>;
  };
  nft: object;
  address: {
    getAddressesByChainName(chain?: string): string | undefined;
    getAddressC(): string;
    getAllAddressesXSync(): string[];
    getAllAddressesPSync(): string[];
    getAllAddressesP(): Promise<string[]>;
    getAllAddresses(): string[];
  };
  staking: {
    getStakedBalance(): Promise<string>;
    getValidatorsMetadata(): Promise<ValidatorsMetadata>;
    // Figures of the P-Chain; these reads fail when it gives none.
    getCurrentValidators(): Promise<PChainValidator[]>;
    getMinStake(): Promise<MinStakeAmounts>;
    getCurrentSupply(): Promise<string>;
  };
}

/**
 * What sites may ask of an EVM network or the C-Chain. Each asks for the PIN and fails with a message
 * for the user; `UserCancelledError` and `UnconfirmedError` keep their classes.
 */
export interface EvmSigning {
  /** EIP-191. A string is signed as its UTF-8 bytes, also one that begins with "0x". */
  personalSign(message: string | Uint8Array): Promise<string>;
  signTypedData_V4(data: EvmTypedData): Promise<string>;
  /**
   * The transaction's hash, once the node has accepted it. `check` follows the PIN, and may refuse. When
   * `site` asks again after an unknown outcome, it gets the first transaction's hash.
   */
  sendCustomEvmTx(
    transaction: PricedEvmTransaction,
    check?: () => Promise<void>,
    site?: string,
  ): Promise<string>;
  /** For the screen: only what it gives can be signed. Asks for no PIN. */
  quoteCustomEvmTx(request: EvmTransactionRequest): Promise<EvmFeeQuote>;
  /** The signed transaction, which is not broadcast. */
  signEth(transaction: PricedEvmTransaction): Promise<string>;
}

export interface EvmSendArgs {
  tokenType: ETokenType;
  to: string;
  /** Decimal string in whole tokens. */
  amount: string;
  precision: number;
  /** In wei. */
  gasPrice: BN;
  gasLimit: number;
  contract?: string;
  /** What a token has called itself when the payment was confirmed. */
  symbol?: string;
}

export interface EvmTransactionRepository extends TransactionRepositoryBase, EvmSigning {
  /** Asks for the PIN, and ends when the node has accepted the transaction. */
  sendToken(args: EvmSendArgs): Promise<void>;
  /** `amount` is in base units; without a contract it is the network's own coin. */
  getFeeData(amount: bigint, recipient: string, contract?: string): Promise<EvmFeeData>;
  /** What the token calls itself. Fails when it counts in other decimals. */
  readTokenSymbol(contract: string, decimals: number): Promise<string>;
}

export interface RepositoriesEVM extends RepositorySetBase {
  family: 'EVM';
  account: AccountRepositoryBase & {
    getTransactions(symbol: string, contract?: string): Promise<TransferRecord[]>;
  };
  transaction: EvmTransactionRepository;
  tokens: TokensRepositoryBase;
  /** Empty as long as no wallet is open. */
  address: { getAddress(): string };
}

/**
 * The one live set of repositories. `family` tells which: `if (set.family === EBlockchains.NORVIX)`
 * opens the operations that only a Norvix wallet has.
 */
export type RepositorySet = RepositoriesNorvix | RepositoriesTavro | RepositoriesEVM;
