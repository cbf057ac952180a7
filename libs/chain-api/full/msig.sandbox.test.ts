/*
 * Runs the client's multi-signature methods against a sandbox chain, on proposals that are created
 * there by transactions. `wrap` only builds the three actions of a proposal, `send` signs actions
 * with one person's key and pushes them, and `propose` combines both to leave an open proposal
 * behind. The tests then compare what the contract's tables, the indexer and dfuse report about
 * it. They share one client, and `send` replaces its signature provider; the chain starts anew
 * before each test.
 */
import { beforeEach, expect, it } from 'vitest';
import { generateActionsForMsigWrapper, getProposalName } from '@/repositories/norvix/proposals';
import {
  control,
  createClient,
  createNames,
  takeRequestPaths,
} from '../../../sandbox/eosio/testClient';
import { seeds } from '../../../sandbox/seeds';
import { MemorySigner } from '../memorySigner';
import type { PushResult } from '../nodeClient';
import type { PlainAction } from '../transactions';

type Person = 'alice' | 'bruno';

const client = createClient('norvix');
const active = (actor: string) => ({ actor, permission: 'active' });

const pay = (from: Person, quantity = '1.0000 NVX'): PlainAction => ({
  account: 'eosio.token',
  name: 'transfer',
  authorization: [active(from)],
  data: { from, to: 'nora', quantity, memo: 'together' },
});

/** Returns the actions that propose the given ones, approve them and execute them. */
async function wrap(proposer: Person, proposalName: string, ...actions: PlainAction[]) {
  // The settings supply the header of the proposed transaction. Its actions are serialised first,
  // because a proposal carries their data in packed form.
  const settings = await client.generateTransactionSettings();
  const trx = { ...settings, actions: await client.api.serializeActions(actions) };
  // The annotation makes this a tuple of exactly one level; without it the type would be an array
  // of any length.
  const authorization: [ReturnType<typeof active>] = [active(proposer)];
  const wrapped = generateActionsForMsigWrapper({ proposalName, authorization, trx });
  // Callers destructure by position, so the order propose, approve, exec matters.
  return wrapped as [propose: PlainAction, approve: PlainAction, exec: PlainAction];
}

function send(by: Person, ...actions: PlainAction[]) {
  // The transaction is signed only with the key of `by`, whichever accounts its actions name as
  // actors. The tests for missing approvals depend on this.
  client.api.signatureProvider = new MemorySigner([seeds[by].privateKey]);
  return client.api.transact({ actions }) as Promise<PushResult>;
}

async function propose(proposer: Person, name: string, action = pay(proposer)) {
  const [proposal] = await wrap(proposer, name, action);
  // Approve and exec are dropped, so the proposal stays open.
  await send(proposer, proposal);
  // Lets time pass, so that a later proposal can land in a later block; the list from dfuse is
  // sorted by block number.
  await control.advance(1000);
}

/**
 * Gives null, not a zero amount, until nora has received the token.
 */
const received = () => control.run('norvix.balance', 'norvix', 'nora', 'NVX');
/** Returns an action in the format of a history. */
const historyAction = (act: unknown) => ({ action_trace: { act } });

beforeEach(() => control.reset());

it('proposes, approves and executes in one transaction', async () => {
  const proposal = getProposalName();
  // Actions run in order, so the proposal already exists when the second one approves it and the
  // third one executes it.
  const { transaction_id } = await send('alice', ...(await wrap('alice', proposal, pay('alice'))));
  expect(await received()).toBe('1.0000 NVX');
  expect(await client.getMsigProposal('alice', proposal)).toBeUndefined();
  // The table row is gone by now, but the indexer still knows the proposal. `payer` comes from the
  // `executer` in the data of the exec action.
  expect(await client.hyperionGetMsig({ proposer: 'alice', proposal })).toMatchObject({
    approvals: { executed: true, provided_approvals: [active('alice')] },
    transaction: { actions: [historyAction(pay('alice'))] },
    executionTransaction: {
      payer: 'alice',
      trx_id: transaction_id,
      cancelled: false,
      published_at: expect.stringMatching(/^\d{4}-/),
    },
  });
});

