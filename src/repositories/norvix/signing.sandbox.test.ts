/*
 * Runs the signing path of a Norvix wallet against a sandbox chain, from a payment through the PIN
 * screen or the phone's own prompt to the signature and the new balance. `start` connects real
 * repositories to a fixed state and a scripted navigator. That navigator takes its inputs from
 * `typed`, so a test must queue a PIN before the call that needs it. The sandbox and the shared
 * lists are reset before each test, because screens, inputs and recorded output would otherwise
 * carry over.
 */
import { Checksum256, PrivateKey, PublicKey, Signature } from '@libs/chain-api/antelope';
import { signingDigest } from '@libs/chain-api/signingDigest';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { Target } from '@/platform/target';
import { UserCancelledError } from '@/platform/vault/userCancelledError';
import { appService } from '@/services/appService';
import { currentConfirm } from '@/services/feedback/confirmAlert';
import { settings } from '@/settings/settings';
import type { PinCodeRouteParams } from '@/types/pinCode';
import { SandboxControl } from '../../../sandbox/control';
import { type Seed, seeds } from '../../../sandbox/seeds';
import { initRepositories } from '../initRepositories';
import { keychainAccessService } from '../keychain/keychainAccessService';
import { payFromScreen } from '../payments/payOnce';
import { ownAction } from './ownAction';
import { RepositoriesNorvix } from './repositoriesNorvix';
import { TransactionRepository } from './transactionRepository';

/**
 * Vitest moves `vi.mock` above the imports, so the object that its factory uses must be hoisted,
 * too. An ordinary constant would not be initialized yet.
 */
const device = vi.hoisted(() => ({ target: 'android' as Target }));
vi.mock('@/platform/target', async (original) => ({
  ...(await original<object>()),
  // A getter lets a test change the platform after the modules are loaded. A plain property would
  // keep the value from the time of the mock.
  get target() {
    return device.target;
  },
}));

const control = new SandboxControl(new URL(settings.explorerApi).origin);
const { alice, bruno, felix } = seeds;
const PIN = '739165';

/** The user's inputs on the PIN screen: each is a PIN, or "back" for the back button. */
const typed: string[] = [];
const openScreens: string[] = [];
const navigation = {
  navigate(screen: string, { onEnterSuccess, onBackPress }: PinCodeRouteParams = {}) {
    openScreens.push(screen);
    // An empty queue counts as the back button. A test that expects no PIN, or queues too few,
    // thus ends with a cancellation instead of waiting forever.
    const input = typed.shift() ?? 'back';
    if (input === 'back') onBackPress?.(navigation);
    else onEnterSuccess?.(navigation, input);
  },
  canGoBack: () => true,
  goBack: () => void openScreens.pop(),
  reset() {},
  dispatch() {},
};

/** Everything that the app logs or sends. */
const output: unknown[] = [];

beforeEach(async () => {
  await control.reset();
  for (const list of [typed, openScreens, output]) list.length = 0;
  // Each entry is recorded as it is and as a string. `JSON.stringify` turns an Error into `{}`,
  // which would hide a secret in its message, while `String` would hide the fields of a plain
  // object.
  const record = (...entry: unknown[]) => void output.push(...entry, ...entry.map(String));
  for (const level of ['log', 'error'] as const) vi.spyOn(debug, level).mockImplementation(record);
  for (const level of ['log', 'info', 'warn', 'error'] as const) {
    vi.spyOn(console, level).mockImplementation(record);
  }
  // The original function is kept before the spy replaces it. Otherwise the spy would call itself
  // without end.
  const send = fetch;
  vi.spyOn(globalThis, 'fetch').mockImplementation((url, init) => {
    output.push(url, init?.body, init?.headers);
    return send(url, init);
  });
});
afterEach(() => {
  vi.restoreAllMocks();
  device.target = 'android';
});

