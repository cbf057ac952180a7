/*
 * These tests press a payment in a wallet while the simulated network misbehaves, then compare
 * what the press reported with the transactions that the network accepted. The table tests cross
 * kinds of payments with faults, and the tests after them play out single sequences such as a
 * lagging chain or a second device. A helper prepares a payment and returns a function, so that
 * calling it again stands for the user pressing again. Network state and the verdict timeout are
 * shared by the tests and set anew before each one, and faults are injected after preparation so
 * that they meet the payment itself.
 */
import { UnconfirmedError } from '@libs/chain-api/rpcError';
import { BN } from '@libs/tavro-client/bn';
import { formatID } from '@libs/tavro-client/kit/addresses';
import { MnemonicWallet } from '@libs/tavro-client/kit/mnemonicWallet';
import { verdictTimeout } from '@libs/tavro-client/kit/signedTx';
import { SingletonWallet } from '@libs/tavro-client/kit/singletonWallet';
import { TxSigner } from '@libs/tavro-client/kit/txSigner';
import { beforeEach, describe, expect, test, vi } from 'vitest';
import { ONE_DAY, ONE_MINUTE } from '@/lib/time';
import { settings } from '@/settings/settings';
import { setActiveAssetActionCreator } from '@/store/activeAsset/actions';
import { configureStore } from '@/store/configureStore';
import { sendTavroTokenCrossChain } from '@/store/transactions/tavroPayments';
import { SandboxControl } from '../../../sandbox/control';
import { seeds } from '../../../sandbox/seeds';
import { tavroSeeds } from '../../../sandbox/tavro/seeds';
import { keychainAccessService } from '../keychain/keychainAccessService';
import { expectTrueOutcomes } from '../payments/outcomeForTests';
import { PaidEarlierError } from '../payments/payOnce';
import { openTavro } from './openForTests';

// An iPhone opens its key store without the PIN screen.
vi.mock('@/platform/target', async (original) => ({
  ...(await original<object>()),
  target: 'ios',
}));
vi.setConfig({ testTimeout: 120_000 });

/**
 * Just the scheme, host and port of the explorer's URL are kept, so any path in the setting does
 * not end up in the control requests.
 */
const control = new SandboxControl(new URL(settings.explorerApi).origin);
/**
 * Prefixes the operation and names the network: `world('lag', 'P', 1)` runs `tavro.lag` with the
 * arguments 'tavro', 'P' and 1. The type parameter is a claim by the caller and is not checked at
 * run time.
 */
const world = <T>(operation: string, ...args: unknown[]) =>
  control.run<T>(`tavro.${operation}`, 'tavro', ...args);
const { tara, theo } = tavroSeeds;
/** Lists the accepted transactions by their chains and types, such as "X EXPORT". */
const listTransactions = async () =>
  (await world<{ what: string }[]>('transactions')).map((tx) => tx.what);
const COIN = 1_000_000_000n;

beforeEach(async () => {
  await control.reset();
  // The timeout is a field of a shared object, so a change outlives its test. The last test raises
  // it to 10_000, and this line brings it back to 300.
  verdictTimeout.ms = 300;
  vi.spyOn(debug, 'error').mockImplementation(() => {});
  vi.spyOn(keychainAccessService, 'getItem').mockResolvedValue('secret');
});

type Wallet = Awaited<ReturnType<typeof openTavro>>;

/** Prepares a move. The result confirms it, and can be called repeatedly. */
async function moveOf({ set }: Wallet, from: string, to: string, amount = COIN) {
  // Each preparation gets its own store, so a second `moveOf` on the same wallet acts like a new
  // confirmation that shares nothing but `set` with the first.
  const { store } = configureStore(set);
  store.dispatch(setActiveAssetActionCreator({ symbol: 'TAVRO', chain: from }));
  const { transaction } = set;
  const amountBN = new BN(amount);
  // The fees are fixed here and not at the press. A test can therefore raise the fee between two
  // presses and have the later one still carry the old `importFeeBN`.
  const order = {
    destinationChain: to,
    amountBN,
    exportFeeBN: await transaction.getExportFee({
      sourceChain: from,
      destinationChain: to,
      amountBN,
    }),
    importFeeBN: await transaction.getImportFee(to),
  };
  // One object serves all presses of this confirmation, while another `moveOf` starts with an
  // empty one.
  const progress = {};
  return () => store.dispatch(sendTavroTokenCrossChain(order, progress));
}

