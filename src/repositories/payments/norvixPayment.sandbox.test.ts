import { MemorySigner } from '@libs/chain-api/memorySigner';
import { NodeClient } from '@libs/chain-api/nodeClient';
import { UnconfirmedError } from '@libs/chain-api/rpcError';
import { sha256 } from '@noble/hashes/sha2.js';
import { bytesToHex } from '@noble/hashes/utils.js';
import { beforeEach, expect, test, vi } from 'vitest';
import { appService } from '@/services/appService';
import { settings } from '@/settings/settings';
import { EBlockchains } from '@/types/chains';
import { type Fault, SandboxControl } from '../../../sandbox/control';
import { seeds } from '../../../sandbox/seeds';
import { initRepositories } from '../initRepositories';
import { ownAction } from '../norvix/ownAction';
import { PaymentRestoredError } from './lastPayments';
import { type Outcome, outcomeOf } from './outcomeForTests';
import { noteThatUserHasLeft, PaidEarlierError } from './payOnce';

const control = new SandboxControl(new URL(settings.explorerApi).origin);
beforeEach(() => control.reset());

vi.mock('@/lib/wait', async (original) => ({
  ...(await original<object>()),
  wait: (ms: number) => control.advance(ms),
}));

const auth = { actor: 'alice', permission: 'active' };
const HOUR = 3_600_000;
const WRAP_SERVER = 'explorer-api/norvix-wrap-public2';

/** Breaks the broadcasts, and everything by which the wallet could look them up. */
const breakPushes = (fault: Fault) =>
  control.fault('norvix/node*', {
    path: ['/v1/chain/push_transaction', '/v1/history/get_transaction'],
    ...fault,
  });
const mendNodes = () => control.fault('norvix/node*', null);

async function start(to = 'bruno') {
  await appService.initialize();
  const repositories = await initRepositories();
  if (repositories.family !== EBlockchains.NORVIX)
    throw new Error('These are not the Norvix repositories');
  const { transaction } = repositories;
  const signer = new MemorySigner([seeds.alice.privateKey]);
  const sign = vi.spyOn(signer, 'sign');
  transaction.initSignatureProvider(signer);

  const memo = crypto.randomUUID();
  const asset = { quantity: '1.0000 NVX', contract: 'eosio.token' };
  const press = () => transaction.sendToken({ asset, from: 'alice', to, memo, auth });
  const executed = async () =>
    (await control.run<{ data: { memo?: string } }[]>('norvix.history', 'norvix', 'alice')).filter(
      ({ data }) => data.memo === memo,
    ).length;
  return { transaction, sign, memo, press, executed };
}

test.each<[string, Fault, wait: number, signatures: number]>([
  ['was executed', { truncate: true }, 0, 1],
  ['was executed long ago', { truncate: true }, HOUR, 1],
  ['never arrived', { busy: true }, 0, 1],
  ['never arrived and has expired', { busy: true }, HOUR, 2],
])('a payment of unknown outcome that %s is made once', async (_, fault, wait, signatures) => {
  const { sign, press, executed } = await start();
  await breakPushes(fault);
  await expect(press()).rejects.toBeInstanceOf(UnconfirmedError);
  await mendNodes();
  await control.advance(wait);
  await press();
  expect(await executed()).toBe(1);
  expect(sign).toHaveBeenCalledTimes(signatures);
});

const refusal = (code: number): Fault => ({
  status: 500,
  body: JSON.stringify({ code: 500, error: { code } }),
});
/** The response of a node that has no CPU time left for the account. */
const CPU_LIMIT = refusal(3080004);
const EXPIRED = refusal(3040005);

test.each<[string, ofOne: Fault, ofOthers: Fault, Outcome]>([
  ['refuses it, and all others do so too', CPU_LIMIT, CPU_LIMIT, 'failed'],
  ['refuses it, and no other responds', CPU_LIMIT, { busy: true }, 'unknown'],
  ['reports that it has expired, and all others refuse it', EXPIRED, CPU_LIMIT, 'failed'],
])(
  'a payment is signed once if a node, which could broadcast it later, %s',
  async (_, ofOne, ofOthers, told) => {
    const { sign, press, executed } = await start();
    const path = '/v1/chain/push_transaction';
    const [first, ...others] = ['norvix/node1', 'norvix/node2', 'norvix/node3'] as const;
    await control.fault(first, { path, ...ofOne });
    for (const node of others) await control.fault(node, { path, ...ofOthers });
    expect(await outcomeOf(press())).toBe(told);
    for (const node of others) await control.fault(node, null);
    expect(await outcomeOf(press())).toBe('sent');
    expect([await executed(), sign.mock.calls.length]).toEqual([1, 1]);
  },
);

