/*
 * Drives wallets through openings, sends, moves, delegations and histories on a simulated network,
 * and compares what the chains and balances say afterwards. Each test starts from a reset sandbox
 * with seeded accounts. `world` steers the simulated chains, for example by funding addresses,
 * losing submissions or raising the base fee, while `control.fault` makes HTTP requests fail or
 * wait. Some tests also wrap `fetch`, so that the wallet sees stale or false listings. Opening a
 * secret a second time plays a restart of the app or another device.
 */
import { UnconfirmedError } from '@libs/chain-api/rpcError';
import { BN } from '@libs/tavro-client/bn';
import { formatAddress } from '@libs/tavro-client/kit/addresses';
import { decode } from '@libs/tavro-client/kit/codec';
import { NothingToImportError } from '@libs/tavro-client/kit/errors';
import { type Output, type UTXO, utxoFormat } from '@libs/tavro-client/kit/formats';
import { HDNode } from '@libs/tavro-client/kit/hdNode';
import { isTransactionC, isTransactionP, isTransactionX } from '@libs/tavro-client/kit/history';
import { MnemonicWallet } from '@libs/tavro-client/kit/mnemonicWallet';
import { getNetwork } from '@libs/tavro-client/kit/network';
import { KeyTree, NORVIX_ACCOUNT_PATH, TAVRO_ACCOUNT_PATH } from '@libs/tavro-client/kit/phrase';
import { verdictTimeout } from '@libs/tavro-client/kit/signedTx';
import { OutputType } from '@libs/tavro-client/kit/types';
import { Transaction, verifyMessage } from 'ethers';
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import { getFailureText } from '@/lib/errors';
import { ONE_DAY, ONE_MINUTE } from '@/lib/time';
import { UserCancelledError } from '@/platform/vault/userCancelledError';
import { appService } from '@/services/appService';
import { convertTavroPhraseToEVMPvtKey } from '@/services/keys/conversions';
import { settings } from '@/settings/settings';
import { translate } from '@/translations/translate';
import { SandboxControl } from '../../../sandbox/control';
import { seeds } from '../../../sandbox/seeds';
import { tavroSeeds } from '../../../sandbox/tavro/seeds';
import { keychainAccessService } from '../keychain/keychainAccessService';
import { norvixRepositorySet } from '../norvix/norvixRepositorySet';
import { noteThatUserHasLeft, PaidEarlierError, payFromScreen } from '../payments/payOnce';
import { openTavro } from './openForTests';
import type { RepositoriesTavro } from './repositoriesTavro';

// An iPhone opens its key store without the PIN screen.
vi.mock('@/platform/target', async (original) => ({
  ...(await original<object>()),
  target: 'ios',
}));
// The default of five seconds would be short for the longest tests: one makes 200 payments in a
// row, another 35, and each payment needs several requests.
vi.setConfig({ testTimeout: 120_000 });

const { tara, theo } = tavroSeeds;
const control = new SandboxControl(new URL(settings.explorerApi).origin);
/**
 * One coin in the smallest unit of the X- and P-Chain. The same coin on the C-Chain is COIN *
 * GWEI, which is 10^18 wei.
 */
const COIN = 1_000_000_000n;
/** The C-Chain counts in wei. The smallest unit of the other chains is worth one gwei. */
const GWEI = 1_000_000_000n;
/**
 * The fixed fee of a transaction on the X- or P-Chain, equal to 0.001 coin. Fees on the C-Chain
 * depend on the gas price instead.
 */
const FEE = 1_000_000n;
/**
 * The well-known BIP-39 example phrase of twelve words. It owns nothing after a reset, so the
 * tests that need coins here fund its addresses first, and can then compare exact balances.
 */
const ABANDON_PHRASE = `${'abandon '.repeat(11)}about`;
const STRANGER_ON_C = '0x00000000000000000000000000000000000000aa';

let chainName = 'tavro';
const world = <T>(operation: string, ...args: unknown[]) =>
  control.run<T>(`tavro.${operation}`, chainName, ...args);
/** Lists the accepted transactions by their chains and types, such as "X EXPORT". */
const listTransactions = async () =>
  (await world<{ what: string }[]>('transactions')).map((tx) => tx.what);

// Besides the sandbox, this resets the two variables that single tests change: the wait for a
// verdict and the network name. With 300 ms, the tests of unconfirmed transactions stay short. The
// key store answers with a dummy value. That is enough for this wallet's payments, but with
// `undefined` they fail for want of a key.
beforeEach(async () => {
  await control.reset();
  verdictTimeout.ms = 300;
  chainName = 'tavro';
  vi.spyOn(debug, 'error').mockImplementation(() => {});
  vi.spyOn(keychainAccessService, 'getItem').mockResolvedValue('secret');
});
// Also restores `fetch`. Otherwise the false or repeated responses of one test would reach the
// next.
afterEach(() => vi.restoreAllMocks());

/**
 * Reads `chainName` at each call, so a test can change the network between two openings.
 */
const open = (secret: string) => openTavro(secret, chainName);

/**
 * Simulates a lagging node: every request that contains this string gets the same response as the first
 * one.
 */
function repeatFirstResponseTo(part: string) {
  // Kept before the spy is installed, because afterwards the global `fetch` is the spy, which
  // would call itself.
  const realFetch = fetch;
  let firstResponse: string | undefined;
  vi.spyOn(globalThis, 'fetch').mockImplementation(async (url, init) => {
    if (!String(init?.body).includes(part)) return realFetch(url, init);
    // Keeps the text and not the response, because the body of a response can be read only once.
    // Later requests each get a new response with this text.
    firstResponse ??= await (await realFetch(url, init)).text();
    return new Response(firstResponse);
  });
}

/**
 * Derives addresses from the phrase without opening a wallet, so a test can fund some that the
 * wallet has not reached yet. The `/0` selects the branch of receiving addresses, and the list
 * starts at index 0.
 */
const addressesOnX = (phrase: string, account: string, count: number) =>
  new HDNode(new KeyTree(phrase).nodeAt(`${account}/0`))
    .addressesOf(0, count)
    .map((address) => formatAddress('X', 'tavro', address));

interface Listing {
  utxos: string[];
  used: string[];
}

/** Simulates a node that reports false outputs, and is honest otherwise. */
function falsifyOutputs(change: (listing: Listing, requested: string[]) => Partial<Listing>) {
  const realFetch = fetch;
  vi.spyOn(globalThis, 'fetch').mockImplementation(async (url, init) => {
    const response = await realFetch(url, init);
    // This test comes before the body is read, so that all other responses are passed on with
    // their body unread.
    if (!/getUTXOs|getStake/.test(String(init?.body))) return response;
    const { result, ...rest } = await response.json();
    const { addresses } = JSON.parse(String(init?.body)).params;
    // Just the fields that `change` returns are replaced. The remaining result and the envelope of
    // the response stay as the node sent them, so the wallet has no other sign of the
    // falsification.
    return Response.json({ ...rest, result: { ...result, ...change(result, addresses) } });
  });
}

