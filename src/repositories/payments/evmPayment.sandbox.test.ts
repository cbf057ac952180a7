import { UnconfirmedError } from '@libs/chain-api/rpcError';
import type { EvmTransactionRequest } from '@libs/evm/types';
import { BN } from '@libs/tavro-client/bn';
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import { AsyncWrapperStorage } from '@/lib/asyncWrapperStorage';
import { ONE_HOUR, ONE_MINUTE } from '@/lib/time';
import { UserCancelledError } from '@/platform/vault/userCancelledError';
import { appService } from '@/services/appService';
import { settings } from '@/settings/settings';
import { translate } from '@/translations/translate';
import { ETokenType } from '@/types/enums';
import type { EvmTransactionRepository } from '@/types/repositories';
import { EStoreKeys } from '@/types/storeKeys';
import { SandboxControl } from '../../../sandbox/control';
import { evmAddresses } from '../../../sandbox/evm/addresses';
import { evmTokens } from '../../../sandbox/evm/tokens';
import { seeds } from '../../../sandbox/seeds';
import { tavroSeeds } from '../../../sandbox/tavro/seeds';
import { encodeTransfer } from '../evm/erc20Transfer';
import { RepositoriesEVM } from '../evm/repositoriesEVM';
import { keychainAccessService } from '../keychain/keychainAccessService';
import { RepositoriesTavro } from '../tavro/repositoriesTavro';
import { broadcastAgain } from './evmSender';
import { expectEachSentIsPaid, expectTrueOutcomes, outcomeOf } from './outcomeForTests';

// An iPhone opens its key store without the PIN screen.
vi.mock('@/platform/target', async (original) => ({
  ...(await original<object>()),
  target: 'ios',
}));
vi.setConfig({ testTimeout: 60_000 });

const control = new SandboxControl(new URL(settings.explorerApi).origin);
/** This address is empty at the start of each test. */
const RECIPIENT = `0x${'ab'.repeat(20)}`;
const gasPrice = new BN(50e9);
const realFetch = globalThis.fetch;

beforeEach(async () => {
  await control.reset();
  // Before a payment the wallet only checks that a secret is stored. It signs with the key given to `open`.
  vi.spyOn(keychainAccessService, 'getItem').mockResolvedValue('secret');
  vi.spyOn(debug, 'error').mockImplementation(() => {});
});
afterEach(() => vi.restoreAllMocks());

async function open<Set extends RepositoriesEVM | RepositoriesTavro>(
  family: { initialize(): Promise<Set> },
  network: string,
  keyOrPhrase: string,
): Promise<Set['transaction']> {
  await AsyncWrapperStorage.setItem(EStoreKeys.ChainNameKey, network);
  await appService.initialize();
  const set = await family.initialize();
  await set.initWallet({ keyOrPhrase });
  const account = { currentAuth: { actor: '', permission: '', keys: ['a key'] } };
  set.setStoreToAllRepositories({ getState: () => ({ account }), dispatch() {} });
  return set.transaction;
}

const openEvm = () => open(RepositoriesEVM, 'ethereum', seeds.alice.privateKey);
const openTavro = () => open(RepositoriesTavro, 'tavro', tavroSeeds.tara.secret);
const prices = { gasPrice, gasLimit: 100_000 };

const coin = (amount: string, to = RECIPIENT) => ({
  tokenType: ETokenType.Native,
  precision: 18,
  amount,
  to,
  ...prices,
});
const usdc = (amount: string, to = RECIPIENT) => {
  const { address: contract, symbol, decimals: precision } = evmTokens.USDC;
  return { tokenType: ETokenType.ERC20, contract, symbol, precision, amount, to, ...prices };
};

const siteRequest = (request: EvmTransactionRequest, gwei = 50) => ({
  ...request,
  gasLimit: 100_000n,
  gasPrice: BigInt(gwei * 1e9),
});

/** Each of these pays one base unit. */
const kinds = {
  async coin() {
    const transaction = await openEvm();
    return () => transaction.sendToken(coin('0.000000000000000001'));
  },
  async token() {
    const transaction = await openEvm();
    return () => transaction.sendToken(usdc('0.000001'));
  },
  async 'C-Chain'() {
    const transaction = await openTavro();
    return () => transaction.sendTokenCChain({ to: RECIPIENT, amountBN: new BN(1), ...prices });
  },
  async site() {
    const transaction = await openEvm();
    return () => transaction.sendCustomEvmTx(siteRequest({ to: RECIPIENT, value: 1 }));
  },
};

