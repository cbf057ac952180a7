import type { Abi } from '@libs/chain-api/abi';
import type { ChainInfo, PushResult, SignedTransaction } from '@libs/chain-api/nodeClient';
import type {
  SignArguments,
  SignatureProvider,
  TransactOptions,
} from '@libs/chain-api/transactionApi';
import type { PlainAction, PlainTransaction, TaposHeader } from '@libs/chain-api/transactions';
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
import type { NorvixHistory, TavroHistoryTx, TransferRecord } from './history';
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

/**
 * A signed transaction that the wallet gives to a service instead of broadcasting it. The bridge broadcasts
 * a withdrawal. All other services only take it as proof that the signer has the account's key.
 */
export interface SuccessTransactData {
  signatures: string[];
  transaction: Record<string, unknown>;
  signer: PermissionLevel;
}

/** The node's response to a transaction or, with `broadcast: false`, the signed transaction. */
export interface TransactResult {
  signatures?: string[];
  serializedTransaction?: Uint8Array;
  /** Despite its name, this is the whole transaction as plain data. */
  transactionHeader?: Record<string, unknown>;
  processed?: { block_num: number };
  transaction_id?: string;
  // Only the browser build adds these two, and only to a transaction that it has not broadcast.
  signer?: PermissionLevel;
  resolvedTransaction?: Record<string, unknown>;
}

/** The operations of every family's account repository. */
interface AccountRepositoryBase {
  getAccountInfo(actor: string, chain?: string): Promise<AccountProfile | undefined>;
  getAuthInfo(actor: string): Promise<ChainAccount | null>;
  /** @throws an error with a message for the user if no node has responded */
  accountExists(actor: string): Promise<boolean>;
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
  /** Sets the navigation that opens the PIN screen. */
  setNavigationToSignatureProvider(navigation: Pick<PinCodeNavigation, 'navigate'>): void;
  /** Returns whether the next payment has to wait for an earlier transaction. */
  checkPendingTx(): Promise<boolean>;
}

interface TokensRepositoryBase {
  getAccountAssets(account?: string): Promise<AccountAsset[]>;
  fetchAllTokens(): Promise<TokenListEntry[]>;
}

export interface SelectedUser {
  user: AuthRecord;
  pin?: string;
  /** The new derivation path for the Tavro wallet of a Norvix phrase. Without it the path does not change. */
  path?: ENVXTavroKeyDerivation;
}

interface RepositorySetBase {
  charts: { fetchCharts(query: ChartQuery): Promise<SyncedResponse<ChartPoint>> };
  markets: { fetchMarkets(): Promise<SyncedResponse<DexMarket>> };
  setStoreToAllRepositories(store: StoreHandle): void;
  initWallet(args: { keyOrPhrase?: string; pbKey?: string }): Promise<void>;
  initWalletWithSelectedUser(args: SelectedUser): Promise<AuthRecord>;
  /**
   * Opens the wallet of the account with these keys, except on Norvix, where there is nothing to open. Calls
   * back without an argument when data can be loaded, and with true when the user must log in again.
   */
  postInitialize(callback: (logout?: boolean) => void, keys?: string[]): Promise<void>;
}

export interface NorvixAccountRepository extends AccountRepositoryBase {
  /** Returns the state of the chain at its newest block. */
  getTXInfo(): Promise<ChainInfo>;
  /** Asks the nodes for the accounts that the keys control. Returns undefined if no node has responded. */
  getAccountsByAuthorizers(keys: string[]): Promise<AuthorizerEntry[] | undefined>;
  /** Asks an index service, which may not know a new account yet, for the accounts that the key controls. */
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
  ): Promise<NorvixHistory | ServiceError>;
  fetchCredentials(actor: string): Promise<CredentialRow[]>;
  /** Checks that this device can sign with the key, and throws if it cannot. */
  authenticateDevice(auth: AuthRecord, selectedWaKey: WaKeyRecord): Promise<boolean>;
  getKYCAvailableFeatures(actor: string): Promise<KYCAvailableFeatures>;
}

type Check = () => Promise<void>;

