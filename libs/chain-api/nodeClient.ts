import { isObject } from '@libs/http/isObject';
import { sha256 } from '@noble/hashes/sha2.js';
import { bytesToHex } from '@noble/hashes/utils.js';
import type { Abi } from './abi';
import type { NativeActions, NativeTransaction, ScheduledTransaction } from './historyTransforms';
import { encodeName } from './names';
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
  core_liquid_balance?: string;
  voter_info?: { producers?: string[] } | null;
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
  /** `block_num` is 0 if only the fact is known that the chain has executed the transaction. */
  processed: { id: string; block_num: number };
}

interface Options<T> {
  /** Throws if the response cannot come from this network. The next node is then tried. */
  check?: (response: T, node: string) => void;
  /** Called for each node that did not respond. It may have executed the request nevertheless. */
  onFailure?: () => void;
}

/** The properties of a network against which `get_info` checks its nodes. */
interface Network {
  chainId?: string;
  /** The maximum difference between a node's newest block and the device's clock. */
  maxSecondsApart?: number;
}

const FAILURE_LIFE_MS = 5 * 60_000;

/** The time that other nodes have to confirm a plausible newest block. */
const CONFIRMATION_TIMEOUT_MS = 2000;
const DUPLICATE_TRANSACTION = 3040008;

/**
 * The ids of the transactions that were reported as executed since the start. A site can request the very
 * same one again, and the chain executes it only once.
 */
const executedIds = new Set<string>();

/**
 * The time of each node's last failure. It must outlive the clients, since every start of a network creates
 * new ones.
 */
const failures = new Map<string, number>();

/** Returns 0 if the last failure was some minutes ago. */
function failedAt(node: string): number {
  const time = failures.get(node) ?? 0;
  return time > Date.now() - FAILURE_LIFE_MS ? time : 0;
}

/**
 * Forgets all failures. Each test begins with this, or a node that failed in an earlier test would be
 * avoided.
 */
export const forgetFailedNodes = (): void => failures.clear();