/** Starts a wallet of the sandbox in the same way as the app. */
async function start({ norvix: [actor = ''], publicKey }: Seed) {
  await appService.initialize();
  const set = await initRepositories();
  // The check also narrows the type, so that the methods that exist only on Norvix can be called
  // below.
  if (!(set instanceof RepositoriesNorvix))
    throw new Error('These are not the repositories of Norvix');
  // The provider passes the first of these keys on as the name of the secret, and `storeSecret`
  // saves under the same public key.
  const auth = { actor, permission: 'active', keys: [publicKey] };
  const state = { account: { currentAuth: auth } };
  // The state is fixed and `dispatch` does nothing, so a test that needs another key or account
  // must call `start` again.
  const store = { getState: () => state, dispatch: () => {} };
  set.setStoreToAllRepositories(store);
  await appService.wallet.initApp(set, store);
  set.transaction.setNavigationToSignatureProvider(navigation);

  const pay = (to: string, quantity: string) => {
    const contract = quantity.endsWith(' NVX') ? 'eosio.token' : 'xtokens';
    return set.transaction.sendToken({
      asset: { quantity, contract },
      from: actor,
      to,
      memo: '',
      auth,
    });
  };
  return { pay, set, auth };
}

const storeSecret = ({ publicKey }: Seed, secret: string, pin = PIN) =>
  keychainAccessService.setItem(publicKey, secret, { pin });

/**
 * The chain's answer has the form "12.5000 NVX", which gives 12.5. An answer without a number
 * gives NaN and fails the comparisons.
 */
const balance = async (account = 'alice') =>
  Number(String(await control.run('norvix.balance', 'norvix', account, 'NVX')).split(' ')[0]);

test('every signature needs the PIN, and no secret is logged, sent or stored in plain text', async () => {
  await storeSecret(alice, alice.phrase);
  const { pay, set, auth } = await start(alice);
  const before = await balance();

  // A wrong PIN is reported in the same way as a missing key. The unchanged balance below shows
  // that neither this attempt nor the cancelled one reached the chain.
  typed.push('000000');
  await expect(pay('bruno', '10.0000 NVX')).rejects.toThrow('No private key was found');
  typed.push('back');
  await expect(pay('bruno', '10.0000 NVX')).rejects.toThrow('cancelled by the user');
  expect(await balance()).toBe(before);

  typed.push(PIN);
  expect(await pay('bruno', '10.0000 NVX')).toHaveProperty('transaction_id');
  // With 4 digits the difference must be below 0.00005. This tolerates the rounding of the
  // subtraction but not an error of 0.0001, the smallest unit of the quantity.
  expect(await balance()).toBeCloseTo(before - 10, 4);

  // The identity service checks the signature of a transaction that is never broadcast.
  typed.push(PIN);
  expect(await set.account.getAuthToken(auth)).toMatch(/./);
  expect(await control.run('norvix.history', 'norvix', 'alice')).toMatchObject({
    0: { name: 'transfer' },
  });

  // Only one PIN is queued, so staking and voting must share one signature. A second request would
  // find an empty queue and be cancelled.
  typed.push(PIN);
  await set.transaction.stake(auth, '5', ['mapleblocks']);
  expect((await set.account.getAuthInfo('alice'))?.voter_info?.producers).toEqual(['mapleblocks']);

  const coin = {
    coin: 'USDC',
    xtokenContract: 'xtokens',
    xtokenPrecision: 6,
    xtokenSymbol: 'XUSDC',
  };
  // The quote supplies both the fee that is signed and the id that later accompanies the signed
  // withdrawal to the bridge.
  const fee = await set.transaction.getWithdrawalFee('USDC', 'erc20');
  typed.push(PIN);
  const { signatures, transactionHeader } = await set.transaction.withdraw({
    coin,
    wallet: { network: 'erc20' },
    address: `0x${'b0'.repeat(20)}`,
    auth,
    amount: '100',
    fee: fee?.estimatedFee ?? '',
  });
  if (!signatures || !transactionHeader) throw new Error('The withdrawal was not signed');
  const proof = TransactionRepository.buildSuccessTransactData(
    { signatures, transactionHeader },
    auth,
  );
  await set.transaction.withdrawTavro({ ...proof, quoteId: fee?.quoteId ?? '' });
  expect(await control.run('bridge.withdrawals', 'norvix')).toHaveLength(1);

  const traces = JSON.stringify([output, { ...localStorage }]);
  const key = PrivateKey.from(alice.privateKey);
  // Three words are enough to find a leak of only a part of the phrase.
  const words = alice.phrase.split(' ').slice(0, 3).join(' ');
  // This shows that the output was recorded.
  expect(traces).toContain(alice.publicKey);
  // The same key is searched for in several spellings, because a leak in WIF or hexadecimal form
  // would not match the stored text.
  for (const secret of [words, alice.privateKey, key.toWif(), key.data.hexString]) {
    expect(traces).not.toContain(secret);
  }
  // The word boundaries ignore the digits inside a longer number: 739165 alone matches, but
  // 17391650 does not.
  expect(traces).not.toMatch(new RegExp(`\\b${PIN}\\b`));
});