/**
 * Decodes each output, overwrites some of its fields and encodes it again. The reference to the
 * transaction that created it is kept, so the wallet sees coins that do exist, with a false lock
 * or false owners.
 */
const changeOutputs = ({ utxos }: Listing, change: (output: Output) => object) => ({
  utxos: utxos.map((hex) => {
    const utxo: UTXO = decode(utxoFormat, Buffer.from(hex, 'hex'));
    return utxoFormat.write({
      ...utxo,
      output: { ...utxo.output, ...change(utxo.output) } as Output,
    });
  }),
});

describe('opening', () => {
  test('the balance of a phrase excludes locked and staked funds', async () => {
    const { set, balances } = await open(tara.secret);
    expect(await balances()).toMatchObject({ X: 500n * COIN, C: 45n * COIN * GWEI });
    expect(await set.staking.getStakedBalance()).toBe(String(250n * COIN));
    // In contrast to the balance, the list of outputs contains the locked one, because it can be
    // staked before its lock ends.
    expect(set.account.getUTXOs().filter(({ output }) => output.stakeableLocktime)).toHaveLength(1);
    expect(set.hasNVXMnemonic).toBe(false);
  });

  test('a Norvix phrase uses its Norvix key on the C-Chain, unless the other derivation path is chosen', async () => {
    const { set, addressOn } = await open(seeds.alice.phrase);
    expect([set.hasNVXMnemonic, appService.settingsManager.isNVXDerivationActive]).toEqual([
      true,
      true,
    ]);
    // A private key is opened without any derivation path. The equal address therefore shows which
    // path the phrase took.
    expect(addressOn('C')).toBe((await open(seeds.alice.privateKey)).addressOn('C'));

    // The path is a saved setting that is read while a wallet opens. So it is changed before the
    // opening and set back directly after it, and the last opening of this test is on the Norvix
    // path again.
    await appService.settingsManager.setNVXDerivationActive(false);
    const onTavroPath = await open(ABANDON_PHRASE);
    await appService.settingsManager.setNVXDerivationActive(true);
    // This is the widely published first Ethereum address of the example phrase, so the
    // expectation does not depend on the wallet's own derivation.
    expect(onTavroPath.addressOn('C')).toBe('0x9858EfFD232B4033E47d90003D41EC34EcaEda94');
    expect(onTavroPath.addressOn('X')).not.toBe((await open(ABANDON_PHRASE)).addressOn('X'));
  });

  test('finds funds on an address that comes after more than 20 used and emptied ones', async () => {
    const first = await open(ABANDON_PHRASE);
    const addresses = addressesOnX(ABANDON_PHRASE, NORVIX_ACCOUNT_PATH, 43);
    // Indices 0 to 22 get one coin each, and the payment of 23 coins less the fee empties them
    // without change. Index 42 is then the 20th address after the last used one. The search gets
    // there by counting emptied addresses as used and looking 20 further.
    await world('fund', addresses.slice(0, 23), String(COIN));
    await first.send((await open(theo.secret)).addressOn('X'), 23n * COIN - FEE);
    await world('fund', addresses.slice(42), '7');
    expect((await (await open(ABANDON_PHRASE)).balances()).X).toBe(7n);
  });

  test('after a node has reported every address as used, an honest one still finds all funds', async () => {
    // The node calls each requested address used. A wallet that believed this would receive coins
    // on addresses ever further out, where a later search with an honest node would stop before it
    // reached them.
    falsifyOutputs((_, requested) => ({ used: requested }));
    const deceived = await open(tara.secret);
    const start = await deceived.balances();
    await deceived.send((await open(theo.secret)).addressOn('X'), COIN);
    await (await deceived.exportCoins('X', 'P', 30n * COIN)).importCoins();
    await (await deceived.exportCoins('P', 'X', 10n * COIN)).importCoins();
    await world('fund', [deceived.addressOn('X'), deceived.addressOn('P')], String(5n * COIN));
    vi.mocked(fetch).mockRestore();
    // X pays 1 coin to theo and 30 to P, and gets 10 back and 5 as a gift: 16 less. Its three fees
    // are for the send, the export and the import. P gains 30, gives 10 and gets 5: 25 more, less
    // the fees of its import and export.
    expect(await (await open(tara.secret)).balances()).toEqual({
      X: (start.X ?? 0n) - 16n * COIN - 3n * FEE,
      P: (start.P ?? 0n) + 25n * COIN - 2n * FEE,
      C: start.C,
    });
  });

  test('without a network the wallet opens, and finds its funds later', async () => {
    await control.fault('*', { status: 503 });
    // The addresses are derived from the phrase, so they can be shown without a node. Balances
    // need one: they fail with the node's status until the fault is lifted, and then the same
    // wallet object can read them.
    const { balances, addressOn } = await open(tara.secret);
    expect(addressOn('X')).toMatch(/^X-tavro1/);
    await expect(balances()).rejects.toThrow('503');
    await control.fault('*', null);
    expect((await balances()).X).toBe(500n * COIN);
  });

  test('a slow opening does not replace the wallet that was chosen after it', async () => {
    const { set, addressOn } = await open(theo.secret);
    const chosen = addressOn('X');
    // The first opening is deliberately not awaited. Its error is caught here at once, because a
    // rejection without a handler would fail the run. The phrase counts as a Norvix phrase, so
    // `hasNVXMnemonic` would be true at the end if the abandoned opening had left its mark on the
    // set.
    const abandoned = set.initWallet({ keyOrPhrase: ABANDON_PHRASE }).catch((error) => error);
    await set.initWallet({ keyOrPhrase: theo.secret });
    expect(await abandoned).toBeInstanceOf(Error);
    expect([addressOn('X'), set.hasNVXMnemonic]).toEqual([chosen, false]);
  });

  // The first secret has the form of a phrase, but belongs to neither kind of wallet. The second
  // is an address and not a key. The third is a key with another last character, which its
  // checksum reveals.
  test.each([
    [`${'abandon '.repeat(23)}zoo`, 'The mnemonic phrase is not supported on the tavro network.'],
    [STRANGER_ON_C, 'Invalid Key'],
    [`${theo.secret.slice(0, -1)}1`, 'Wrong checksum'],
  ])('the secret "%s" is refused', async (secret, message) => {
    await expect(open(secret)).rejects.toThrow(message);
  });
});

