/*
 * Stores transactions that need several approvals, and runs them once the approvals suffice. A
 * proposal consists of two rows under the same proposer and name: the packed transaction, and the
 * lists of requested and provided approvals. Proposing tests the transaction as if all requested
 * approvals had been given; approving moves a level from one list to the other; executing repeats
 * the test with the provided levels and then runs the actions. Both rows are written together and
 * removed together.
 */
import { Serializer, Transaction } from '@wharfkit/antelope';
import { chainTime } from '../../clock';
import type { PermissionLevel } from '../actions';
import { checkAuthorization, isApproved, isSameLevel } from '../authority';
import { type ActionContext, action, Contract } from '../contract';
import { ChainError, check } from '../errors';
import { nameToKey } from '../names';
import { Struct, type Value } from '../schema';
import { table } from '../table';
import { packTransaction, permissionLevel, transaction } from './transaction';

export type ProposedTransaction = Value<typeof transaction>;

/**
 * One key function for the three tables, so that the same proposer and name lead to the matching
 * row in each.
 */
const byName = ({ proposal_name }: { proposal_name: string }) => nameToKey(proposal_name);

/** The open proposals. The scope of this and the next two tables is the proposer. */
export const proposals = table(
  'proposal',
  new Struct('proposal', {
    proposal_name: 'name',
    packed_transaction: 'bytes',
    earliest_exec_time: 'time_point?$',
  }),
  byName,
);

/**
 * The time is 0 while the approval is only requested, and the block's time once it is provided.
 */
const approval = new Struct('approval', { level: permissionLevel, time: 'time_point' });

const approvals2 = table(
  'approvals2',
  new Struct('approvals_info', {
    version: 'uint8',
    proposal_name: 'name',
    requested_approvals: [approval],
    provided_approvals: [approval],
  }),
  byName,
);

/** The approvals in the format of the contract's first version. Clients still read this empty table. */
const approvals = table(
  'approvals',
  new Struct('old_approvals_info', {
    proposal_name: 'name',
    requested_approvals: [permissionLevel],
    provided_approvals: [permissionLevel],
  }),
  byName,
);

/** The fields that identify a proposal. */
const PROPOSAL_ID = { proposer: 'name', proposal_name: 'name' } as const;

/**
 * Needs both rows and throws if either is absent. The transaction is stored as packed bytes, so it
 * is decoded and then turned into plain values, the form in which `propose` received it.
 */
function findProposal(context: ActionContext, proposer: string, name: string) {
  const proposal = context.row(proposals, proposer, nameToKey(name));
  const row = context.row(approvals2, proposer, nameToKey(name));
  check(proposal && row, 'proposal not found');
  const unpacked = Serializer.decode({ data: proposal.packed_transaction, type: Transaction });
  return { row, trx: Serializer.objectify(unpacked) as ProposedTransaction };
}

function removeProposal(context: ActionContext, proposer: string, name: string): void {
  for (const rows of [proposals, approvals2]) context.remove(rows, proposer, nameToKey(name));
}

/**
 * The expiration carries no time zone, so `Z` is added to have it read as UTC rather than local
 * time. A transaction is still valid at the exact moment of its expiration.
 */
const hasExpired = ({ now }: ActionContext, { expiration }: ProposedTransaction): boolean =>
  Date.parse(`${expiration}Z`) < now;

/** Returns the transaction's actions, or throws if the approvals are not enough for all of them. */
function approvedCalls(
  context: ActionContext,
  { actions }: ProposedTransaction,
  approvals: PermissionLevel[],
) {
  // Each level of each action must pass both checks below. The calls are returned only after the
  // whole list has passed, so `exec` runs nothing of a transaction that is approved in part.
  return actions.map(({ account: contract, name, authorization, data }) => {
    const call = { contract, name, authorization, data: context.decodeData(contract, name, data) };
    for (const level of authorization) {
      checkAuthorization(context.storage, call, level);
      check(isApproved(context.storage, level, approvals), 'transaction authorization failed');
    }
    return call;
  });
}