/**
 * Start and end are computed once, so that repeated presses ask for the very same delegation.
 * Computing them inside the returned function would give each press different terms.
 */
async function delegationOf({ set }: Wallet) {
  const { validators } = await set.staking.getValidatorsMetadata();
  const nodeID = validators.find(({ name }) => name === 'Basalt Nodes')?.id ?? '';
  const start = new Date(Date.now() + 5 * ONE_MINUTE);
  const end = new Date(+start + 21 * ONE_DAY);
  return () => set.transaction.delegate({ nodeID, amountBN: new BN(25n * COIN), start, end });
}

/**
 * Despite a fault, the payment must lead to exactly one transaction of the type `executed`. The faults are
 * tested on each of the `chains`.
 */
type Kind = [
  kind: string,
  executed: string,
  chains: string,
  prepare: (wallet: Wallet) => Promise<() => Promise<unknown>>,
];

/**
 * A move makes an export and then an import, and the import is the one counted as executed.
 * Joining the names gives both chains a turn with the fault: X to P yields 'XP', which is tested
 * on X and on P.
 */
const kindOfMove = (from: string, to: string): Kind => [
  `a move from ${from} to ${to}`,
  to === 'C' ? 'C C_IMPORT' : `${to} IMPORT`,
  from + to,
  (wallet) => moveOf(wallet, from, to),
];

/**
 * The pairs such as 'XP' are strings that destructuring splits into two characters, which works
 * because every chain has a one-letter name.
 */
const kinds: Kind[] = [
  [
    'a send on the X-Chain',
    'X TRANSFER',
    'X',
    async ({ send, addressOn }) =>
      () =>
        send(addressOn('X'), COIN),
  ],
  ...['XP', 'XC', 'PX', 'PC', 'CX', 'CP'].map(([from = '', to = '']) => kindOfMove(from, to)),
  ['a delegation', 'P DELEGATION', 'P', delegationOf],
  [
    'the import of an interrupted move',
    'P IMPORT',
    'P',
    async (wallet) => {
      // The export alone leaves the coins between the chains. The wallet is then opened again, and
      // the move must be found from there. This happens during preparation, so the export is not
      // among the transactions counted later.
      await wallet.exportCoins('X', 'P', COIN);
      const { set } = await openTavro(theo.secret);
      const moves = await set.transaction.findUnfinishedMoves();
      expect(moves).toHaveLength(1);
      return () => set.transaction.finishMoves(moves);
    },
  ],
];

/**
 * Each entry starts its fault on the given chain, except the first, which ignores the chain and
 * applies to the node as a whole. A lag stays until it is set to 0.
 */
const faults: [fault: string, begin: (chain: string) => Promise<unknown>][] = [
  ['a request that is delivered twice', () => control.fault('tavro/node', { twice: true })],
  ['the refusal of a second copy', (chain) => world('submitFaults', chain, 'copyRefused')],
  [
    'the refusal of a second copy, and a node that lags',
    (chain) => Promise.all([world('submitFaults', chain, 'copyRefused'), world('lag', chain, 1)]),
  ],
  ['a response that is lost', (chain) => world('submitFaults', chain, 'responseLost')],
  ['a node that lags', (chain) => world('lag', chain, 1)],
  ['a transaction that the node reports as dropped', (chain) => world('drop', chain, true)],
  ['a transaction that the node forgets', (chain) => world('drop', chain)],
];