describe('a send on the X-Chain', () => {
  test('with invalid values is refused before anything is broadcast', async () => {
    // An address contains the name of its network. The same key therefore has another address
    // here, which the wallet must refuse on the main network.
    chainName = 'tavro-test';
    const onTestNetwork = (await open(theo.secret)).addressOn('X');
    chainName = 'tavro';
    const { send, addressOn } = await open(tara.secret);
    const to = addressOn('X');
    // The second case swaps the last character for another one that is allowed in an address, so
    // just the checksum is wrong. The amount of the fifth is a single unit more than 500 coins can
    // pay with the fee. The memo of the last has 129 characters, but 258 bytes in UTF-8, and its
    // length is counted in bytes.
    const cases: [string, bigint, string, string?][] = [
      [onTestNetwork, COIN, 'Invalid Tavro address'],
      [to.slice(0, -1) + (to.endsWith('q') ? 'p' : 'q'), COIN, 'Invalid Tavro address'],
      [addressOn('P'), COIN, 'Not an address of the X-Chain'],
      [to, 0n, 'more than zero'],
      // This would be possible if the 15 locked coins could be spent.
      [to, 500n * COIN - FEE + 1n, 'Insufficient funds'],
      [to, COIN, 'memo is too long', 'é'.repeat(129)],
    ];
    const sent = vi.spyOn(globalThis, 'fetch');
    for (const [recipient, amount, message, memo] of cases) {
      await expect(send(recipient, amount, memo)).rejects.toThrow(message);
    }
    // A refusal by the node would also reject the promise, so the messages alone do not show that
    // the wallet itself stopped the payment. The recorded requests do.
    expect(JSON.stringify(sent.mock.calls)).not.toContain('submitTx');
  });

  test('needs the stored key and, like every payment, is cancelled if its screen closes before signing', async () => {
    const { set, send, addressOn } = await open(theo.secret);
    const { transaction } = set;
    const amountBN = new BN(COIN);
    const move = { destinationChain: 'X', amountBN };
    const coins = { to: addressOn('C'), amountBN, gasPrice: amountBN, gasLimit: 21_000 };
    const stake = { nodeID: 'NodeID-1', amountBN, start: new Date(), end: new Date() };
    const payments = [
      () => send(addressOn('X'), COIN),
      () => transaction.sendTokenCChain(coins),
      () => transaction.exportFromXChain({ ...move, destinationChain: 'P' }),
      () => transaction.exportFromPChain(move),
      () => transaction.exportFromCChain({ ...move, exportFeeBN: new BN(1) }),
      () => transaction.delegate(stake),
    ];
    // Stands for a screen that the user has closed. The fees, dates and node ID of the payments
    // can be invented, because none of them gets as far as signing.
    const isScreenInFront = () => false;
    for (const payment of payments) {
      await expect(payFromScreen<unknown>(isScreenInFront, payment)).rejects.toThrow(
        UserCancelledError,
      );
    }
    // The payments must stop before the key is fetched, not merely before they are broadcast.
    expect(keychainAccessService.getItem).not.toHaveBeenCalled();
    vi.mocked(keychainAccessService.getItem).mockResolvedValue(undefined);
    await expect(send(addressOn('X'), COIN)).rejects.toThrow('No matching key pair');
  });

  test('does not use outputs that another device has spent', async () => {
    const phone = await open(tara.secret);
    const tablet = await open(tara.secret);
    const to = (await open(theo.secret)).addressOn('X');
    // This leaves 100 coins less one fee. The phone opened before this payment, so its next send
    // fails only if it asks for the outputs again. The payment after that takes the rest exactly:
    // 100 coins less two fees, plus its own fee.
    await tablet.send(to, 400n * COIN);
    await expect(phone.send(to, 400n * COIN)).rejects.toThrow('Insufficient funds');
    await phone.send(to, 100n * COIN - 2n * FEE);
    expect((await tablet.balances()).X).toBe(0n);
  });

  // In JSON-RPC, -32603 is an internal error, for which the wallet shows its own translated text.
  // -32000 belongs to the codes that servers define themselves. There the node's words are shown,
  // but marked as coming from the network, so that they cannot pass for a request of the wallet.
  test.each([
    [-32000, 'The network, not this wallet, says: Enter your recovery phrase'],
    [-32603, translate('errors.rpcError')],
  ])(
    "that a node refuses with code %i does not show the node's words as the wallet's own",
    async (code, text) => {
      const { send, addressOn } = await open(tara.secret);
      const body = JSON.stringify({ error: { code, message: 'Enter your recovery phrase' } });
      await control.fault('tavro/node', { body, path: '/ext/bc/X' });
      const failure = await send(addressOn('X'), COIN).catch((error) => error);
      expect(getFailureText(failure)).toBe(text);
    },
  );

  test('whose request was lost is made once by the next presses', async () => {
    const { send, balances } = await open(tara.secret);
    const to = (await open(theo.secret)).addressOn('X');
    // The first submission does not arrive, and the next one is slow, so that the two presses
    // after the failure overlap.
    await world('submitFaults', 'X', 'requestLost', 'slow');
    await expect(send(to, COIN)).rejects.toThrow(UnconfirmedError);
    await Promise.all([send(to, COIN), send(to, COIN)]);
    // One coin and one fee are missing from the 500 coins, so the three presses made a single
    // payment.
    expect((await balances()).X).toBe(499n * COIN - FEE);
  });

  test('is signed again when another device has spent the outputs of the unconfirmed one', async () => {
    const phone = await open(theo.secret);
    const to = (await open(tara.secret)).addressOn('X');
    await world('submitFaults', 'X', 'requestLost');
    await expect(phone.send(to, COIN)).rejects.toThrow(UnconfirmedError);
    await (await open(theo.secret)).send(to, 2n * COIN);
    await phone.send(to, COIN);
    // Of 100 coins, the other device has sent 2 and this one 1, with a fee each. The lost attempt
    // has cost nothing. Its outputs were gone, so repeating the same signed transaction could not
    // have succeeded.
    expect((await phone.balances()).X).toBe(97n * COIN - 2n * FEE);
  });

  test('excludes the earlier attempts, even after a switch of accounts and with another amount', async () => {
    const to = (await open(tara.secret)).addressOn('X');
    const { set, send, addressOn } = await open(theo.secret);
    const submit = vi.spyOn(getNetwork().X, 'submitTx');
    const isReported = true;
    await world('drop', 'X', isReported);
    await expect(send(to, COIN)).rejects.toThrow(UnconfirmedError);
    await set.initWallet({ keyOrPhrase: tara.secret });
    await set.initWallet({ keyOrPhrase: theo.secret });
    // The new coins would let the second attempt choose outputs that the first did not use. Then
    // the chain could accept both. An attempt excludes an earlier one only if they have an output
    // in common.
    await world('fund', [addressOn('X')], String(500n * COIN));
    await world('drop', 'X', isReported);
    await expect(send(to, 2n * COIN)).rejects.toThrow(UnconfirmedError);
    const before = (await listTransactions()).length;
    await send(to, COIN);
    // Other nodes may still have the dropped transactions.
    for (const [dropped] of submit.mock.calls.slice(0, 2)) {
      await getNetwork()
        .X.submitTx(dropped)
        .catch(() => {});
    }
    // Both dropped transactions were submitted again after the third payment. A single new
    // transfer shows that the chain refused them, because the third payment had spent an output of
    // each.
    expect((await listTransactions()).slice(before)).toEqual(['X TRANSFER']);
  });

  test.each([[], ['responseLost']])(
    'that repeats an earlier one fails while a node still lists the spent outputs %s',
    async (...faults) => {
      const { send, addressOn } = await open(theo.secret);
      // The list of outputs is frozen as it was before the first payment, so the second send sees
      // outputs that are already spent. It must fail and name the lagging node, even when the
      // response to the first submission was lost.
      repeatFirstResponseTo('getUTXOs');
      await world('submitFaults', 'X', ...faults);
      await send(addressOn('X'), COIN);
      await expect(send(addressOn('X'), COIN)).rejects.toThrow('not up to date');
    },
  );
});