type Kind = keyof typeof kinds;

async function start(kind: Kind) {
  const network = kind === 'C-Chain' ? 'tavro' : 'ethereum';
  const symbol = kind === 'token' ? 'USDC' : undefined;
  return {
    network,
    press: await kinds[kind](),
    countExecuted: async () =>
      Number(await control.run<string>('evm.balance', network, RECIPIENT, symbol)),
  };
}

const lookUps = ['eth_getTransactionByHash', 'eth_getTransactionReceipt'];
const counts = ['eth_getTransactionCount'];

const lag =
  (...methods: string[]) =>
  (network: string) =>
    control.run('evm.lag', network, 1, ...methods);
const deliverTwice = (network: string) =>
  control.fault(network === 'tavro' ? 'tavro/node' : `evm/${network}`, { twice: true });

async function interceptFirstBroadcast(
  handle: (passOn: () => Promise<Response>) => Promise<Response>,
) {
  let isIntercepted = false;
  vi.spyOn(globalThis, 'fetch').mockImplementation((url, request) => {
    const passOn = () => realFetch(url, request);
    if (isIntercepted || !String(request?.body).includes('eth_sendRawTransaction')) return passOn();
    isIntercepted = true;
    return handle(passOn);
  });
}

const loseResponse = () =>
  interceptFirstBroadcast((passOn) =>
    passOn().then(() => {
      throw new TypeError('Failed to fetch');
    }),
  );

/** Lets time pass between any two readings of the clock, and so between two presses. */
async function passTime() {
  let now = Date.now();
  vi.spyOn(Date, 'now').mockImplementation(() => (now += 40_000));
}

type Fault = (network: string) => Promise<unknown>;
const combine =
  (...faults: Fault[]) =>
  (network: string) =>
    Promise.all(faults.map((fault) => fault(network)));

const faults: Record<string, Fault> = {
  'a request that is delivered twice': deliverTwice,
  'a request that is delivered twice, and a look-up that lags': combine(
    deliverTwice,
    lag(...lookUps),
  ),
  'a lost response': loseResponse,
  'a lost response, and a look-up that lags': combine(loseResponse, lag(...lookUps)),
  'a lost response, and a node that lags': combine(loseResponse, lag()),
  'a node that lags while time passes': combine(lag(), passTime),
  'a transaction count that lags': lag(...counts),
  'a transaction that is dropped': (network) => control.run('evm.drop', network),
};

async function endFault(network: string) {
  await control.fault('*', null);
  await control.run('evm.lag', network);
}

describe.each(Object.keys(kinds) as Kind[])('%s payment', (kind) => {
  test.each(Object.entries(faults))(
    'is made as often as it is reported as sent, despite %s',
    async (name, fault) => {
      const { network, ...payment } = await start(kind);
      // A dropped payment is reported as sent at first, because the wallet does not wait for a block.
      if (!name.endsWith('dropped')) {
        await fault(network);
        await expectTrueOutcomes(payment, () => endFault(network));
      }
      await fault(network);
      await expectEachSentIsPaid(payment, () => endFault(network));
    },
  );
});

const node = <Result>(...call: unknown[]) => control.run<Result>('evm.call', 'ethereum', ...call);

/** Sends a transaction as another device with the same key would. */
async function sendElsewhere(from: string, to: string, data: string) {
  await node('anvil_setBalance', from, '0xde0b6b3a7640000');
  await node('anvil_impersonateAccount', from);
  await node('eth_sendTransaction', { from, to, data });
}

const transferOfAllUsdc = async (from: string) =>
  encodeTransfer(
    evmAddresses.shop,
    BigInt(await control.run('evm.balance', 'ethereum', from, 'USDC')),
  );

test('the retry of a lost payment does not replace a later one that was reported as sent', async () => {
  const transaction = await openEvm();
  const pay = (value: number, gwei: number) =>
    transaction.sendCustomEvmTx(siteRequest({ to: RECIPIENT, value }, gwei));
  await node('evm_setAutomine', false);
  await interceptFirstBroadcast(() => Promise.reject(new TypeError('Failed to fetch')));
  expect(await outcomeOf(pay(1, 90))).toBe('unknown');
  expect(await outcomeOf(pay(2, 50))).toBe('sent');
  expect(await outcomeOf(pay(1, 90))).toBe('unknown');
  await node('evm_mine');
  expect(await outcomeOf(pay(1, 90))).toBe('sent');
  await node('evm_mine');
  expect(await control.run('evm.balance', 'ethereum', RECIPIENT)).toBe('3');
});

