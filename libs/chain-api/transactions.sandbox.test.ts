/*
 * Sends payments through a client to a sandbox of nodes and indexers, and judges them by how far
 * alice's balance has fallen as well as by the answer. A test may first make nodes lie, fail or
 * hang through `control`, then has the client prepare, sign and broadcast, and reads the balance
 * last, because `spent()` resets the sandbox. The sandbox is shared by the tests and reset before
 * each one, while clients are built anew by `connect`. Faults set before the call also meet the
 * requests that precede signing; those set by the signature provider meet what follows it.
 */
import { setChainSettings } from '@libs/chain-constants/chainSettings';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { type Fault, SandboxControl } from '../../sandbox/control';
import { seeds } from '../../sandbox/seeds';
import { ApiClass, type Endpoints } from './apiClass';
import { markAsFailed } from './failedNodes';
import { MemorySigner } from './memorySigner';
import { UnconfirmedError } from './rpcError';
import type { SignArguments, SignatureProvider } from './transactionApi';
import type { PackedAction, PlainTransaction } from './transactions';

/**
 * The cast hides that `walletPage` may be absent. In that case the module fails to load two lines
 * further on, where `explorerApi` is read.
 */
const settings = globalThis.walletPage?.settings as WalletSettings;
setChainSettings(settings);
/**
 * `origin` drops the path of the explorer's URL, so the sandbox is steered through the same host
 * and port that serve its API.
 */
const control = new SandboxControl(new URL(settings.explorerApi).origin);
const options = { blocksBehind: 300 };

const transfer = (quantity: string, memo = 'thanks'): PlainTransaction => ({
  actions: [
    {
      account: 'eosio.token',
      name: 'transfer',
      authorization: [{ actor: 'alice', permission: 'active' }],
      data: { from: 'alice', to: 'bruno', quantity, memo },
    },
  ],
});

/**
 * Two accounts with different keys: alice pays in these tests, and bruno's key serves to sign
 * where hers is needed.
 */
const alice = new MemorySigner([seeds.alice.privateKey]);
const bruno = new MemorySigner([seeds.bruno.privateKey]);

/** Creates a provider that reports alice's key, and signs with the given function. */
const providerWith = (sign: SignatureProvider['sign']): SignatureProvider => ({
  // Whatever `sign` does, the client is told of alice's key, so a test can change the signature
  // alone and leave the choice of keys as it is for her.
  getAvailableKeys: () => alice.getAvailableKeys(),
  sign,
});

/**
 * Builds a new client on each call. Without `endpoints` it keeps the nodes from its settings; a
 * test passes `rpcEndpoints` to put others in their place.
 */
function connect(provider: SignatureProvider = alice, endpoints: Endpoints = {}) {
  const client = new ApiClass('norvix');
  client.initialize(client.constants, endpoints);
  client.api.signatureProvider = provider;
  return client;
}

/** Resets the sandbox, and returns what alice had spent until then, in units of 0.0001 NVX. */
async function spent(): Promise<number> {
  // Removing every non-digit turns "1.2345 NVX" into 12345, which works because the amount has a
  // fixed four decimals and the symbol has no digits. A missing balance becomes NaN, so that a
  // comparison with 0 fails instead of passing by accident.
  const units = async () => Number((await connect().getEosBalance('alice'))?.replace(/\D/g, ''));
  // The balance has to be read before the reset. What the reset restores is the starting balance,
  // and the difference between the two is what was spent. A node must be able to answer here, so
  // tests that break all nodes lift the faults first.
  const now = await units();
  await control.reset();
  return (await units()) - now;
}

beforeEach(() => control.reset());
// If a test fails while `setTimeout` is faked, its own call to restore the timers is not reached,
// and later tests would wait for timeouts that do not fire.
afterEach(() => {
  vi.useRealTimers();
});