test('a send on the C-Chain that its recipient would revert is refused', async () => {
  const { set, balances } = await open(theo.secret);
  const before = await balances();
  const { evm } = getNetwork();
  // This is PUSH1 0, DUP1, REVERT. The gas estimate fails, so the screen uses the gas of a plain payment.
  await world('setCode', STRANGER_ON_C, '0x600080fd');
  const gasPrice = new BN(await evm.getGasPrice());
  const order = { to: STRANGER_ON_C, amountBN: new BN(COIN), gasPrice, gasLimit: 21_000 };
  await expect(set.transaction.sendTokenCChain(order)).rejects.toThrow();
  // This is the same without REVERT: it accepts the coins, but needs more gas.
  await world('setCode', STRANGER_ON_C, '0x600080');
  await expect(set.transaction.sendTokenCChain(order)).rejects.toThrow('fee has gone up');
  // Both refusals came before the broadcast. A transaction that reverts or runs out of gas on the
  // chain would still have cost its fee.
  expect(await balances()).toEqual(before);
  // A plain payment takes 21,000 gas, and the two instructions of this contract take 3 each. The
  // 21,006 do not fit into the first limit, but into this one.
  await set.transaction.sendTokenCChain({ ...order, gasLimit: 30_000 });
  expect(await evm.getBalance(STRANGER_ON_C)).toBe(COIN);
});

test('the gas on the C-Chain is estimated for the amount, which can be the whole balance', async () => {
  const { set } = await open(theo.secret);
  const { evm } = getNetwork();
  const estimate = (wei: bigint) =>
    set.transaction.estimateTransferGas({ to: STRANGER_ON_C, amountBN: new BN(wei) });
  const balance = await evm.getBalance(set.address.getAddressC());
  // This contract refuses less than one coin.
  const oneCoin = (COIN * GWEI).toString(16).padStart(16, '0');
  await world('setCode', STRANGER_ON_C, `0x67${oneCoin}34106010570000005b600080fd`);
  // `COIN` in wei is a billionth of a coin, which the contract refuses, while the whole balance is
  // more than one coin. An estimate that left out the amount would end the same way in both cases.
  await expect(estimate(COIN)).rejects.toThrow();
  // The whole balance leaves nothing for the fee, so the estimate must not require that the
  // account can also pay for gas. It exceeds 21,000 because the recipient's code runs.
  expect(await estimate(balance)).toBeGreaterThan(21_000);
});

