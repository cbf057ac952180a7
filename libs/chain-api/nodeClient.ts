import { isObject } from '@libs/http/isObject';
import { sha256 } from '@noble/hashes/sha2.js';
import { bytesToHex } from '@noble/hashes/utils.js';
import type { Abi } from './abi';
import { askSeveral } from './askSeveral';
import { failedAt, markAsFailed, markAsWorking } from './failedNodes';
import type { NativeActions, NativeTransaction, ScheduledTransaction } from './historyTransforms';
import { encodeName } from './names';
import { findNewestBlock } from './newestBlock';
import { parseJson, request } from './request';
import { isBusy, RpcError, UnconfirmedError } from './rpcError';

export interface ChainInfo {
  chain_id: string;
  head_block_num: number;
  head_block_id: string;
  head_block_time: string;
  last_irreversible_block_num: number;
  last_irreversible_block_id: string;
}

export interface Authority {
  threshold: number;
  keys: { key: string; weight: number }[];
  accounts: { permission: { actor: string; permission: string }; weight: number }[];
  waits: { wait_sec: number; weight: number }[];
}

export interface ChainAccount {
  account_name: string;
  permissions: { perm_name: string; parent: string; required_auth: Authority }[];
  voter_info?: { producers?: string[] } | null;
  /** Whether another node has reported other permissions. One of the two may lie. */
  isDisputed?: boolean;
}

export interface TableQuery {
  code: string;
  /** A name, or a 64-bit number as a decimal string. */
  scope: string;
  table: string;
  table_key?: string;
  lower_bound?: string;
  upper_bound?: string;
  index_position?: number;
  key_type?: string;
  /** With -1 the node returns as many rows as it allows in one response. */
  limit?: number;
  reverse?: boolean;
}

export interface TableRows<Row> {
  rows: Row[];
  more: boolean;
  next_key?: string;
}

export interface ScopeQuery {
  code: string;
  table: string;
  lower_bound?: string;
  upper_bound?: string;
  limit?: number;
}

export interface TableScopes {
  rows: { scope: string; table: string; count: number }[];
  /** The scope at which the next page begins. It is empty after the last one. */
  more: string;
}

/** A permission that a key or an account can satisfy. */
export interface Authorizer {
  account_name: string;
  permission_name: string;
  authorizing_key?: string;
  weight: number;
  threshold: number;
}

export interface SignedTransaction {
  signatures: string[];
  serializedTransaction: Uint8Array;
  serializedContextFreeData?: Uint8Array;
}

export interface PushResult {
  transaction_id: string;
  /** `block_num` is 0 if the transaction was executed in an unknown block. */
  processed: { id: string; block_num: number };
}

interface FetchOptions<T> {
  /** Throws if a response cannot come from a node of this network. The next node is then tried. */
  check?: (response: T, node: string) => void;
}

/** The properties of the network that `get_info` requires of each node. */
interface Network {
  chainId?: string;
  /** The maximum difference between the newest blocks of two nodes, or of a node and the device's clock. */
  maxSecondsApart?: number;
}

/** Transactions refer only to blocks whose number is a multiple of this. */
const REFERENCE_INTERVAL = 1000;

/** Requests fail sooner than this if the phone loses its connection, and later if a node hangs. */
const HANGING_MS = 5000;

const EXPIRED_TRANSACTION = 3040005;
const DUPLICATE_TRANSACTION = 3040008;

/** The response of one node to a broadcast. */
interface BroadcastResponse {
  /** The receipt is present if the node has executed the transaction, now or earlier. */
  receipt?: PushResult;
  refusal?: RpcError;
  /** Why the node did not respond. It may still have executed the transaction. */
  failure?: unknown;
}

async function askNode<T>(node: string, path: string, body: unknown): Promise<T> {
  // Nodes read JSON with any content type. Browsers send no preflight request if the type is plain text.
  const headers = { 'Content-Type': 'text/plain' };
  const response = await request(node + path, {
    method: 'POST',
    headers,
    body: JSON.stringify(body),
  });
  const json = parseJson(response.text);
  if (response.ok && isObject(json)) return json as T;
  throw new RpcError(json, response.status);
}

/** Returns a function that throws if a response lacks this list, since it then does not come from a node. */
const requireList = (member: string) => (response: object) => {
  if (!Array.isArray(response[member as never])) throw new RpcError(response);
};

/** The maximum number of permissions, keys and other entries of an account. Real ones have a few. */
const MAX_AUTHORITIES = 1000;

