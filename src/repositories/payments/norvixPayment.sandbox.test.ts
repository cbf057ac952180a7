import { MemorySigner } from '@libs/chain-api/memorySigner';
import { UnconfirmedError } from '@libs/chain-api/rpcError';
import { beforeEach, expect, test, vi } from 'vitest';
import { appService } from '@/services/appService';
import { settings } from '@/settings/settings';
import { EBlockchains } from '@/types/chains';
import { type Fault, SandboxControl } from '../../../sandbox/control';
import { seeds } from '../../../sandbox/seeds';
import { initRepositories } from '../initRepositories';

const control = new SandboxControl(new URL(settings.explorerApi).origin);
beforeEach(() => control.reset());

const auth = { actor: 'alice', permission: 'active' };
const HOUR = 3_600_000;
const WRAP_SERVER = 'explorer-api/norvix-wrap-public2';

const breakPushes = (fault: Fault) =>
  control.fault('norvix/node*', { path: '/v1/chain/push_transaction', ...fault });
const mendNodes = () => control.fault('norvix/node*', null);

async function start() {
  await appService.initialize();
  const repositories = await initRepositories();
  if (repositories.family !== EBlockchains.NORVIX) throw new Error('This is another family');
  const { transaction } = repositories;
  const signer = new MemorySigner([seeds.alice.privateKey]);
  const sign = vi.spyOn(signer, 'sign');
  transaction.initSignatureProvider(signer);

  const memo = crypto.randomUUID();
  const asset = { quantity: '1.0000 NVX', contract: 'eosio.token' };
  const press = () => transaction.sendToken({ asset, from: 'alice', to: 'bruno', memo, auth });
  const executed = async () =>
    (
      await control.world<{ data: { memo?: string } }[]>('norvix.history', 'norvix', 'alice')
    ).filter(({ data }) => data.memo === memo).length;
  return { transaction, sign, press, executed };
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

test('without a history, a duplicate proves a payment and an expiry proves nothing', async () => {
  for (const wait of [0, HOUR]) {
    const { sign, press, executed } = await start();
    await breakPushes({ truncate: true });
    await expect(press()).rejects.toBeInstanceOf(UnconfirmedError);
    await control.fault('norvix/node*', { path: '/v1/history', status: 502 });
    await control.advance(wait);
    if (wait === 0) await press();
    else await expect(press()).rejects.toBeInstanceOf(UnconfirmedError);
    expect([await executed(), sign.mock.calls.length]).toEqual([1, 1]);
  }
});

test('a withdrawal is paid once under two quotes, and a polite refusal is none', async () => {
  const { transaction } = await start();
  const coin = { coin: 'USDC', xtokenSymbol: 'XUSDC', xtokenContract: 'xtokens' };
  const press = async () => {
    const quote = await transaction.getWithdrawalFee('USDC', 'xlm');
    const order = { auth, address: 'GABC', amount: '3', fee: '0.1', wallet: { network: 'xlm' } };
    const withCoin = { ...order, coin: { ...coin, xtokenPrecision: 6 } };
    return transaction.sendWithdrawal(withCoin, quote?.quoteId ?? '');
  };
  for (const body of ['{"error":"Closed"}', '{"success":false,"message":"Closed"}']) {
    await control.fault(WRAP_SERVER, { status: 200, body, times: 1 });
    await expect(press()).rejects.toThrow('Closed');
  }
  await control.fault(WRAP_SERVER, { truncate: true, times: 1 });
  await expect(press()).rejects.toBeInstanceOf(UnconfirmedError);
  await control.advance(5000);
  await press();
  expect(await control.world('bridge.withdrawals', 'norvix')).toHaveLength(1);
});

test('after reading ahead a payment only broadcasts, and the next one reads anew', async () => {
  const { transaction, press, executed } = await start();
  const asked = async () =>
    (await control.requests(true))
      .map(({ path }) => path)
      .filter((path) => path.includes('/chain/'));
  await transaction.readAhead(auth, 'eosio.token', 'transfer');
  const readings = ['get_block', 'get_required_keys'].map((name) => `/v1/chain/${name}`);
  await expect
    .poll(async () => (await control.requests()).map(({ path }) => path))
    .toEqual(expect.arrayContaining(readings));
  await asked();
  await press();
  expect(await asked()).toEqual(['/v1/chain/push_transaction']);
  await control.advance(5000);
  await press();
  expect(await executed()).toBe(2);
});