test('an iPhone asks for Face ID or the passcode instead of the PIN', async () => {
  device.target = 'ios';
  await storeSecret(alice, alice.phrase);
  const { pay } = await start(alice);
  const before = await balance();

  // The simulated phone refuses its prompt here. No PIN is queued in this test, and the last line
  // checks that no PIN screen was opened in either attempt.
  previewPhone?.configure({ answer: 'cancel' });
  await expect(pay('bruno', '10.0000 NVX')).rejects.toThrow('User canceled the operation.');
  expect(await balance()).toBe(before);

  previewPhone?.configure({ answer: 'yes' });
  await pay('bruno', '10.0000 NVX');
  expect(await balance()).toBeCloseTo(before - 10, 4);
  expect(openScreens).toEqual([]);
});

test.each(['android', 'ios'] as const)(
  '%s: does not open a key for a payment if the user has left its screen',
  async (target) => {
    device.target = target;
    await storeSecret(alice, alice.phrase);
    const { pay, set, auth } = await start(alice);
    const { transaction } = set;
    const coin = {
      coin: 'USDC',
      xtokenContract: 'xtokens',
      xtokenPrecision: 6,
      xtokenSymbol: 'XUSDC',
    };
    const wallet = { network: 'erc20' };
    const withdrawal = {
      coin,
      wallet,
      auth,
      address: `0x${'b0'.repeat(20)}`,
      amount: '9',
      fee: '1',
    };
    // The spy only records and still calls the real method. It is set after `start`, so that reads
    // during the start would not count.
    const openKey = vi.spyOn(keychainAccessService, 'getItem');
    const payments = [
      () => pay('bruno', '10.0000 NVX'),
      () => transaction.sendNFTs({ assetIds: ['1'], from: 'alice', to: 'bruno', memo: '', auth }),
      () => transaction.sendWithdrawal(withdrawal, 'quote'),
      () => transaction.stake(auth, '5', ['mapleblocks']),
      () => transaction.unstake(auth, '5'),
      () => transaction.selectValidators(auth, ['mapleblocks']),
      () => transaction.claim(auth),
      () => transaction.claimAndRestake(auth, '5'),
      () => transaction.refundUnstaking(auth),
    ];
    const isInFront = () => false;
    for (const payment of payments) {
      await expect(payFromScreen(isInFront, payment)).rejects.toThrow(UserCancelledError);
    }
    // The rejection alone proves little, because on Android an empty `typed` would also cancel the
    // payment. The two lists show that neither the PIN screen nor the key store was reached.
    expect([openScreens, openKey.mock.calls]).toEqual([[], []]);
  },
);

test('a listed account opens only if the phone has its key', async () => {
  const { set, auth } = await start(alice);
  const open = () => set.initWalletWithSelectedUser({ user: auth });
  // Bruno's key is stored first, so that the key store is not empty. The account must be refused
  // because its own key is missing.
  await storeSecret(bruno, bruno.phrase);
  await expect(open()).rejects.toThrow('No private key found');
  await storeSecret(alice, alice.phrase);
  expect(await open()).toBe(auth);
});