/** Presses the button of a payment of 0.1 ETH, and mines a block. */
async function payAndMine(transaction: EvmTransactionRepository, to = RECIPIENT) {
  const told = await transaction.sendToken(coin('0.1', to)).then(
    () => 'sent',
    (error: Error) => error.message,
  );
  await node('evm_mine');
  return told;
}
/** Returns how often 0.1 ETH have arrived. */
const countPaid = async (to = RECIPIENT) =>
  Number(await control.run('evm.balance', 'ethereum', to)) / 1e17;

const loseRequest = () =>
  interceptFirstBroadcast(() => Promise.reject(new TypeError('Failed to fetch')));

test.each(Object.keys(kinds) as Kind[])(
  'a %s payment is made although the first response to each kind of request is lost',
  async (kind) => {
    const { press, countExecuted } = await start(kind);
    const lost = new Set<string>();
    vi.spyOn(globalThis, 'fetch').mockImplementation(async (url, request) => {
      const response = await realFetch(url, request);
      const [method] = /eth_\w+/.exec(String(request?.body)) ?? [];
      if (!method || lost.has(method)) return response;
      lost.add(method);
      throw new TypeError('Failed to fetch');
    });
    expect([await outcomeOf(press()), await countExecuted()]).toEqual(['sent', 1]);
    expect([...lost]).toContain('eth_sendRawTransaction');
  },
);

test('a lost payment whose nonce another device has used is signed again as soon as all nodes know that', async () => {
  const transaction = await openEvm();
  const press = () => outcomeOf(transaction.sendToken(coin('0.1')));
  await loseRequest();
  expect(await press()).toBe('unknown');
  await sendElsewhere(evmAddresses.alice, evmAddresses.shop, '0x');
  // One of the provider's nodes could know of this nonce before another one knows of the payment.
  expect(await press()).toBe('unknown');
  await node('anvil_mine', '0x20');
  expect(await press()).toBe('sent');
  expect(await countPaid()).toBe(1);
});

test('a payment that is mined between two look-ups is not excluded by an earlier attempt with the same bytes', async () => {
  const transaction = await openEvm();
  const press = () => outcomeOf(transaction.sendToken(coin('0.1')));
  await loseRequest();
  expect(await press()).toBe('unknown');
  await loseResponse();
  const passOn = vi.mocked(fetch).getMockImplementation() ?? realFetch;
  // The first look-up of each attempt reaches the node before the block, and all others after it.
  let lookUpsBeforeBlock = 0;
  vi.mocked(fetch).mockImplementation((url, request) => {
    const body = String(request?.body);
    if (body.includes('eth_sendRawTransaction')) lookUpsBeforeBlock = 2 * lookUps.length;
    const isBeforeBlock =
      lookUps.some((method) => body.includes(method)) && lookUpsBeforeBlock-- > 0;
    return isBeforeBlock ? Promise.resolve(Response.json({ result: null })) : passOn(url, request);
  });
  expect(await press()).toBe('unknown');
  expect(await press()).toBe('sent');
  expect(await countPaid()).toBe(1);
});

test('the refusal of a copy of a request does not tell the user that nothing was sent', async () => {
  const transaction = await openEvm();
  await deliverTwice('ethereum');
  await lag(...lookUps)('ethereum');
  const error: unknown = await transaction.sendToken(coin('0.1')).catch((error) => error);
  expect(await countPaid()).toBe(1);
  expect(error).toBeInstanceOf(UnconfirmedError);
  expect(error).not.toHaveProperty('reason', expect.any(String));
  await endFault('ethereum');
  expect(await payAndMine(transaction)).toBe('sent');
  expect(await countPaid()).toBe(1);
});