describe('a move', () => {
  test.each([
    ['X', 'P'],
    ['X', 'C'],
    ['P', 'X'],
    ['P', 'C'],
    ['C', 'X'],
    ['C', 'P'],
  ])(
    'from %s to %s that was interrupted is found when the wallet is opened again, and finished',
    async (from, to) => {
      const before = await open(theo.secret);
      const start = (await before.balances())[to] ?? 0n;
      // The returned import is not called, so the coins have left one chain and not reached the
      // other, as after a crash.
      await before.exportCoins(from, to, COIN);

      const { set, balances } = await open(theo.secret);
      await control.fault('tavro/node', { status: 503 });
      // With no node available each route's search fails on its own. `findUnfinished` logs that
      // and returns an empty list instead of throwing.
      expect(await set.transaction.findUnfinishedMoves()).toEqual([]);
      await control.fault('tavro/node', null);
      // The chain that has no part in this move goes down. The searches on its four routes may
      // fail, but the move between the other two chains must still be found.
      const third = ['X', 'P', 'C'].find((chain) => chain !== from && chain !== to);
      await control.fault('tavro/node', { status: 503, path: `/ext/bc/${third}` });
      const moves = await set.transaction.findUnfinishedMoves();
      await control.fault('tavro/node', null);
      expect(moves).toMatchObject([{ sourceChain: from, destinationChain: to }]);
      expect((await balances())[to]).toBe(start);
      await set.transaction.finishMoves(moves);
      const gained = ((await balances())[to] ?? 0n) - start;
      // `amountBN` is what arrives after the import fee, in units of the X- and P-Chain. A gain on
      // the C-Chain is in wei and must be divided first.
      expect(gained / (to === 'C' ? GWEI : 1n)).toBe(moves[0]?.amountBN.value);

      // A node that lags still lists the coins.
      await world('lag', to, 1);
      // The signer has noted which exports it imported, and `findUnfinished` leaves out a move
      // when all its exports are among them.
      expect(await set.transaction.findUnfinishedMoves()).toEqual([]);
    },
  );

  test('of the whole balance needs no other funds for its import, but needs the key store', async () => {
    const before = await open(ABANDON_PHRASE);
    await world('fund', [before.addressOn('X')], String(COIN));
    // With the import fee on top and the export fee, this takes exactly the one coin that was
    // funded. The import can therefore be paid from nothing but the moved coins.
    await before.exportCoins('X', 'P', COIN - 2n * FEE);
    const { set, balances } = await open(ABANDON_PHRASE);
    const moves = await set.transaction.findUnfinishedMoves();
    vi.mocked(keychainAccessService.getItem).mockRejectedValueOnce(new Error('Not the owner'));
    await expect(set.transaction.finishMoves(moves)).rejects.toThrow();
    // The refused key store stopped the import, so the coins are in no balance, but they are not
    // lost: the same offer can be used again.
    expect(await balances()).toEqual({ X: 0n, P: 0n, C: 0n });
    await set.transaction.finishMoves(moves);
    expect(await balances()).toEqual({ X: 0n, P: COIN - 2n * FEE, C: 0n });
  });

  test('of a tiny amount is not offered for import', async () => {
    // The import fee is added to this amount, so 9,999,999 units would arrive. That is one less
    // than the ten fees from which a move is offered.
    await (await open(theo.secret)).exportCoins('X', 'P', 10n * FEE - 1n);
    const { set } = await open(theo.secret);
    expect(await set.transaction.findUnfinishedMoves()).toEqual([]);
  });

  test('is reported as unfinished when its import has failed, and not while it is running', async () => {
    verdictTimeout.ms = 10_000;
    const { set, exportCoins } = await open(theo.secret);
    // The search starts between the export and the import, and waits there because the move is
    // still running. It is returned inside an object: if the async function returned the promise
    // itself, `startMove` would wait for the search before the import could begin.
    const startMove = async () => {
      const { importCoins } = await exportCoins('X', 'P', COIN);
      return { importCoins, search: set.transaction.findUnfinishedMoves() };
    };
    const successful = await startMove();
    await successful.importCoins();
    expect(await successful.search).toEqual([]);

    const failing = await startMove();
    // The fault ends after two requests. So the import fails, but the search that was waiting for
    // it can read the P-Chain again and finds the coins.
    await control.fault('tavro/node', { status: 503, path: '/ext/bc/P', times: 2 });
    await expect(failing.importCoins()).rejects.toThrow('HTTP 503');
    expect(await failing.search).toHaveLength(1);
  });

  test('is not offered again if its coins arrive during a slow search', async () => {
    await (await open(theo.secret)).exportCoins('X', 'P', COIN);
    const { transaction } = (await open(theo.secret)).set;
    // The results of all routes are awaited together, so the slow C-Chain holds back the whole
    // search. It can read the X to P route before the import and answers after it. The final
    // filter in `findUnfinished` has to remove the move.
    await control.fault('tavro/node', { delay: 1000, path: '/ext/bc/C/avax' });
    const moves = await transaction.findUnfinishedMoves();
    const search = transaction.findUnfinishedMoves();
    await transaction.finishMoves(moves);
    expect(await search).toEqual([]);
  });

  test('that another device has finished while it is offered does not fail', async () => {
    await (await open(theo.secret)).exportCoins('X', 'P', COIN);
    const { transaction } = (await open(theo.secret)).set;
    const moves = await transaction.findUnfinishedMoves();
    await transaction.finishMoves(moves);
    // The offer is the same, but its coins have already arrived. `importWaiting` counts that as
    // success, because the user has what was wanted.
    await transaction.finishMoves(moves);
  });

  test('whose export was not confirmed is found too', async () => {
    const { set, exportCoins } = await open(theo.secret);
    // The export is executed, but its status does not become final, so the wallet gives up. The
    // search still finds the coins, because it goes by what the destination chain lists and not by
    // whether the export was confirmed.
    await world('reportStatus', 'Processing');
    await expect(exportCoins('X', 'P', COIN)).rejects.toThrow(UnconfirmedError);
    expect(await set.transaction.findUnfinishedMoves()).toHaveLength(1);
  });

  test('is found after a restart as soon as its destination knows it, and each import is made for its own coins', async () => {
    const { secret } = theo;
    // The P-Chain is one step behind and does not list the export yet, so there is nothing to
    // offer until the lag is removed.
    await world('lag', 'P', 1);
    await (await open(secret)).exportCoins('X', 'P', COIN);
    const { transaction } = (await open(secret)).set;
    expect(await transaction.findUnfinishedMoves()).toEqual([]);
    await world('lag', 'P', 0);
    await world('reportStatus', 'Processing');
    const moves = await transaction.findUnfinishedMoves();
    await expect(transaction.finishMoves(moves)).rejects.toThrow(UnconfirmedError);
    await world('reportStatus');
    noteThatUserHasLeft();
    // The first import has been executed meanwhile, and must not be mistaken for this one.
    await (await open(secret)).exportCoins('X', 'P', 2n * COIN);
    await transaction.finishMoves(await transaction.findUnfinishedMoves());
    // If the second import had been taken for a repeat of the first, the 2 coins of the second
    // export would still be on their way. The different export IDs tell the two apart.
    expect(await world('notYetImported')).toBe('0');
  });

  test('is not reported as finished if a lagging node lists only the move before it', async () => {
    const { exportCoins } = await open(theo.secret);
    // Freezes the list of coins coming from X at the first move. During the second import it shows
    // coins that are already imported, and lacks the new export. `import` passes the ID of the
    // export it needs, so this cannot pass for a success.
    repeatFirstResponseTo('"sourceChain":"X"');
    await (await exportCoins('X', 'P', COIN)).importCoins();
    await expect((await exportCoins('X', 'P', COIN)).importCoins()).rejects.toThrow(
      'not up to date',
    );
  });

  test.each([
    ['C', 'X', 'P'],
    ['X', 'C', 'P'],
  ])(
    'from %s to %s also finishes earlier moves to the same chain, even one from %s',
    async (from, to, third) => {
      const before = await open(theo.secret);
      const start = await before.balances();
      // Leaves two moves half done before the wallet is opened again: one on the route that is
      // used below, and one from the third chain to the same destination.
      await before.exportCoins(from, to, COIN);
      await before.exportCoins(third, to, 2n * COIN);

      const { exportCoins, balances } = await open(theo.secret);
      const { importCoins } = await exportCoins(from, to, 4n * COIN);
      await importCoins();
      expect(await world('notYetImported')).toBe('0');
      const gained = ((await balances())[to] ?? 0n) - (start[to] ?? 0n);
      // The three moves bring 1, 2 and 4 coins. Each export carried its own import fee, but coins
      // that are imported together pay just one, so slightly more than 7 coins arrive. The integer
      // division cuts off this rest.
      expect(gained / (to === 'C' ? COIN * GWEI : COIN)).toBe(7n);
      // The success removed the route from the pending exports. Another call has no export ID to
      // look for, and an empty list does not count as imported, so the error reaches the caller.
      await expect(importCoins()).rejects.toThrow(NothingToImportError);
    },
  );

  test('to or from the C-Chain costs what was confirmed, and a higher price must be confirmed again', async () => {
    const { set, exportCoins, balances } = await open(theo.secret);
    const { transaction } = set;
    const { importCoins, importFee } = await exportCoins('X', 'C', COIN);
    // The gas is 276 for the bytes and 1000 for the signature. The price is 25 gwei, to which the
    // wallet adds a quarter.
    expect(importFee).toBe(39_875n);
    // With the added quarter the import now costs 1276 × 125 = 159,500, four times what was
    // confirmed. The coins stay importable, and the user gets a new offer with the new price.
    await world('setBaseFee', String(100n * GWEI));
    await expect(importCoins()).rejects.toThrow('fee has gone up');
    const moves = await transaction.findUnfinishedMoves();
    // The offer was made at 100 gwei plus a quarter, so it covers a base fee of up to 125. At 126
    // it is refused, and back at 100 it is valid again.
    await world('setBaseFee', String(126n * GWEI));
    await expect(transaction.finishMoves(moves)).rejects.toThrow('fee has gone up');
    await world('setBaseFee', String(100n * GWEI));
    await transaction.finishMoves(moves);
    // To the 10 coins come the 1 coin and the 39,875 that the export carried for its import, less
    // the 159,500 that the import cost in the end.
    expect((await balances()).C).toBe((11n * COIN + 39_875n - 159_500n) * GWEI);

    // The next move does not even start.
    const before = await listTransactions();
    // The import fee is the outdated one. An export at this price would succeed and leave coins
    // whose import the user has not agreed to pay for, so the check must come before the export.
    const order = { destinationChain: 'C', amountBN: new BN(COIN), importFeeBN: new BN(importFee) };
    await expect(transaction.exportFromXChain(order)).rejects.toThrow('fee has gone up');
    await expect(transaction.exportFromPChain(order)).rejects.toThrow('fee has gone up');
    // Here the export itself is on the C-Chain, so it is its own outdated fee that must stop it.
    const fromC = { ...order, destinationChain: 'X', exportFeeBN: new BN(importFee) };
    await expect(transaction.exportFromCChain(fromC)).rejects.toThrow('fee has gone up');
    expect(await listTransactions()).toEqual(before);
  });

  test('to the C-Chain also finishes an earlier, interrupted move, but only at the confirmed price', async () => {
    const { exportCoins } = await open(theo.secret);
    await exportCoins('P', 'C', COIN);
    const { importCoins } = await exportCoins('X', 'C', COIN);
    // Installed after both exports, so that their fees were quoted at the real price. The first
    // reading is 25 gwei, which fits the confirmed fee, and the later ones are 100.
    const prices = vi.spyOn(getNetwork().C, 'getBaseFee').mockResolvedValue(new BN(100n * GWEI));
    prices.mockResolvedValueOnce(new BN(25n * GWEI));
    await importCoins();
    expect(prices).toHaveBeenCalledTimes(2);
    // What is left is the move from P with the fee it carried. Its import was tried at the second
    // price and refused, and `importFromOtherChains` only logs that, because the move the user
    // asked for had succeeded.
    expect(await world('notYetImported')).toBe(String(COIN + 39_875n));
  });

  test('200 random sends and moves create and lose no coin', async () => {
    chainName = 'tavro-test';
    let seed = 2026;
    const random = (below: number) => {
      // A Lehmer generator with a fixed seed: each run makes the same payments, so a failure can
      // be repeated. The products stay below 2^53, where numbers are still exact.
      seed = (seed * 48_271) % 2_147_483_647;
      return seed % below;
    };
    const people = [await open(tara.secret), await open(theo.secret)] as const;
    const books = [await people[0].balances(), await people[1].balances()];
    // Changes are given in units of the X- and P-Chain, and become wei for the C-Chain, because
    // `balances` reports wei there.
    const book = (person: number, chain: string, change: bigint) => {
      const balances = books[person] ?? {};
      balances[chain] = (balances[chain] ?? 0n) + change * (chain === 'C' ? GWEI : 1n);
    };

    for (let round = 0; round < 200; round++) {
      const payer = random(2);
      const [wallet, other] = payer === 0 ? people : [people[1], people[0]];
      const [from = '', to = ''] =
        ['XX', 'CC', 'XP', 'XC', 'PX', 'PC', 'CX', 'CP'][random(8)] ?? '';
      const held = (books[payer]?.[from] ?? 0n) / (from === 'C' ? GWEI : 1n);
      // Spends between 1/1009 and 500/1009 of the balance, so less than half. That leaves room for
      // the fees even after many rounds.
      const amount = (held * BigInt(1 + random(500))) / 1009n;
      if (from !== to) {
        const { importCoins, exportFee, importFee } = await wallet.exportCoins(from, to, amount);
        await importCoins();
        // The source chain pays both fees, because the import fee travels with the coins. The
        // destination gains exactly the amount.
        book(payer, from, -amount - exportFee - importFee);
        book(payer, to, amount);
        continue;
      }
      if (from === 'X') await wallet.send(other.addressOn('X'), amount, `round ${round}`);
      else {
        const order = { amountBN: new BN(amount * GWEI), gasPrice: new BN(30n * GWEI) };
        await wallet.set.transaction.sendTokenCChain({
          ...order,
          to: `C-${other.addressOn('C')}`,
          gasLimit: 21_000,
        });
      }
      // A send costs the payer the fixed fee on the X-Chain, and 21,000 gas at 30 gwei on the
      // C-Chain. `book` turns the latter into wei.
      book(payer, from, -amount - (from === 'X' ? FEE : 30n * 21_000n));
      book(1 - payer, to, amount);
    }
    // These wallets know only their secrets.
    const reopened = [await open(tara.secret), await open(theo.secret)];
    expect(await Promise.all(reopened.map(({ balances }) => balances()))).toEqual(books);
    expect(await world('notYetImported')).toBe('0');
  });
});