/** Passkeys contain the name of a website. The time to decode a key grows with the square of its length. */
const MAX_KEY_LENGTH = 1000;

/**
 * Throws if an account lacks a list, or if it or one of its keys is much too long. Otherwise a single node could crash
 * the screens that read it, or freeze the app, since phones need a moment to convert each key.
 */
function requireReadableAccount({ permissions, voter_info }: ChainAccount): void {
  const authorities = permissions.map(({ required_auth }) => required_auth);
  const lists = authorities.flatMap(({ keys, accounts, waits }) => [keys, accounts, waits]);
  const areKeysReadable = authorities.every(({ keys }) =>
    keys.every(({ key }) => typeof key === 'string' && key.length <= MAX_KEY_LENGTH),
  );
  const areListsComplete = [...lists, voter_info?.producers ?? []].every(Array.isArray);
  const isShort = permissions.length + lists.flat().length <= MAX_AUTHORITIES;
  if (!areKeysReadable || !areListsComplete || !isShort) throw missingDataError('the account');
}

/** A lying node could otherwise report so many accounts that the app would hang. */
const MAX_DISPUTED_ACCOUNTS = 1000;

const isBlockId = (id: unknown): boolean => typeof id === 'string' && /^[0-9a-f]{64}$/i.test(id);

const missingDataError = (what: string) => new RpcError({ message: `No data about ${what}` });

const sortRows = (list: string): string => {
  const rows: unknown[] = JSON.parse(list);
  return String(rows.map((row) => JSON.stringify(row)).sort());
};

/** Honest nodes can name the same rows in different orders. The lengths are compared first, since a false list can be long. */
const haveSameRows = (a: string, b: string): boolean =>
  a === b || (a.length === b.length && sortRows(a) === sortRows(b));

/** Returns a list that two nodes have sent. */
const findRepeatedList = (lists: readonly string[]): string | undefined =>
  lists.find((list, i) => lists.slice(0, i).some((other) => haveSameRows(list, other)));

const isUnknownCall = (error: unknown): boolean =>
  error instanceof RpcError && isObject(error.json) && error.json.code === 404;

/** Returns whether a node has processed a request and refused it. */
export const isRefusal = (error: unknown): error is RpcError =>
  error instanceof RpcError && error.code !== undefined && !isBusy(error) && !isUnknownCall(error);

/**
 * Returns whether the chain itself has refused a request, so that every other node would refuse it too. The
 * other codes belong to a node's limits of time and CPU (3080002 to 3089999), or to its stored blocks, plugins
 * or blocked accounts (3100000 and above).
 */
export function isRefusedByChain(error: unknown): boolean {
  if (!isRefusal(error)) return false;
  const { code = 0 } = error;
  return code < 3080002 || (code >= 3090000 && code < 3100000);
}

/** The responses of all nodes to a broadcast. */
interface BroadcastResult {
  /** The receipt is present if the transaction was certainly executed. */
  executed?: PushResult;
  receipts: PushResult[];
  refusals: RpcError[];
  /** Why a node did not respond, if one did not. */
  failure?: unknown;
}

/** Returns the receipts, beginning with those that contain the number of the block. */
const receiptsIn = (responses: readonly BroadcastResponse[]): PushResult[] =>
  responses
    .flatMap(({ receipt }) => receipt ?? [])
    .sort((a, b) => b.processed.block_num - a.processed.block_num);

async function broadcastTo(node: string, signed: SignedTransaction): Promise<BroadcastResponse> {
  const { signatures, serializedTransaction, serializedContextFreeData } = signed;
  const body = {
    signatures,
    compression: 0,
    packed_context_free_data: bytesToHex(serializedContextFreeData ?? new Uint8Array()),
    packed_trx: bytesToHex(serializedTransaction),
  };
  const id = bytesToHex(sha256(serializedTransaction));
  try {
    const receipt = await askNode<PushResult>(node, '/v1/chain/push_transaction', body);
    // A successful response with another id comes from a proxy in front of the node.
    if (receipt.transaction_id !== id) throw new RpcError(receipt);
    markAsWorking(node);
    return { receipt };
  } catch (error) {
    if (isRefusal(error)) {
      const isDuplicate = error.code === DUPLICATE_TRANSACTION;
      if (isDuplicate) return { receipt: { transaction_id: id, processed: { id, block_num: 0 } } };
      return { refusal: error };
    }
    debug.error(`${node} did not respond to a broadcast`, error);
    if (!isUnknownCall(error)) markAsFailed(node);
    return { failure: error };
  }
}

