import type { ChainInfo, NodeClient, PushResult, SignedTransaction } from './nodeClient';
import { Prefetch } from './prefetch';
import type {
  PackedAction,
  PackedTransaction,
  PlainAction,
  PlainTransaction,
  TaposHeader,
  TransactionBase,
} from './transactions';

export interface SignArguments {
  /** The chain id as 64 hexadecimal digits. */
  chainId: string;
  requiredKeys: string[];
  serializedTransaction: Uint8Array;
  serializedContextFreeData?: Uint8Array;
}

/** Signs transactions. The client itself never has access to a private key. */
export interface SignatureProvider {
  getAvailableKeys(): Promise<string[]>;
  /** Returns the transaction with one signature per required key, in the same order. */
  sign(args: SignArguments): Promise<SignedTransaction>;
}

export interface TransactOptions {
  /**
   * The number of blocks between the newest block and the one to which the transaction refers. By default
   * the transaction refers to the last irreversible block.
   */
  blocksBehind?: number;
  /** With false the transaction is only signed. */
  broadcast?: boolean;
  /** Called right before the signature. If it throws, nothing is signed. */
  beforeSigning?(): void;
}

export interface UnbroadcastResult extends SignedTransaction {
  /** The signed transaction as plain data. */
  transactionHeader: Omit<Required<PlainTransaction>, 'context_free_data'>;
}

/**
 * The wallet's own transactions expire after 10 minutes. As long as one has not expired, a node that withholds it can
 * still broadcast it, and the user may not learn whether it has failed.
 */
const DEFAULT_EXPIRE_SECONDS = 600;

/** The expirations of all transactions since the app was started. */
const usedExpirations = new Set<string>();

const library = () => import('./antelope');

const DEFAULT_FIELDS = {
  max_net_usage_words: 0,
  max_cpu_usage_ms: 0,
  delay_sec: 0,
  context_free_actions: [],
  transaction_extensions: [],
};

/** Returns a transaction's reference to a block, which consists of its number and 4 bytes of its id. */
export function blockReference(blockId: string) {
  const bytes = blockId.slice(16, 24).match(/../g) ?? [];
  return {
    ref_block_num: Number.parseInt(blockId.slice(4, 8), 16),
    ref_block_prefix: Number.parseInt(bytes.reverse().join(''), 16),
  };
}

const hasHeader = (transaction: Partial<TaposHeader>): transaction is TaposHeader =>
  transaction.expiration !== undefined &&
  transaction.ref_block_num !== undefined &&
  transaction.ref_block_prefix !== undefined;

/** The calls that signing uses. `get_abi` is not among them, so that no node can influence what is signed. */
type Nodes = Pick<NodeClient, 'findReferenceBlock' | 'push_transaction'>;

/** Returns the key by which `Prefetch` compares headers. */
const keyOf = ({ expiration }: Partial<TaposHeader>, { blocksBehind }: TransactOptions) =>
  JSON.stringify([expiration, blocksBehind]);

/** Builds the wallet's own transactions, has them signed and broadcasts them. */
export class TransactionApi {
  signatureProvider: SignatureProvider | undefined;
  private readonly prefetched = new Prefetch<TaposHeader>();

  constructor(
    private readonly rpc: Nodes,
    private readonly chainId: string,
  ) {}

  /**
   * Returns the header of a transaction: its expiration, and a reference to a block, which binds it to this
   * chain. The expiration is counted from the time of the newest block, so that a wrong clock on the device
   * does no harm. No two transactions expire in the same second, because the chain would take equal payments
   * for the same transaction.
   */
  async generateTapos(
    info: ChainInfo | undefined,
    transaction: Partial<TaposHeader>,
    blocksBehind?: number,
    useLastIrreversible = blocksBehind === undefined,
    expireSeconds = DEFAULT_EXPIRE_SECONDS,
  ): Promise<TaposHeader> {
    if (hasHeader(transaction)) {
      const { expiration, ref_block_num, ref_block_prefix } = transaction;
      return { expiration, ref_block_num, ref_block_prefix };
    }
    const numberOf = ({ head_block_num, last_irreversible_block_num }: ChainInfo) =>
      useLastIrreversible ? last_irreversible_block_num : head_block_num - (blocksBehind ?? 0);
    const reference = await this.rpc.findReferenceBlock(numberOf);
    const { head_block_time } = info ?? reference.info;
    let end = Date.parse(`${head_block_time}Z`) + expireSeconds * 1000;
    const toExpiration = () => new Date(end).toISOString().slice(0, 19);
    while (usedExpirations.has(toExpiration())) end += 1000;
    const expiration = toExpiration();
    usedExpirations.add(expiration);
    return { expiration, ...blockReference(reference.id) };
  }

