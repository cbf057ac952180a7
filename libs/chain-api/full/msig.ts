import { readOr } from '@libs/http/readOr';
import type { ChainClient } from '../chainClient';
import { encodeName } from '../names';
import type { TableScopes } from '../nodeClient';
import type { PackedAction, PackedTransaction, PlainAction } from '../transactions';
import { urlBuilder } from '../urlBuilder';
import type { Row } from './systemTable';

// Proposals are transactions that several accounts must approve ("multi-signature", in short msig).

export interface ProposalRow extends Row {
  proposal_name: string;
  /** The serialised transaction in hexadecimal. */
  packed_transaction: string;
}

/** An action in the format of a history. */
export interface WrappedAction {
  action_trace: { act: PlainAction };
}

export interface ProposedTransaction extends Omit<PackedTransaction, 'actions'> {
  actions: WrappedAction[];
}

/** A proposer with one row per open proposal. Only the rows from dfuse have a name and a block. */
export interface Proposer {
  scope: string;
  rows: { key: string; block?: number }[];
  highestBlock?: number;
}

/** Returns the proposers with the newest proposals first. */
async function proposersFromDfuse({ constants, get }: ChainClient): Promise<Proposer[]> {
  const { API_URL, EOSIO_MSIG: account, EOSIO_MSIG_PROPOSALS_TABLE: table } = constants;
  const query = { type: 'state_scope_pipeline', account, table, options: {} };
  type Tables = { tables: { scope: string; rows: { key: string; block: number }[] }[] };
  const response = await get<Tables>(urlBuilder(API_URL, 'dfuse', query));
  if (!response?.tables) throw new Error('Could not retrieve proposals');
  return response.tables
    .map((proposer) => {
      const rows = proposer.rows.sort((a, b) => b.block - a.block);
      return { ...proposer, rows, highestBlock: rows[0]?.block ?? 0 };
    })
    .sort((a, b) => b.highestBlock - a.highestBlock);
}

export async function getAllMsigs(client: ChainClient): Promise<Proposer[]> {
  const { HISTORY_TYPES, EOSIO_MSIG: code, EOSIO_MSIG_PROPOSALS_TABLE: table } = client.constants;
  if (HISTORY_TYPES.includes('dfuse')) return proposersFromDfuse(client);

  const counts = new Map<string, number>();
  // After the last page `more` is empty. A faulty node may return the same bound again and again.
  const requestedBounds = new Set<string>();
  for (let lower_bound = ''; !requestedBounds.has(lower_bound); ) {
    requestedBounds.add(lower_bound);
    const query = { code, table, limit: 100, lower_bound, upper_bound: '' };
    const page: TableScopes = await client.rpc.get_table_by_scope(query);
    for (const { scope, count } of page.rows) counts.set(scope, count);
    lower_bound = page.more ?? '';
  }
  return [...counts].map(([scope, length]) => ({
    scope,
    rows: Array.from({ length }, () => ({ key: '' })),
  }));
}

export async function getMsigProposal(
  { constants, rpc }: ChainClient,
  proposer: string,
  proposal_name: string,
): Promise<ProposalRow | undefined> {
  const { EOSIO_MSIG: code, EOSIO_MSIG_PROPOSALS_TABLE: table } = constants;
  const { rows } = await rpc.get_table_rows<ProposalRow>({
    code,
    scope: encodeName(proposer),
    table,
    lower_bound: proposal_name,
    key_type: 'name',
    index_position: 1,
    limit: 1,
  });
  // If no proposal has that name, the node returns the proposer's next one.
  return rows.find((row) => row.proposal_name === proposal_name);
}

/** Returns the decoded transaction of a proposal. */
export const getFullMsigProposal = (client: ChainClient, proposer: string, proposal_name: string) =>
  readOr(undefined, 'getFullMsigProposal error', async () => {
    const row = await getMsigProposal(client, proposer, proposal_name);
    return row && parsePackedMsig(client, row.packed_transaction);
  });

export const getMsigApprovals = (
  { constants, rpc }: ChainClient,
  proposer: string,
  table: string,
): Promise<Row[]> =>
  readOr([], 'getMsigApprovals error', async () => {
    const query = { code: constants.EOSIO_MSIG, scope: encodeName(proposer), table, limit: -1 };
    return (await rpc.get_table_rows<Row>(query)).rows;
  });

/** Returns for each proposal of an account who has approved it, and who still has to. */
export async function getAccountsMsigProposals(client: ChainClient, proposer: string) {
  const { EOSIO_MSIG_APPROVALS_TABLE: table } = client.constants;
  // Proposals from before the contract's second version are still in its first table.
  const tables = table === 'approvals2' ? [table, 'approvals'] : [table];
  return (await Promise.all(tables.map((name) => getMsigApprovals(client, proposer, name)))).flat();
}

const isPacked = (action: PackedAction | PlainAction): action is PackedAction =>
  typeof action.data === 'string';

/** Decodes the actions. An indexer may already have decoded some of them. */
const decode = ({ requested }: ChainClient, actions: (PackedAction | PlainAction)[]) =>
  Promise.all(actions.map((action) => (isPacked(action) ? requested.read(action) : action)));

/**
 * Converts actions to the format of a history. If one contains a transaction, decodes that transaction's
 * actions.
 */
export async function parsePackedMsigActions(
  client: ChainClient,
  actions: PlainAction[],
): Promise<WrappedAction[]> {
  const carriers = [`${client.constants.EOSIO_MSIG}::propose`, 'eosio.wrap::exec'];
  for (const { account, name, data } of actions) {
    if (!carriers.includes(`${account}::${name}`)) continue;
    const trx = data.trx as { actions: (PackedAction | PlainAction)[] };
    trx.actions = await decode(client, trx.actions);
  }
  return actions.map((act) => ({ action_trace: { act } }));
}

/** Returns a decoded transaction, or undefined if it or one of its actions cannot be read. */
export async function parsePackedMsig(
  client: ChainClient,
  packed: string,
): Promise<ProposedTransaction | undefined> {
  try {
    const { Serializer, Transaction } = await import('../antelope');
    const transaction: PackedTransaction = Serializer.objectify(
      Serializer.decode({ data: packed, type: Transaction }),
    );
    const decoded = await decode(client, transaction.actions);
    debug.log('actions 1', decoded);
    const actions = await parsePackedMsigActions(client, decoded);
    debug.log('actions 2', actions);
    return { ...transaction, actions };
  } catch (error) {
    debug.error('Error parsing packed msig', error);
    return undefined;
  }
}
