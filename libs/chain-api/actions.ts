/*
 * Reads the action history of an account, or a single transaction, from a node, dfuse, the
 * Hyperion indexer or the DEX, and converts the answers with the transforms of
 * `historyTransforms`. `getActions` chooses the source and translates the common options into
 * those of the source's own function, which can also be called directly. For the indexer and the
 * DEX, the active action filters change a query object first, and the contract and action filters
 * then rewrite what they have left. An answer without the expected content becomes an error,
 * except for deferred transactions.
 */
import type { HistoryType } from '@libs/chain-constants/historyTypes';
import type { ChainClient } from './chainClient';
import type { IndexedAction, IndexerQuery } from './historyIndexer';
import {
  type DexActions,
  type DexTransaction,
  type DfuseActions,
  dexTransformGetActions,
  dexTransformTransaction,
  dfuseTransformGetActions,
  type HistoryActions,
  type HistoryTransaction,
  historyTransformDeferredTransaction,
  historyTransformTransaction,
  hyperionTransformGetActions,
  hyperionTransformTransaction,
  nativeTransformGetActions,
} from './historyTransforms';
import { NodeClient } from './nodeClient';
import { urlBuilder } from './urlBuilder';

export interface DexQuery {
  account: string;
  limit?: number;
  direction?: string;
  date_from?: string;
  date_to?: string;
  /** Each entry is a contract, a colon and an action. "*" stands for any. */
  contract_filters: string[];
  /**
   * The sequence numbers are sent only if they are not 0.
   */
  account_seq_from?: number;
  account_seq_to?: number;
}

/**
 * A filter for all kinds of histories. `dfuseQuery` returns a search term, and the other functions change the
 * query.
 */
export interface ActionFilter {
  /**
   * Filters that are not active are left out for every source that uses action filters.
   */
  isActive: boolean;
  dfuseQuery?(account: string): string;
  hyperionQuery?(account: string, query: IndexerQuery): void;
  dexQuery?(account: string, query: DexQuery): void;
}

/**
 * The filters that dfuse, the indexer and the DEX have in common. The node's history takes none of
 * them.
 */
interface Filters {
  /** A symbol and its contract, such as "NVX eosio.token". */
  tokenFilter?: string;
  actionFilters?: ActionFilter[] | Record<string, ActionFilter>;
  contractFilter?: string;
  actionFilter?: string;
}

export interface IndexerOptions extends Filters {
  skip?: number;
  limit?: number;
  sort?: string;
  after?: string;
  before?: string;
  /**
   * A comma-separated list of "contract:action", in which "*" stands for any.
   */
  filter?: string;
}

export interface DfuseOptions extends Filters {
  before?: string;
  after?: string;
  limit?: number;
  cursor?: string;
  /**
   * Replaces the search for the account. An empty text counts as not given.
   */
  query?: string;
  direction?: string;
  type?: string;
}

export interface DexOptions extends Filters {
  limit?: number;
  sort?: string;
  after?: string;
  before?: string;
  account_seq_from?: number;
  account_seq_to?: number;
}

export interface ActionsOptions extends Filters {
  actionsPerPage?: number;
  /**
   * The position at which the page begins: -1 is the newest action, -2 the one before it. Always set it when
   * the history comes from the indexer: the default, 0, would ask the indexer to skip -1 actions.
   */
  actionSkip?: number;
  sortDirection?: string;
  /**
   * The last cursor is the one to continue from. An empty stack starts at the beginning.
   */
  dfuseCursorStack?: string[];
  /**
   * Has an effect only together with `end`. If it is missing, the period begins with the chain.
   */
  start?: string | Date;
  end?: string | Date;
  /**
   * The sequence numbers are used for the DEX only.
   */
  action_seq_min?: number;
  action_seq_max?: number;
}

const NO_ACTIONS = 'Could not retrieve actions';
const NO_TRANSACTION = 'TX not found';

/** Without a content type browsers need no preflight request. */
const NO_HEADERS = {};

/**
 * `Object.values` accepts both forms of `actionFilters`, the list and the record.
 */
const activeFilters = ({ actionFilters = [] }: Filters): ActionFilter[] =>
  Object.values(actionFilters).filter(({ isActive }) => isActive);

