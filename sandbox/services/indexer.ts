/*
 * Answers the queries of history indexers straight from the sandbox's chain, without keeping an
 * index. A request whose path begins with /v1/ goes on to a node; the others go through a route
 * table, whose handlers look up the chain in the request's world and pass it to the functions
 * here. These throw a Refusal for input that they reject. The lag and query time set for one
 * indexer appear in its health report, and the lag also hides the newest blocks from get_actions.
 */
import { chainTime } from '../clock';
import { type ExecutedAction, isTransfer } from '../norvix/actions';
import type { Chain } from '../norvix/chain';
import { voters } from '../norvix/contracts/staking';
import type { NetworkName } from '../norvix/genesis';
import { getAccountsByAuthorizers } from '../norvix/node/accounts';
import { callNode } from '../norvix/node/node';
import { NodeRequest } from '../norvix/node/nodeRequest';
import type { Service, ServiceRequest } from '../service';
import type { IndexerState } from '../world';
import { ExactNumber, exactJson } from './exactJson';
import { holdingsOf } from './holdings';
import { perNetwork } from './perNetwork';
import { findDeltas, findProposals } from './proposals';
import { Refusal } from './refusal';
import { queryNumber, routes } from './routes';

/** The state of an indexer unless a test changes it. */
const HEALTHY: IndexerState = { blocksBehind: 0, queryTime: 5 };

/**
 * The largest limit that findActions accepts. A larger one is refused instead of being reduced.
 */
const MAX_PAGE_SIZE = 1000;

/** Formats an action as indexers do. The data of a transfer also contain its amount and symbol separately. */
function toIndexedAction(action: ExecutedAction) {
  const { contract, name, authorization, transaction, block, time, sequence, receivers } = action;
  // A quantity like "1.0000 NVX" gives the amount "1.0000" and the symbol "NVX". For other actions
  // the symbol stays undefined, and no separate fields are added.
  const [amount = '', symbol] = isTransfer(action) ? action.data.quantity.split(' ') : [];
  const separateFields = symbol ? { amount: new ExactNumber(amount), symbol } : {};
  // The action's own data come last, so they win if they already have a field called amount or
  // symbol.
  const data = { ...separateFields, ...action.data };
  return {
    '@timestamp': chainTime(time),
    timestamp: chainTime(time),
    block_num: block,
    trx_id: transaction,
    act: { account: contract, name, authorization, data },
    notified: receivers,
    cpu_usage_us: 200,
    net_usage_words: 16,
    global_sequence: sequence,
    producer: 'eosio',
    action_ordinal: 1,
    creator_action_ordinal: 0,
  };
}

/** Tells whether an action matches a filter like "contract:action,contract:*". */
export function matchesFilter(filter: string | null, { contract, name }: ExecutedAction): boolean {
  if (!filter) return true;
  return filter.split(',').some((entry) => {
    // An entry without a colon matches all actions of the contract, because the missing name
    // defaults to "*". An entry like "eosio:" has an empty name instead, which is no wildcard.
    const [wantedContract = '*', wantedName = '*'] = entry.split(':');
    const isContract = wantedContract === '*' || wantedContract === contract;
    return isContract && (wantedName === '*' || wantedName === name);
  });
}

/** Tells whether a field has this value. The path can be "act.data.to" or "transfer.symbol", for example. */
function hasFieldValue(action: ExecutedAction, path: string, value: string): boolean {
  const { act } = toIndexedAction(action);
  const data: Record<string, unknown> = act.data;
  // "act.data.to" becomes "act", "data" and "to", while "transfer.symbol" leaves the third part
  // empty. Both kinds of path look into the same data, but the second one matches nothing except
  // transfers.
  const [group, field = '', dataField = ''] = path.split('.');
  if (group === 'transfer') return isTransfer(action) && String(data[field]) === value;
  if (field === 'data') return String(data[dataField]) === value;
  return value === (field === 'name' ? act.name : act.account);
}

/** Parses a time in the query. A time without a zone is in UTC. */
function parseTime(query: URLSearchParams, name: string): number | undefined {
  const text = query.get(name);
  if (!text) return undefined;
  // Without the added Z, JavaScript would read a date with a time in the zone of the machine, and
  // results would depend on where the sandbox runs.
  const time = Date.parse(/[zZ]|[+-]\d\d:\d\d$/.test(text) ? text : `${text}Z`);
  // An invalid time must stop here. Comparisons with NaN are false, so the query would otherwise
  // find nothing and look like a valid one without results.
  if (Number.isNaN(time)) throw new Refusal(`querystring/${name} must be a time`, 'Bad Request');
  return time;
}