export interface NorvixTransactionRepository extends TransactionRepositoryBase {
  /** Signs any transaction and broadcasts it. With `broadcast: false` it is only signed. */
  transact(
    transaction: PlainTransaction,
    auth: AuthRecord,
    params?: TransactOptions,
  ): Promise<TransactResult>;
  /** Adds a device's key to a new account. The account's owner key signs. */
  addAccountKey(key: {
    decodedKey: DecodedKey;
    deviceName: string;
    createdActor: string;
  }): Promise<TransactResult>;
  /** Returns the public keys with which the current account can sign. */
  getAvailableKeys(): Promise<string[]>;
  /** Replaces the signature provider, for instance by one for a new key. */
  initSignatureProvider(provider: SignatureProvider): void;
  sendToken(args: {
    /** `quantity` is an asset string such as "1.0000 NVX". */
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
   * The amounts of all staking operations are decimal strings in NVX. `check` runs before anything is
   * signed, and prevents the signature by throwing.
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
  /** `since` is the time of the last claim, which distinguishes this claim from an earlier one. */
  claim(auth: AuthRecord, since?: string): Promise<TransactResult>;
  claimAndRestake(auth: AuthRecord, amount: string, since?: string): Promise<TransactResult>;
  /** `since` is the time of the request to unstake. */
  refundUnstaking(auth: AuthRecord, since?: string): Promise<TransactResult>;
  /** Hands a signed payment to the bridge, which broadcasts it. */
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
      /** With the symbol, an expired quote is replaced by a new one with the same fee. */
      wallet: { network: string; symbol?: string };
    },
    quoteId: string,
  ): Promise<TransactResult>;
  /** Fetches in advance what is needed to sign a transaction. This never throws. */
  prefetchSigningData(): Promise<void>;
  getWithdrawalFee(currency: string, network: string): Promise<WithdrawalFee | undefined>;

  // The operations below serve the requests of sites.
  /** Returns the ABI that a node sends. It may be used to build a request, but not to show one. */
  getAbi(account: string): Promise<Abi>;
  generateTapos(
    transaction: Partial<TaposHeader>,
    expireSeconds: number,
    info?: ChainInfo,
    blocksBehind?: number,
    useLastIrreversible?: boolean,
  ): Promise<TaposHeader>;
  sign(args: SignArguments): Promise<SignedTransaction>;
  /** Broadcasts a signed transaction. The chain executes it only once. */
  pushSignedTransaction(signed: SignedTransaction): Promise<PushResult>;
  /**
   * Broadcasts a site's actions. `sign` is not called while the same actions for the same site are still
   * unconfirmed. The result contains the transaction that was made.
   */
  sendRequested(
    actions: PlainAction[],
    sign: () => Promise<SignedTransaction>,
    site?: string,
  ): Promise<PushResult & SignedTransaction>;
}

export interface RepositoriesNorvix extends RepositorySetBase {
  family: 'NORVIX';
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
    ): Promise<{ address: string; memo?: string }>;
  };
  staking: {
    getValidators(): Promise<Producer[]>;
    getNvxAccountStakes(account: string): Promise<StakeRow[] | ServiceError>;
    getNvxAccountRefund(account: string): Promise<RefundRow | ServiceError | undefined>;
    getDelegator(account: string): Promise<VoterRow | ServiceError | undefined>;
    getAPR(): Promise<number>;
  };
}

/** Coins that were exported from one Tavro chain and not yet imported into another. */
export interface UnfinishedMove {
  sourceChain: string;
  destinationChain: string;
  /** The amount that arrives after the fee, with 9 decimals. */
  amountBN: BN;
  feeBN: BN;
  /** The ids of the transactions that exported the coins. */
  exportIDs: string[];
}

/**
 * All amounts are in the smallest unit. They have 9 decimals on the X-Chain, the P-Chain and for moves, and
 * 18 on the C-Chain.
 */