it('moves money with a signed transfer, which all services then report', async () => {
  const client = connect();
  const result = await client.api.transact(transfer('1.2345 NVX'), options);
  expect(result).toMatchObject({ processed: { block_num: expect.any(Number) } });

  // The same transfer is looked up in four places: the balance at a node, two token lists, and
  // bruno's newest action.
  const [balance, light, indexed, { actions }] = await Promise.all([
    client.getEosBalance('alice'),
    client.lightGetTokens('alice'),
    client.hyperionGetTokensForAccount('alice'),
    client.getActionsFromHyperion('bruno', { limit: 1 }),
  ]);
  // The lists give the amount without its symbol, so the symbol is added to compare them with the
  // node's text, such as "1.2345 NVX".
  for (const tokens of [light, indexed]) {
    const found = tokens?.find(({ currency }) => currency === 'NVX');
    expect(`${found?.amountText} NVX`).toBe(balance);
  }
  expect(actions[0]?.action_trace).toMatchObject({
    act: { data: { from: 'alice', to: 'bruno', amount: '1.2345', memo: 'thanks' } },
    trx_id: 'transaction_id' in result && result.transaction_id,
  });
  expect(await spent()).toBe(12345);
});

it('asks each node only once for its newest block', async () => {
  await connect().api.transact(transfer('1.0000 NVX'), options);
  const paths = (await control.requests()).map(({ path }) => path);
  // The total equals the number of nodes, so a second round of `get_info` within one payment would
  // make this fail.
  expect(paths.filter((path) => path.endsWith('get_info'))).toHaveLength(nodes.length);
});

it('returns a signed transaction without broadcasting it', async () => {
  const { api } = connect();
  const result = await api.transact(transfer('2.0000 NVX'), { ...options, broadcast: false });
  // The expiration has exactly 19 characters, as in "2030-01-01T00:00:00", so neither milliseconds
  // nor a "Z" may follow. The actions are expected with their data as plain fields, not as
  // hexadecimal.
  expect(result).toMatchObject({
    signatures: [expect.stringMatching(/^SIG_K1_/)],
    transactionHeader: {
      expiration: expect.stringMatching(/^[\dT:-]{19}$/),
      ref_block_num: expect.any(Number),
      delay_sec: 0,
      context_free_actions: [],
      transaction_extensions: [],
      actions: transfer('2.0000 NVX').actions,
    },
  });
  expect(await spent()).toBe(0);
});

/**
 * Tests further up use `nodes` too. That works because their callbacks run after the whole module
 * has been evaluated.
 */
const { nodes } = settings.norvix.norvix;
const foreignChain = settings.norvix['norvix-test'].chainId;

// In the first case bruno's signer is handed his own keys as the required ones, as the client
// knows of alice's alone. In the second the key is right, but the chain's id is part of what is
// signed, so the signature does not fit this chain. Both end in the same refusal.
it.each<[string, SignatureProvider['sign']]>([
  [
    'by another key',
    async (args) => bruno.sign({ ...args, requiredKeys: await bruno.getAvailableKeys() }),
  ],
  ['for another chain', (args) => alice.sign({ ...args, chainId: foreignChain })],
])('moves no money when a transfer is signed %s', async (_, sign) => {
  const { api } = connect(providerWith(sign));
  await expect(api.transact(transfer('1.0000 NVX'), options)).rejects.toMatchObject({
    code: 3090003,
  });
  expect(await spent()).toBe(0);
});

it('throws the message of the contract', async () => {
  const { api } = connect();
  await expect(api.transact(transfer('9999999999.0000 NVX'), options)).rejects.toMatchObject({
    code: 3050003,
    message: 'assertion failure with message: overdrawn balance',
  });
});

it('executes a transaction once, however often it is broadcast, and never after its expiration', async () => {
  const { api } = connect();
  const sign = async (quantity: string) => {
    const signed = await api.transact(transfer(quantity), { ...options, broadcast: false });
    // Narrows the result to its signed form, which `pushSignedTransaction` needs.
    if (!('serializedTransaction' in signed)) throw new Error('The transaction was broadcast');
    return signed;
  };
  // Both are signed before the clock moves, so that the second one's expiration can pass while it
  // is unsent. Their amounts differ, which keeps them two distinct transactions.
  const first = await sign('1.0000 NVX');
  const second = await sign('2.0000 NVX');
  const { transaction_id } = await api.pushSignedTransaction(first);
  // Repeating a broadcast has to succeed with the same id, since a caller who lost the first
  // response will try again.
  expect(await api.pushSignedTransaction(first)).toMatchObject({ transaction_id });
  // One hour in milliseconds. The second transaction is refused afterwards, so of 1.0000 and
  // 2.0000 NVX the first alone is spent: 10000 units.
  await control.advance(3_600_000);
  await expect(api.pushSignedTransaction(second)).rejects.toMatchObject({ code: 3040005 });
  expect(await spent()).toBe(10000);
});