/**
 * Sends requests to the nodes of one network, which are tried in order until one responds. After a failure a
 * node is tried last for some minutes, so that it delays only one call.
 */
export class NodeClient {
  constructor(
    private readonly nodes: readonly string[],
    private readonly network: Network = {},
  ) {}

  /** Returns the nodes in the order in which they are tried. */
  private orderedNodes(): string[] {
    return [...this.nodes].sort((a, b) => failedAt(a) - failedAt(b));
  }

  /**
   * Reads the same data from two nodes, because a single one must not be trusted with them.
   *
   * @throws if fewer than two nodes respond
   */
  async readTwice<Data>(read: (node: NodeClient) => Promise<Data>): Promise<[Data, Data]> {
    const results: Data[] = [];
    let lastError: unknown = new RpcError();
    for (const node of this.orderedNodes()) {
      try {
        results.push(await read(new NodeClient([node], this.network)));
      } catch (error) {
        lastError = error;
      }
      const [first, second] = results;
      if (first && second) return [first, second];
    }
    throw lastError;
  }

  /**
   * Calls the chain's API, and returns the first valid response. A refusal of the chain must come from two nodes.
   * Otherwise a single one could report that no recipient exists.
   */
  async fetch<T>(path: string, body: unknown = {}, { check }: FetchOptions<T> = {}): Promise<T> {
    let lastError: unknown = new RpcError();
    let refusal: unknown;
    for (const node of this.orderedNodes()) {
      try {
        const response = await askNode<T>(node, path, body);
        check?.(response, node);
        markAsWorking(node);
        return response;
      } catch (error) {
        if (isRefusedByChain(error)) {
          if (refusal) throw refusal;
          refusal = error;
          continue;
        }
        lastError = error;
        if (isRefusal(error) || isUnknownCall(error)) continue;
        debug.error(`${node} failed at ${path}`, error);
        markAsFailed(node);
      }
    }
    throw refusal ?? lastError;
  }

  /** Returns the state of the chain at its newest block (see `findNewestBlock`). */
  get_info(): Promise<ChainInfo> {
    return this.findNewestInfo((node) => this.readNewestBlock(node));
  }

  private async findNewestInfo(readBlock: typeof this.readNewestBlock): Promise<ChainInfo> {
    const { maxSecondsApart = Number.POSITIVE_INFINITY } = this.network;
    return (await findNewestBlock(this.orderedNodes(), readBlock, maxSecondsApart)).info;
  }

  private async readNewestBlock(node: string) {
    const info = await askNode<ChainInfo>(node, '/v1/chain/get_info', {});
    const { chainId } = this.network;
    if (chainId && info.chain_id !== chainId) throw new Error('Invalid Network');
    const time = Date.parse(`${info.head_block_time}Z`);
    const isComplete = info.head_block_num > 0 && isBlockId(info.last_irreversible_block_id);
    if (!isComplete || Number.isNaN(time)) throw missingDataError('its newest block');
    return { node, info, time };
  }

  get_block(block_num_or_id: number | string) {
    const check = ({ id }: { id: string }) => {
      if (!isBlockId(id)) throw missingDataError('the requested block');
    };
    const path = '/v1/chain/get_block';
    return this.fetch<{ id: string; timestamp: string }>(path, { block_num_or_id }, { check });
  }

  /**
   * Returns the id of a block on which two nodes agree, and the state of the chain as `get_info` does. A transaction
   * that refers to a false block is never executed, so a single node could block all payments. If no two agree, because
   * one lies while another is away, the next payment may refer to the block of another node.
   *
   * @param numberOf returns the number of the wanted block. It is rounded down, so that nodes whose newest
   * blocks differ report the same block.
   *
   * @throws if no node responds
   */
  async findReferenceBlock(
    numberOf: (info: ChainInfo) => number,
  ): Promise<{ id: string; info: ChainInfo }> {
    const newestBlocks = new Map<string, ReturnType<typeof this.readNewestBlock>>();
    /** Asks each node only once, unless it has failed. */
    const readNewestBlock = (node: string) => {
      const block = newestBlocks.get(node) ?? this.readNewestBlock(node);
      newestBlocks.set(node, block);
      block.catch(() => newestBlocks.delete(node));
      return block;
    };
    const ids = await this.readAgreedLists(async (client, node) => {
      // Each node names the number itself, because a single one could name a false number to all.
      const number = numberOf((await readNewestBlock(node)).info);
      const rounded = Math.max(number - (number % REFERENCE_INTERVAL), 1);
      return [(await client.get_block(rounded)).id];
    });
    const [id] = ids[Math.floor(Math.random() * ids.length)] ?? [];
    if (!id) throw missingDataError('the requested block');
    return { id, info: await this.findNewestInfo(readNewestBlock) };
  }