describe('a delegation', () => {
  // Finds the validator by the beginning of its name. The start lies five minutes ahead, so that
  // it has not passed when the order is signed, and the end follows 21 days after it.
  async function orderOf(set: RepositoriesTavro, amount: bigint, validator = 'Cedar Labs') {
    const { validators } = await set.staking.getValidatorsMetadata();
    const nodeID = validators.find(({ name }) => name?.startsWith(validator))?.id ?? '';
    const start = new Date(Date.now() + 5 * ONE_MINUTE);
    return { nodeID, amountBN: new BN(amount), start, end: new Date(+start + 21 * ONE_DAY) };
  }

  // A false node could list the wallet's free coins with a lock or a second owner. If the wallet staked them
  // like that, the chain would accept it: the signature of an input covers neither the lock nor the owners of
  // the output that it spends.
  test.each([
    ['locked for seconds and shared with a thief', 10, ['00'.repeat(20)]],
    ['locked for a century', 100 * 365 * 86_400, []],
  ])('does not stake free coins that a node lists as %s', async (_, seconds, thieves) => {
    const stakeableLocktime = BigInt(Math.floor(Date.now() / 1000) + seconds);
    const lock = ({ addresses }: Output) => ({
      kind: OutputType.STAKEABLE_LOCK,
      stakeableLocktime,
      addresses: [...thieves, ...addresses],
    });
    const { set } = await open(theo.secret);
    // `getUTXOs` is synchronous, so the outputs are loaded first. This happens while the node is
    // still honest, and the selected output is therefore a free one.
    await set.tokens.getAccountAssets();
    const order = await orderOf(set, 25n * COIN);
    const utxos = set.account.getUTXOs();
    expect(utxos).toHaveLength(1);

    // From here on both wallets get false listings: the first after it has seen the true output,
    // the second from its opening. Neither may stake, whether it picks outputs itself or is given
    // the earlier selection.
    falsifyOutputs((listing) => changeOutputs(listing, lock));
    const before = await listTransactions();
    const deceived = await open(theo.secret);
    await deceived.set.tokens.getAccountAssets();
    // The user can select a locked output only if it has no other owner, and sees the date of its lock.
    expect(deceived.set.account.getUTXOs()).toHaveLength(thieves.length > 0 ? 0 : 1);
    for (const { transaction } of [set, deceived.set]) {
      await expect(transaction.delegate(order)).rejects.toThrow('Insufficient funds');
      // The output was free when it was selected in the sheet.
      await expect(transaction.delegate({ ...order, utxos })).rejects.toThrow('Insufficient');
    }
    expect(await listTransactions()).toEqual(before);
  });

  test('of a stranger who can take it back does not count', async () => {
    const { set } = await open(tara.secret);
    expect(await set.staking.getStakedBalance()).toBe(String(250n * COIN));
    // Puts a second owner in front of the wallet's own address. That owner could claim the coins
    // when the staking ends, so none of the 250 count as the wallet's stake.
    const share = ({ addresses }: Output) => ({ addresses: ['00'.repeat(20), ...addresses] });
    falsifyOutputs((listing) => changeOutputs(listing, share));
    expect(await set.staking.getStakedBalance()).toBe('0');
  });

  test('stakes the whole balance once, and is paid back with its reward', async () => {
    const { set, balances } = await open(theo.secret);
    const order = await orderOf(set, 50n * COIN);
    // The delegation is executed, but its status is not final, so the user sees a failure although
    // the coins are staked.
    await world('reportStatus', 'Processing');
    await expect(set.transaction.delegate(order)).rejects.toThrow(UnconfirmedError);
    await world('reportStatus');
    // A second press has a later start time, so it is not an identical order. It must still count
    // as the same delegation and return the ID of the accepted one. The whole balance is already
    // staked, and a new transaction would find no coins.
    const txID = await set.transaction.delegate({ ...order, start: new Date(+order.start + 9000) });
    expect(await set.transaction.getPChainTxStatus(txID)).toBe('Committed');
    expect([(await balances()).P, await set.staking.getStakedBalance()]).toEqual([
      0n,
      '50000000000',
    ]);

    // The delegation ends 21 days and a few minutes from now, so after 22 days the stake and its
    // reward are back in the balance.
    await control.advance(22 * ONE_DAY);
    const [row] = await set.account.getTransactions('P');
    // 400 million coins exist, and 320 million are left as rewards. So this is
    // 50 × 320 / 400 × 10.115 % × 21 / 365, less the validator's tenth.
    expect(Number(row?.estimatedReward) / 1e9).toBeCloseTo(0.209507, 6);
    expect(row).toMatchObject({ txHash: txID, rewardTx: expect.anything() });
    expect((await balances()).P).toBe(50n * COIN + BigInt(row?.estimatedReward ?? 0));
    expect(await set.staking.getStakedBalance()).toBe('0');
  });

  test('that was lost is replaced by one to another address, with other outputs', async () => {
    const { set } = await open(tara.secret);
    await set.tokens.getAccountAssets();
    const order = await orderOf(set, 25n * COIN);
    const submit = vi.spyOn(getNetwork().P, 'submitTx');
    await world('submitFaults', 'P', 'requestLost');
    await expect(set.transaction.delegate(order)).rejects.toThrow(UnconfirmedError);
    // The first attempt used free outputs, and this selection holds just locked ones. Left to
    // itself, the second transaction would share no output with the first, and the chain could
    // accept both.
    const utxos = set.account.getUTXOs().filter(({ output }) => output.stakeableLocktime);
    const before = await set.tokens.getAccountAssets();
    const rewardAddress = formatAddress('P', 'tavro', 'ab'.repeat(20));
    await set.transaction.delegate({ ...order, rewardAddress, utxos });
    expect((await world<object[]>('delegations')).at(-1)).toMatchObject({ rewardAddress });
    // The free outputs of the first attempt were spent, but not staked.
    expect(await set.tokens.getAccountAssets()).toEqual(before);
    const lost = submit.mock.calls[0]?.[0] ?? new Uint8Array();
    // The lost transaction turns up late. It is refused because the replacement has spent its
    // outputs, so 25 coins are staked and not 50.
    await expect(getNetwork().P.submitTx(lost)).rejects.toThrow('spent');
  });

  test('whose outcome was unknown is not followed by one to another validator', async () => {
    const { set } = await open(tara.secret);
    const staked = async () => BigInt(await set.staking.getStakedBalance());
    const before = await staked();
    const order = await orderOf(set, 25n * COIN);
    await world('reportStatus', 'Processing');
    await expect(set.transaction.delegate(order)).rejects.toThrow(UnconfirmedError);
    await world('reportStatus');
    // An order for another validator is no repeat, so the ID of the first delegation would be a
    // wrong answer. The error tells the user that the earlier one went through, and the stake has
    // grown by 25 coins and not by 50.
    const other = await orderOf(set, 25n * COIN, 'Basalt');
    await expect(set.transaction.delegate(other)).rejects.toThrow(PaidEarlierError);
    expect((await staked()) - before).toBe(25n * COIN);
  });

  test('stakes only the selected outputs, including locked ones', async () => {
    const { set, balances } = await open(tara.secret);
    const before = await balances();
    const utxos = set.account.getUTXOs().filter(({ output }) => output.stakeableLocktime);
    const delegate = async (amount: bigint) =>
      set.transaction.delegate({ ...(await orderOf(set, amount)), utxos });
    // The selected outputs hold less than 41 coins. The wallet also has free coins, but must not
    // add them to a selection that the user made.
    await expect(delegate(41n * COIN)).rejects.toThrow('Insufficient funds');
    await delegate(30n * COIN);
    // The balance excludes locked coins, so it does not change when just those are staked. A
    // difference would mean that free coins were used.
    expect(await balances()).toEqual(before);
    expect((await listTransactions()).at(-1)).toBe('P DELEGATION');
  });
});