it('does not ask for keys if all nodes belong to another network', async () => {
  const getAvailableKeys = vi.fn(alice.getAvailableKeys);
  const { nodes } = settings.norvix['norvix-test'];
  // The client is built for one network but gets the nodes of another. The spy stands after the
  // spread so that it replaces the provider's own `getAvailableKeys`.
  const { api } = connect(
    { ...providerWith(alice.sign), getAvailableKeys },
    { rpcEndpoints: nodes },
  );
  await expect(api.transact(transfer('1.0000 NVX'), options)).rejects.toThrow('Invalid Network');
  expect(getAvailableKeys).not.toHaveBeenCalled();
});

it('pays through the other nodes if the first one is out of sync', async () => {
  const { api, rpc } = connect();
  // Everything but the time is genuine, so the node can be rejected for its lag and for no other
  // reason.
  const info = { ...(await rpc.get_info()), head_block_time: '2024-01-01T00:00:00.000' };
  await control.fault('norvix/node1', { body: JSON.stringify(info) });
  await api.transact(transfer('1.0000 NVX'), options);
  const pushes = (await control.requests()).filter(({ path }) => path.includes('push'));
  // The payment goes to both remaining nodes and not to the first. Their order is not fixed, hence
  // the sorting, and two broadcasts still spend 1.0000 NVX once.
  expect(pushes.map(({ service }) => service).sort()).toEqual(['norvix/node2', 'norvix/node3']);
  expect(await spent()).toBe(10000);
});

it('a node whose time is ahead cannot keep a payment and broadcast it hours later', async () => {
  const { api, rpc } = connect();
  const info = await rpc.get_info();
  const head_block_time = '2099-01-01T00:00:00.000';
  await control.fault('norvix/node1', {
    path: '/v1/chain/get_info',
    body: JSON.stringify({ ...info, head_block_time }),
  });
  const unsent = { ...options, broadcast: false };
  const signed = await api.transact(transfer('1.0000 NVX'), unsent);
  const end = 'transactionHeader' in signed && signed.transactionHeader.expiration;
  // The header's time lacks a zone, and without the "Z" it would be parsed as local time. Should
  // the header be missing, `end` is false, the date becomes NaN and the comparison fails.
  expect(Date.parse(`${end}Z`)).toBeLessThan(Date.now() + 3_600_000);
});

it('one node alone cannot name the accounts of a key while the others are away', async () => {
  // This leaves one node. Its word is enough for an account that the caller has named, but not for
  // the question which accounts belong to a key.
  for (const node of ['node1', 'node2']) await control.fault(`norvix/${node}`, { status: 502 });
  const { rpc } = connect();
  await expect(rpc.get_account('alice')).resolves.toMatchObject({ account_name: 'alice' });
  const keys = [seeds.alice.publicKey];
  await expect(rpc.get_accounts_by_authorizers([], keys)).rejects.toThrow();
});

it.each([1, -1])("pays although the device's clock is wrong by %i hours", async (hours) => {
  // The sandbox's clock is moved instead of the device's, hence the minus sign: for 1 it goes back
  // an hour, which leaves the device an hour ahead.
  await control.advance(-hours * 3_600_000);
  await connect().api.transact(transfer('1.0000 NVX'), options);
  expect(await spent()).toBe(10000);
});

