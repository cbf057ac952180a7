import type { ExecutedAction } from '../norvix/actions';
import type { Chain } from '../norvix/chain';
import { accountsOfKey, linksOf } from './indexer';
import { isOpen, proposalHistories } from './proposals';
import { Refusal } from './refusal';

/** Tells whether an action matches one term of a search, for example "receiver:alice". */
function matchesTerm(action: ExecutedAction, term: string): boolean {
  const [field = '', value = ''] = term.split(':');
  if (field.startsWith('data.')) return action.data[field.slice('data.'.length)] === value;
  if (field === 'auth') return action.authorization.some(({ actor }) => actor === value);
  if (field === 'receiver') return action.receivers.includes(value);
  if (field === 'account') return action.contract === value;
  if (field === 'action') return action.name === value;
  throw new Refusal(`Invalid term "${term}"`);
}

/**
 * Finds the actions that match all terms of a query. Terms can be alternatives: "(receiver:alice OR
 * auth:alice)".
 */
function searchTransactions(chain: Chain, query: URLSearchParams) {
  const { sort, limit = 100 } = JSON.parse(query.get('options') || '{}');
  const groups = (query.get('q')?.match(/\([^)]*\)|\S+/g) ?? []).map((group) =>
    group.replace(/[()]/g, '').split(/\s+OR\s+/),
  );
  const found = chain.executedActions.filter((action) =>
    groups.every((terms) => terms.some((term) => matchesTerm(action, term))),
  );
  if (sort === 'desc') found.reverse();
  const results = found.slice(0, limit).map(({ contract, name, data, ...origin }) => ({
    trace: {
      id: origin.transaction,
      block: { num: origin.block, timestamp: new Date(origin.time).toISOString() },
      matchingActions: [{ account: contract, name, json: data }],
    },
  }));
  const name = sort === 'desc' ? 'searchTransactionsBackward' : 'searchTransactionsForward';
  return { data: { [name]: { results } } };
}

/** Lists the rows of a table by scope, in alphabetical order. Only the table of open proposals is indexed. */
function findScopes(chain: Chain, query: URLSearchParams) {
  const isIndexed = query.get('account') === 'eosio.msig' && query.get('table') === 'proposal';
  const open = isIndexed ? proposalHistories(chain).filter(isOpen).reverse() : [];
  const tables = [...new Set(open.map(({ proposer }) => proposer))].sort().map((scope) => ({
    scope,
    rows: open
      .filter(({ proposer }) => proposer === scope)
      .map(({ proposal_name, lastAction }) => ({ key: proposal_name, block: lastAction.block })),
  }));
  return { tables };
}

/** Handles a request to dfuse, another kind of indexer. The explorer's server forwards these requests. */
export function callDfuse(chain: Chain, query: URLSearchParams) {
  switch (query.get('type')) {
    case 'state_key_accounts':
      return accountsOfKey(chain, query.get('publicKey') ?? '');
    case 'state_permission_links':
      return { linked_permissions: linksOf(chain, query.get('account') ?? '') };
    case 'state_scope_pipeline':
      return findScopes(chain, query);
    case 'search_transactions_graphql':
      return searchTransactions(chain, query);
    default:
      throw new Refusal(`Unknown type ${query.get('type')}`);
  }
}
