import { UnconfirmedError } from '@libs/chain-api/rpcError';
import type { PricedEvmTransaction } from '@libs/evm/types';
import { BN } from '@libs/tavro-client/bn';
import { formatEther, Transaction, verifyMessage } from 'ethers';
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import { AsyncWrapperStorage } from '@/lib/asyncWrapperStorage';
import { ONE_MINUTE } from '@/lib/time';
import { UserCancelledError } from '@/platform/vault/userCancelledError';
import { appService } from '@/services/appService';
import { convertNorvixToEVMPvtKey, convertNorvixToTavroPvtKey } from '@/services/keys/conversions';
import { settings } from '@/settings/settings';
import { translate } from '@/translations/translate';
import type { EvmChainName } from '@/types/chains';
import { ETokenType } from '@/types/enums';
import type { EvmSendArgs } from '@/types/repositories';
import { SandboxControl } from '../../../sandbox/control';
import { evmAddresses } from '../../../sandbox/evm/addresses';
import { type EvmTokenSymbol, evmTokens } from '../../../sandbox/evm/tokens';
import { seeds } from '../../../sandbox/seeds';
import { askForPin } from '../keychain/askForPin';
import { keychainAccessService } from '../keychain/keychainAccessService';
import { noteThatUserHasLeft, payFromScreen } from '../payments/payOnce';
import { RepositoriesEVM } from './repositoriesEVM';

vi.mock('../keychain/askForPin');
vi.setConfig({ testTimeout: 60_000 });

const control = new SandboxControl(new URL(settings.explorerApi).origin);
const { alice, nora, vault } = evmAddresses;
const ETHER = 10n ** 18n;
const gasPrice = new BN(20e9);
let network: EvmChainName;

async function open(seed = seeds.alice, chainName: EvmChainName = 'ethereum') {
  network = chainName;
  await AsyncWrapperStorage.setItem('chainName', chainName);
  await appService.initialize();
  const set = await RepositoriesEVM.initialize();
  const account = { currentAuth: { keys: [seed.publicKey] } };
  set.setStoreToAllRepositories({ getState: () => ({ account }), dispatch: () => {} });
  await set.initWallet({ keyOrPhrase: seed.privateKey });
  return set;
}

const node = <Result>(...call: unknown[]) => control.run<Result>('evm.call', network, ...call);
const balance = async (address: string, symbol?: EvmTokenSymbol) =>
  BigInt(await control.run<string>('evm.balance', network, address, symbol));

const coin = (amount: string, to = nora): EvmSendArgs => ({
  tokenType: ETokenType.Native,
  to,
  amount,
  precision: 18,
  gasPrice,
  gasLimit: 21_000,
});
const token = (amount: string, symbol: EvmTokenSymbol): EvmSendArgs => ({
  tokenType: ETokenType.ERC20,
  to: nora,
  amount,
  symbol,
  gasPrice,
  gasLimit: 100_000,
  precision: evmTokens[symbol].decimals,
  contract: evmTokens[symbol].address,
});

/** Intercepts the calls of one method between the wallet and its node. */
function intercept(method: string, handle: (passOn: () => Promise<Response>) => Promise<Response>) {
  const original = globalThis.fetch;
  return vi.spyOn(globalThis, 'fetch').mockImplementation((url, request) => {
    const passOn = () => original(url, request);
    return String(request?.body).includes(`"method":"${method}"`) ? handle(passOn) : passOn();
  });
}

beforeEach(async () => {
  await control.reset();
  vi.mocked(askForPin).mockReset().mockResolvedValue('123456');
  vi.spyOn(keychainAccessService, 'getItem').mockResolvedValue('a secret');
  vi.spyOn(debug, 'error').mockImplementation(() => {});
});
afterEach(() => vi.restoreAllMocks());

test('a phrase and its key in all three formats open the same address, even offline', async () => {
  const set = await open(seeds.bruno);
  await control.fault('evm*', { hang: true });
  const { phrase, privateKey } = seeds.alice;
  const otherFormats = [
    convertNorvixToTavroPvtKey(privateKey),
    convertNorvixToEVMPvtKey(privateKey),
  ];
  for (const keyOrPhrase of [phrase, privateKey, ...otherFormats]) {
    await set.initWallet({ keyOrPhrase });
    expect(set.address.getAddress()).toBe(alice);
  }
});