async function ask<T>(node: string, path: string, body: unknown): Promise<T> {
  // Nodes read JSON whatever the content type, and with this one browsers send no preflight request.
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

/** Returns a check. A response without its list does not come from a node. */
const hasList = (member: string) => (response: object) => {
  if (!Array.isArray(response[member as never])) throw new RpcError(response);
};

const isBlockId = (id: unknown): boolean => typeof id === 'string' && /^[0-9a-f]{64}$/i.test(id);

const unreadable = (what: string) => new RpcError({ message: `The network did not tell ${what}` });

/**
 * Returns whether the chain itself refuses, as every node would. A node can also be busy, or not support
 * the call.
 */
export const isFinal = (error: unknown): boolean =>
  error instanceof RpcError && error.code !== undefined && !isBusy(error) && !isUnknownCall(error);

const isUnknownCall = (error: unknown): boolean =>
  error instanceof RpcError && isObject(error.json) && error.json.code === 404;

/** The newest block according to a node, with its time in milliseconds. */
interface Head {
  node: string;
  info: ChainInfo;
  time: number;
}

/** Returns the newest block that another node or the device's clock confirms. */
const findConfirmedHead = (heads: readonly Head[], isNear: (a: number, b: number) => boolean) =>
  heads
    .filter(
      (head) =>
        isNear(head.time, Date.now()) ||
        heads.some((other) => other !== head && isNear(other.time, head.time)),
    )
    .sort((a, b) => b.time - a.time)[0];

const nearestToClock = (heads: readonly Head[]) => {
  const distance = ({ time }: Head) => Math.abs(time - Date.now());
  return [...heads].sort((a, b) => distance(a) - distance(b))[0];
};

/**
 * The nodes of one network, which are tried in order until one responds. A node that failed is tried last
 * for some minutes, so that it delays the wallet once and not at every call.
 */
export class NodeClient {
  constructor(
    private readonly nodes: readonly string[] | Promise<readonly string[]>,
    private readonly network: Network = {},
  ) {}

  private async inOrder(): Promise<string[]> {
    return [...(await this.nodes)].sort((a, b) => failedAt(a) - failedAt(b));
  }

  /**
   * Returns a client without the node that comes first. It confirms data for which one node must not be
   * trusted.
   */
  withoutFirst(): NodeClient {
    return new NodeClient(
      this.inOrder().then((nodes) => nodes.slice(1)),
      this.network,
    );
  }

  /** Returns the response to a call of the chain's API. */
  async fetch<T>(
    path: string,
    body: unknown = {},
    { check, onFailure }: Options<T> = {},
  ): Promise<T> {
    let failure: unknown = new RpcError();
    for (const node of await this.inOrder()) {
      try {
        const response = await ask<T>(node, path, body);
        check?.(response, node);
        failures.delete(node);
        return response;
      } catch (error) {
        if (isFinal(error)) throw error;
        failure = error;
        if (isUnknownCall(error)) continue;
        debug.error(`${node} failed at ${path}`, error);
        failures.set(node, Date.now());
        onFailure?.();
      }
    }
    throw failure;
  }

  /**
   * Returns the state of the chain, on which each payment is based. On a node that is out of sync a payment
   * would seem confirmed though no other node ever sees it, and a node whose time is ahead would get a
   * payment that it can broadcast hours later. So all nodes are asked in parallel. The device's clock may
   * be wrong, and counts only as much as one node.
   */
  async get_info(): Promise<ChainInfo> {
    const { maxSecondsApart = Number.POSITIVE_INFINITY } = this.network;
    const isNear = (a: number, b: number) => Math.abs(a - b) <= maxSecondsApart * 1000;
    const nodes = await this.inOrder();
    const [first] = nodes;
    const silent = new Set(nodes);
    const heads: Head[] = [];
    let chosen: Head | undefined;
    let failure: unknown = new RpcError();
    const rate = ({ node, time }: Head) => {
      if (chosen && isNear(time, chosen.time)) failures.delete(node);
      else failures.set(node, Date.now());
    };
    const read = async (node: string) => {
      try {
        const head = await this.readHead(node);
        heads.push(head);
        if (chosen) rate(head);
      } catch (error) {
        failure = error;
        debug.error(`${node} failed at get_info`, error);
        failures.set(node, Date.now());
      }
      silent.delete(node);
    };

    // This is the usual case, in which the slowest node causes no delay.
    const isAgreed = () => {
      const near = heads.filter(({ time }) => isNear(time, Date.now()));
      return near.length > 1 && near.some(({ node }) => node === first);
    };
    const failed = nodes.filter((node) => failedAt(node) > 0);
    for (const group of [nodes.filter((node) => !failed.includes(node)), failed]) {
      await new Promise<void>((resolve) => {
        // A node that has not responded by then is tried last until it responds.
        const endWait = () => {
          for (const node of group) if (silent.has(node)) failures.set(node, Date.now());
          resolve();
        };
        const consider = () => {
          const isEnough = group === failed ? heads.length > 0 : findConfirmedHead(heads, isNear);
          if (isAgreed()) resolve();
          else if (isEnough) setTimeout(endWait, CONFIRMATION_TIMEOUT_MS);
        };
        consider();
        Promise.all(group.map((node) => read(node).then(consider))).then(() => resolve());
      });
      chosen = findConfirmedHead(heads, isNear);
      if (chosen) break;
    }
    chosen ??= nearestToClock(heads);
    if (!chosen) throw failure;
    heads.forEach(rate);
    return chosen.info;
  }

  private async readHead(node: string): Promise<Head> {
    const info = await ask<ChainInfo>(node, '/v1/chain/get_info', {});
    const { chainId } = this.network;
    if (chainId && info.chain_id !== chainId) throw new Error('Invalid Network');
    const time = Date.parse(`${info.head_block_time}Z`);
    const isWhole = info.head_block_num > 0 && isBlockId(info.last_irreversible_block_id);
    if (!isWhole || Number.isNaN(time)) throw unreadable('its newest block');
    return { node, info, time };
  }

  get_block(block_num_or_id: number | string) {
    const check = ({ id }: { id: string }) => {
      if (!isBlockId(id)) throw unreadable('the block that was asked for');
    };
    const path = '/v1/chain/get_block';
    return this.fetch<{ id: string; timestamp: string }>(path, { block_num_or_id }, { check });
  }

  get_account = (account_name: string) =>
    this.fetch<ChainAccount>(
      '/v1/chain/get_account',
      { account_name },
      { check: hasList('permissions') },
    );

  get_accounts_by_authorizers = (accounts: string[], keys: string[]) =>
    this.fetch<{ accounts: Authorizer[] }>('/v1/chain/get_accounts_by_authorizers', {
      accounts,
      keys,
    });

  get_abi = (account_name: string) =>
    this.fetch<{ account_name: string; abi?: Abi }>('/v1/chain/get_abi', { account_name });

  get_table_rows = <Row>(query: TableQuery) =>
    this.fetch<TableRows<Row>>(
      '/v1/chain/get_table_rows',
      { json: true, ...query },
      { check: hasList('rows') },
    );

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

  /** Returns some of the available keys. A node cannot make the wallet sign with any other key. */
  async get_required_keys(transaction: unknown, available_keys: string[]) {
    const { isAmongKeys } = await import('./antelope');
    const check = ({ required_keys: keys }: { required_keys: string[] }) => {
      const isAvailable = (key: string) => isAmongKeys(key, available_keys);
      const isChoice = Array.isArray(keys) && keys.length > 0 && keys.every(isAvailable);
      if (!isChoice) throw unreadable('which key has to sign');
    };
    return this.fetch('/v1/chain/get_required_keys', { transaction, available_keys }, { check });
  }

  history_get_actions = (account_name: string, pos?: number, offset?: number) =>
    this.fetch<NativeActions>('/v1/history/get_actions', { account_name, pos, offset });

  history_get_transaction = (id: string, block_num_hint?: number) =>
    this.fetch<NativeTransaction>('/v1/history/get_transaction', { id, block_num_hint });

  history_get_controlled_accounts = (controlling_account: string) =>
    this.fetch<{ controlled_accounts: string[] }>('/v1/history/get_controlled_accounts', {
      controlling_account,
    });

  /** Returns one entry that tells whether the profile contract lists the account's owner as verified. */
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
   * Broadcasts a signed transaction. If a node does not respond, the next one gets the same transaction,
   * and browsers retry requests on their own. So a "duplicate" error means that the transaction has arrived
   * before.
   */
  async push_transaction(signed: SignedTransaction): Promise<PushResult> {
    const { signatures, serializedTransaction, serializedContextFreeData } = signed;
    const body = {
      signatures,
      compression: 0,
      packed_context_free_data: bytesToHex(serializedContextFreeData ?? new Uint8Array()),
      packed_trx: bytesToHex(serializedTransaction),
    };
    const id = bytesToHex(sha256(serializedTransaction));
    // Any other successful response comes from a proxy in front of the node.
    const check = (response: PushResult) => {
      if (response.transaction_id !== id) throw new RpcError(response);
    };
    let hasSilentNode = false;
    const onFailure = () => {
      hasSilentNode = true;
    };
    try {
      const path = '/v1/chain/push_transaction';
      const result = await this.fetch<PushResult>(path, body, { check, onFailure });
      executedIds.add(id);
      return result;
    } catch (error) {
      if (error instanceof RpcError && error.code === DUPLICATE_TRANSACTION) {
        if (executedIds.has(id)) throw error;
        executedIds.add(id);
        return { transaction_id: id, processed: { id, block_num: 0 } };
      }
      // If a node was silent or busy before, the refusal of another one can be wrong.
      throw hasSilentNode ? new UnconfirmedError({ cause: error }) : error;
    }
  }
}