// Each payment has a recipient of its own, because its outcome stays unknown.
test.each([
  ['ETH', coin('2', `0x${'cd'.repeat(20)}`), '2000000000000000000'],
  ['USDC', usdc('1200', `0x${'ce'.repeat(20)}`), '1200000000'],
] as const)(
  'a payment that has spent the %s is not called a failure when it is repeated',
  async (symbol, payment, amount) => {
    const transaction = await openEvm();
    const press = () => transaction.sendToken(payment).catch((error) => error);
    await combine(loseResponse, lag(...lookUps))('ethereum');
    await press();
    const token = symbol === 'USDC' ? symbol : undefined;
    expect(await control.run('evm.balance', 'ethereum', payment.to, token)).toBe(amount);
    // Many tokens revert without a reason when the balance does not suffice. This code always does.
    await node('anvil_setCode', evmTokens.USDC.address, '0x60006000fd');
    const error: unknown = await press();
    expect(error).toBeInstanceOf(UnconfirmedError);
    expect(error).not.toHaveProperty('reason', expect.any(String));
  },
);

test('who cancels the repetition of a payment is not told that the payment was cancelled', async () => {
  const transaction = await openEvm();
  const payment = coin('2', `0x${'cf'.repeat(20)}`);
  const press = () => transaction.sendToken(payment).catch((error) => error);
  await combine(loseResponse, lag(...lookUps))('ethereum');
  await press();
  expect(await control.run('evm.balance', 'ethereum', payment.to)).toBe('2000000000000000000');
  const cancelled = new UserCancelledError(translate('errors.transactionRejected'));
  vi.mocked(keychainAccessService.getItem).mockRejectedValue(cancelled);
  const error: unknown = await press();
  expect(error).toBeInstanceOf(UnconfirmedError);
  expect(error).not.toHaveProperty('reason', expect.any(String));
});

test('the user learns why a node refuses a transaction, although the outcome counts as unknown', async () => {
  const transaction = await openEvm();
  const message = 'insufficient funds for gas * price + value: queued cost 7, overshot 2';
  await interceptFirstBroadcast(async () => Response.json({ error: { code: -32000, message } }));
  const request = siteRequest({ to: evmAddresses.shop, value: 3 });
  await expect(transaction.sendCustomEvmTx(request)).rejects.toMatchObject({
    reason: translate('errors.insufficientFunds'),
  });
});

test('a lost request that arrives after the next press does not pay a second time', async () => {
  const transaction = await openEvm();
  const press = (gwei: number) =>
    transaction.sendToken({ ...coin('0.1'), gasPrice: new BN(gwei * 1e9) });
  await node('evm_setAutomine', false);
  await loseRequest();
  expect(await outcomeOf(press(60))).toBe('unknown');
  const requests = vi.mocked(fetch).mock.calls.map(([, request]) => String(request?.body));
  const lost = requests.find((body) => body.includes('eth_sendRawTransaction')) ?? '';
  // The user has gone back, where the fee has fallen since.
  expect(await outcomeOf(press(50))).toBe('sent');
  await node('eth_sendRawTransaction', ...JSON.parse(lost).params);
  await node('evm_mine');
  await node('evm_mine');
  expect(await countPaid()).toBe(1);
});

test('who sends a small amount first is told of it before the rest, and before a repetition', async () => {
  const transaction = await openEvm();
  await node('evm_setAutomine', false);
  expect(await outcomeOf(transaction.sendToken(coin('0.1')))).toBe('sent');
  // The earlier one waits for its block, so nobody may call it completed.
  for (const amount of ['0.5', '0.1']) {
    const press = transaction.sendToken(coin(amount));
    await expect(press).rejects.toMatchObject({ name: 'EarlierUnconfirmedError' });
  }
});

test('the user learns of a dropped payment before paying again, and it is made once', async () => {
  const transaction = await openEvm();
  const { nora } = evmAddresses;
  await node('evm_setAutomine', false);
  const payAndDrop = async () => {
    await control.run('evm.drop', 'ethereum');
    expect(await payAndMine(transaction)).toBe('sent');
  };
  const told = (key: 'sentAgain' | 'givenUp') =>
    translate(`send.earlierLost.${key}`, { payee: RECIPIENT });

  await payAndDrop();
  expect(await outcomeOf(transaction.sendToken(coin('0.1')))).toBe('unknown');
  await node('evm_mine');
  expect(await countPaid()).toBe(1);

  await payAndDrop();
  expect(await payAndMine(transaction, nora)).toBe(told('sentAgain'));
  expect(await outcomeOf(transaction.sendToken(coin('0.1')))).toBe('paid earlier');
  expect([await countPaid(), await countPaid(nora)]).toEqual([2, 0]);

  // After an hour the user may have paid in another way.
  await payAndDrop();
  vi.spyOn(Date, 'now').mockReturnValue(Date.now() + 2 * ONE_HOUR);
  expect(await payAndMine(transaction, nora)).toBe(told('givenUp'));
  expect(await payAndMine(transaction, nora)).toBe('sent');
  expect([await countPaid(), await countPaid(nora)]).toEqual([2, 1]);
});