test.each([
  ['opens the wallet', seeds.alice.phrase, [[]], alice],
  ['logs out when the stored key is invalid', 'not a key', [[], [true]], ''],
])(
  'a start on Android removes the splash screen before the PIN screen, and then %s',
  async (_, secret, calls, address) => {
    await open();
    const set = new RepositoriesEVM();
    /** Removes the splash screen, or with the argument true logs the user out. */
    const done = vi.fn();
    vi.spyOn(keychainAccessService, 'getItemWithCallback').mockImplementation(
      async (_key, onItem, onError) => {
        expect(done).toHaveBeenCalledOnce();
        await Promise.resolve(onItem(secret)).catch(onError);
      },
    );
    await set.postInitialize(done, [seeds.alice.publicKey]);
    expect([done.mock.calls, set.address.getAddress()]).toEqual([calls, address]);
  },
);

describe('reading', () => {
  test('balances and prices are read, and the rows of each history add up to the balance', async () => {
    const { tokens, account } = await open();
    const assets = await tokens.getAccountAssets();
    expect(assets.map(({ symbol, amount, decimals }) => [symbol, amount, decimals])).toEqual([
      ['ETH', '2487316204918375162', 18],
      ['USDC', '1200000000', 6],
      ['WBTC', '5000000', 8],
      ['LINK', '40418290374651928374', 18],
      ['TICKET', '3', 0],
    ]);
    const prices = (await tokens.fetchAllTokens()).map(({ price }) => price.usd);
    expect(prices).toEqual([2500, 1, 50_000, 12.5, 0]);

    // ETH's history must contain neither the failed payment nor the payments with tokens.
    for (const { symbol, contract, amount } of assets) {
      const rows = await account.getTransactions(symbol, contract);
      const signed = rows.map((row) => BigInt(row.amount ?? 0) * (row.to === alice ? 1n : -1n));
      expect(String(signed.reduce((a, b) => a + b))).toBe(amount);
    }
  });

  test('a history omits transfers of 0 by strangers, who cannot push a payment out of it either', async () => {
    const { account, transaction } = await open();
    const { USDC } = evmTokens;
    await transaction.sendToken(coin('0.5'));
    await transaction.sendToken(token('0.5', 'USDC'));
    const stranger = `0x${'5a'.repeat(20)}`;
    const encode = (address: string) => address.slice(2).toLowerCase().padStart(64, '0');
    // This is `transferFrom(alice, stranger, 0)`, which needs no allowance.
    const data = `0x23b872dd${encode(alice)}${encode(stranger)}${encode('0x0')}`;
    await node('anvil_setBalance', stranger, '0xde0b6b3a7640000');
    await node('anvil_impersonateAccount', stranger);
    await node('evm_setAutomine', false);
    // The explorer's pages have 50 rows.
    for (let i = 0; i < 50; i++) {
      await node('eth_sendTransaction', { from: stranger, to: USDC.address, data });
      await node('eth_sendTransaction', { from: stranger, to: alice, value: '0x0' });
    }
    await node('evm_mine');
    for (const rows of [
      await account.getTransactions('USDC', USDC.address),
      await account.getTransactions('ETH'),
    ]) {
      const parties = rows.flatMap(({ from, to }) => [from?.toLowerCase(), to?.toLowerCase()]);
      expect(parties).not.toContain(stranger);
      const amount = rows[0]?.symbol === 'ETH' ? String(ETHER / 2n) : '500000';
      expect(rows[0]).toMatchObject({ from: alice, to: nora, amount });
    }
  });

  test('the newest payment comes first, even while the explorer has it in only one of its lists', async () => {
    const { account, transaction } = await open();
    const realFetch = globalThis.fetch;
    const outdated = new Map<unknown, unknown>();
    vi.spyOn(globalThis, 'fetch').mockImplementation(async (url, init) => {
      const body = outdated.get(url) ?? (await (await realFetch(url, init)).json());
      if (/transactions$|token-transfers/.test(String(url))) outdated.set(url, body);
      return Response.json(body);
    });
    for (const [args, contract] of [
      [coin('0.25'), undefined],
      [token('0.25', 'USDC'), evmTokens.USDC.address],
    ] as const) {
      const symbol = contract ? 'USDC' : 'ETH';
      await account.getTransactions(symbol, contract);
      await transaction.sendToken(args);
      const [newest] = await account.getTransactions(symbol, contract);
      expect(newest).toMatchObject({ from: alice, to: nora });
    }
  });

  test('on the test network of Tavro L2 its own token is worth nothing', async () => {
    const { tokens } = await open(seeds.nora, 'tavrol2-test');
    const [, own] = await tokens.fetchAllTokens();
    expect(own).toMatchObject({ symbol: 'ZRD', price: { usd: 0 } });
  });

  test('on Tavro L2 its own token is listed even for a user who has none, with its price from Norvix', async () => {
    const { tokens } = await open(seeds.nora, 'tavrol2');
    expect(await tokens.getAccountAssets()).toMatchObject([
      { symbol: 'ETH', amount: '0' },
      { symbol: 'ZRD', amount: '0', decimals: 8 },
    ]);
    const [, own] = await tokens.fetchAllTokens();
    expect(own).toMatchObject({ metadata: { name: 'Tavro DAO' }, price: { usd: 0.4 } });
  });

  test('a new wallet has an empty history, even if the explorer does not know its address yet', async () => {
    const { account } = await open(seeds.nora, 'tavrol2');
    expect(await account.getTransactions('ETH')).toEqual([]);
    expect(await account.getTransactions('ZRD', evmTokens.ZRD.address)).toEqual([]);
  });

  test('a counterfeit of the own token of Tavro L2 has neither its name, nor its logo, nor its price', async () => {
    const { tokens } = await open(seeds.nora, 'tavrol2');
    const own = { type: 'ERC-20', name: 'Tavro', symbol: 'ZRD', decimals: '8' };
    const counterfeit = { ...own, address_hash: `0x${'5a'.repeat(20)}` };
    const body = JSON.stringify([{ token: counterfeit, value: '1' }]);
    await control.fault('evm-explorer/tavrol2', { body, path: '/api/v2/addresses' });
    expect(await tokens.fetchAllTokens()).toMatchObject([
      { symbol: 'ETH' },
      { metadata: { name: 'Tavro', logo: undefined }, price: { usd: 0 } },
      { metadata: { name: 'Tavro DAO' }, price: { usd: 0.4 } },
    ]);
  });

  test('a failed request never replaces data with an empty list', async () => {
    const { tokens, account } = await open();
    const listed = await tokens.fetchAllTokens();
    await control.fault('evm-explorer/ethereum', { status: 503, path: '/api/v2/stats' });
    expect(await tokens.fetchAllTokens()).toEqual(listed);

    await control.fault('evm-explorer/ethereum', { body: '{"message":"Not found"}' });
    await expect(tokens.getAccountAssets()).rejects.toThrow();
    await expect(tokens.fetchAllTokens()).rejects.toThrow();
    // The second response comes from a gateway that does not find the explorer.
    for (const fault of [
      { status: 503 },
      { status: 404, body: '{"message":"no Route matched"}' },
    ]) {
      await control.fault('evm-explorer/ethereum', fault);
      await expect(tokens.getAccountAssets()).rejects.toThrow();
      await expect(account.getTransactions('ETH')).rejects.toThrow();
    }
  });
});