// Seven faults meet fifteen pairs of kind and chain: one for the send, twelve for the six moves,
// and one each for the delegation and the interrupted move. That makes 105 tests.
describe.each(faults)('the user is told the truth despite %s', (_, begin) => {
  test.each(
    kinds.flatMap(([kind, executed, chains, prepare]) =>
      [...chains].map((chain) => [kind, chain, executed, prepare] as const),
    ),
  )('%s is made once, with the fault on the %s-Chain', async (kind, chain, executed, prepare) => {
    // The order matters: preparation may itself make a transaction, so the count is taken after
    // it, and the fault begins last so that it cannot disturb the preparation.
    const press = await prepare(await openTavro(theo.secret));
    const before = (await listTransactions()).length;
    const since = async () => (await listTransactions()).slice(before);
    await begin(chain);
    const countExecuted = async () => (await since()).filter((what) => what === executed).length;
    // Lifts the faults that persist, namely the doubled requests and the lag. It is harmless for
    // the other faults, since it then resets what was not set.
    const endFault = async () => {
      await control.fault('tavro/node', null);
      await world('lag', chain, 0);
    };
    await expectTrueOutcomes({ press, countExecuted }, endFault);
    // This also catches surplus transactions of other types, such as a second export, which
    // `countExecuted` would miss. The interrupted move is named 'the import of…', so it falls
    // under the single transaction, as its export came before the count.
    expect(await since()).toHaveLength(kind.startsWith('a move') ? 2 : 1);
    const amountBetweenChains = await world('notYetImported');
    expect(amountBetweenChains).toBe('0');
  });
});

test('a move is not reported as finished while its destination lags', async () => {
  const wallet = await openTavro(theo.secret);
  const press = await moveOf(wallet, 'X', 'P');
  await world('lag', 'P', 1);
  for (const _ of [1, 2]) {
    await expect(press()).rejects.toThrow('not up to date');
    // The home screen keeps looking for a move that it cannot see yet.
    expect(await wallet.set.transaction.findUnfinishedMoves()).toEqual([]);
  }
  await world('lag', 'P', 0);
  const moves = await wallet.set.transaction.findUnfinishedMoves();
  // `toMatchObject` also compares the length of arrays, so this requires that the two rejected
  // presses left exactly one unfinished move.
  expect(moves).toMatchObject([{ sourceChain: 'X', destinationChain: 'P' }]);
  // A user who accepts the offer of the home screen, and then presses again, is told that the coins have
  // arrived.
  await wallet.set.transaction.finishMoves(moves);
  await press();
  expect((await listTransactions()).slice(-2)).toEqual(['X EXPORT', 'P IMPORT']);
});

test('a move that is confirmed anew after a failed import is finished, and not made twice', async () => {
  const wallet = await openTavro(theo.secret);
  const confirmAndFail = async () => {
    const press = await moveOf(wallet, 'X', 'P');
    // The export on X is accepted and the import on P is refused once, which leaves the coins
    // between the chains.
    await world('submitFaults', 'P', 'refused');
    await expect(press()).rejects.toThrow('takes no transactions');
  };
  const before = (await listTransactions()).length;
  await confirmAndFail();
  const pressAgain = await moveOf(wallet, 'X', 'P', 2n * COIN);
  // The rejected press still does work: it imports the coins of the first confirmation, which is
  // why the list below gains a 'P IMPORT'. The 2 coins of the new order move with the press after
  // that.
  await expect(pressAgain()).rejects.toThrow(PaidEarlierError);
  expect((await listTransactions()).slice(before)).toEqual(['X EXPORT', 'P IMPORT']);
  await pressAgain();

  // After the home screen has finished a move, the next one is a new one.
  await confirmAndFail();
  await wallet.set.transaction.finishMoves(await wallet.set.transaction.findUnfinishedMoves());
  await (await moveOf(wallet, 'X', 'P'))();
  // Four moves of two transactions each make 8: the first one, the one of 2 coins, the one that
  // `finishMoves` completed and the last one.
  expect(await listTransactions()).toHaveLength(before + 8);
});

