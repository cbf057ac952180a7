/*
 * Rebuilds the history of multi-signature proposals from the chain's executed actions and answers
 * the indexer's queries from it. Both queries replay the whole action log on each call, so no
 * state is kept between them. The last action of a history decides whether the proposal is open
 * and which block it is reported under.
 */
import { chainTime } from '../clock';
import type { ExecutedAction, PermissionLevel } from '../norvix/actions';
import { isSameLevel } from '../norvix/authority';
import type { Chain } from '../norvix/chain';
import type { ProposedTransaction } from '../norvix/contracts/msig';
import { nameToKey } from '../norvix/names';
import { queryNumber } from './routes';

/** A proposal with all actions that concern it. After it has ended, a new proposal can have the same name. */
export interface ProposalHistory {
  proposer: string;
  proposal_name: string;
  requested: PermissionLevel[];
  trx: ProposedTransaction;
  /**
   * Oldest first, beginning with the `propose` action itself.
   */
  actions: ExecutedAction[];
  lastAction: ExecutedAction;
}

/** Returns every proposal that was ever made, newest first. */
export function proposalHistories(chain: Chain): ProposalHistory[] {
  const histories: ProposalHistory[] = [];
  for (const action of chain.executedActions.filter(({ contract }) => contract === 'eosio.msig')) {
    // The cast holds in full for `propose` only; from other actions just the proposer and the
    // proposal's name are used.
    const data = action.data as unknown as ProposalHistory;
    // Adding at the front gives the newest-first order and also lets the search below find the
    // latest proposal when a name was used again. Later actions therefore never reach its ended
    // predecessor.
    if (action.name === 'propose') histories.unshift({ ...data, actions: [], lastAction: action });
    const history = histories.find(
      ({ proposer, proposal_name }) =>
        proposer === data.proposer && proposal_name === data.proposal_name,
    );
    if (!history) continue;
    history.actions.push(action);
    history.lastAction = action;
  }
  return histories;
}

export const isOpen = ({ lastAction }: ProposalHistory): boolean =>
  lastAction.name !== 'exec' && lastAction.name !== 'cancel';

function toIndexedProposal({
  proposer,
  proposal_name,
  requested,
  actions,
  lastAction,
}: ProposalHistory) {
  const provided_approvals = actions
    .filter(({ name }) => name === 'approve')
    .map(({ data, time }) => ({ ...(data.level as PermissionLevel), time: chainTime(time) }));
  // Requested approvals are those still to be given: with three levels requested and one approved,
  // one is listed as provided and two as requested. The latter carry the time 0.
  return {
    provided_approvals,
    block_num: lastAction.block,
    proposer,
    requested_approvals: requested
      .filter((level) => !provided_approvals.some((given) => isSameLevel(given, level)))
      .map((level) => ({ ...level, time: chainTime(0) })),
    executed: lastAction.name === 'exec',
    proposal_name,
    primary_key: String(nameToKey(proposal_name)),
  };
}

export function findProposals(chain: Chain, query: URLSearchParams) {
  // A parameter missing from the query is null and so matches every proposal.
  const matches = (key: string, value: string) => [null, value].includes(query.get(key));
  const found = proposalHistories(chain).filter(
    ({ proposer, proposal_name }) =>
      matches('proposer', proposer) && matches('proposal', proposal_name),
  );
  // The limit shortens the list but not the total: with 12 matches and no limit given, 10
  // proposals are returned and the total is 12.
  const proposals = found.slice(0, queryNumber(query, 'limit', 10)).map(toIndexedProposal);
  return { cached: false, total: { value: found.length, relation: 'eq' }, proposals };
}

/** Returns the rows that a block has changed. The sandbox's indexer does this only for proposals. */
export function findDeltas(chain: Chain, query: URLSearchParams) {
  const code = query.get('code');
  const scope = query.get('scope');
  const table = query.get('table');
  const block_num = Number(query.get('block_num'));
  if (code !== 'eosio.msig' || table !== 'proposal') return { deltas: [] };
  // A proposal matches only the block of its latest action, the same number that `findProposals`
  // returns as `block_num`.
  const deltas = proposalHistories(chain)
    .filter(({ proposer, lastAction }) => proposer === scope && lastAction.block === block_num)
    .map((history) => {
      const { proposal_name, trx } = history;
      // The proposed actions hold their data as hex, which is decoded here by contract and action
      // name.
      const actions = trx.actions.map((action) => ({
        ...action,
        data: chain.decodeData(action.account, action.name, Buffer.from(action.data, 'hex')),
      }));
      const data = { proposal_name, transaction: { ...trx, actions } };
      // `present` is 1 while the proposal is open and 0 once it was executed or cancelled.
      return { code, scope, table, block_num, present: Number(isOpen(history)), data };
    });
  return { deltas };
}