describe('sending', () => {
  test.each([
    ['ethereum', '0x2'],
    ['tavrol2-test', '0x0'],
  ] as const)(
    "on %s a site's transaction without a gas price gets the type %s",
    async (chainName, type) => {
      const { transaction } = await open(seeds.alice, chainName);
      const quote = await transaction.quoteCustomEvmTx({ to: nora, value: '0x64' });
      const hash = await transaction.sendCustomEvmTx(quote.transaction);
      expect(await node('eth_getTransactionReceipt', hash)).toMatchObject({ type, status: '0x1' });
      expect(await balance(nora)).toBe(100n);
    },
  );

  test('a payment gets the gas that the contract or the network needs', async () => {
    const { transaction } = await open();
    // After a press of MAX the amount is the whole balance.
    const { gasLimit: usualGas } = await transaction.getFeeData(await balance(alice), nora);
    expect(usualGas).toBe(21_000n);
    const { gasLimit } = await transaction.getFeeData(ETHER, vault);
    await transaction.sendToken({ ...coin('1', vault), gasLimit: Number(gasLimit) });
    expect(await balance(vault)).toBe(ETHER);
    // An upgrade of a network can change the gas of plain transfers.
    intercept('eth_estimateGas', async () => Response.json({ result: '0xb3b0' }));
    expect((await transaction.getFeeData(ETHER, nora)).gasLimit).toBeGreaterThan(46_000n);
  });

  test('the whole balance can be sent on a network that charges more than the gas', async () => {
    const { transaction } = await open(seeds.alice, 'optimism');
    const { gasPrice = 0n, dataFee = 0n } = await transaction.getFeeData(ETHER, nora);
    const withoutDataFee = (await balance(alice)) - gasPrice * 21_000n;
    await expect(
      transaction.sendCustomEvmTx(siteRequest(withoutDataFee, nora, gasPrice)),
    ).rejects.toThrow(insufficient);
    const max = withoutDataFee - dataFee;
    await transaction.sendToken({ ...coin(formatEther(max)), gasPrice: new BN(gasPrice) });
    expect(await balance(nora)).toBe(max);
  });

  const siteRequest = (value: bigint, to = nora, price = gasPrice.value) => ({
    to,
    value,
    gasPrice: price,
    gasLimit: 21_000n,
  });

  test('consecutive transactions of sites get different nonces, even from a node that lags', async () => {
    const { transaction } = await open();
    const count = await node('eth_getTransactionCount', alice, 'latest');
    await node('evm_setAutomine', false);
    expect(await transaction.checkPendingTx()).toBe(false);
    await transaction.sendCustomEvmTx(siteRequest(ETHER / 10n));
    expect(await transaction.checkPendingTx()).toBe(true);

    await transaction.sendCustomEvmTx(siteRequest(ETHER / 5n));
    intercept('eth_getTransactionCount', async () => Response.json({ result: count }));
    const other = `0x${'b0'.repeat(20)}`;
    await Promise.all(
      [siteRequest((7n * ETHER) / 10n), siteRequest(ETHER, other)].map((request) =>
        transaction.sendCustomEvmTx(request),
      ),
    );
    await node('evm_mine');
    expect([await balance(nora), await balance(other)]).toEqual([ETHER, ETHER]);
  });

  test('a new transaction of a site does not replace a pending one that the node leaves out of its count, and a payment is refused meanwhile', async () => {
    const { transaction } = await open();
    await node('evm_setAutomine', false);
    await control.run('evm.lag', network, 0, 'eth_getTransactionCount');
    const now = vi.spyOn(Date, 'now');
    const value = (3n * ETHER) / 10n;
    // Because of its higher gas price it would replace a pending transaction with the same nonce.
    const dearer = siteRequest((4n * ETHER) / 10n, nora, 40n * 10n ** 9n);
    for (const request of [siteRequest(value), siteRequest(value), dearer]) {
      await transaction.sendCustomEvmTx(request);
      now.mockReturnValue(Date.now() + ONE_MINUTE);
    }
    await expect(transaction.sendToken(coin('0.1'))).rejects.toThrow(translate('evm.nonceTaken'));
    await node('evm_mine');
    expect(await balance(nora)).toBe(ETHER);
  });

  test('a token payment is refused if the explorer has reported too many decimals', async () => {
    const { transaction } = await open();
    const payment = { ...token('1', 'USDC'), precision: 9 };
    await expect(transaction.sendToken(payment)).rejects.toThrow('decimals');
    expect(await balance(nora, 'USDC')).toBe(0n);
  });

  const mistyped = nora.replace(/[a-f]/, (letter) => letter.toUpperCase());
  const unsupported = 'Sending a token of this type is not supported';
  const invalid = translate('evm.invalidAddress');
  const refuses = translate('evm.tokenRefuses');
  const insufficient = translate('errors.insufficientFunds');

  test('a payment that would fail is refused with a clear message, and costs nothing', async () => {
    const { transaction } = await open(seeds.bruno);
    const refusals: [EvmSendArgs, string][] = [
      [coin('0.1', mistyped), invalid],
      [coin('0.1', 'alice'), invalid],
      [coin('1'), insufficient],
      [{ ...coin('0.1'), gasPrice: new BN(1) }, translate('evm.feeTooLow')],
      [token('1.5', 'TICKET'), '"1.5" is not an amount with 0 decimals'],
      [token('1', 'USDC'), insufficient],
      [token('1', 'LINK'), insufficient],
      [{ ...token('1', 'PAUSED'), gasLimit: 60_000 }, refuses],
      [token('1', 'FALSE'), refuses],
      [{ ...token('1', 'USDC'), contract: alice }, refuses],
      [{ ...token('1', 'USDC'), contract: undefined }, unsupported],
    ];
    for (const [args, message] of refusals) {
      await expect(transaction.sendToken(args)).rejects.toThrow(message);
    }
    const fee = (symbol: EvmTokenSymbol, to = nora) =>
      transaction.getFeeData(1n, to, evmTokens[symbol].address);
    await expect(fee('USDC', evmTokens.USDC.address)).rejects.toThrow(invalid);
    await expect(fee('LINK')).rejects.toThrow(insufficient);
    await expect(fee('FALSE')).rejects.toThrow(refuses);
    // Tokens accept no coins. Users confuse the address of one with that of a recipient.
    await expect(transaction.getFeeData(1n, evmTokens.USDC.address)).rejects.toThrow(refuses);
    expect(await balance(evmAddresses.bruno)).toBe(ETHER);

    // After a refusal there is no gap in the nonces.
    await transaction.sendToken(coin('0.1'));
    expect(await balance(nora)).toBe(ETHER / 10n);
  });

  test('the balances of a node of another chain are refused, and it gets no signature', async () => {
    const { transaction, tokens } = await open();
    intercept('eth_chainId', async () => Response.json({ result: '0x38' }));
    await expect(tokens.getAccountAssets()).rejects.toThrow('chain 56');
    await expect(transaction.sendToken(coin('1'))).rejects.toThrow(/^Invalid Network/);
    expect(await balance(nora)).toBe(0n);
  });

  test('nothing is signed after the user has left the screen, nor without the PIN or the key', async () => {
    const { transaction } = await open();
    const request = { to: nora, value: 1, gasPrice: gasPrice.value, gasLimit: 21_000n };
    const operations = [
      () => transaction.sendToken(coin('1')),
      () => transaction.sendToken(token('1', 'USDC')),
      () => transaction.sendCustomEvmTx(request),
      () => transaction.signEth(request),
      () => transaction.personalSign('hello'),
      () => transaction.signTypedData_V4({ domain: {}, types: { Empty: [] }, message: {} }),
    ];
    const isScreenInFront = () => false;
    for (const payment of operations.slice(0, 2)) {
      await expect(payFromScreen<unknown>(isScreenInFront, payment)).rejects.toThrow(
        UserCancelledError,
      );
    }
    expect(askForPin).not.toHaveBeenCalled();
    vi.mocked(keychainAccessService.getItem).mockResolvedValue(undefined);
    for (const operation of operations) {
      vi.mocked(askForPin).mockRejectedValueOnce(new UserCancelledError());
      await expect(operation()).rejects.toThrow(UserCancelledError);
      await expect(operation()).rejects.toThrow(translate('errors.noKeyPairFound'));
    }
    expect([await balance(nora), await balance(nora, 'USDC')]).toEqual([0n, 0n]);
  });

  test('a site cannot raise the fee, which the maker of the block could share with it', async () => {
    const { transaction } = await open(seeds.alice);
    const { gasPrice = 0n } = await transaction.getFeeData(1n, nora);
    const request = { to: nora, value: 1n, gasLimit: 21_000n };
    const feeAt = async (price: bigint) =>
      (await transaction.quoteCustomEvmTx({ ...request, gasPrice: price })).maxFee;
    expect(await feeAt(100n * gasPrice)).toBe(21_000n * gasPrice);
    expect(await feeAt((3n * gasPrice) / 2n)).toBe(21_000n * ((3n * gasPrice) / 2n));
  });

  test('a site gets signatures of this account for this chain, and nothing is broadcast', async () => {
    const { transaction } = await open(seeds.alice, 'optimism');
    const request = { from: nora, to: nora, value: '0x1' };
    const quote = await transaction.quoteCustomEvmTx({ ...request, gasPrice: '0x10' });
    const signed = Transaction.from(await transaction.signEth(quote.transaction));
    const nonce = Number(await node('eth_getTransactionCount', alice, 'latest'));
    // With the price that the site requests, the transaction would wait and hold back the user's payments.
    const { gasPrice } = await transaction.getFeeData(1n, nora);
    expect(signed).toMatchObject({ from: alice, chainId: 10n, nonce, gasLimit: 21_000n, gasPrice });
    const unpriced = request as PricedEvmTransaction;
    await expect(transaction.signEth(unpriced)).rejects.toThrow('Gas price');
    const { transaction: priced, maxFee } = await transaction.quoteCustomEvmTx(request);
    const { gasLimit, maxFeePerGas } = Transaction.from(await transaction.signEth(priced));
    const { dataFee = 0n } = await transaction.getFeeData(1n, nora);
    expect(gasLimit * (maxFeePerGas ?? 0n) + dataFee).toBe(maxFee);
    // The site could say that it was not paid, and broadcast this one after the second payment.
    const withGap = { ...priced, nonce: nonce + 1 };
    await expect(transaction.signEth(withGap)).rejects.toThrow('"nonce" is missing or invalid');
    expect(verifyMessage('hello', await transaction.personalSign('hello'))).toBe(alice);
    expect(await balance(nora)).toBe(0n);
  });
});