test('the user learns that the fee has gone up after a lost import', async () => {
  const press = await moveOf(await openTavro(theo.secret), 'X', 'C');
  await world('submitFaults', 'C', 'requestLost');
  // The import request vanished, so its outcome is open. The next press must name the higher fee
  // instead of repeating that the payment is unconfirmed.
  await expect(press()).rejects.toThrow(UnconfirmedError);
  await world('setBaseFee', String(100n * COIN));
  await expect(press()).rejects.toThrow('fee has gone up');
});

test('an open payment is not called a failure because no node responds to the next press', async () => {
  const { send, addressOn } = await openTavro(theo.secret);
  const press = () => send(addressOn('X'), COIN);
  await world('submitFaults', 'X', 'requestLost');
  await expect(press()).rejects.toThrow(UnconfirmedError);
  await control.fault('tavro/node', { status: 503 });
  // Turning the rejection into a value lets both checks look at the same press. If the press
  // succeeded, its result would fail the `instanceof` check.
  const error: unknown = await press().catch((error) => error);
  expect(error).toBeInstanceOf(UnconfirmedError);
  expect(error).not.toHaveProperty('reason', expect.any(String));
});

test('a payment is not made twice because its address is in capitals the second time', async () => {
  const recipient = (await openTavro(tara.secret)).addressOn('X');
  const { send } = await openTavro(theo.secret);
  const before = (await listTransactions()).length;
  // The payment is accepted, but its response is lost and its status reads as unknown, so the
  // first send cannot tell how it ended. Once the status is reported again, the send in capitals
  // must be recognised as the same payment and settle without a second transfer.
  await world('submitFaults', 'X', 'responseLost');
  await world('reportStatus', 'Unknown');
  await expect(send(recipient, COIN)).rejects.toThrow(UnconfirmedError);
  await world('reportStatus');
  await send(recipient.toUpperCase(), COIN);
  expect((await listTransactions()).slice(before)).toEqual(['X TRANSFER']);
});

test('a tiny move that no longer covers its fee does not block the next one', async () => {
  const wallet = await openTavro(theo.secret);
  const press = await moveOf(wallet, 'X', 'C', 1n);
  await world('submitFaults', 'C', 'refused');
  await expect(press()).rejects.toThrow('takes no transactions');
  // After this rise, the 1 unit left between the chains cannot pay for its own import. The next
  // `moveOf` asks for its fees after the rise.
  await world('setBaseFee', String(200n * COIN));
  await (await moveOf(wallet, 'X', 'C'))();
  expect((await listTransactions()).slice(-2)).toEqual(['X EXPORT', 'C C_IMPORT']);
});

test('a false history does not make a failed move successful', async () => {
  const press = await moveOf(await openTavro(theo.secret), 'X', 'P');
  // Two refusals are queued, one for each of the first two presses. The third press goes through,
  // although the false history is still served.
  await world('submitFaults', 'P', 'refused', 'refused');
  await expect(press()).rejects.toThrow('takes no transactions');
  // The import was refused, so the last accepted transaction is the export. The false import
  // borrows its hash and consumes what it emits.
  const txHash = (await world<{ txID: string }[]>('transactions')).at(-1)?.txID;
  const utxos = [{ utxoId: 'exported' }];
  const falseImport = { txType: 'IMPORT', txHash, emittedUtxos: utxos, consumedUtxos: utxos };
  await control.fault('tavro/indexer', { body: JSON.stringify({ transactions: [falseImport] }) });
  await expect(press()).rejects.toThrow('takes no transactions');
  await press();
  expect(await world('notYetImported')).toBe('0');
});

test('a false history does not cause a second delegation while the node lags', async () => {
  const wallet = await openTavro(theo.secret);
  await wallet.balances();
  const consumedUtxos = wallet.set.account.getUTXOs().map(({ id }) => ({ utxoId: formatID(id) }));
  // Claims that a different transaction spent every UTXO of the wallet. Believing it would make
  // the unconfirmed delegation look impossible, and so free to be made again.
  const falseSpending = { txType: 'BaseTx', txHash: 'another', consumedUtxos };
  await control.fault('tavro/indexer', { body: JSON.stringify({ transactions: [falseSpending] }) });
  const press = await delegationOf(wallet);
  const before = (await listTransactions()).length;
  await world('submitFaults', 'P', 'responseLost');
  await world('reportStatus', 'Unknown');
  for (const _ of [1, 2]) await expect(press()).rejects.toThrow(UnconfirmedError);
  await world('reportStatus');
  await press();
  expect((await listTransactions()).slice(before)).toEqual(['P DELEGATION']);
});