/**
 * "NVX eosio.token" gives "eosio.token". Without a space there is no second part, and the token
 * filter is ignored.
 */
const tokenContract = ({ tokenFilter }: Filters): string | undefined => tokenFilter?.split(' ')[1];

const contractOf = (entry: string): string => entry.split(':')[0] ?? '';

/** Replaces the contract in each "contract:action". */
function withContract(entries: string[], contract: string): string[] {
  // An empty list means no restriction so far, so every action of the contract is wanted.
  if (entries.length === 0) return [`${contract}:*`];
  // Cuts off the old contract and keeps the rest with its colon: "a:x" with the contract "c"
  // becomes "c:x".
  return entries.map((entry) => `${contract}${entry.slice(contractOf(entry).length)}`);
}

/** Returns one "contract:action" for each contract, with this action. */
function withAction(entries: string[], action: string): string[] {
  // The set drops repeated contracts, which would otherwise give the same entry twice: "a:x" and
  // "a:z" with "transfer" become one "a:transfer".
  const contracts = entries.length === 0 ? ['*'] : new Set(entries.map(contractOf));
  return [...contracts].map((contract) => `${contract}:${action}`);
}

/** Returns an account's actions from a node, or an empty list if `type` is not "native". */
export async function getActionsFromNative(
  { actionsRpc }: ChainClient,
  account: string,
  pos?: number,
  offset?: number,
  type = 'native',
): Promise<HistoryActions | []> {
  debug.log('Fetching actions from:', type);
  debug.log('Fetch Params:', 'actionSkip', pos, 'actionsPerPage', offset);
  const response = await actionsRpc.history_get_actions(account, pos, offset);
  if (!Array.isArray(response.actions)) throw new Error(NO_ACTIONS);
  return type === 'native' ? nativeTransformGetActions(response) : [];
}

/**
 * Joins the search terms with spaces, for example "me account:t action:x". The contract and action
 * filters are added only if `actionFilters` is given, even if it is empty.
 */
function dfuseSearch(account: string, options: DfuseOptions): string {
  const { query, actionFilters, contractFilter, actionFilter } = options;
  const fields = ['auth', 'receiver', 'data.to', 'data.from', 'data.receiver'];
  const involvesAccount = fields
    .map((field) => `${field}:${account}`)
    .join(` OR\n${' '.repeat(20)}`);
  // `getActions` passes an empty query, so this has to be `||`: with `??` the search would no
  // longer be limited to the account.
  const terms = [query || `(${involvesAccount})`];

  const contract = tokenContract(options);
  if (contract) terms.push(`account:${contract}`);
  if (actionFilters) {
    // The empty list makes `flatMap` drop the filters that have no dfuse term.
    const filterTerms = activeFilters(options).flatMap(
      (filter) => filter.dfuseQuery?.(account) ?? [],
    );
    const joined = filterTerms.join(' OR ');
    // The brackets keep the alternatives together. Without them, the terms before and after would
    // belong to just the first or the last alternative.
    if (joined) terms.push(joined.includes('OR') ? `(${joined})` : joined);
    if (contractFilter) terms.push(`account:${contractFilter}`);
    if (actionFilter) terms.push(`action:${actionFilter}`);
  }
  return terms.join(' ');
}

export async function getActionsFromDfuse(
  { constants, get }: ChainClient,
  account: string,
  options: DfuseOptions = {},
): Promise<HistoryActions> {
  // The default of 25 holds for direct calls. `getActions` always passes its own limit.
  const { before, after, cursor, limit = 25, direction: sort = 'desc' } = options;
  const response = await get<DfuseActions>(
    urlBuilder(constants.API_URL, 'dfuse', {
      type: options.type ?? 'search_transactions_graphql',
      q: dfuseSearch(account, options),
      options: { sort, cursor, limit, withReversible: true, before, after, code: 1 },
    }),
  );
  if (!response) throw new Error(NO_ACTIONS);
  return dfuseTransformGetActions(response);
}

/**
 * Each step builds on the filter that the previous one has left, so the order matters: token,
 * action filters, contract, action. With "a:x,b:y", the contract "c" gives "c:x,c:y", and the
 * action "z" then gives a single "c:z".
 */