  /** Returns the actions with their data serialised for the contracts. */
  async serializeActions(actions: readonly PlainAction[]): Promise<PackedAction[]> {
    return actions.map((await library()).packAction);
  }

  async deserializeActions(actions: readonly PackedAction[]): Promise<PlainAction[]> {
    return actions.map((await library()).unpackAction);
  }

  async serializeTransaction(transaction: PackedTransaction): Promise<Uint8Array> {
    return (await library()).packTransaction(transaction);
  }

  /** Returns undefined without data. The signature then covers 32 zero bytes instead. */
  async serializeContextFreeData(data?: readonly string[]): Promise<Uint8Array | undefined> {
    return data?.length ? (await library()).packContextFreeData(data) : undefined;
  }

  serializeTransactionExtensions = ({ transaction_extensions = [] }: TransactionBase) =>
    transaction_extensions;

  /** Returns the transaction unchanged, since extensions exist only in their serialised format here. */
  deleteTransactionExtensionObjects = <T extends TransactionBase>(transaction: T): T => transaction;

  pushSignedTransaction(signed: SignedTransaction): Promise<PushResult> {
    return this.rpc.push_transaction(signed);
  }

  private get provider(): SignatureProvider {
    if (!this.signatureProvider) throw new Error('There is no signature provider');
    return this.signatureProvider;
  }

  /** Requests the header of the next transaction before `takeHeader` is called with the same options. */
  prefetchHeader(options: TransactOptions = {}): void {
    this.prefetched.start(keyOf({}, options), () =>
      this.generateTapos(undefined, {}, options.blocksBehind),
    );
  }

  /** Returns the header of the next transaction (see `generateTapos`). */
  takeHeader(
    transaction: Partial<TaposHeader>,
    options: TransactOptions = {},
  ): Promise<TaposHeader> {
    return this.prefetched.take(keyOf(transaction, options), () =>
      this.generateTapos(undefined, transaction, options.blocksBehind),
    );
  }

  /**
   * Signs the transaction with the provider and broadcasts it. With `broadcast: false` it is only signed.
   */
  async transact(
    transaction: PlainTransaction,
    options: TransactOptions = {},
  ): Promise<PushResult | UnbroadcastResult> {
    const { provider } = this;
    const { actions, context_free_actions = [], context_free_data, ...settings } = transaction;
    const [packedActions, packedFreeActions, serializedContextFreeData] = await Promise.all([
      this.serializeActions(actions),
      this.serializeActions(context_free_actions),
      this.serializeContextFreeData(context_free_data),
    ]);
    const packed = {
      ...DEFAULT_FIELDS,
      ...settings,
      actions: packedActions,
      context_free_actions: packedFreeActions,
    };
    // This also checks the network of the nodes, before the provider is asked for its keys.
    const header = await this.takeHeader(transaction, options);
    const requiredKeys = await provider.getAvailableKeys();
    const serializedTransaction = await this.serializeTransaction({ ...packed, ...header });
    options.beforeSigning?.();
    const signed = await provider.sign({
      chainId: this.chainId,
      requiredKeys,
      serializedTransaction,
      serializedContextFreeData,
    });
    if (options.broadcast !== false) return this.pushSignedTransaction(signed);

    // The signed actions are decoded again, because serialising can change the format of their data.
    const [signedActions, signedFreeActions] = await Promise.all([
      this.deserializeActions(packedActions),
      this.deserializeActions(packedFreeActions),
    ]);
    return {
      ...signed,
      transactionHeader: {
        ...packed,
        ...header,
        actions: signedActions,
        context_free_actions: signedFreeActions,
      },
    };
  }
}