test('does not ask for the PIN if the nodes belong to another network', async () => {
  const { chainId } = settings.norvix['norvix-test'];
  const body = JSON.stringify({ chain_id: chainId });
  // The nodes now report the chain id of the other configured network. The direct call of `sign`
  // below checks the provider's own comparison, without an answer from a node.
  await control.fault('norvix/node*', { path: '/v1/chain/get_info', body });
  await storeSecret(alice, alice.phrase);
  const { pay, set } = await start(alice);

  await expect(pay('bruno', '10.0000 NVX')).rejects.toThrow('Invalid Network');
  const foreign = { chainId, requiredKeys: [], serializedTransaction: new Uint8Array(1) };
  await expect(set.transaction.sign(foreign)).rejects.toThrow('Invalid Network');
  expect(openScreens).toEqual([]);
});

test('makes a payment although the first node is down', async () => {
  await storeSecret(alice, alice.phrase);
  const { pay } = await start(alice);
  const before = await balance();
  await control.fault('norvix/node1', { status: 502 });
  typed.push(PIN);
  await pay('bruno', '10.0000 NVX');
  expect(await balance()).toBeCloseTo(before - 10, 4);
});

test('offers to buy storage if the account has none left', async () => {
  await storeSecret(felix, felix.privateKey);
  const { pay } = await start(felix);
  // This keeps a window from opening and records the address that the dialog's second button leads
  // to.
  const open = vi.spyOn(window, 'open').mockReturnValue(null);
  typed.push(PIN);
  await expect(pay('nora', '5.000000 XUSDC')).rejects.toThrow(/felix has insufficient ram; needs/);

  const dialog = currentConfirm.get();
  expect(dialog).toMatchObject({
    title: 'Insufficient Blockchain Storage',
    description: expect.stringMatching(/^needs \d+ bytes has \d+ bytes$/),
    buttons: [{ text: 'Cancel' }, { text: 'Buy More' }],
  });
  currentConfirm.close(dialog?.buttons[1]);
  currentConfirm.closed();
  await vi.waitFor(() => expect(open.mock.lastCall?.[0]).toContain(settings.sites.resources));
});

test('a transaction expires after 10 minutes', async () => {
  await storeSecret(alice, alice.phrase);
  const { set, auth } = await start(alice);
  const info = await set.transaction.getTXInfo();
  const payment = { from: 'alice', to: 'bruno', quantity: '1.0000 NVX', memo: '' };
  const transaction = { actions: [ownAction(auth, 'eosio.token', 'transfer', payment)] };
  // The chain's times have no zone, and JavaScript would read them as local time, so a "Z" marks
  // them as UTC. Rounding absorbs the seconds between the two reads: 603 seconds are 10.05 minutes
  // and give 10.
  const minutesUntil = (end: unknown) =>
    Math.round((Date.parse(`${end}Z`) - Date.parse(`${info.head_block_time}Z`)) / 60_000);

  typed.push(PIN);
  const onPhone = await set.transaction.transact(transaction, auth, { broadcast: false });
  // The browser build prepares its transactions with `genTxSettings`.
  const { transactionHeader: browserHeader } = await set.transaction.genTxSettings(transaction);
  expect(minutesUntil(onPhone.transactionHeader?.expiration)).toBe(10);
  expect(minutesUntil(browserHeader.expiration)).toBe(10);
  const final = info.last_irreversible_block_num;
  // The reference block is the last irreversible one, rounded down to a full thousand and cut to
  // 16 bits. For example, 123456 becomes 123000, and 123000 % 65536 is 57464.
  expect(browserHeader.ref_block_num).toBe((final - (final % 1000)) % 2 ** 16);
});