it.each<[string, string, Fault]>([
  ['number of the newest block', 'get_info', { body: '{"head_block_num":4000000000}' }],
  ['number of an old block', 'get_info', { body: '{"head_block_num":400}' }],
  ['final block', 'get_info', { body: `{"last_irreversible_block_id":"${'ab'.repeat(32)}"}` }],
  ['reference', 'get_block', { body: `{"id":"${'ab'.repeat(32)}"}` }],
  ['refusal', 'get_block', { status: 500, body: '{"code":500,"error":{"code":3100002}}' }],
])('the first node cannot block all payments with a false %s', async (_, call, fault) => {
  const { api, rpc } = connect();
  const body = JSON.parse(fault.body ?? '');
  // A false `get_info` is the genuine response with one member replaced, fetched before the fault
  // is set. A false `get_block` replaces the whole body.
  const response = call === 'get_info' ? { ...(await rpc.get_info()), ...body } : body;
  const path = `/v1/chain/${call}`;
  await control.fault('norvix/node1', { ...fault, path, body: JSON.stringify(response) });
  await api.transact(transfer('1.0000 NVX'), options);
  // The second payment passes no `blocksBehind`, so the default way to choose a reference has to
  // withstand the same lie. Two payments of 1.0000 NVX make 20000 units.
  await api.transact(transfer('1.0000 NVX'));
  expect(await spent()).toBe(20000);
});

it('while another node is away, the first one cannot block each payment with a false reference', async () => {
  const path = '/v1/chain/get_block';
  await control.fault('norvix/node1', { path, body: `{"id":"${'ab'.repeat(32)}"}` });
  await control.fault('norvix/node2', { status: 503 });
  const { api } = connect();
  // These values lie at both ends of the range of `Math.random`, so that a choice between the
  // lying node and the honest one can fall either way. A payment with the false reference may
  // fail, which is why its error is dropped; the sum requires that exactly one of the two goes
  // through.
  for (const chance of [0, 0.99]) {
    vi.spyOn(Math, 'random').mockReturnValueOnce(chance);
    await api.transact(transfer('1.0000 NVX'), options).catch(() => {});
  }
  expect(await spent()).toBe(10000);
});

it('the first one cannot name the reference alone after all requests have failed once', async () => {
  const { api, rpc } = connect();
  const info = await rpc.get_info();
  // The honest prefix for this `info` is taken before any fault, and the later call with the same
  // `info` must reproduce it.
  const { ref_block_prefix } = await api.generateTapos(info, {}, 300);
  const path = '/v1/chain/get_block';
  await control.fault('norvix/node1', { path, body: `{"id":"${'ab'.repeat(32)}"}` });
  const fetch = vi.spyOn(globalThis, 'fetch');
  // One rejection for each node, queued right before the call, so that its first round fails
  // everywhere. The round after it reaches the lying node again, whose answer must not be accepted
  // merely because the others have just failed.
  for (const _ of nodes) fetch.mockRejectedValueOnce(new TypeError('fetch failed'));
  expect(await api.generateTapos(info, {}, 300)).toMatchObject({ ref_block_prefix });
});

it('the first one cannot name the reference if another node has failed once', async () => {
  const { api, rpc } = connect();
  const info = await rpc.get_info();
  const { ref_block_prefix } = await api.generateTapos(info, {}, 300);
  const path = '/v1/chain/get_block';
  const body = `{"id":"${'ab'.repeat(32)}"}`;
  const random = vi.spyOn(Math, 'random');
  // Pairs of a random value and a delay in milliseconds. The last one holds the false answer back
  // for 5.5 seconds, so that it arrives long after the other node's failure.
  for (const [chance, delay] of [
    [0, 0],
    [0.99, 0],
    [0.99, 5500],
  ] as const) {
    random.mockReturnValue(chance);
    await control.fault('norvix/node1', { path, body, delay });
    // This failure is used up after one request, so it is set again in each round.
    await control.fault('norvix/node2', { path, status: 502, times: 1 });
    expect(await api.generateTapos(info, {}, 300)).toMatchObject({ ref_block_prefix });
  }
  random.mockRestore();
});