/**
 * Asks for one particular permission of the account, whereas `requireAuthority` is given just the
 * account's name.
 */
function requireLevel({ authorization }: ActionContext, level: PermissionLevel): void {
  if (authorization.some((given) => isSameLevel(given, level))) return;
  const message = `missing authority of ${level.actor}/${level.permission}`;
  throw new ChainError('missing_auth_exception', message);
}

/**
 * The contract for transactions that need the approvals of several accounts before they are executed.
 */
export const msigContract = new Contract(
  {
    propose: action(
      { ...PROPOSAL_ID, requested: [permissionLevel], trx: transaction },
      (context, { proposer, proposal_name, requested, trx }) => {
        context.requireAuthority(proposer);
        check(!hasExpired(context, trx), 'transaction expired');
        const hasFreeActions = trx.context_free_actions.length > 0;
        check(!hasFreeActions, 'not allowed to `propose` a transaction with context-free actions');
        // The proposer is the scope, so two proposers may use the same name, but one proposer
        // cannot overwrite an open proposal.
        const isNew = !context.row(proposals, proposer, nameToKey(proposal_name));
        check(isNew, 'proposal with the same name exists');
        // Throws if the transaction could not be executed even with all requested approvals.
        approvedCalls(context, trx, requested);

        const packed_transaction = Buffer.from(packTransaction(trx)).toString('hex');
        const proposal = { proposal_name, packed_transaction, earliest_exec_time: null };
        context.put(proposals, proposer, proposal, proposer);
        const requested_approvals = requested.map((level) => ({ level, time: chainTime(0) }));
        const row = { version: 1, proposal_name, requested_approvals, provided_approvals: [] };
        context.put(approvals2, proposer, row, proposer);
      },
    ),

    approve: action(
      { ...PROPOSAL_ID, level: permissionLevel },
      (context, { proposer, proposal_name, level }) => {
        requireLevel(context, level);
        const { row } = findProposal(context, proposer, proposal_name);
        // `request` is the very object in the list, so the filter below drops exactly that entry.
        // With A and B requested, B's approval leaves A requested and B provided; if B approves
        // again, no request is found and the action fails.
        const request = row.requested_approvals.find((entry) => isSameLevel(entry.level, level));
        check(request, 'approval is not on the list of requested approvals');
        context.put(approvals2, proposer, {
          ...row,
          requested_approvals: row.requested_approvals.filter((entry) => entry !== request),
          provided_approvals: [...row.provided_approvals, { level, time: chainTime(context.now) }],
        });
      },
    ),

    cancel: action(
      { ...PROPOSAL_ID, canceler: 'name' },
      (context, { proposer, proposal_name, canceler }) => {
        context.requireAuthority(canceler);
        const { trx } = findProposal(context, proposer, proposal_name);
        // The proposer may withdraw at any time, while others can only clear away an expired
        // proposal.
        check(canceler === proposer || hasExpired(context, trx), 'cannot cancel until expiration');
        removeProposal(context, proposer, proposal_name);
      },
    ),

    exec: action(
      { ...PROPOSAL_ID, executer: 'name' },
      (context, { proposer, proposal_name, executer }) => {
        context.requireAuthority(executer);
        const { row, trx } = findProposal(context, proposer, proposal_name);
        check(!hasExpired(context, trx), 'transaction expired');
        const provided = row.provided_approvals.map(({ level }) => level);
        // Checks against the permissions as they are now, since accounts may have changed them
        // after the proposal or their approval.
        const calls = approvedCalls(context, trx, provided);
        // Removed before the calls run, so that none of them can find and execute the same
        // proposal again. If a call throws, the removal is undone as well.
        removeProposal(context, proposer, proposal_name);
        for (const call of calls) context.runAuthorized(call);
      },
    ),
  },
  [proposals, approvals2, approvals],
);