test('a move that another device has finished is reported as successful', async () => {
  const wallet = await openTavro(theo.secret);
  const start = await wallet.balances();
  const press = await moveOf(wallet, 'X', 'P');
  await world('submitFaults', 'P', 'refused');
  await expect(press()).rejects.toThrow('takes no transactions');
  const tablet = await openTavro(theo.secret);
  await tablet.set.transaction.finishMoves(await tablet.set.transaction.findUnfinishedMoves());
  await press();
  expect((await listTransactions()).slice(-2)).toEqual(['X EXPORT', 'P IMPORT']);
  // The full amount arrives, so the fees were paid on top of it, and a second import would show as
  // a larger balance.
  expect((await wallet.balances()).P).toBe((start.P ?? 0n) + COIN);

  // Another device may also import the coins right before this one does.
  const { importC } = TxSigner.prototype;
  // `importC` was taken from the prototype before the spy replaced it, so the calls inside reach
  // the real method and do not recurse. A `function` is needed because the signer arrives as
  // `this`.
  vi.spyOn(TxSigner.prototype, 'importC').mockImplementationOnce(async function (
    this: TxSigner,
    source,
    terms,
  ) {
    // A second signer with the same secret submits its import first, so this wallet's own import
    // comes too late. The press must still succeed, with one import in the list.
    const other = new TxSigner(new SingletonWallet(theo.secret));
    await (await importC.call(other, source)).submit();
    return importC.call(this, source, terms);
  });
  await (await moveOf(wallet, 'X', 'C'))();
  expect((await listTransactions()).slice(-2)).toEqual(['X EXPORT', 'C C_IMPORT']);
});

test('an unconfirmed payment of a phrase does not hold back one of its private key', async () => {
  const recipient = (await openTavro(theo.secret)).addressOn('X');
  const { set, addressOn, send } = await openTavro(seeds.alice.phrase);
  // The address is asked for on every call, so the second funding follows the switch to the
  // private key.
  const fund = () => world('fund', [addressOn('X')], String(10n * COIN));
  await fund();
  await send(recipient, COIN); // The change belongs only to the phrase.
  await world('submitFaults', 'X', 'refused');
  await expect(send(recipient, COIN)).rejects.toThrow(UnconfirmedError);
  const privateKey = MnemonicWallet.fromMnemonic(seeds.alice.phrase, true).getEvmPrivateKeyHex();
  await set.initWallet({ keyOrPhrase: privateKey });
  // The private key cannot spend the change that the phrase holds, so it needs coins of its own
  // before it can pay.
  await fund();
  await send(recipient, COIN);
});

test('a move ends in its own wallet, even if another account is opened meanwhile', async () => {
  const wallet = await openTavro(theo.secret);
  const start = (await wallet.balances()).P ?? 0n;
  const press = await moveOf(wallet, 'X', 'P');
  // The lag holds the move between its export and its import, which leaves time to switch
  // accounts. With the usual 300 ms, the press could give up before the switch is done.
  await world('lag', 'X', 1);
  verdictTimeout.ms = 10_000;
  // The press is deliberately not awaited here. The poll waits until the export is accepted, so
  // that the switch happens in the middle of the move.
  const moving = press();
  await expect.poll(async () => (await listTransactions()).at(-1)).toBe('X EXPORT');
  await wallet.set.initWallet({ keyOrPhrase: tara.secret });
  await world('lag', 'X', 0);
  await moving;
  await wallet.set.initWallet({ keyOrPhrase: theo.secret });
  expect((await wallet.balances()).P).toBe(start + COIN);
});