test('a site cannot call the account itself, which another wallet may have turned into a contract', async () => {
  const { transaction } = await open();
  const call = { to: alice.toLowerCase(), data: '0xe9ae5c53' };
  await expect(transaction.quoteCustomEvmTx(call)).rejects.toThrow('"to" is missing or invalid');
  const { gasFee } = await transaction.quoteCustomEvmTx({ to: alice, value: '0x1' });
  expect(gasFee).toBeGreaterThan(0n);
});

test("a site's call of a token comes with the symbol and the decimals that its contract reports", async () => {
  const { transaction } = await open();
  const { address: to, symbol, decimals } = evmTokens.USDC;
  const data = `0xa9059cbb${alice.slice(2).padStart(64, '0')}${'1'.padStart(64, '0')}`;
  const { token } = await transaction.quoteCustomEvmTx({ to, data });
  expect(token).toEqual({ symbol, decimals: BigInt(decimals) });
});

test('a site gets no signature for the account itself, which could be a contract', async () => {
  const { transaction } = await open();
  const sign = (verifyingContract: string) =>
    transaction.signTypedData_V4({
      domain: { verifyingContract },
      types: { Call: [{ name: 'data', type: 'bytes' }] },
      message: { data: '0xa9059cbb' },
    });
  await expect(sign(alice.toLowerCase())).rejects.toThrow('"verifyingContract" is missing');
  expect(await sign(evmTokens.USDC.address)).toMatch(/^0x.{130}$/);
});