test('returns one signature for each required key in the same order, even for a key in the legacy format', async () => {
  await storeSecret(alice, alice.phrase);
  await storeSecret(bruno, bruno.privateKey);
  const { set } = await start(alice);
  const transaction = {
    chainId: settings.norvix.norvix.chainId,
    serializedTransaction: new Uint8Array([1, 2, 3]),
  };
  const legacyKey = PublicKey.from(bruno.publicKey).toLegacyString();

  typed.push(PIN);
  // Bruno's key comes first although Alice is the current account, so the order of the result can
  // only follow the request. One PIN opens both secrets.
  const requiredKeys = [legacyKey, alice.publicKey];
  const { signatures } = await set.transaction.sign({ ...transaction, requiredKeys });
  const digest = Checksum256.from(signingDigest(transaction));
  // The public key is recovered from each signature, which proves who signed without comparing
  // signature texts.
  const signers = signatures.map((text) => String(Signature.from(text).recoverDigest(digest)));
  expect(signers).toEqual([bruno.publicKey, alice.publicKey]);

  typed.push(PIN);
  // Felix's key is not stored here. One missing key must reject the whole request instead of
  // returning Alice's signature alone.
  const withMissing = [alice.publicKey, felix.publicKey];
  await expect(set.transaction.sign({ ...transaction, requiredKeys: withMissing })).rejects.toThrow(
    'No private key was found',
  );
});

test('a second signature replaces the first one on the PIN screen and cancels it', async () => {
  await storeSecret(alice, alice.phrase);
  const { set } = await start(alice);
  // Like the real navigator, this gives new parameters to a screen that is already open.
  let screen: PinCodeRouteParams = {};
  set.transaction.setNavigationToSignatureProvider({
    ...navigation,
    // This navigator answers nothing by itself. It keeps only the latest parameters, so the
    // callbacks of the first request are lost once the second one arrives.
    navigate: (_name: string, params: PinCodeRouteParams) => {
      screen = params;
    },
  });
  const sign = (content: number) =>
    set.transaction.sign({
      chainId: settings.norvix.norvix.chainId,
      requiredKeys: [alice.publicKey],
      serializedTransaction: Uint8Array.of(content),
    });
  // The expectation is attached before the second request starts. Otherwise the first promise
  // could reject without a handler, which Vitest reports as an error.
  const first = expect(sign(1)).rejects.toThrow('cancelled by the user');
  const second = sign(2);
  await first;
  screen.onEnterSuccess?.(navigation, PIN);
  expect((await second).serializedTransaction).toEqual(Uint8Array.of(2));
});

test('finds the account of a key on the curve R1, and pays with the key', async () => {
  await storeSecret(alice, alice.phrase);
  const { set, auth } = await start(alice);
  const key = PrivateKey.generate('R1');
  const pair = set.account.getPbAndPvtKeysFromKeyOrPhrase(String(key));
  expect(pair).toEqual({ privateKey: String(key), publicKey: String(key.toPublic()) });
  const keys = [{ key: pair.publicKey, weight: 1 }];
  // A weight of 1 reaches the threshold of 1, so the new key alone can sign for the permission.
  const active = { threshold: 1, keys, accounts: [], waits: [] };
  const change = { account: 'alice', permission: 'active', parent: 'owner', auth: active };
  // The old key must still sign this change, because the new one counts only after the chain has
  // accepted it.
  typed.push(PIN);
  const actions = [ownAction(auth, 'eosio', 'updateauth', change)];
  await set.transaction.transact({ actions }, auth);

  expect(await set.account.getKeyAccounts(pair.publicKey)).toEqual(['alice']);
  // The holder is Alice with the new pair in place of her old one. `start` then lists only the R1
  // key for the account, so the payment below depends on it.
  const holder = { ...alice, ...pair };
  await storeSecret(holder, pair.privateKey);
  const { pay } = await start(holder);
  const before = await balance();
  typed.push(PIN);
  await pay('bruno', '10.0000 NVX');
  expect(await balance()).toBeCloseTo(before - 10, 4);
});