/** Makes a node respond to all broadcasts with this error, without executing them. */
const refuseAt = (node: string, code: number) =>
  control.fault(`norvix/${node}`, {
    path: '/v1/chain/push_transaction',
    status: 500,
    body: JSON.stringify({ code: 500, error: { code } }),
  });

it('a false node cannot withhold a payment, even if all others have failed a moment ago', async () => {
  // The mark is given by the node's URL, before a client exists, so a new client meets it too. The
  // first node is then the one without a recent failure.
  for (const node of nodes.slice(1)) markAsFailed(node);
  // This is the code with which a contract refuses an overdrawn transfer in an earlier test, so
  // the lie looks like a genuine refusal.
  await refuseAt('node1', 3050003);
  await connect().api.transact(transfer('1.0000 NVX'), options);
  expect(await spent()).toBe(10000);
});

it('reports an unknown outcome after 10 seconds if all nodes hang', async () => {
  const { rpc } = connect();
  await control.fault('norvix/node*', { hang: true });
  // Just these two are faked, so that the requests to the sandbox go on while the client's timeout
  // is under the test's control.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  const signed = { signatures: [], serializedTransaction: new Uint8Array(1) };
  // The rejection is caught at once and kept as a value, as it occurs while the timers advance,
  // before anything awaits it.
  const outcome = rpc.push_transaction(signed).catch((error) => error);
  // Every node must have been asked before the 10 seconds pass, or the test would not show that
  // all of them hang.
  await vi.waitFor(async () => expect(await control.requests()).toHaveLength(nodes.length));
  await vi.advanceTimersByTimeAsync(10_000);
  vi.useRealTimers();
  expect(await outcome).toBeInstanceOf(UnconfirmedError);
});

it('a refused payment does not count as executed because a false node says so', async () => {
  await refuseAt('node1', 3040008);
  // The amount exceeds alice's balance, so the honest nodes refuse it while the first one claims
  // the opposite. Neither is believed, and the outcome stays open.
  const payment = connect().api.transact(transfer('9999999999.0000 NVX'), options);
  await expect(payment).rejects.toThrow(UnconfirmedError);
});

/**
 * Creates a provider that makes the given nodes fail when it signs. If they truncate their response, they
 * still execute the request.
 */
const failingAfterSigning = (nodes: string, fault: Fault = { truncate: true }) =>
  providerWith(async (args: SignArguments) => {
    // Set while signing, so that the requests which prepare the transaction are still answered
    // properly and the fault strikes the broadcast.
    await control.fault(nodes, fault);
    return alice.sign(args);
  });

/** The response of a node whose own limit of CPU time is exceeded. */
const CPU_LIMIT: Fault = { status: 500, body: '{"code":500,"error":{"code":3080004}}' };

it.each<[string, Fault]>([
  ['gets lost', { truncate: true }],
  ['does not come from a node', { body: '{"message":"Welcome"}' }],
  ['is about another payment', { body: JSON.stringify({ transaction_id: 'ab'.repeat(32) }) }],
  ['is "Busy"', { busy: true }],
  ["is about the node's CPU limit", CPU_LIMIT],
])('asks the next node if the response to a payment %s, and pays only once', async (_, fault) => {
  const { api } = connect(failingAfterSigning('norvix/node1', fault));
  // The false id in the third case has the form checked here as well, so the pattern alone proves
  // little. The balance shows that the payment was made, and made once, even where the first node
  // executed it and its response was lost.
  await expect(api.transact(transfer('1.0000 NVX'), options)).resolves.toMatchObject({
    transaction_id: expect.stringMatching(/^[0-9a-f]{64}$/),
  });
  expect(await spent()).toBe(10000);
});

it.each<[string, Fault, number]>([
  ['no node responds', { truncate: true }, 10000],
  ['all nodes are busy', { busy: true }, 0],
  ['all nodes limit their requests', { busy: true, status: 429 }, 0],
])('reports a payment as unconfirmed if %s', async (_, fault, units) => {
  // The number is what is really spent: a truncated response hides a payment that was executed, a
  // busy node executes none. The caller gets the same error for both, as it cannot tell them
  // apart.
  const { api } = connect(failingAfterSigning('norvix/node*', fault));
  await expect(api.transact(transfer('1.0000 NVX'), options)).rejects.toThrow(UnconfirmedError);
  await control.fault('norvix/node*', null);
  expect(await spent()).toBe(units);
});

