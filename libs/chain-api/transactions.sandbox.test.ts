import { setChainAddresses } from '@libs/chain-constants/addresses';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { SandboxControl } from '../../sandbox/control';
import { seeds } from '../../sandbox/seeds';
import { Bytes, Checksum256, PrivateKey } from './antelope';
import { ApiClass, type Endpoints } from './apiClass';
import type { PlainTransaction, SignArguments } from './transactionApi';

const settings = globalThis.walletPage?.settings as WalletSettings;
setChainAddresses(settings);
const control = new SandboxControl(new URL(settings.explorerApi).origin);
const main = settings.norvix.norvix;
const options = { blocksBehind: 300, expireSeconds: 3000 };

const transfer = (quantity: string): PlainTransaction => ({
  actions: [
    {
      account: 'eosio.token',
      name: 'transfer',
      authorization: [{ actor: 'alice', permission: 'active' }],
      data: { from: 'alice', to: 'bruno', quantity, memo: 'thanks' },
    },
  ],
});

/** Holds one key in memory. `change` makes it sign for something else than it was asked to. */
function signer(privateKey: string, change: Partial<SignArguments> = {}) {
  const key = PrivateKey.from(privateKey);
  return {
    getAvailableKeys: vi.fn(async () => [
      String(PrivateKey.from(seeds.alice.privateKey).toPublic()),
    ]),
    sign: vi.fn(async (args: SignArguments) => {
      const { chainId, serializedTransaction } = { ...args, ...change };
      const signed = Bytes.from(chainId).appending(serializedTransaction);
      const digest = Checksum256.hash(signed.appending(new Uint8Array(32)));
      return { signatures: [String(key.signDigest(digest))], serializedTransaction };
    }),
  };
}

function connect(provider = signer(seeds.alice.privateKey), endpoints: Endpoints = {}) {
  const client = new ApiClass('norvix');
  client.initialize(client.constants, endpoints);
  client.api.signatureProvider = provider;
  return client;
}

/** What alice has lost since the sandbox was reset, in units of 0.0001 NVX. */
async function spent(): Promise<number> {
  const units = async () => Number((await connect().getEosBalance('alice'))?.replace(/\D/g, ''));
  const now = await units();
  await control.reset();
  return (await units()) - now;
}

beforeEach(() => control.reset());
afterEach(() => vi.useRealTimers());

it('moves money with a signed transfer, as every source then tells', async () => {
  const client = connect();
  const result = await client.api.transact(transfer('1.2345 NVX'), options);
  expect(result).toMatchObject({ processed: { block_num: expect.any(Number) } });

  const [balance, light, indexed, { actions }] = await Promise.all([
    client.getEosBalance('alice'),
    client.lightGetTokens('alice'),
    client.hyperionGetTokensForAccount('alice'),
    client.getActionsFromHyperion('bruno', { limit: 1 }),
  ]);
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

it('gives a signed transaction back without sending it', async () => {
  const { api } = connect();
  const result = await api.transact(transfer('2.0000 NVX'), { ...options, broadcast: false });
  expect(result).toMatchObject({
    signatures: [expect.stringMatching(/^SIG_K1_/)],
    transactionHeader: {
      ...{ expiration: expect.stringMatching(/^[\dT:-]{19}$/), ref_block_num: expect.any(Number) },
      ...{ delay_sec: 0, context_free_actions: [], transaction_extensions: [] },
      actions: transfer('2.0000 NVX').actions,
    },
  });
  expect(await spent()).toBe(0);
});

it.each([
  ['signed by another key', signer(seeds.bruno.privateKey), 3090003],
  [
    'signed for another chain',
    signer(seeds.alice.privateKey, { chainId: settings.norvix['norvix-test'].chainId }),
    3090003,
  ],
])('does not move money when it is %s', async (_, provider, code) => {
  const { api } = connect(provider);
  await expect(api.transact(transfer('1.0000 NVX'), options)).rejects.toMatchObject({ code });
  expect(await spent()).toBe(0);
});

it('tells what the contract said', async () => {
  const { api } = connect();
  await expect(api.transact(transfer('9999999999.0000 NVX'), options)).rejects.toMatchObject({
    code: 3050003,
    message: 'assertion failure with message: overdrawn balance',
  });
});

it('cannot send a transaction twice, nor after its time', async () => {
  const { api } = connect();
  const sign = async (quantity: string) => {
    const signed = await api.transact(transfer(quantity), { ...options, broadcast: false });
    if (!('serializedTransaction' in signed)) throw new Error('It was sent');
    return signed;
  };
  const first = await sign('1.0000 NVX');
  const second = await sign('2.0000 NVX');
  await api.pushSignedTransaction(first);
  await expect(api.pushSignedTransaction(first)).rejects.toMatchObject({ code: 3040008 });
  await control.advance(3_600_000);
  await expect(api.pushSignedTransaction(second)).rejects.toMatchObject({ code: 3040005 });
  expect(await spent()).toBe(10000);
});

it('asks for no key when all nodes belong to another network', async () => {
  const provider = signer(seeds.alice.privateKey);
  const { nodes } = settings.norvix['norvix-test'];
  const { api } = connect(provider, { rpcEndpoints: nodes });
  await expect(api.transact(transfer('1.0000 NVX'), options)).rejects.toThrow('Invalid Network');
  expect(provider.getAvailableKeys).not.toHaveBeenCalled();
});

it('takes the next node when the answer to a payment gets lost, and pays once', async () => {
  const provider = signer(seeds.alice.privateKey);
  const { sign } = provider;
  provider.sign = vi.fn(async (args) => {
    // Executed by the node, but its answer is cut.
    await control.fault('norvix/node1', { truncate: true });
    return sign(args);
  });
  const { api } = connect(provider, { rpcEndpoints: main.nodes });
  await expect(api.transact(transfer('1.0000 NVX'), options)).resolves.toMatchObject({
    transaction_id: expect.stringMatching(/^[0-9a-f]{64}$/),
  });
  expect(await spent()).toBe(10000);
});

it('says that a payment may still go through when nobody confirms it', async () => {
  const provider = signer(seeds.alice.privateKey);
  const { sign } = provider;
  provider.sign = vi.fn(async (args) => {
    await control.fault('norvix/node*', { truncate: true });
    return sign(args);
  });
  const { api } = connect(provider);
  await expect(api.transact(transfer('1.0000 NVX'), options)).rejects.toThrow(
    /may still go through/,
  );
  await control.fault('norvix/node*', null);
  expect(await spent()).toBe(10000);
});