test('if no history responds, a refusal as a duplicate proves a payment, but an expired payment stays unknown', async () => {
  for (const wait of [0, HOUR]) {
    // No later test pays this recipient, because the outcome stays unknown.
    const { sign, press, executed } = await start('nora');
    await breakPushes({ truncate: true });
    await expect(press()).rejects.toBeInstanceOf(UnconfirmedError);
    await control.fault('norvix/node*', { path: '/v1/history', status: 502 });
    await control.advance(wait);
    if (wait === 0) await press();
    else await expect(press()).rejects.toBeInstanceOf(UnconfirmedError);
    expect([await executed(), sign.mock.calls.length]).toEqual([1, 1]);
  }
});

/** Makes a payment that a shop has requested. */
function payShop(
  transaction: Awaited<ReturnType<typeof start>>['transaction'],
  memo: string,
  quantity: string,
) {
  const data = { from: 'alice', to: 'bruno', quantity, memo };
  const actions = [ownAction(auth, 'eosio.token', 'transfer', data)];
  const sign = async () => {
    const signed = await transaction.transact({ actions }, auth, { broadcast: false });
    const { signatures = [], serializedTransaction = new Uint8Array() } = signed;
    return { signatures, serializedTransaction };
  };
  return transaction.sendRequested(actions, sign, 'a shop');
}

test.each<[string, Fault, Outcome]>([
  ['was executed', { truncate: true }, 'paid earlier'],
  ['can still be executed', { busy: true }, 'unknown'],
])(
  'a shop that asks again with a new price is held back once if the first payment %s',
  async (_, fault, told) => {
    const { transaction, memo } = await start();
    const ask = (price: string) => outcomeOf(payShop(transaction, memo, `${price}.0000 NVX`));
    await breakPushes(fault);
    expect(await ask('10')).toBe('unknown');
    await mendNodes();
    expect([await ask('11'), await ask('11')]).toEqual([told, 'sent']);
    // Other orders are paid at once.
    if (told === 'paid earlier')
      expect([await ask('12'), await ask('13')]).toEqual(['sent', 'sent']);
  },
);

test.each(['token', 'requested'] as const)(
  'a payee cannot bring back a %s payment that the network had lost, after the user has repeated it',
  async (kind) => {
    const { transaction, sign, memo, press: sendToken, executed } = await start();
    const press = kind === 'token' ? sendToken : () => payShop(transaction, memo, '1.0000 NVX');
    await control.fault('norvix/node*', { path: '/v1/chain/push_transaction', ...CPU_LIMIT });
    expect(await outcomeOf(press())).toBe('failed');
    await mendNodes();
    await control.run('norvix.drop', 'norvix', settings.norvix.norvix.nodes.length);
    expect([await outcomeOf(press()), await executed()]).toEqual(['sent', 0]);
    // A site gets the receipt of its payment.
    expect(await outcomeOf(press())).toBe(kind === 'token' ? 'paid earlier' : 'sent');
    // The payee's own node knows the signed transactions, which are valid for ten minutes.
    const lost = await sign.mock.results.at(-1)?.value;
    await new NodeClient(settings.norvix.norvix.nodes).push_transaction(lost);
    expect(await executed()).toBe(1);
    // As long as nothing is lost, each press makes a payment.
    for (const count of [2, 3]) {
      expect([await outcomeOf(press()), await executed()]).toEqual(['sent', count]);
    }
  },
);

test('a node that denies that an earlier payment has expired cannot block the next one', async () => {
  const { press } = await start();
  expect(await outcomeOf(press())).toBe('sent');
  await control.advance(HOUR);
  await control.fault('norvix/node1', { path: '/v1/chain/push_transaction', ...refusal(3090003) });
  // This node is asked last for some minutes.
  await control.fault('norvix/node3', { status: 502, times: 1 });
  expect(await outcomeOf(press())).toBe('sent');
});