  get_account = (account_name: string) =>
    this.fetch<ChainAccount>(
      '/v1/chain/get_account',
      { account_name },
      { check: requireReadableAccount },
    );

  /**
   * Returns the rows that two nodes report alike. A single node could hide the user's own account, or name that of
   * a stranger, which a log-in would open. If no two nodes agree, the rows of all are returned.
   *
   * @throws if fewer than two nodes respond, unless there is only one
   */
  async get_accounts_by_authorizers(accounts: string[], keys: string[]) {
    const lists = await this.readAgreedLists(async (client) => {
      const response = await client.fetch<{ accounts: Authorizer[] }>(
        '/v1/chain/get_accounts_by_authorizers',
        { accounts, keys },
        { check: requireList('accounts') },
      );
      return response.accounts;
    }, 2);
    // The agreed list stays complete: strangers can create any number of accounts for the user's key, and the own one
    // can come after them.
    const limit = lists.length > 1 ? MAX_DISPUTED_ACCOUNTS : undefined;
    return { accounts: lists.flatMap((accounts) => accounts.slice(0, limit)) };
  }

  /**
   * Returns the list that two nodes report alike. If no two agree, for example because one lags and one is down, the
   * lists of all are returned.
   *
   * If no two agree and a response is missing, all nodes are asked again: when a phone changes its network, perhaps only
   * the response of a lying node has arrived. It is not kept, because nobody responds as long as the phone has no connection.
   *
   * @throws if fewer than `needed` nodes respond, unless there are not as many
   */
  async readAgreedLists<Row>(
    read: (client: NodeClient, node: string) => Promise<Row[]>,
    needed = 1,
  ): Promise<Row[][]> {
    let lastError: unknown = new RpcError();
    let hasLostResponse = false;
    const readText = async (node: string) => {
      const startedAt = Date.now();
      try {
        return JSON.stringify(await read(new NodeClient([node], this.network), node));
      } catch (error) {
        lastError = error;
        hasLostResponse ||= Date.now() - startedAt < HANGING_MS;
      }
    };
    const askAll = () =>
      askSeveral(this.orderedNodes(), readText, (lists) => !!findRepeatedList(lists));
    let lists = await askAll();
    // A node that hangs would only delay the second attempt, too.
    const canAgree = hasLostResponse || lists.length === 0;
    if (canAgree && !findRepeatedList(lists)) lists = await askAll();
    if (lists.length < Math.min(needed, this.nodes.length)) throw lastError;
    const agreed = findRepeatedList(lists);
    return (agreed ? [agreed] : lists).map((list) => JSON.parse(list));
  }

  /**
   * Returns the list that two nodes report alike, because a single one could hide the user's money. If no two agree,
   * that of the first response is returned.
   */
  async readAgreedList<Row>(read: (node: NodeClient) => Promise<Row[]>): Promise<Row[]> {
    const [list = []] = await this.readAgreedLists(read);
    return list;
  }

  get_abi = (account_name: string) =>
    this.fetch<{ account_name: string; abi?: Abi }>('/v1/chain/get_abi', { account_name });

  get_table_rows = async <Row>(query: TableQuery): Promise<TableRows<Row>> => {
    const path = '/v1/chain/get_table_rows';
    const check = requireList('rows');
    const response = await this.fetch<TableRows<Row>>(path, { json: true, ...query }, { check });
    const { limit = -1 } = query;
    // A lying node could return so many rows that the app would hang.
    return limit < 0 ? response : { ...response, rows: response.rows.slice(0, limit) };
  };

  /** Returns the rows of a table as `readAgreedList` does. */
  readAgreedRows = <Row>(query: TableQuery) =>
    this.readAgreedList(async (node) => (await node.get_table_rows<Row>(query)).rows);

  get_table_by_scope = (query: ScopeQuery) =>
    this.fetch<TableScopes>('/v1/chain/get_table_by_scope', query);

  get_currency_balance = (code: string, account: string, symbol?: string) =>
    this.fetch<string[]>('/v1/chain/get_currency_balance', { code, account, symbol });