test('a dropped payment that was broadcast again is not made a second time with the amount of a new price', async () => {
  const transaction = await openEvm();
  const { nora } = evmAddresses;
  await node('evm_setAutomine', false);
  await control.run('evm.drop', 'ethereum');
  expect(await payAndMine(transaction)).toBe('sent');
  expect(await payAndMine(transaction, nora)).toMatch(/cannot be made twice/);
  expect(await countPaid()).toBe(1);
  const repeated = transaction.sendToken(coin('0.101'));
  await expect(repeated).rejects.toMatchObject({ name: 'PaidEarlierError' });
  expect(await countPaid()).toBe(1);
  // The user wants both.
  expect(await outcomeOf(transaction.sendToken(coin('0.101')))).toBe('sent');
});

test('a payment that the provider hid while it was pending is not made a second time after the wallet has called it missing', async () => {
  const transaction = await openEvm();
  await node('evm_setAutomine', false);
  expect(await outcomeOf(transaction.sendToken(coin('0.1')))).toBe('sent');
  // The provider omits pending transactions.
  await control.run('evm.lag', 'ethereum', 0, ...counts);
  const provider = vi.spyOn(globalThis, 'fetch').mockImplementation(async (url, request) => {
    const isLookUp = String(request?.body).includes('eth_getTransactionByHash');
    return isLookUp ? Response.json({ result: null }) : realFetch(url, request);
  });
  const other = transaction.sendToken(coin('0.1', evmAddresses.nora));
  await expect(other).rejects.toThrow(/cannot be made twice/);
  provider.mockRestore();
  await endFault('ethereum');
  await node('evm_mine');
  expect(await payAndMine(transaction)).toMatch(/No second one was made/);
  expect(await countPaid()).toBe(1);
  // The user wants both.
  expect(await payAndMine(transaction)).toBe('sent');
  expect(await countPaid()).toBe(2);
});

test('a dropped payment is made once, however often it is broadcast again', async () => {
  const { press, countExecuted } = await start('site');
  await control.run('evm.drop', 'ethereum');
  const hash = await press();
  expect(await countExecuted()).toBe(0);
  await broadcastAgain(hash);
  await broadcastAgain(hash);
  expect(await countExecuted()).toBe(1);
});

test('no payment is called a failure if a request fails after a dropped one was broadcast again', async () => {
  const transaction = await openEvm();
  await control.run('evm.drop', 'ethereum');
  expect(await payAndMine(transaction)).toBe('sent');
  await interceptFirstBroadcast(async (passOn) => {
    const response = await passOn();
    vi.mocked(fetch).mockRejectedValueOnce(new TypeError('Failed to fetch'));
    return response;
  });
  expect(await outcomeOf(transaction.sendToken(coin('0.1')))).toBe('unknown');
  expect(await countPaid()).toBe(1);
});

test('a site that asks again for a payment that the network has dropped is paid once', async () => {
  const transaction = await openEvm();
  const press = (value = 1) =>
    outcomeOf(transaction.sendCustomEvmTx(siteRequest({ to: RECIPIENT, value })));
  const countUnits = () => control.run('evm.balance', 'ethereum', RECIPIENT);
  await control.run('evm.drop', 'ethereum');
  expect(await press()).toBe('sent');
  expect(await press()).toBe('unknown');
  expect(await countUnits()).toBe('1');
  expect(await press()).toBe('sent');
  expect(await countUnits()).toBe('2');

  // The price has changed since.
  await control.run('evm.drop', 'ethereum');
  expect(await press(10)).toBe('sent');
  expect(await press(20)).toBe('failed');
  expect(await countUnits()).toBe('12');
  expect(await press(20)).toBe('sent');
  expect(await countUnits()).toBe('32');
});