test('after the network has lost a payment, a different one to the same payee is held back once', async () => {
  const { transaction, memo, press, executed } = await start();
  await control.run('norvix.drop', 'norvix', settings.norvix.norvix.nodes.length);
  expect([await outcomeOf(press()), await executed()]).toEqual(['sent', 0]);
  const asset = { quantity: '2.0000 NVX', contract: 'eosio.token' };
  const payMore = () => transaction.sendToken({ asset, from: 'alice', to: 'bruno', memo, auth });
  const told = await payMore().catch((error) => error);
  expect(told).toBeInstanceOf(PaymentRestoredError);
  // Without the time, the user could think of another day's payment.
  expect(told).toMatchObject({ madeAt: expect.any(Number) });
  expect(await executed()).toBe(1);
  expect([await outcomeOf(payMore()), await executed()]).toEqual(['sent', 2]);
});

test('a payment is not called failed if one node has accepted it, since others may have got it from there', async () => {
  const { sign, press, executed } = await start();
  for (const node of ['norvix/node2', 'norvix/node3'] as const) {
    await control.fault(node, { path: '/v1/chain/push_transaction', ...CPU_LIMIT });
  }
  await control.run('norvix.drop', 'norvix', 1);
  expect([await outcomeOf(press()), await executed()]).toEqual(['unknown', 0]);
  await mendNodes();
  noteThatUserHasLeft();
  expect(await outcomeOf(press())).toBe('paid earlier');
  expect([await executed(), sign.mock.calls.length]).toEqual([1, 1]);
});

test('a history that lists a payment without its execution does not prove that it was made', async () => {
  const { sign, press, executed } = await start();
  await breakPushes({ busy: true });
  await expect(press()).rejects.toBeInstanceOf(UnconfirmedError);
  const signed = await sign.mock.results[0]?.value;
  const id = bytesToHex(sha256(signed.serializedTransaction));
  const body = JSON.stringify({ id, block_num: 7, traces: [] });
  await control.fault('norvix/node*', { path: '/v1/history', body });
  await press();
  expect(await executed()).toBe(1);
});

test('one false history cannot report a payment as made that was refused or never arrived', async () => {
  for (const [fault, told] of [
    [CPU_LIMIT, 'failed'],
    [{ busy: true }, 'unknown'],
  ] as const) {
    const { sign, press, executed } = await start('dana');
    await control.fault('norvix/node*', { path: '/v1/chain/push_transaction', ...fault });
    expect(await outcomeOf(press())).toBe(told);
    await mendNodes();
    await control.advance(HOUR);
    const signed = await sign.mock.results[0]?.value;
    const id = bytesToHex(sha256(signed.serializedTransaction));
    const body = JSON.stringify({ id, block_num: 7, traces: [{}] });
    await control.fault('norvix/node2', { path: '/v1/history', body });
    expect([await outcomeOf(press()), await executed()]).toEqual(['sent', 1]);
  }
});

test('one false history cannot cause a second payment while the others do not respond', async () => {
  // No later test pays this recipient, because the outcome stays unknown.
  const { press, executed } = await start('colin');
  await breakPushes({ truncate: true });
  expect(await outcomeOf(press())).toBe('unknown');
  await control.advance(HOUR);
  await control.fault('norvix/node*', { path: '/v1/history', status: 502 });
  await control.fault('norvix/node2', { path: '/v1/history', ...refusal(3040011) });
  expect([await outcomeOf(press()), await executed()]).toEqual(['unknown', 1]);
});

type Transactions = Awaited<ReturnType<typeof start>>['transaction'];

/** Makes a withdrawal with a new quote. */
async function withdraw(transaction: Transactions, address = 'GABC', amount = '3', delay = 0) {
  const coin = {
    coin: 'USDC',
    xtokenSymbol: 'XUSDC',
    xtokenContract: 'xtokens',
    xtokenPrecision: 6,
  };
  const wallet = { symbol: 'USDC', network: 'xlm' };
  const order = { auth, coin, address, amount, fee: '0.1', wallet };
  const quote = await transaction.getWithdrawalFee('USDC', 'xlm');
  await control.advance(delay);
  return transaction.sendWithdrawal(order, quote?.quoteId ?? '');
}

test('a withdrawal is made even if its quote has expired while the user looked up a memo', async () => {
  const { transaction } = await start();
  await withdraw(transaction, 'GABC?memo=7', '3', HOUR);
  expect(await control.run('bridge.withdrawals', 'norvix')).toHaveLength(1);
});