describe('one press, one payment', () => {
  type Mishap = Parameters<typeof intercept>[1];
  const requestLost: Mishap = () => Promise.reject(new TypeError('Failed to fetch'));

  test.each<[string, Mishap]>([
    ['the request is lost', requestLost],
    ['a gateway gives up', async () => new Response('', { status: 504 })],
    ['an internal error', async () => Response.json({ error: { code: -32603 } })],
  ])('%s: the next press does not pay a second time', async (_, mishap) => {
    const { transaction } = await open();
    const before = await balance(alice);
    const interception = intercept('eth_sendRawTransaction', mishap);
    const failure = await transaction.sendToken(coin('1')).catch((error) => error);
    expect([failure.constructor, failure.cause?.name]).toEqual([
      UnconfirmedError,
      'EvmNetworkError',
    ]);
    interception.mockRestore();
    await transaction.sendToken({ ...coin('1'), gasPrice: new BN(30e9) });
    // The payment costs the fee that was confirmed last.
    expect(before - (await balance(alice))).toBe(ETHER + 21_000n * 30_000_000_000n);
  });

  test('a site that repeats a request with an unknown outcome gets the hash of that payment, and a third request pays again', async () => {
    const { transaction } = await open();
    const interception = intercept('eth_sendRawTransaction', requestLost);
    const quote = await transaction.quoteCustomEvmTx({ to: nora, value: ETHER / 10n });
    const ask = () => transaction.sendCustomEvmTx(quote.transaction);
    await expect(ask()).rejects.toThrow(UnconfirmedError);
    interception.mockRestore();
    // The repeated request gets the hash even if the user has left the screen in the meantime.
    noteThatUserHasLeft();
    expect(await node('eth_getTransactionReceipt', await ask())).toMatchObject({ status: '0x1' });
    expect(await balance(nora)).toBe(ETHER / 10n);
    await ask();
    expect(await balance(nora)).toBe(ETHER / 5n);
  });

  /** The node that is asked for the transaction does not know it yet. */
  const responseLost: Mishap = async (passOn) => {
    await passOn();
    const lookUps = ['eth_getTransactionByHash', 'eth_getTransactionReceipt'];
    await control.run('evm.lag', network, 1, ...lookUps);
    return requestLost(passOn);
  };

  test.each<[string, Mishap, bigint]>([
    ['the first broadcast', requestLost, 1n],
    ['the response to the first broadcast', responseLost, 2n],
  ])(
    'two sites with the same request are each paid once, even if %s is lost',
    async (_, mishap, paid) => {
      const { transaction } = await open();
      const interception = intercept('eth_sendRawTransaction', mishap);
      // Both sites' requests have the same gas price. If they also get the same nonce,
      // their signed bytes are equal, and the chain executes only one payment. The wallet must not count that one
      // as both.
      const quote = await transaction.quoteCustomEvmTx({ to: nora, value: ETHER / 10n });
      const ask = (site: string) => transaction.sendCustomEvmTx(quote.transaction, undefined, site);
      await expect(ask('https://bakery.example')).rejects.toThrow(UnconfirmedError);
      interception.mockRestore();
      await control.run('evm.lag', network);
      const second = await ask('https://brewery.example');
      expect(await balance(nora)).toBe((paid * ETHER) / 10n);
      expect(await ask('https://bakery.example')).not.toBe(second);
      expect(await balance(nora)).toBe(ETHER / 5n);
    },
  );

  test('a lost payment is signed again if another payment has used its nonce', async () => {
    const { transaction } = await open();
    const interception = intercept('eth_sendRawTransaction', requestLost);
    await expect(transaction.sendToken(token('1', 'TICKET'))).rejects.toThrow(UnconfirmedError);
    interception.mockRestore();
    await transaction.sendToken(coin('1'));
    await transaction.sendToken(token('1', 'TICKET'));
    expect(await balance(nora, 'TICKET')).toBe(1n);
  });

  test.each([true, false])(
    'a refused second broadcast is not a failure (mined: %s)',
    async (isMined) => {
      const { transaction } = await open();
      await node('evm_setAutomine', isMined);
      intercept('eth_sendRawTransaction', (passOn) => passOn().then(passOn));
      await Promise.all([transaction.sendToken(coin('1')), transaction.sendToken(coin('1'))]);
      await node('evm_mine');
      expect(await balance(nora)).toBe(ETHER);
    },
  );
});