it('decodes a proposal, and executes it only after everybody has approved it', async () => {
  const actions = [pay('alice'), pay('bruno', '2.0000 NVX')];
  const [proposal, approve, exec] = await wrap('alice', 'rent', ...actions);
  // The proposal also pays from bruno's account, but so far requests only alice's approval.
  await expect(send('alice', proposal)).rejects.toThrow('transaction authorization failed');
  // The action is not serialised before it is sent, so changing its data here is enough. The
  // proposal now waits for two approvals.
  proposal.data.requested = [active('alice'), active('bruno')];
  await send('alice', proposal, approve);

  // The proposal holds packed actions, while the expected result has the readable ones, each
  // wrapped like an entry of a history.
  expect(await client.getFullMsigProposal('alice', 'rent')).toEqual({
    ...(proposal.data.trx as object),
    actions: actions.map(historyAction),
  });
  // Old proposals are still in the first version of the table.
  const old = { proposal_name: 'old', requested_approvals: [], provided_approvals: [] };
  await control.run('eosio.put', 'norvix', 'eosio.msig', 'approvals', 'alice', [old]);
  // The rows of the current table come before those of the first one. Alice has moved to the
  // provided approvals, and bruno is still requested.
  expect(await client.getAccountsMsigProposals('alice')).toMatchObject([
    {
      provided_approvals: [{ level: active('alice') }],
      requested_approvals: [{ level: active('bruno') }],
    },
    old,
  ]);

  await expect(send('alice', exec)).rejects.toThrow('transaction authorization failed');
  // `level` says whose approval is recorded, `authorization` who vouches for the action. This copy
  // names bruno but is still authorised by alice, so it is refused until bruno sends it himself.
  const forBruno = { ...approve, data: { ...approve.data, level: active('bruno') } };
  await expect(send('alice', forBruno)).rejects.toThrow('missing authority of bruno/active');
  // None of the rejected transactions has moved a token.
  expect(await received()).toBeNull();
  await send('bruno', { ...forBruno, authorization: [active('bruno')] });
  await send('alice', exec);
  // Both payments arrive together: 1.0000 + 2.0000 = 3.0000.
  expect(await received()).toBe('3.0000 NVX');
});

it('returns undefined if no proposal has the name, and never the next proposal', async () => {
  await propose('alice', 'second');
  // With "first" as lower bound the node answers with "second", which only the comparison of names
  // filters out.
  expect(await client.getMsigProposal('alice', 'first')).toBeUndefined();
  expect(await client.getFullMsigProposal('alice', 'first')).toBeUndefined();
  expect(await client.hyperionGetMsig({ proposer: 'alice', proposal: 'first' })).toBeUndefined();
  expect(await client.getFullMsigProposal('alice', 'a/b')).toBeUndefined();

  // A name that consists of digits must not be read as a number.
  await propose('alice', '111111');
  // Read as a number, 123451 would lie below all encoded names here. The node would then return
  // "111111", and the comparison of names would turn that into undefined.
  await propose('alice', '123451');
  expect(await client.getMsigProposal('alice', '123451')).toHaveProperty('proposal_name', '123451');
});

it('decodes a nested proposal, and returns undefined for invalid data', async () => {
  const [inner] = await wrap('alice', 'inner', pay('alice'));
  await propose('alice', 'outer', inner);
  const readable = {
    actions: [historyAction({ name: 'propose', data: { trx: { actions: [pay('alice')] } } })],
  };
  // Only the outer action gets the history wrapper; the actions of the transaction inside it are
  // decoded but stay plain.
  expect(await client.getFullMsigProposal('alice', 'outer')).toMatchObject(readable);
  const indexed = await client.hyperionGetMsig({ proposer: 'alice', proposal: 'outer' });
  expect(indexed?.transaction).toMatchObject(readable);
  // "abcd" is valid hexadecimal, but its two bytes are too short even for the expiration of a
  // transaction.
  for (const text of ['', 'abcd', 'no hex']) {
    expect(await client.parsePackedMsig(text)).toBeUndefined();
  }
});