test.each([
  ['coins', 'tavro', undefined, openTavro, (price: number) => ({ to: RECIPIENT, value: price })],
  [
    'tokens',
    'ethereum',
    'USDC',
    openEvm,
    (price: number) => ({
      to: evmTokens.USDC.address,
      data: encodeTransfer(RECIPIENT, BigInt(price)),
    }),
  ],
])(
  'a shop that asks for %s again with a new price is paid once, and further orders are paid at once',
  async (_, network, symbol, openWallet, requestOf) => {
    const transaction = await openWallet();
    const ask = (price: number) =>
      outcomeOf(transaction.sendCustomEvmTx(siteRequest(requestOf(price)), undefined, 'a shop'));
    const income = () => control.run('evm.balance', network, RECIPIENT, symbol);
    await combine(loseResponse, lag())(network);
    expect(await ask(10)).toBe('unknown');
    await endFault(network);
    expect([await ask(11), await income()]).toEqual(['paid earlier', '10']);

    for (const price of [20, 30, 40]) expect(await ask(price)).toBe('sent');
    expect(await income()).toBe('100');

    await control.run('evm.drop', network);
    expect(await ask(50)).toBe('sent');
    expect([await ask(51), await income()]).toEqual(['unknown', '150']);
  },
);

test('a site that names the next nonce at each attempt is paid once', async () => {
  const transaction = await openEvm();
  const ask = async () => {
    const nonce = Number(await node('eth_getTransactionCount', evmAddresses.alice, 'latest'));
    const request = siteRequest({ to: RECIPIENT, value: 1, nonce });
    return outcomeOf(transaction.sendCustomEvmTx(request, undefined, 'a site with nonces'));
  };
  const income = () => control.run('evm.balance', 'ethereum', RECIPIENT);
  await combine(loseResponse, lag())('ethereum');
  expect(await ask()).toBe('unknown');
  await endFault('ethereum');
  expect([await ask(), await income()]).toEqual(['sent', '1']);
  expect([await ask(), await income()]).toEqual(['sent', '2']);
});

test("a site's daily payment is not mistaken for that of yesterday, whose outcome was unknown", async () => {
  const { press, countExecuted } = await start('site');
  await combine(loseResponse, lag())('ethereum');
  expect(await outcomeOf(press())).toBe('unknown');
  await endFault('ethereum');
  vi.spyOn(Date, 'now').mockReturnValue(Date.now() + 24 * ONE_HOUR);
  expect([await outcomeOf(press()), await countExecuted()]).toEqual(['paid earlier', 1]);
  expect([await outcomeOf(press()), await countExecuted()]).toEqual(['sent', 2]);
});

test('a dropped payment that nodes refuse holds back the others for ten minutes', async () => {
  const transaction = await openEvm();
  const { nora } = evmAddresses;
  await node('evm_setAutomine', false);
  await control.run('evm.drop', 'ethereum');
  const cheap = { ...coin('0.1'), gasPrice: new BN(10e9) };
  expect(await outcomeOf(transaction.sendToken(cheap))).toBe('sent');
  await node('anvil_setNextBlockBaseFeePerGas', `0x${(40e9).toString(16)}`);
  await node('evm_mine');
  expect(await outcomeOf(transaction.sendToken(coin('0.1', nora)))).toBe('failed');
  vi.spyOn(Date, 'now').mockReturnValue(Date.now() + 11 * ONE_MINUTE);
  const givenUp = translate('send.earlierLost.givenUp', { payee: RECIPIENT });
  expect(await payAndMine(transaction, nora)).toBe(givenUp);
  expect(await payAndMine(transaction, nora)).toBe('sent');
  expect([await countPaid(), await countPaid(nora)]).toEqual([0, 1]);
});

test('a payment takes the nonce of a dropped one for which another transaction waits', async () => {
  const transaction = await openEvm();
  const { nora } = evmAddresses;
  const press = (value: number, gwei: number) =>
    outcomeOf(transaction.sendCustomEvmTx(siteRequest({ to: RECIPIENT, value }, gwei)));
  await node('evm_setAutomine', false);
  await control.run('evm.drop', 'ethereum');
  expect(await press(1, 10)).toBe('sent');
  await node('anvil_setNextBlockBaseFeePerGas', `0x${(40e9).toString(16)}`);
  await node('evm_mine');
  expect(await press(2, 50)).toBe('sent');
  vi.spyOn(Date, 'now').mockReturnValue(Date.now() + 11 * ONE_MINUTE);
  const givenUp = translate('send.earlierLost.givenUp', { payee: '' });
  expect(await payAndMine(transaction, nora)).toBe(givenUp);
  expect(await payAndMine(transaction, nora)).toBe('sent');
  expect(await countPaid(nora)).toBe(1);
  expect(await control.run('evm.balance', 'ethereum', RECIPIENT)).toBe('2');
});