  get_currency_stats = (code: string, symbol: string) =>
    this.fetch<Record<string, { supply?: string; max_supply?: string }>>(
      '/v1/chain/get_currency_stats',
      { code, symbol },
    );

  get_scheduled_transactions = (json: boolean, lower_bound: string, limit: number) =>
    this.fetch<{ transactions: ScheduledTransaction[] }>('/v1/chain/get_scheduled_transactions', {
      json,
      lower_bound,
      limit,
    });

  history_get_actions = (account_name: string, pos?: number, offset?: number) =>
    this.fetch<NativeActions>('/v1/history/get_actions', { account_name, pos, offset });

  history_get_transaction = (id: string, block_num_hint?: number) =>
    this.fetch<NativeTransaction>('/v1/history/get_transaction', { id, block_num_hint });

  history_get_controlled_accounts = (controlling_account: string) =>
    this.fetch<{ controlled_accounts: string[] }>('/v1/history/get_controlled_accounts', {
      controlling_account,
    });

  /** Returns one entry: whether the contract of profiles lists the account's owner as verified. */
  async isLightKYCVerified(actor: string): Promise<{ isLightKYCVerified: boolean }[]> {
    const key = encodeName(actor);
    const { rows } = await this.get_table_rows<{ acc: string; verified: number | boolean }>({
      code: 'eosio.norvix',
      scope: 'eosio.norvix',
      table: 'usersinfo',
      lower_bound: key,
      upper_bound: key,
      limit: 1,
    });
    return [{ isLightKYCVerified: rows.some(({ acc, verified }) => acc === actor && !!verified) }];
  }

  /**
   * Sends a transaction to all nodes at once, because a single one could withhold it and
   * broadcast it later.
   */
  private async broadcast(signed: SignedTransaction): Promise<BroadcastResult> {
    let failure: unknown;
    const send = async (node: string) => {
      const response = await broadcastTo(node, signed);
      failure = response.failure ?? failure;
      return response.failure ? undefined : response;
    };
    const responses = await askSeveral(this.orderedNodes(), send, (all, areComplete) => {
      const { length } = receiptsIn(all);
      // As long as a node has not responded, it could still execute what the others refuse.
      return length > 1 || (areComplete && length === 0 && all.length > 1);
    });
    const receipts = receiptsIn(responses);
    const refusals = responses.flatMap(({ refusal }) => refusal ?? []);
    // One node is believed only if no other contradicts it.
    const isExecuted = receipts.length > 1 || refusals.length === 0;
    return { executed: isExecuted ? receipts[0] : undefined, receipts, refusals, failure };
  }

  /**
   * Broadcasts a signed transaction. If the chain has executed it before, that is a success too: browsers retry
   * requests on their own.
   *
   * @throws UnconfirmedError if a node did not respond, and may have executed it, or if only one of several
   * nodes reports its execution. Its cause is a refusal, if at least two nodes have refused and none has accepted it:
   * a payee's contract can change its mind from one half second to the next, and the nodes pass on what they accept.
   */
  async push_transaction(signed: SignedTransaction): Promise<PushResult> {
    const { executed, receipts, refusals, failure } = await this.broadcast(signed);
    if (executed) return executed;
    const [refusal] = refusals;
    if (refusal && receipts.length === 0 && !failure) throw refusal;
    const isRefused = refusals.length > 1 && receipts.length === 0;
    throw new UnconfirmedError({ cause: isRefused ? refusal : failure });
  }

  /**
   * Returns what the nodes know of a signed transaction. They remember it from its execution until it expires,
   * and compare its id before they check the signatures. So they are sent a copy without signatures, which is
   * never executed. The result is "disputed" if a node lags or lies.
   *
   * @throws UnconfirmedError if fewer than two nodes respond
   */
  async findTransaction(
    signed: SignedTransaction,
  ): Promise<'executed' | 'unknown' | 'expired' | 'disputed'> {
    const copy = { ...signed, signatures: [] };
    const { executed, receipts, refusals, failure } = await this.broadcast(copy);
    if (executed) return 'executed';
    const expired = refusals.filter(({ code }) => code === EXPIRED_TRANSACTION);
    // One node alone must not report it, because it could broadcast the transaction after a second payment.
    if (expired.length > (receipts.length + refusals.length) / 2) return 'expired';
    if (receipts.length > 0) return 'disputed';
    if (refusals.length < 2 && failure) throw new UnconfirmedError({ cause: failure });
    return 'unknown';
  }
}