test('a withdrawal that is repeated with a new quote is made once, and an error with status 200 is a refusal', async () => {
  const { transaction } = await start();
  const press = () => withdraw(transaction);
  for (const body of ['{"error":"Closed"}', '{"success":false,"message":"Closed"}']) {
    await control.fault(WRAP_SERVER, { status: 200, body, times: 1 });
    await expect(press()).rejects.toThrow('Closed');
  }
  await press();
  expect(await control.run('bridge.withdrawals', 'norvix')).toHaveLength(1);
});

test.each<[string, number[], blocks: number, Outcome[]]>([
  // One node knows the payment, and two do not. Any of them could lie.
  ['two nodes lag', [2, 3], 60, ['unknown', 'sent']],
  ['all nodes lag a little', [1, 2, 3], 8, ['sent']],
])('a refusal does not prove a failure while %s', async (_, nodes, blocks, outcomes) => {
  const { transaction } = await start();
  for (const node of nodes) await control.run('norvix.lag', 'norvix', node, blocks);
  // The server executes the first copy of the request, and responds with the refusal of the second.
  await control.fault(WRAP_SERVER, { path: '/withdraw', twice: true, times: 1 });
  for (const outcome of outcomes) {
    expect(await outcomeOf(withdraw(transaction, `GLAG${blocks}`))).toBe(outcome);
    await control.advance(blocks * 500);
  }
  expect(await control.run('bridge.withdrawals', 'norvix')).toHaveLength(1);
});

const isProcessing = () =>
  Response.json({ error: 'This order is being processed' }, { status: 400 });
const gatewayTimeout = () => new Response('', { status: 504 });

test.each([
  ['before the next press', 1, 'unknown', gatewayTimeout],
  ['after the next press', 2, 'unknown', gatewayTimeout],
  // The browser has repeated the first request, and receives only the refusal of the copy.
  ['after it has refused a copy', 2, 'failed', isProcessing],
])(
  'a withdrawal that the bridge broadcasts late, %s, is made once',
  async (when, presses, told, firstResponse) => {
    const { transaction } = await start();
    const press = () => outcomeOf(withdraw(transaction, `G${when.replaceAll(' ', '')}`));
    const realFetch = fetch;
    let broadcastFirst: (() => Promise<Response>) | undefined;
    let firstSignatures: string | undefined;
    const bridge = vi.spyOn(globalThis, 'fetch').mockImplementation(async (url, init) => {
      if (!String(url).endsWith('/withdraw')) return realFetch(url, init);
      // The bridge refuses only copies. It would accept another transaction.
      const { signatures } = JSON.parse(String(init?.body));
      if (broadcastFirst && String(signatures) !== firstSignatures) return realFetch(url, init);
      if (broadcastFirst) return isProcessing();
      firstSignatures = String(signatures);
      broadcastFirst = () => realFetch(url, { ...init, signal: null });
      return firstResponse();
    });
    for (let i = 0; i < presses; i++) expect(await press()).toBe(told);
    await broadcastFirst?.();
    bridge.mockRestore();
    expect(await press()).toBe('sent');
    expect(await control.run('bridge.withdrawals', 'norvix')).toHaveLength(1);
  },
);

test('a withdrawal is sent as soon as the bridge accepts it, even if the nodes learn of it much later', async () => {
  const { transaction } = await start();
  const body = JSON.stringify({ success: true, id: 'withdrawal-1' });
  await control.fault(WRAP_SERVER, { path: '/withdraw', status: 200, body, times: 1 });
  expect(await outcomeOf(withdraw(transaction, 'GLATE'))).toBe('sent');
});

test.each([
  ['is repeated with the same bytes', 'GFEW?memo=7', '3', 1],
  ['with a corrected memo is signed anew', 'GMEMO', '3', 2],
  ['with a higher amount is signed anew', 'GMORE?memo=7', '4', 2],
])(
  'after a refusal of the bridge, the withdrawal %s, at once',
  async (_, address, amount, signatures) => {
    const { transaction, sign } = await start();
    const refusal = { status: 400, body: '{"error":"Below the minimum"}' };
    await control.fault(WRAP_SERVER, { path: '/withdraw', ...refusal, times: 1 });
    const first = `${address.split('?')[0]}?memo=7`;
    await expect(withdraw(transaction, first)).rejects.toThrow('Below the minimum');
    await withdraw(transaction, address, amount);
    expect(sign).toHaveBeenCalledTimes(signatures);
    expect(await control.run('bridge.withdrawals', 'norvix')).toHaveLength(1);
  },
);