/** Returns the actions that match a query, newest first unless it asks for the other order. */
export function findActions(chain: Chain, query: URLSearchParams, blocksBehind = 0) {
  const account = query.get('account');
  const filter = query.get('filter');
  // The infinite defaults let the comparisons below run without separate checks for missing
  // limits.
  const after = parseTime(query, 'after') ?? Number.NEGATIVE_INFINITY;
  const before = parseTime(query, 'before') ?? Number.POSITIVE_INFINITY;
  // Entries are kept as pairs, so a path that occurs twice gives two conditions, and an action has
  // to meet both.
  const fields = [...query].filter(([path]) => /^(act|transfer)\./.test(path));
  // New actions belong to the block after the head.
  const newestBlock = chain.head + 1 - blocksBehind;
  // Asking for a block does not get around the lag. With the head at 100 and 3 blocks behind, the
  // newest visible block is 98, and a query for block 99 finds nothing.
  const block = query.get('block_num');

  const found = (account ? chain.history(account) : chain.executedActions).filter(
    (action) =>
      action.block <= newestBlock &&
      (!block || action.block === Number(block)) &&
      action.time >= after &&
      action.time <= before &&
      matchesFilter(filter, action) &&
      fields.every(([path, value]) => hasFieldValue(action, path, value)),
  );
  // The filter has created a new array, so reversing it in place leaves the chain's own list in
  // its order.
  if (!['asc', '1'].includes(query.get('sort') ?? '')) found.reverse();

  // A negative skip becomes 0, since slice would count it from the end of the list.
  const skip = Math.max(0, queryNumber(query, 'skip', 0));
  const limit = queryNumber(query, 'limit', 10);
  if (limit > MAX_PAGE_SIZE) {
    throw new Refusal(`limit too big, maximum: ${MAX_PAGE_SIZE}`, 'Bad Request');
  }
  // The total counts the matches before paging, so a client can tell from it whether more pages
  // follow.
  return {
    query_time_ms: 5,
    cached: false,
    lib: chain.head,
    total: { value: found.length, relation: 'eq' },
    actions: found.slice(skip, skip + limit).map(toIndexedAction),
  };
}

/**
 * Reports an id without actions as not executed, with an empty list, where findCreator would
 * refuse with a 404.
 */
export function findTransaction(chain: Chain, id: string) {
  const actions = chain.actionsOf(id);
  const summary = { query_time_ms: 5, executed: actions.length > 0, trx_id: id, lib: chain.head };
  return { ...summary, actions: actions.map(toIndexedAction) };
}

/**
 * Searches the executed actions for the "newaccount" that names the account. An account that
 * exists on the chain without such an action is refused like an unknown one.
 */
export function findCreator(chain: Chain, account: string) {
  const creation = chain.executedActions.find(
    ({ contract, name, data }) =>
      contract === 'eosio' && name === 'newaccount' && data.name === account,
  );
  if (!creation) throw new Refusal('account creation not found', 'Not Found', 404);
  const { block: block_num, time, transaction: trx_id, data } = creation;
  return { account, creator: data.creator, timestamp: chainTime(time), block_num, trx_id };
}

/**
 * A key that controls two permissions of one account gives two entries in the permissions, but the
 * set keeps the account's name only once.
 */
export function accountsOfKey(chain: Chain, key: string) {
  const { accounts } = getAccountsByAuthorizers(chain, new NodeRequest({ keys: [key] }));
  const permissions = accounts.map(({ account_name, permission_name }) => ({
    owner: account_name,
    name: permission_name,
  }));
  return { account_names: [...new Set(permissions.map(({ owner }) => owner))], permissions };
}

/**
 * Pages through the holdings with a default limit of 50. The amount is taken out of each token and
 * put back as an ExactNumber, and the result passes through exactJson here, so the route returns
 * it as it is.
 */
function findTokens(chain: Chain, query: URLSearchParams) {
  const account = query.get('account') ?? '';
  const skip = queryNumber(query, 'skip', 0);
  const limit = queryNumber(query, 'limit', 50);
  const page = holdingsOf(chain, account).slice(skip, skip + limit);
  return exactJson({
    account,
    tokens: page.map(({ amount, ...token }) => ({ ...token, amount: new ExactNumber(amount) })),
  });
}