test('a new payment to the same recipient is not mistaken for an earlier one', async () => {
  const transaction = await openEvm();
  const press = (amount: string) => outcomeOf(transaction.sendToken(coin(amount)));
  expect(await press('0.1')).toBe('sent');
  await lag()('ethereum');
  // The payment may have been dropped, so it is broadcast again.
  expect(await press('0.2')).toBe('unknown');
  await endFault('ethereum');
  expect(await press('0.2')).toBe('sent');

  // The provider omits pending transactions.
  await node('evm_setAutomine', false);
  const provider = vi.spyOn(globalThis, 'fetch').mockImplementation(async (url, request) => {
    const isLookUp = String(request?.body).includes('eth_getTransactionByHash');
    return isLookUp ? Response.json({ result: null }) : realFetch(url, request);
  });
  expect(await press('0.5')).toBe('sent');
  // The user does not see it in the history yet, and repeats it.
  expect(await press('0.5')).toBe('unknown');
  await node('evm_mine');
  provider.mockRestore();
  expect(await press('0.5')).toBe('sent');
  await node('evm_mine');
  expect(await control.run('evm.balance', 'ethereum', RECIPIENT)).toBe(String(13e17));
});

test('a lost payment is made even if another one has taken its nonce and was dropped', async () => {
  const transaction = await openEvm();
  const press = () => outcomeOf(transaction.sendToken(coin('0.1')));
  await loseRequest();
  expect(await press()).toBe('unknown');
  await control.run('evm.drop', 'ethereum');
  await transaction.sendCustomEvmTx(siteRequest({ to: evmAddresses.nora, value: 1 }));
  // The other one was reported as sent, so it is broadcast again.
  expect(await press()).toBe('unknown');
  expect(await press()).toBe('sent');
  expect(await countPaid()).toBe(1);
  expect(await control.run('evm.balance', 'ethereum', evmAddresses.nora)).toBe('1');
});

test('a site can replace its pending transaction by its nonce, but not one that was executed', async () => {
  const transaction = await openEvm();
  const nonce = Number(await node('eth_getTransactionCount', evmAddresses.alice, 'latest'));
  const send = (value: number, gwei: number) =>
    transaction.sendCustomEvmTx(siteRequest({ to: RECIPIENT, value, nonce }, gwei));
  await node('evm_setAutomine', false);
  await send(1, 50);
  await send(2, 60);
  // The node does not know the replaced transaction any more. The next payment must not bring it back.
  await control.run('evm.lag', 'ethereum', 0, ...counts);
  const nonceTaken = translate('evm.nonceTaken');
  await expect(transaction.sendToken(coin('0.1'))).rejects.toThrow(nonceTaken);
  await endFault('ethereum');
  await node('evm_mine');
  const usedElsewhere = siteRequest({ to: RECIPIENT, value: 4, nonce: nonce - 1 });
  await expect(transaction.sendCustomEvmTx(usedElsewhere)).rejects.toThrow(nonceTaken);
  expect(await control.run('evm.balance', 'ethereum', RECIPIENT)).toBe('2');
});

test('a site cannot request a nonce that leaves a gap, but those of several transactions in a row', async () => {
  const transaction = await openEvm();
  const nonce = Number(await node('eth_getTransactionCount', evmAddresses.alice, 'latest'));
  const send = (offset: number) =>
    transaction.sendCustomEvmTx(siteRequest({ to: RECIPIENT, value: 1, nonce: nonce + offset }));
  await node('evm_setAutomine', false);
  await expect(send(1)).rejects.toThrow('"nonce" is missing or invalid');
  await send(0);
  await send(1);
  await node('evm_mine');
  expect(await control.run('evm.balance', 'ethereum', RECIPIENT)).toBe('2');
});

test.each(['this run of the app', 'an earlier one'])(
  'a site cannot replace by its nonce a payment that the user has made in %s',
  async (run) => {
    const transaction = await openEvm();
    const { alice, nora } = evmAddresses;
    const nonce = Number(await node('eth_getTransactionCount', alice, 'latest'));
    await node('evm_setAutomine', false);
    if (run === 'an earlier one') await sendElsewhere(alice, RECIPIENT, '0x');
    else expect(await outcomeOf(transaction.sendToken(coin('0.1')))).toBe('sent');
    const request = siteRequest({ to: nora, value: 2, nonce }, 60);
    await expect(transaction.sendCustomEvmTx(request)).rejects.toThrow(translate('evm.nonceTaken'));
  },
);