test.each([
  ['repeated with a new quote if the old one has expired', HOUR / 10, 1],
  ['signed again if the transaction has expired, too', HOUR / 3, 2],
])('a withdrawal that never arrived is %s', async (_, delay, signatures) => {
  const { transaction, sign } = await start();
  await control.fault(WRAP_SERVER, { path: '/withdraw', busy: true, times: 1 });
  const press = () => withdraw(transaction, `GOLD${signatures}`);
  await expect(press()).rejects.toBeInstanceOf(UnconfirmedError);
  await control.advance(delay);
  await press();
  expect(sign).toHaveBeenCalledTimes(signatures);
  expect(await control.run('bridge.withdrawals', 'norvix')).toHaveLength(1);
});

test('a node that reports a time in the future cannot cause a second payment', async () => {
  const { sign, press } = await start();
  await breakPushes({ busy: true });
  await expect(press()).rejects.toBeInstanceOf(UnconfirmedError);
  await mendNodes();
  const info = await new NodeClient(settings.norvix.norvix.nodes).get_info();
  const later = new Date(Date.parse(`${info.head_block_time}Z`) + 2 * HOUR).toISOString();
  const body = JSON.stringify({ ...info, head_block_time: later.slice(0, -1) });
  await control.fault('norvix/node2', { path: '/v1/chain/get_info', body });
  await press();
  expect(sign).toHaveBeenCalledTimes(1);
});

test('two equal payments within one block are both made, even after an unknown outcome', async () => {
  const { transaction, press, executed } = await start();
  // No time passes between them on the nodes.
  const path = '/v1/chain/get_info';
  const body = JSON.stringify(await new NodeClient(settings.norvix.norvix.nodes).get_info());
  await control.fault('norvix/node*', { path, body });
  for (let i = 0; i < 2; i++) await withdraw(transaction, 'GTWO');
  expect(await control.run('bridge.withdrawals', 'norvix')).toHaveLength(2);

  await press();
  await breakPushes({ busy: true });
  await expect(press()).rejects.toBeInstanceOf(UnconfirmedError);
  await mendNodes();
  await press();
  expect(await executed()).toBe(2);
});

test.each([
  ['amount', 'GDEF?memo=7', '4'],
  ['memo', 'GDEF', '3'],
  ['spelling', 'gdef?memo=7', '3'],
])(
  'a lost withdrawal holds back one with another %s once, but none to another recipient',
  async (_, ...order) => {
    const { transaction, sign } = await start();
    await control.fault(WRAP_SERVER, { truncate: true, times: 1 });
    await breakPushes({ busy: true });
    await expect(withdraw(transaction, 'GDEF?memo=7')).rejects.toBeInstanceOf(UnconfirmedError);
    await mendNodes();
    await withdraw(transaction, 'GXYZ');
    await expect(withdraw(transaction, ...order)).rejects.toBeInstanceOf(PaidEarlierError);
    expect(sign).toHaveBeenCalledTimes(2);
    await withdraw(transaction, ...order);
    expect(await control.run('bridge.withdrawals', 'norvix')).toHaveLength(3);
  },
);

const nvx = (amount: number) => ({ quantity: `${amount}.0000 NVX`, contract: 'eosio.token' });
const transfer = { asset: nvx(1), from: 'alice', to: 'carol', memo: '', auth };

type Press = (transaction: Transactions, isRetry: boolean) => Promise<unknown>;

test.each<[string, Press]>([
  [
    'memo',
    (transaction, isRetry) => transaction.sendToken({ ...transfer, memo: isRetry ? '' : 'rent' }),
  ],
  [
    'amount',
    (transaction, isRetry) => transaction.sendToken({ ...transfer, asset: nvx(isRetry ? 2 : 1) }),
  ],
  [
    'token',
    (transaction, isRetry) => {
      const asset = isRetry ? { quantity: '1.000000 XUSDC', contract: 'xtokens' } : nvx(1);
      return transaction.sendToken({ ...transfer, asset });
    },
  ],
  [
    'account',
    (transaction, isRetry) => {
      const from = isRetry ? 'bruno' : 'alice';
      return transaction.sendToken({ ...transfer, from, auth: { ...auth, actor: from } });
    },
  ],
  ['vote', (transaction, isRetry) => transaction.stake(auth, '5', isRetry ? ['deltanode'] : [])],
  ['amount to unstake', (transaction, isRetry) => transaction.unstake(auth, isRetry ? '6' : '5')],
])('after a lost response, a second attempt with another %s is held back', async (_, press) => {
  const { transaction, sign } = await start();
  await breakPushes({ truncate: true });
  await expect(press(transaction, false)).rejects.toBeInstanceOf(UnconfirmedError);
  await mendNodes();
  await control.advance(5000);
  await expect(press(transaction, true)).rejects.toBeInstanceOf(PaidEarlierError);
  expect(sign).toHaveBeenCalledTimes(1);
});