function createIndexerQuery(account: string, options: IndexerOptions): IndexerQuery {
  const { skip, limit, sort, after, before, contractFilter, actionFilter } = options;
  const query: IndexerQuery = { filter: options.filter, skip, limit, sort, after, before };
  // A function, because `query.filter` changes between the calls and has to be split anew each
  // time.
  const entries = () => (query.filter ? String(query.filter).split(',') : []);

  const contract = tokenContract(options);
  // Puts the contract in place of the first "*": "*:transfer" becomes "eosio.token:transfer". A
  // filter without "*" stays as it is, and a missing or empty one becomes "eosio.token:*".
  if (contract) query.filter = options.filter?.replace('*', contract) || `${contract}:*`;
  // The functions may overwrite any part of the query, including the filter set above.
  for (const filter of activeFilters(options)) filter.hyperionQuery?.(account, query);
  if (contractFilter) query.filter = withContract(entries(), contractFilter).join(',');
  if (actionFilter) query.filter = withAction(entries(), actionFilter).join(',');
  return query;
}

/**
 * Returns an account's actions from the history indexer, or through the explorer if there is no indexer.
 */
export async function getActionsFromHyperion(
  { constants, createIndexer, get }: ChainClient,
  account: string,
  options: IndexerOptions = {},
  indexer = createIndexer(),
): Promise<HistoryActions> {
  const query = createIndexerQuery(account, options);
  debug.log('Fetching actions from Hyperion', query);
  // The indexer is asked directly only if the network has an address for it. Otherwise the
  // explorer gets the same query as its `options`.
  const response =
    constants.HYPERION_URL && indexer
      ? await indexer.get_actions(account, query)
      : await get<{ actions: IndexedAction[] }>(
          urlBuilder(constants.API_URL, 'hyperion', {
            type: 'get_actions',
            account,
            options: query,
          }),
        );
  if (!Array.isArray(response?.actions)) throw new Error(NO_ACTIONS);
  return hyperionTransformGetActions(response);
}

function createDexQuery(account: string, options: DexOptions): DexQuery {
  const { limit, sort: direction, after: date_from, before: date_to } = options;
  // `contract_filters` begins as an empty list so that each filter can push to it without a check.
  const query: DexQuery = { account, limit, direction, date_from, date_to, contract_filters: [] };
  if (options.account_seq_from) query.account_seq_from = options.account_seq_from;
  if (options.account_seq_to) query.account_seq_to = options.account_seq_to;

  for (const filter of activeFilters(options)) filter.dexQuery?.(account, query);
  const { contractFilter, actionFilter } = options;
  if (contractFilter) query.contract_filters = withContract(query.contract_filters, contractFilter);
  if (actionFilter) query.contract_filters = withAction(query.contract_filters, actionFilter);
  const contract = tokenContract(options);
  // Added last, so that the contract and action filters don't rewrite it. The token's contract is
  // an additional entry and does not narrow the others.
  if (contract) query.contract_filters.push(`${contract}:*`);
  return query;
}

export async function getActionsFromDex(
  { constants, get }: ChainClient,
  account: string,
  options: DexOptions = {},
): Promise<HistoryActions> {
  if (!constants.DEX_URL) throw new Error(NO_ACTIONS);
  const query = { ...createDexQuery(account, options) };
  const url = urlBuilder(`${constants.DEX_URL}/dex/v1/history/actions`, undefined, query);
  // The empty headers are passed explicitly to keep this a simple request.
  const response = await get<DexActions>(url, NO_HEADERS);
  if (!Array.isArray(response?.data)) throw new Error(NO_ACTIONS);
  return dexTransformGetActions(response);
}