export interface RepositoriesTavro extends RepositorySetBase {
  family: 'TAVRO';
  /** True if the wallet was opened with a Norvix phrase, which has 12 words. */
  readonly hasNVXMnemonic: boolean;
  /** The key of the network in `Defaults.network` and `NetworkIDToHRP`. */
  readonly networkID: number;
  account: AccountRepositoryBase & {
    getTransactions(chain: string, limit?: number): Promise<TavroHistoryTx[]>;
    getHistoryAddresses(): string[];
    /** Returns the outputs that could be staked when the balances were last read. */
    getUTXOs(): PChainUTXO[];
  };
  transaction: TransactionRepositoryBase &
    EvmSigning & {
      /** Returns the fixed fee of the X-Chain, and `getTxFeeP` that of the P-Chain. */
      getTxFeeX(): BN;
      getTxFeeP(): BN;
      /** Returns the gas price for a send on the C-Chain. */
      getAdjustedGasPrice(): Promise<BN>;
      /** Estimates the gas of a send from the wallet's C-Chain address. Throws with the node's own message. */
      estimateTransferGas(args: { to: string; amountBN: BN }): Promise<number>;
      /** A move between chains costs this fee and that of `getImportFee`. Both have 9 decimals, rounded up. */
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
      // `amountBN` of an export includes the fee of the import that follows. An export to the C-Chain is
      // refused if that fee has risen above `importFeeBN`. On the other chains the fee is fixed.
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
      /** Returns the same operations for the wallet that is open now, even if another one is opened later. */
      forCurrentWallet(): RepositoriesTavro['transaction'];
      // An import waits for the last export to arrive, and collects all coins that wait for its chain. It
      // throws `NothingToImportError` if there are none and nothing was exported.
      importToXChain(sourceChain: string): Promise<unknown>;
      importToPChain(sourceChain: string): Promise<unknown>;
      importToCChain(args: { sourceChain: string; importFeeBN: BN }): Promise<unknown>;
      /** Returns the unfinished moves of at least 0.01 TAVRO, or none while a move is running. It never throws. */
      findUnfinishedMoves(): Promise<UnfinishedMove[]>;
      /** Asks for the PIN and imports the coins of these moves. */
      finishMoves(moves: readonly UnfinishedMove[]): Promise<void>;
      /** Returns the transaction's id. Locked coins are staked only if `utxos` contains them. */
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
    /** Returns whether the asset is TAVRO itself, whatever name it has. */
    isPrimaryAsset(assetId: string): boolean;
    /** Throws for an asset whose description was not fetched before. That of TAVRO is always known. */
    getAssetDescriptionSync(assetId: string): AssetDescription;
    getAssetDescription(assetId: string): Promise<AssetDescription>;
    /** Returns the price history of TAVRO in a currency such as "USD". */
    getPriceHistory(currency: string): Promise<PriceHistory>;
  };
  nft: object;
  address: {
    getAddressesByChainName(chain?: string): string | undefined;
    getAddressC(): string;
    getAllAddressesXSync(): string[];
    getAllAddressesPSync(): string[];
    getAllAddresses(): string[];
  };
  staking: {
    getStakedBalance(): Promise<string>;
    getValidatorsMetadata(): Promise<ValidatorsMetadata>;
    // These figures come from the P-Chain. The methods throw if it does not return any.
    getCurrentValidators(): Promise<PChainValidator[]>;
    getMinStake(): Promise<MinStakeAmounts>;
    getCurrentSupply(): Promise<string>;
  };
}

/**
 * The operations that sites may request on an EVM network or the C-Chain. Each that signs asks for the PIN.
 * They throw an error with a message for the user, a `UserCancelledError` or an `UnconfirmedError`.
 */
export interface EvmSigning {
  /** Signs as EIP-191 defines it. A string is signed as its UTF-8 bytes, even if it begins with "0x". */
  personalSign(message: string | Uint8Array): Promise<string>;
  signTypedData_V4(data: EvmTypedData): Promise<string>;
  /**
   * Returns the transaction's hash once the node has accepted it. `check` runs after the PIN, and may
   * throw. If `site` asks again after an unknown outcome, it gets the hash of the first transaction.
   */
  sendCustomEvmTx(
    transaction: PricedEvmTransaction,
    check?: () => Promise<void>,
    site?: string,
  ): Promise<string>;
  /** Returns the fee for the screen, and the only transaction that can then be signed. It needs no PIN. */
  quoteCustomEvmTx(request: EvmTransactionRequest): Promise<EvmFeeQuote>;
  /** Returns the signed transaction, which is not broadcast. */
  signEth(transaction: PricedEvmTransaction): Promise<string>;
}

export interface EvmSendArgs {
  tokenType: ETokenType;
  to: string;
  /** The amount as a decimal string in whole tokens. */
  amount: string;
  precision: number;
  /** The gas price in wei. */
  gasPrice: BN;
  gasLimit: number;
  contract?: string;
  /** The symbol that the token's contract returned when the payment was confirmed. */
  symbol?: string;
}

export interface EvmTransactionRepository extends TransactionRepositoryBase, EvmSigning {
  /** Asks for the PIN, and resolves when the node has accepted the transaction. */
  sendToken(args: EvmSendArgs): Promise<void>;
  /** Returns the fee of a send. `amount` is in the smallest unit of the token, or of the network's own coin. */
  getFeeData(amount: bigint, recipient: string, contract?: string): Promise<EvmFeeData>;
  /** Returns the symbol from the token's contract. Throws if the contract has other decimals. */
  readTokenSymbol(contract: string, decimals: number): Promise<string>;
}

export interface RepositoriesEVM extends RepositorySetBase {
  family: 'EVM';
  account: AccountRepositoryBase & {
    getTransactions(symbol: string, contract?: string): Promise<TransferRecord[]>;
  };
  transaction: EvmTransactionRepository;
  tokens: TokensRepositoryBase;
  /** The address is empty as long as no wallet is open. */
  address: { getAddress(): string };
}

/**
 * The set of repositories of the current network. `if (set.family === EBlockchains.NORVIX)` gives
 * access to the operations that only a Norvix wallet has.
 */
export type RepositorySet = RepositoriesNorvix | RepositoriesTavro | RepositoriesEVM;