test.each<[string, Press, staked: string, Outcome]>([
  [
    'stake',
    (transaction, isRetry) => transaction.stake(auth, isRetry ? '5.0' : '5'),
    '4755.0000 NVX',
    'sent',
  ],
  [
    'unstake',
    (transaction, isRetry) => transaction.unstake(auth, isRetry ? '05' : '5'),
    '4745.0000 NVX',
    'sent',
  ],
  [
    'restake',
    (transaction) => transaction.claimAndRestake(auth, '5'),
    '4755.0000 NVX',
    // Restaking begins with a claim, and a claim reports an earlier one that has succeeded.
    'paid earlier',
  ],
])('a %s whose response was lost is made once, however its amount is written', async (...row) => {
  const [, press, staked, told] = row;
  const { transaction } = await start();
  await breakPushes({ truncate: true });
  await expect(press(transaction, false)).rejects.toBeInstanceOf(UnconfirmedError);
  await mendNodes();
  await control.advance(5000);
  expect(await outcomeOf(press(transaction, true))).toBe(told);
  expect(await control.run('norvix.staking', 'norvix', 'alice')).toMatchObject({ staked });
});

// For the lost claim and for the new one, the table has the time of the previous claim that the page shows.
test.each([
  ['the page shows', '100', '200', 'sent'],
  // The first press only reports that the old claim has succeeded.
  ['the page does not show yet', '1000', '1000', 'paid earlier'],
])('a new claim is not mistaken for a lost one that %s', async (_, ...row) => {
  const [sinceOfLost, sinceOfNew, told] = row;
  const { transaction } = await start();
  const claimed = async () =>
    (await control.run<{ name: string }[]>('norvix.history', 'norvix', 'eosio')).filter(
      ({ name }) => name === 'voterclaim',
    ).length;
  const before = await claimed();
  await breakPushes({ truncate: true });
  await expect(transaction.claim(auth, sinceOfLost)).rejects.toBeInstanceOf(UnconfirmedError);
  await mendNodes();
  await control.advance(25 * HOUR);
  expect(await outcomeOf(transaction.claim(auth, sinceOfNew))).toBe(told);
  if (told !== 'sent') await transaction.claim(auth, sinceOfNew);
  expect((await claimed()) - before).toBe(2);
});

test('after a claim that never arrived, the user can claim with another answer to "Restake?"', async () => {
  const { transaction } = await start();
  const since = '3000';
  await breakPushes({ busy: true });
  expect(await outcomeOf(transaction.claimAndRestake(auth, '0.0001', since))).toBe('unknown');
  await mendNodes();
  expect(await outcomeOf(transaction.claim(auth, since))).toBe('sent');
});

test('after a lost response, a second attempt to send NFTs with another memo is held back', async () => {
  const { transaction } = await start();
  const order = { assetIds: ['1099511627776'], from: 'alice', to: 'bruno', auth };
  const press = (memo: string) => transaction.sendNFTs({ ...order, memo });
  await breakPushes({ truncate: true });
  await expect(press('For the hall')).rejects.toBeInstanceOf(UnconfirmedError);
  await mendNodes();
  await control.advance(5000);
  await expect(press('')).rejects.toBeInstanceOf(PaidEarlierError);
});

test('after `prefetchSigningData` a payment only broadcasts, and the next one reads again', async () => {
  const { transaction, press, executed } = await start();
  const takeChainRequests = async () =>
    (await control.takeRequests())
      .map(({ path }) => path)
      .filter((path) => path.includes('/chain/'));
  await transaction.prefetchSigningData();
  await expect
    .poll(async () => (await control.requests()).map(({ path }) => path))
    .toContain('/v1/chain/get_block');
  await takeChainRequests();
  await press();
  expect(new Set(await takeChainRequests())).toEqual(new Set(['/v1/chain/push_transaction']));
  await control.advance(5000);
  await press();
  expect(await executed()).toBe(2);
});