/** Returns an account's actions from the given source, or from the one that the network prefers. */
export async function getActions(
  client: ChainClient,
  account: string,
  type?: HistoryType,
  options: ActionsOptions = {},
): Promise<HistoryActions | []> {
  const { HISTORY_TYPES, CHAIN_START_DATE } = client.constants;
  debug.log('History types:', HISTORY_TYPES);
  const { actionsPerPage: limit = 100, actionSkip = 0, sortDirection: sort = 'desc' } = options;
  const {
    dfuseCursorStack = [],
    tokenFilter,
    actionFilters,
    contractFilter,
    actionFilter,
  } = options;
  const filters: Filters = { tokenFilter, actionFilters, contractFilter, actionFilter };

  const { start = CHAIN_START_DATE, end } = options;
  // Without an end neither limit is sent, even if a start is given. With an end, both are.
  const isBounded = start !== undefined && end !== undefined;
  // `toISOString` throws a RangeError for a date that can't be parsed, so the request is not sent
  // in that case.
  const after = isBounded ? new Date(start).toISOString() : undefined;
  const before = isBounded ? new Date(end).toISOString() : undefined;

  // An explicit type takes precedence over the network's first one. If there is neither, the node
  // is asked.
  switch (type ?? HISTORY_TYPES[0]) {
    case 'dfuse': {
      const cursor = dfuseCursorStack.at(-1) ?? '';
      const range = { limit, direction: sort, after, before };
      return getActionsFromDfuse(client, account, { ...range, ...filters, cursor, query: '' });
    }
    case 'hyperion': {
      // Turns a position into a number of actions to skip: -1 gives 0 and -21 gives 20.
      const skip = Math.abs(actionSkip) - 1;
      const range = { skip, limit, sort, after, before };
      return getActionsFromHyperion(client, account, { ...range, ...filters });
    }
    case 'dex': {
      const { action_seq_min: account_seq_from, action_seq_max: account_seq_to } = options;
      const range = { limit, sort, after, before, account_seq_from, account_seq_to };
      return getActionsFromDex(client, account, { ...range, ...filters });
    }
    // The node gets the position unchanged and the page size as a negative number, such as -1 and
    // -25. Filters, period and sort direction are not passed on.
    default:
      // With a negative offset the node reads backwards.
      return getActionsFromNative(client, account, actionSkip, -limit, 'native');
  }
}

export async function getHistoryTransaction(
  { constants }: ChainClient,
  id: string,
  blockNumberHint = 0,
): Promise<HistoryTransaction> {
  // Uses a client of its own, because the nodes for transactions have their own list of endpoints.
  const rpc = new NodeClient(constants.TRANSACTIONS_ENDPOINTS);
  const response = await rpc.history_get_transaction(id, blockNumberHint);
  if (!Array.isArray(response.traces)) throw new Error(NO_TRANSACTION);
  return historyTransformTransaction(response);
}

/** Returns a deferred transaction, or an empty record if there is none with that id. */
export async function getDeferredTransaction(
  { rpc }: ChainClient,
  id: string,
): Promise<HistoryTransaction | Record<string, never>> {
  const json = true;
  // The id is the lower bound of the search, and one row is enough to see whether it exists.
  const { transactions } = await rpc.get_scheduled_transactions(json, id, 1);
  const row = transactions[0];
  // If no transaction has that id, the node returns the one with the next id. `id` can be shortened to its
  // first six characters.
  const isRequested = row?.trx_id.slice(0, 6) === id.slice(0, 6);
  // `row` is undefined if nothing is scheduled from this id on, which also gives the empty record.
  return row && isRequested ? historyTransformDeferredTransaction(row) : {};
}

export async function getHyperionTransaction(
  { constants, createIndexer, get }: ChainClient,
  id: string,
): Promise<HistoryTransaction> {
  const indexer = createIndexer();
  const response =
    constants.HYPERION_URL && indexer
      ? await indexer.get_transaction(id)
      : await get<{ trx_id: string; actions: IndexedAction[] }>(
          urlBuilder(constants.API_URL, 'hyperion', { type: 'get_transaction', id, options: {} }),
        );
  // An answer with an empty list of actions counts as not found, too.
  if (!response?.actions?.length) throw new Error(NO_TRANSACTION);
  return hyperionTransformTransaction(response);
}

export async function getDexTransaction(
  { constants, get }: ChainClient,
  trx_id: string,
): Promise<HistoryTransaction> {
  // Checked before the request, as the URL would otherwise begin with a missing address.
  if (!constants.DEX_URL) throw new Error(NO_TRANSACTION);
  const url = urlBuilder(`${constants.DEX_URL}/dex/v1/history/transaction`, undefined, { trx_id });
  const response = await get<{ data?: DexTransaction }>(url, NO_HEADERS);
  // Here `data` is a single transaction and not a list as in the history, so its presence is all
  // that is checked.
  if (!response?.data) throw new Error(NO_TRANSACTION);
  return dexTransformTransaction(response.data);
}
