import type { ChainClient } from '../chainClient';
import type { IndexedAction, IndexerQuery } from '../historyIndexer';
import type { PlainAction } from '../transactions';
import { type ProposedTransaction, parsePackedMsigActions } from './msig';
import type { Row } from './systemTable';

export interface IndexedProposal extends Row {
  /** The block of the last action on the proposal. */
  block_num: number;
  executed: boolean;
}

/** The last action on a proposal. */
export interface LastAction {
  /** The account that executed or cancelled the proposal. It is absent while the proposal is open. */
  payer?: string;
  trx_id: string;
  published_at?: string;
  cancelled: boolean;
}

export interface IndexedMsig {
  approvals: IndexedProposal;
  transaction?: ProposedTransaction;
  executionTransaction?: LastAction;
}

interface Delta {
  data: {
    proposal_name?: string;
    transaction?: Omit<ProposedTransaction, 'actions'> & { actions: PlainAction[] };
  };
}

const toLastAction = ({ act, trx_id, timestamp }: IndexedAction): LastAction => ({
  payer: (act.data.executer ?? act.data.canceler) as string | undefined,
  trx_id,
  published_at: timestamp,
  cancelled: act.name === 'cancel',
});

/** Returns a proposal from the indexer, even after the contract has deleted its rows. */
export async function hyperionGetMsig(
  client: ChainClient,
  query: IndexerQuery & { proposer: string; proposal: string },
): Promise<IndexedMsig | undefined> {
  const indexer = client.createIndexer();
  if (!indexer) return undefined;
  type Proposals = { proposals?: IndexedProposal[] };
  const found = await indexer.get<Proposals>('/v2/state/get_proposals', query);
  const approvals = found?.proposals?.[0];
  if (!approvals) return undefined;

  const { EOSIO_MSIG: code, EOSIO_MSIG_PROPOSALS_TABLE: table } = client.constants;
  const { block_num } = approvals;
  const [history, changes] = await Promise.all([
    indexer.get_actions(code, { block_num, limit: 1 }),
    indexer.get<{ deltas?: Delta[] }>('/v2/history/get_deltas', {
      code,
      scope: query.proposer,
      table,
      block_num,
    }),
  ]);
  const msig: IndexedMsig = { approvals };
  const action = history?.actions?.find(({ act }) => act.data.proposal_name === query.proposal);
  if (action) msig.executionTransaction = toLastAction(action);

  // One block can change several proposals of a proposer. If the indexer leaves out their names, the first
  // change is used.
  const transaction = changes?.deltas?.find(
    ({ data: { proposal_name } }) =>
      proposal_name === undefined || proposal_name === query.proposal,
  )?.data.transaction;
  if (transaction) {
    const actions = await parsePackedMsigActions(client, transaction.actions);
    msig.transaction = { ...transaction, actions };
  }
  return msig;
}