it("decodes other contracts' actions with their ABIs, and throws without one", async () => {
  const carrying = (account: string) => {
    // The data contain the name "alice" twice, and then the number 5.
    const data = '0000000000855c340000000000855c3405000000';
    const trx = { actions: [{ account, name: 'buyrambytes', authorization: [], data }] };
    return [{ account: 'eosio.wrap', name: 'exec', authorization: [], data: { trx } }];
  };
  expect(await client.parsePackedMsigActions(carrying('eosio'))).toMatchObject([
    historyAction({ data: { trx: { actions: [{ data: { payer: 'alice', bytes: 5 } }] } } }),
  ]);
  // Unlike `parsePackedMsig`, this method does not catch the error, so it reaches the caller.
  await expect(client.parsePackedMsigActions(carrying('nora'))).rejects.toThrow('has no contract');
});

it('finds a proposal whose block contains another proposal, and returns who cancelled it', async () => {
  const [first] = await wrap('alice', 'first', pay('alice'));
  const [second] = await wrap('alice', 'second', pay('alice', '2.0000 NVX'));
  // One transaction puts both proposals into the same block. The amounts differ, so that mixing
  // them up would show.
  await send('alice', first, second);
  const indexed = () => client.hyperionGetMsig({ proposer: 'alice', proposal: 'first' });
  expect((await indexed())?.transaction?.actions).toEqual([historyAction(pay('alice'))]);

  // The contract lets an account other than the proposer cancel only an expired proposal. One hour
  // exceeds the lifetime that the generated settings give it.
  await control.advance(3_600_000);
  const data = { proposer: 'alice', proposal_name: 'first', canceler: 'bruno' };
  await control.run('norvix.execute', 'norvix', 'eosio.msig', 'cancel', data, 'bruno');
  // The data of a cancel action have no `executer`, so `payer` is the `canceler`.
  expect((await indexed())?.executionTransaction).toMatchObject({
    payer: 'bruno',
    cancelled: true,
  });
});

it('lists all proposers from the table, or from dfuse with the newest first', async () => {
  await propose('alice', 'one');
  await propose('alice', 'two');
  await propose('bruno', 'three');
  // Bruno's proposal is the newest, so he comes first; within alice's rows "two" precedes "one"
  // for the same reason.
  expect(await createClient('norvix', { HISTORY_TYPES: ['dfuse'] }).getAllMsigs()).toMatchObject([
    { scope: 'bruno', rows: [{ key: 'three' }] },
    { scope: 'alice', rows: [{ key: 'two' }, { key: 'one' }] },
  ]);

  const others = createNames(100);
  const rows = [await client.getMsigProposal('alice', 'one')];
  for (const scope of others) {
    await control.run('eosio.put', 'norvix', 'eosio.msig', 'proposal', scope, rows);
  }
  // Discards the paths recorded so far, so that the count at the end covers only `getAllMsigs`.
  await takeRequestPaths();
  // The 102 proposers are on two pages of the table.
  const proposers = await client.getAllMsigs();
  expect(proposers.map(({ scope }) => scope)).toEqual(['alice', 'bruno', ...others]);
  // The table tells only how many proposals there are, and not their names.
  expect(proposers[0]?.rows).toEqual([{ key: '' }, { key: '' }]);
  // The pages hold 100 and 2 proposers. The empty `more` of the second one ends the loop without a
  // third request.
  expect(await takeRequestPaths()).toHaveLength(2);
});