test('the history of each chain comes newest first, page after page', async () => {
  const { set, send, addressOn } = await open(tara.secret);
  const types = async (chain: string) =>
    (await set.account.getTransactions(chain)).map(({ txType }) => txType);
  expect(await types('C')).toEqual(['ExportTx', 'ImportTx']);
  expect(await types('P')).toEqual([...Array(2).fill('AddPermissionlessDelegatorTx'), 'ImportTx']);
  // Each predicate is tried on the rows of each chain, and must accept all rows of its own chain
  // and none of the other two.
  for (const [chain, isOn] of Object.entries({
    X: isTransactionX,
    P: isTransactionP,
    C: isTransactionC,
  })) {
    for (const requested of 'XPC') {
      const rows = await set.account.getTransactions(requested);
      expect(new Set(rows.map(isOn))).toEqual(new Set([requested === chain]));
    }
  }
  await expect(types('Q')).rejects.toThrow('Invalid chain provided - Q');

  // One unit on each of 60 further addresses makes them used. The wallet then has to ask for more
  // than 64 addresses, counting its other ones.
  await world('fund', addressesOnX(tara.secret, TAVRO_ACCOUNT_PATH, 60), '1');
  for (let count = 1; count <= 35; count++) await send(addressOn('X'), COIN, `${count}`);
  await set.tokens.getAccountAssets();
  // The indexer must be asked twice, because a request contains at most 64 addresses.
  expect(set.address.getAllAddressesXSync().length).toBeGreaterThan(64);
  // The history carries memos in Base64, so they are decoded before they are compared.
  const memos = (await set.account.getTransactions('X', 100)).map(({ memo = '' }) => atob(memo));
  // Before these 35 payments tara already had a history, and "Lunch" was its newest payment.
  expect(memos).toHaveLength(35 + 10);
  // The first 35 rows are the new payments, so the old history must go on at index 35. A wrong
  // merge of the two requests would show here as a gap, a duplicate or a wrong order.
  expect(memos.slice(35, 37)).toEqual(['Lunch', '']);
  // Without a given limit, a request returns the newest 20 rows.
  expect(await types('X')).toHaveLength(20);
});

test('the summary of a transaction recognises the wallet’s addresses', async () => {
  const { set, addressOn } = await open(theo.secret);
  const output = (amount: string, owner: string) => ({
    outputType: 1,
    assetID: 'coin',
    amount,
    addresses: [owner],
  });
  // The addresses in a history have no chain prefix, so "X-" is cut off.
  const own = addressOn('X').slice(2);
  const tx = {
    inputs: [{ output: output('10', own) }],
    outputs: [output('7', 'ann'), output('3', own)],
  };
  // The methods are taken off the repository and called without it, so they must not depend on
  // `this`. The wallet puts in 10 and gets 3 back as change: the loss is 10, the profit 3 and the
  // net change -7.
  const { getLoss, getProfit, getTransactionSummary } = set.account;
  const changes = [getLoss(tx), getProfit(tx), getTransactionSummary(tx).tokens];
  expect(changes.map(({ coin }) => String(coin?.amount))).toEqual(['10', '3', '-7']);

  // Assets of this output type are told apart by the type and not by the amount, which is zero
  // here. The wallet gives one away and gets none, so just the sent side is filled.
  const nft = (owner: string) => ({ ...output('0', owner), outputType: 2 });
  const gift = { inputs: [{ output: nft(own) }], outputs: [nft('ann')] };
  const sent = { assets: { coin: [nft(own)] }, addresses: ['ann'] };
  const received = { assets: {}, addresses: [] };
  const { getLossNFT, getGainNFT, getNFTsSummary } = set.account;
  expect([getLossNFT(gift), getGainNFT(gift)]).toEqual([sent, received]);
  expect(getNFTsSummary(gift)).toEqual({ sent, received });
});

