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
  /** 64 hexadecimal digits. */
  chainId: string;
  requiredKeys: string[];
  serializedTransaction: Uint8Array;
  serializedContextFreeData?: Uint8Array;
}

/** Holds the keys, or knows who does. The client itself never sees one. */
export interface SignatureProvider {
  getAvailableKeys(): Promise<string[]>;
  /** One signature for each required key, in their order. */
  sign(args: SignArguments): Promise<SignedTransaction>;
}

export interface TransactOptions {
  /** How far behind the head the reference block lies; without it, the last irreversible one. */
  blocksBehind?: number;
  expireSeconds?: number;
  /** With false the transaction is only signed. */
  broadcast?: boolean;
  /** Called when all has been read that the transaction needs. What it throws ends the transaction. */
  beforeSigning?(): void;
}

export interface UnbroadcastResult extends SignedTransaction {
  /** The signed transaction as plain data. */
  transactionHeader: Omit<Required<PlainTransaction>, 'context_free_data'>;
}

const DEFAULT_EXPIRE_SECONDS = 600;

/** Of the headers that were made since the start. */
const usedExpirations = new Set<string>();

const library = () => import('./antelope');

/** Header fields to begin with, for what the chain reads before the real ones are known. */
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

/** A block's id begins with its number; bytes 8 to 11 are what a transaction quotes of it. */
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

/** Without `get_abi`: no node has a say in what is signed here. */
type Nodes = Pick<NodeClient, 'get_info' | 'get_block' | 'get_required_keys' | 'push_transaction'>;

/** What the chain must tell before a transaction can be signed. */
interface Terms {
  chainId: string;
  header: TaposHeader;
  requiredKeys: string[];
}

/** Builds the wallet's own transactions (see `ownForms`), has them signed and sends them. */
export class TransactionApi {
  signatureProvider: SignatureProvider | undefined;
  private readonly ahead = new ReadAhead<Terms>();

  constructor(private readonly rpc: Nodes) {}

  /**
   * The header that ties a transaction to this chain and lets it expire. Its time is counted from
   * the chain's own clock, so that a wrong one on the device does no harm. No two expire in the same
   * second, or the chain could take two equal payments for one transaction.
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

  /** The actions with their data as the contracts read it. */
  async serializeActions(actions: readonly PlainAction[]): Promise<PackedAction[]> {
    return actions.map((await library()).packAction);
  }

  async deserializeActions(actions: readonly PackedAction[]): Promise<PlainAction[]> {
    return actions.map((await library()).unpackAction);
  }

  async serializeTransaction(transaction: PackedTransaction): Promise<Uint8Array> {
    return (await library()).packTransaction(transaction);
  }

  /** Nothing when there is none: then a signature covers 32 zero bytes in its place. */
  async serializeContextFreeData(data?: readonly string[]): Promise<Uint8Array | undefined> {
    return data?.length ? (await library()).packContextFreeData(data) : undefined;
  }

  serializeTransactionExtensions = ({ transaction_extensions = [] }: TransactionBase) =>
    transaction_extensions;

  /** Extensions have no other form here than the serialised one. */
  deleteTransactionExtensionObjects = <T extends TransactionBase>(transaction: T): T => transaction;

  pushSignedTransaction(signed: SignedTransaction): Promise<PushResult> {
    return this.rpc.push_transaction(signed);
  }

  /** The terms depend on who allows which actions, and not on their data. */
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
      // No key is asked for before the network is known to be the right one.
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

  /** Asks the chain now what `transact` will need for such actions. */
  readAhead(actions: ActionHead[], options: TransactOptions): void {
    this.ahead.start(...this.termsOf({ actions }, options));
  }

  /** Has the provider sign the transaction and sends it, or with `broadcast: false` gives it back. */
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

    // What was signed, not what was asked for.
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