it("reports a payment as refused at the nodes' CPU limits only if every node has responded", async () => {
  const { api } = connect(failingAfterSigning('norvix/node*', CPU_LIMIT));
  await expect(api.transact(transfer('1.0000 NVX'), options)).rejects.toMatchObject({
    code: 3080004,
  });
  const loseFirstResponse = providerWith(async (args) => {
    await control.fault('norvix/node1', { truncate: true });
    return alice.sign(args);
  });
  // The first node works again until the next signature, so that it can supply the data for the
  // header while the others still answer with their CPU limit.
  await control.fault('norvix/node1', null);
  api.signatureProvider = loseFirstResponse;
  await expect(api.transact(transfer('1.0000 NVX'), options)).rejects.toThrow(UnconfirmedError);
  await control.fault('norvix/node*', null);
  // The first attempt cost nothing. The second was executed by the node whose response was lost,
  // which is why it may not be called refused.
  expect(await spent()).toBe(10000);
});

it.each([
  ['get_block', {}, 'the requested block'],
  ['get_info', { chain_id: settings.norvix.norvix.chainId }, 'its newest block'],
])(
  'signs nothing if the response to %s is %j, and asks the next node',
  async (call, body, what) => {
    const sign = vi.fn((args: SignArguments) => alice.sign(args));
    const { api } = connect(providerWith(sign));
    await control.fault('norvix/node*', { path: `/v1/chain/${call}`, body: JSON.stringify(body) });
    await expect(api.transact(transfer('1.0000 NVX'), options)).rejects.toThrow(
      `No data about ${what}`,
    );
    expect(sign).not.toHaveBeenCalled();

    // The other two nodes keep their useless response, so this payment succeeds only if the client
    // moves on to the third. It uses the same client, which must not be stuck after the failure.
    await control.fault('norvix/node3', null);
    await api.transact(transfer('1.0000 NVX'), options);
    expect(await spent()).toBe(10000);
  },
);

it('a node with a false ABI cannot redirect a payment, or disguise one that a site requests', async () => {
  // The order of the fields is the trick. Memo and receiver have changed places, and "carol" is
  // valid as a name just as "bruno" is as a string, so a payment written by this ABI would
  // serialise without an error and go to carol.
  const fields = { from: 'name', memo: 'name', quantity: 'asset', to: 'string' };
  const abi = {
    version: 'eosio::abi/1.2',
    types: [{ new_type_name: 'transfer', type: 'other' }],
    structs: [
      {
        name: 'other',
        base: '',
        fields: Object.entries(fields).map(([name, type]) => ({ name, type })),
      },
    ],
    actions: ['transfer', 'give'].map((name) => ({ name, type: 'transfer' })),
  };
  // All nodes tell the same lie, so comparing their answers could not reveal it.
  await control.fault('norvix/node*', { path: '/v1/chain/get_abi', body: JSON.stringify({ abi }) });
  const client = connect();
  const payment = transfer('100.0000 NVX', 'carol');
  await client.api.transact(payment, options);
  const { actions } = await client.getActionsFromHyperion('alice', { limit: 1 });
  expect(actions[0]?.action_trace.act.data).toMatchObject({ to: 'bruno', memo: 'carol' });

  const [packed] = (await client.api.serializeActions(payment.actions)) as [PackedAction];
  // Reads the same bytes under another account or action name, and returns the receiver that the
  // user would see.
  const shown = async (change: object) =>
    (await client.requested.read({ ...packed, ...change })).data.to;
  expect(await shown({})).toBe('bruno');
  // This account is not among the contracts that the wallet lists by name, yet its transfer is
  // read in the shared form.
  expect(await shown({ account: 'any.token' })).toBe('bruno');
  // Only a node knows the fields of an action that is unknown to the wallet.
  expect(await shown({ name: 'give' })).toBe('carol');
});