test('a payment that has reverted is not reported as sent, and the next press signs another one', async () => {
  const transaction = await openEvm();
  const data = await encodeTransfer(RECIPIENT, 1n);
  const press = () =>
    transaction.sendCustomEvmTx(siteRequest({ to: evmTokens.PAUSED.address, data }));
  await loseResponse();
  expect(await outcomeOf(press())).toBe('failed');
  const count = Number(await node('eth_getTransactionCount', evmAddresses.alice, 'latest'));
  const { nonce } = await node<{ nonce: string }>('eth_getTransactionByHash', await press());
  expect(Number(nonce)).toBe(count);
});

test('a response with the hash of another transaction does not confirm the payment', async () => {
  const transaction = await openEvm();
  await interceptFirstBroadcast(async () => Response.json({ result: `0x${'1'.repeat(64)}` }));
  // No other test pays this recipient, because the outcome stays unknown.
  expect(await outcomeOf(transaction.sendToken(coin('1', evmAddresses.shop)))).toBe('unknown');
});

test('a token arrives although its recipient has emptied the address since the estimate', async () => {
  const transaction = await openEvm();
  const { carol } = evmAddresses;
  const { address } = evmTokens.USDC;
  const { gasLimit } = await transaction.getFeeData(1n, carol, address);
  await sendElsewhere(carol, address, await transferOfAllUsdc(carol));
  await transaction.sendToken({ ...usdc('0.000001', carol), gasLimit: Number(gasLimit) });
  expect(await control.run('evm.balance', 'ethereum', carol, 'USDC')).toBe('1');
});

test('a payment that another device or an earlier run has made may be the one that is repeated', async () => {
  const press = await kinds.token();
  const { alice } = evmAddresses;
  await node('evm_setAutomine', false);
  await sendElsewhere(alice, evmTokens.USDC.address, await transferOfAllUsdc(alice));
  // "Nothing was sent. Try again." would make people pay twice.
  await expect(press()).rejects.toMatchObject({ name: 'EarlierUnconfirmedError' });
});

test('a payment is made in the next block although the base fee rises by a fifth before that', async () => {
  const transaction = await openEvm();
  const { gasPrice: shown = 0n } = await transaction.getFeeData(1n, RECIPIENT);
  const { baseFeePerGas } = await node<{ baseFeePerGas: string }>(
    'eth_getBlockByNumber',
    'latest',
    false,
  );
  await node('evm_setAutomine', false);
  await transaction.sendToken({ ...coin('0.1'), gasPrice: new BN(String(shown)) });
  const raised = (BigInt(baseFeePerGas) * 6n) / 5n;
  await node('anvil_setNextBlockBaseFeePerGas', `0x${raised.toString(16)}`);
  await node('evm_mine');
  expect(await countPaid()).toBe(1);
});

test('a payment is not broadcast if its gas limit or price has become too low', async () => {
  const transaction = await openEvm();
  const broadcast = vi.fn();
  await interceptFirstBroadcast(async () => broadcast());
  const payments = [
    { ...coin('1', evmAddresses.vault), gasLimit: 21_000 },
    { ...coin('1'), gasPrice: new BN(8.9e9) },
  ];
  for (const payment of payments) {
    await expect(transaction.sendToken(payment)).rejects.toThrow(translate('evm.feeTooLow'));
  }
  expect(broadcast).not.toHaveBeenCalled();
});

test.each([
  ['amount', usdc('6', evmAddresses.nora)],
  ['token', coin('0.1', evmAddresses.nora)],
])(
  'a lost token payment holds back one to the same recipient with another %s, but not one to another',
  async (_, second) => {
    const transaction = await openEvm();
    const { nora, bruno } = evmAddresses;
    await combine(loseResponse, lag(...lookUps))('ethereum');
    expect(await outcomeOf(transaction.sendToken(usdc('5', nora)))).toBe('unknown');
    await endFault('ethereum');
    expect(await outcomeOf(transaction.sendToken(usdc('100', bruno)))).toBe('sent');
    expect(await outcomeOf(transaction.sendToken(second))).toBe('paid earlier');
  },
);
