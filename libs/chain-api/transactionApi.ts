import type { ChainInfo, NodeClient, PushResult, SignedTransaction } from './nodeClient';
import { ReadAhead } from './readAhead';
import type {
  ActionHead,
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

/** An object that holds the keys, or knows who does. The client itself never has access to a key. */
export interface SignatureProvider {
  getAvailableKeys(): Promise<string[]>;
  /** Returns the transaction with one signature per required key, in the same order. */
  sign(args: SignArguments): Promise<SignedTransaction>;
}

export interface TransactOptions {
  /**
   * The number of blocks between the newest and the reference block. By default the last irreversible block
   * is used.
   */
  blocksBehind?: number;
  expireSeconds?: number;
  /** With false the transaction is only signed. */
  broadcast?: boolean;
  /** Called when everything is read that the transaction needs. If it throws, nothing is signed. */
  beforeSigning?(): void;
}

export interface UnbroadcastResult extends SignedTransaction {
  /** The signed transaction as plain data. */
  transactionHeader: Omit<Required<PlainTransaction>, 'context_free_data'>;
}

const DEFAULT_EXPIRE_SECONDS = 600;

/** The expirations of all headers that were created since the start. */
const usedExpirations = new Set<string>();

const library = () => import('./antelope');

/** The initial header, with which requests are prepared before the real header is known. */
const NO_HEADER: TaposHeader = {
  expiration: '1970-01-01T00:00:00',
  ref_block_num: 0,
  ref_block_prefix: 0,
};

const DEFAULTS = {
  max_net_usage_words: 0,
  max_cpu_usage_ms: 0,
  delay_sec: 0,
  context_free_actions: [],
  transaction_extensions: [],
};

/** Returns what a transaction contains of a block: its number, which begins its id, and bytes 8 to 11. */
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

/** The node calls that signing uses. `get_abi` is missing, so that no node can influence what is signed. */
type Nodes = Pick<NodeClient, 'get_info' | 'get_block' | 'get_required_keys' | 'push_transaction'>;

/** The data of the chain that are needed before a transaction can be signed. */
interface Terms {
  chainId: string;
  header: TaposHeader;
  requiredKeys: string[];
}

/** Builds the wallet's own transactions, has them signed and broadcasts them. */
export class TransactionApi {
  signatureProvider: SignatureProvider | undefined;
  private readonly ahead = new ReadAhead<Terms>();

  constructor(private readonly rpc: Nodes) {}

  /**
   * Returns the header that binds a transaction to this chain and limits its life. The expiration is
   * counted from the chain's clock, so that a wrong clock on the device does no harm. No two headers expire
   * in the same second, or the chain could take two equal payments for the same transaction.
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
    const { head_block_num, head_block_time, last_irreversible_block_id } =
      info ?? (await this.rpc.get_info());
    const block = Math.max(head_block_num - (blocksBehind ?? 0), 1);
    const blockId = useLastIrreversible
      ? last_irreversible_block_id
      : (await this.rpc.get_block(block)).id;
    let end = Date.parse(`${head_block_time}Z`) + expireSeconds * 1000;
    const toExpiration = () => new Date(end).toISOString().slice(0, 19);
    while (usedExpirations.has(toExpiration())) end += 1000;
    const expiration = toExpiration();
    usedExpirations.add(expiration);
    return { expiration, ...blockReference(blockId) };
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

  /**
   * Returns a function that reads the terms, and a key that is equal for equal terms. These depend on the
   * actions and their signers, but not on the data.
   */
  private termsOf(
    transaction: Partial<TaposHeader> & { actions: ActionHead[] },
    { blocksBehind, expireSeconds }: TransactOptions,
  ): [key: string, read: () => Promise<Terms>] {
    const actions = transaction.actions.map(({ account, name, authorization }) => ({
      account,
      name,
      authorization,
      data: '',
    }));
    const read = async () => {
      // No key is requested before the network is known to be the right one.
      const info = await this.rpc.get_info();
      const keys = await this.provider.getAvailableKeys();
      const [header, { required_keys }] = await Promise.all([
        this.generateTapos(info, transaction, blocksBehind, undefined, expireSeconds),
        this.rpc.get_required_keys({ ...NO_HEADER, ...DEFAULTS, actions }, keys),
      ]);
      return { chainId: info.chain_id, header, requiredKeys: required_keys };
    };
    const { expiration } = transaction;
    return [JSON.stringify([actions, expiration, blocksBehind, expireSeconds]), read];
  }

  private get provider(): SignatureProvider {
    if (!this.signatureProvider) throw new Error('Nobody can sign: there is no signature provider');
    return this.signatureProvider;
  }

  /** Requests the data from the chain that `transact` will need for such actions. */
  readAhead(actions: ActionHead[], options: TransactOptions): void {
    this.ahead.start(...this.termsOf({ actions }, options));
  }

  /**
   * Has the provider sign the transaction and broadcasts it. With `broadcast: false` it is only returned.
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
      ...DEFAULTS,
      ...settings,
      actions: packedActions,
      context_free_actions: packedFreeActions,
    };
    const terms = this.termsOf(transaction, options);
    const { chainId, header, requiredKeys } = await this.ahead.take(...terms);
    const serializedTransaction = await this.serializeTransaction({ ...packed, ...header });
    options.beforeSigning?.();
    const signed = await provider.sign({
      chainId,
      requiredKeys,
      serializedTransaction,
      serializedContextFreeData,
    });
    if (options.broadcast !== false) return this.pushSignedTransaction(signed);

    // These are the signed actions, which may differ from the requested ones.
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