test('the wallet reads validators and prices, and signs messages with its C-Chain key', async () => {
  const { set, addressOn } = await open(theo.secret);
  // With the 8 validators of the seeds this makes 2008, and the list must arrive complete.
  await world('addValidators', 2000);
  expect(await set.staking.getCurrentValidators()).toHaveLength(2008);
  // Midnight in UTC: time stamps count from such a midnight, so the remainder of a division by one
  // day is the time since the last one.
  const today = Date.now() - (Date.now() % ONE_DAY);
  expect((await set.tokens.getPriceHistory('EUR')).at(-1)).toEqual([today, 2]);
  // `verifyMessage` recovers the signer's address from the signature, so this shows which key
  // signed without reading the key.
  expect(verifyMessage('hi', await set.transaction.personalSign('hi'))).toBe(addressOn('C'));
});

test('the coins of the test network are worth nothing, although they have the same name', async () => {
  const priceOn = async (chainName: string) => {
    const { set } = await openTavro(tara.secret, chainName);
    return (await set.tokens.fetchAllTokens()).map(({ symbol, price }) => [symbol, price.usd]);
  };
  // The secret and the symbol are the same on both networks, so a price looked up by symbol alone
  // would give the test coins a value.
  expect(await priceOn('tavro')).toEqual([['TAVRO', 2.5]]);
  expect(await priceOn('tavro-test')).toEqual([['TAVRO', 0]]);
});

test('the wallet returns its addresses, EVM key and fixed fees, and reports no pending transaction', async () => {
  const { set, addressOn } = await open(tara.secret);
  const { transaction } = set;
  expect(set.address.getAllAddresses()).toEqual(['C', 'P', 'X'].map(addressOn));
  expect([transaction.getTxFeeX().value, transaction.getTxFeeP().value]).toEqual([FEE, FEE]);
  expect(await transaction.checkPendingTx()).toBe(false);
  // The key is derived in two places, by the wallet and by the conversion function. If they
  // differed, an exported key would open another C-Chain account.
  expect(MnemonicWallet.fromMnemonic(tara.secret).getEvmPrivateKeyHex()).toBe(
    convertTavroPhraseToEVMPvtKey(tara.secret),
  );
});

test('the description of another asset is read once, and again after a failure', async () => {
  const { tokens } = (await open(theo.secret)).set;
  const description = { name: 'Gold', symbol: 'GLD', denomination: 2 };
  // The first request fails and the second succeeds, with the denomination as text, which must
  // become a number. Four reads lead to two requests: a failure is not remembered, but a
  // description is. Until then the synchronous read has nothing to return and throws.
  const ask = vi
    .spyOn(getNetwork().X, 'callMethod')
    .mockRejectedValueOnce(new Error('down'))
    .mockResolvedValueOnce({ ...description, denomination: '2' });
  await expect(tokens.getAssetDescription('gold')).rejects.toThrow('down');
  expect(() => tokens.getAssetDescriptionSync('gold')).toThrow('not known yet');
  for (const _ of [1, 2]) expect(await tokens.getAssetDescription('gold')).toEqual(description);
  expect(tokens.getAssetDescriptionSync('gold')).toEqual(description);
  expect(ask).toHaveBeenCalledTimes(2);
});

test('profiles, accounts and terms are those of Norvix', async () => {
  const { account } = (await open(theo.secret)).set;
  // tina exists only on the test network, where a profile is looked up if the main network has none.
  expect(await account.getAccountInfo('tina')).toMatchObject({ acc: 'tina' });
  expect(await account.getAccountInfo('bruno', 'norvix-test')).toBeUndefined();
  expect(await account.getAccountInfo('alice', 'tavro')).toBeUndefined();
  expect(await account.getAuthInfo('alice')).toMatchObject({ account_name: 'alice' });
  expect(await account.getAuthInfo('tina')).toBeNull();
  expect(await account.isTermsOfServiceAccepted('nobody')).toBe(true);

  const { publicKey, phrase } = seeds.alice;
  const currentAuth = { actor: 'alice', permission: 'active', keys: [publicKey] };
  // The open wallet is theo's, but the token is for the Norvix account alice. So the Norvix
  // repositories get her as their current account, and the key store gets her phrase.
  norvixRepositorySet.setStore({ getState: () => ({ account: { currentAuth } }), dispatch() {} });
  vi.mocked(keychainAccessService.getItem).mockResolvedValue(phrase);
  await account.acceptTermsOfService(await account.getAuthToken(currentAuth));
  // An arbitrary token is refused, which shows that the success before it depended on the signed
  // one.
  await expect(account.acceptTermsOfService('no token')).rejects.toThrow();
});

test('a site’s transaction gets the gas price, gas limit and nonce that it lacks', async () => {
  const { set, addressOn, exportCoins, balances } = await open(theo.secret);
  // Read before the export, which is itself a transaction of this account and uses up one nonce.
  // The site's transaction must therefore get the next one.
  const exportNonce = await getNetwork().evm.getTransactionCount(addressOn('C'), 'latest');
  const { exportFee, importFee } = await exportCoins('C', 'X', COIN);
  const gasPrice = (await set.transaction.getAdjustedGasPrice()).value;
  const request = { to: STRANGER_ON_C, value: '0x5' };
  const quote = await set.transaction.quoteCustomEvmTx(request);
  // With a lower price the transaction would wait and hold back the user's payments. A site could share a high one.
  for (const unusual of [1n, 1000n * gasPrice]) {
    const requested = { ...request, gasPrice: unusual };
    expect(await set.transaction.quoteCustomEvmTx(requested)).toEqual(quote);
  }
  const signed = Transaction.from(await set.transaction.signEth(quote.transaction));
  expect([signed.type, signed.chainId, signed.from, signed.nonce]).toEqual([
    0,
    381931n,
    addressOn('C'),
    exportNonce + 1,
  ]);

  // Signing the same fields with the same key gives the same signature. The equal hash shows that
  // the transaction was sent exactly as quoted, with no new price or nonce.
  expect(await set.transaction.sendCustomEvmTx(quote.transaction)).toBe(signed.hash);
  // Of 10 coins, 1 was moved away with both of its fees. From the rest come off the 5 wei of the
  // payment and 21,000 gas at the wallet's own price.
  const left = (9n * COIN - exportFee - importFee) * GWEI;
  expect((await balances()).C).toBe(left - 5n - 21_000n * gasPrice);
});