/** Returns the actions for which an account requires a permission other than "active". */
export const linksOf = (chain: Chain, account: string) =>
  (chain.storage.account(account)?.links ?? []).map(({ code, type, requirement }) => ({
    account,
    permission: requirement,
    code,
    action: type,
  }));

/** Returns the accounts that vote for a producer, or all voters. Those with the most weight come first. */
function findVoters(chain: Chain, query: URLSearchParams) {
  const producer = query.get('producer');
  // The weights are converted to numbers before sorting, because the comparison subtracts them.
  // Paging comes last, so that the first page holds the heaviest voters of the whole selection.
  const found = chain
    .rows('eosio', voters)
    .filter((voter) => !producer || voter.producers.includes(producer))
    .filter((voter) => query.get('proxy') !== 'true' || voter.is_proxy)
    .map(({ owner, last_vote_weight }) => ({ account: owner, weight: Number(last_vote_weight) }))
    .sort((a, b) => b.weight - a.weight);
  const skip = queryNumber(query, 'skip', 0);
  return { voters: found.slice(skip, skip + queryNumber(query, 'limit', 10)) };
}

/**
 * Shows a lag as the difference between two entries. With the head at 500 and 20 blocks behind,
 * the node entry reports block 500 and Elasticsearch reports 480. The status stays "OK" whatever
 * the lag is.
 */
function health(chain: Chain, { blocksBehind, queryTime }: IndexerState) {
  const head = chain.head;
  const entry = (service: string, service_data?: object) => ({
    service,
    status: 'OK',
    time: chain.now(),
    ...(service_data && { service_data }),
  });
  return {
    version: '3.3.9',
    host: chain.name,
    health: [
      entry('RabbitMq'),
      entry('NodeosRPC', {
        head_block_num: head,
        head_block_time: chainTime(chain.blockTime(head)),
        time_offset: 100,
        last_irreversible_block: head,
        chain_id: chain.chainId,
      }),
      entry('Elasticsearch', {
        active_shards: '100.0%',
        head_offset: blocksBehind,
        first_indexed_block: 1,
        last_indexed_block: head - blocksBehind,
        total_indexed_blocks: head - blocksBehind,
        missing_blocks: 0,
      }),
    ],
    query_time_ms: queryTime,
  };
}

/** Two history indexers for each network. They read the same chain, but each can lag on its own. */
export const indexerServices: Service[] = Object.values(
  perNetwork((network) => ['hyperion', 'hyperion2'].map((name) => indexer(network, name))),
).flat();

/**
 * Builds one service, named for example "norvix/hyperion2". It has to remain a function
 * declaration, because indexerServices above calls it while the module is still loading.
 */
function indexer(network: NetworkName, path: string): Service {
  const name = `${network}/${path}`;
  const chainOf = ({ world }: ServiceRequest) => world.norvix[network];
  // The state is looked up for each request and by the full service name, so a test can change one
  // indexer while the sandbox runs without affecting its sibling.
  const stateOf = ({ world }: ServiceRequest) => world.indexers.get(name) ?? HEALTHY;
  const handleIndexerRequest = routes({
    'GET /v2/health': (request) => health(chainOf(request), stateOf(request)),
    'GET /v2/history/get_actions': (request) =>
      exactJson(findActions(chainOf(request), request.query, stateOf(request).blocksBehind)),
    'GET /v2/history/get_transaction': (request) =>
      exactJson(findTransaction(chainOf(request), request.query.get('id') ?? '')),
    'GET /v2/history/get_creator': (request) =>
      findCreator(chainOf(request), request.query.get('account') ?? ''),
    'GET /v2/state/get_key_accounts': (request) =>
      accountsOfKey(chainOf(request), request.query.get('public_key') ?? ''),
    'GET /v2/state/get_tokens': (request) => findTokens(chainOf(request), request.query),
    'GET /v2/state/get_links': (request) => ({
      links: linksOf(chainOf(request), request.query.get('account') ?? ''),
    }),
    'GET /v2/state/get_proposals': (request) => findProposals(chainOf(request), request.query),
    'GET /v2/history/get_deltas': (request) => findDeltas(chainOf(request), request.query),
    'GET /v2/state/get_voters': (request) => findVoters(chainOf(request), request.query),
  });
  // Indexers also forward requests to a node.
  const handle = (request: ServiceRequest) =>
    request.path.startsWith('/v1/')
      ? callNode(chainOf(request), request.path, request.body)
      : handleIndexerRequest(request);
  return { name, handle };
}
