import { Checksum256, PrivateKey, PublicKey, Signature } from '@libs/chain-api/antelope';
import { signingDigest } from '@libs/chain-api/signingDigest';
import type { TransactOptions } from '@libs/chain-api/transactionApi';
import { afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { appService } from '@/services/appService';
import { currentConfirm } from '@/services/feedback/confirmAlert';
import type { PinCodeRouteParams } from '@/types/pinCode';
import { SandboxControl } from '../../../sandbox/control';
import { type Seed, seeds } from '../../../sandbox/seeds';
import { keychainAccessService } from '../keychain/keychainAccessService';
import { createApiContext } from './apiContext';
import { RepositoryNorvix } from './repositoryNorvix';
import type { NorvixSignatureProvider } from './signatureProvider';

const settings = globalThis.walletPage?.settings as WalletSettings;
const control = new SandboxControl(new URL(settings.explorerApi).origin);
const { alice, bruno, felix } = seeds;
const PIN = '739165';

/** What was typed on the PIN screen each time it was opened: a PIN, or the back button. */
const typed: string[] = [];
const openScreens: string[] = [];
const navigation = {
  navigate(screen: string, { onEnterSuccess, onBackPress }: PinCodeRouteParams = {}) {
    openScreens.push(screen);
    const input = typed.shift() ?? 'back';
    if (input === 'back') onBackPress?.(navigation);
    else onEnterSuccess?.(navigation, input);
  },
  canGoBack: () => true,
  goBack: () => void openScreens.pop(),
  reset() {},
  dispatch() {},
};

/** What the app writes to its log and sends to anybody. */
const said: unknown[] = [];

beforeAll(() => appService.initialize());
beforeEach(async () => {
  await control.reset();
  for (const list of [typed, openScreens, said]) list.length = 0;
  vi.spyOn(debug, 'log').mockImplementation((...entry) => void said.push(...entry.map(String)));
  vi.spyOn(debug, 'error').mockImplementation((...entry) => void said.push(...entry.map(String)));
  const send = fetch;
  vi.spyOn(globalThis, 'fetch').mockImplementation((url, init) => {
    said.push(url, init?.body, init?.headers);
    return send(url, init);
  });
});
afterEach(() => void vi.restoreAllMocks());

/** A started wallet of one of the people in the sandbox. */
async function start({ norvix: [actor = ''], publicKey }: Seed) {
  const { apiClient, constants } = await createApiContext();
  const provider = apiClient.api.signatureProvider as NorvixSignatureProvider;
  const auth = { actor, permission: 'active', keys: [publicKey] };
  provider.setStore({ getState: () => ({ account: { currentAuth: auth } }), dispatch: () => {} });
  provider.setNavigation(navigation);
  const repository = new RepositoryNorvix(apiClient, constants);

  const pay = (to: string, quantity: string, params?: TransactOptions) => {
    const account = quantity.endsWith(' NVX') ? 'eosio.token' : 'xtokens';
    const data = { from: actor, to, quantity, memo: '' };
    const authorization = [{ actor, permission: 'active' }];
    return repository.transact(
      { actions: [{ account, name: 'transfer', authorization, data }] },
      auth,
      params,
    );
  };
  return { pay, provider };
}

const store = ({ publicKey }: Seed, secret: string, pin = PIN) =>
  keychainAccessService.setItem(publicKey, secret, { pin });

const balance = async (account = 'alice') =>
  Number(String(await control.world('norvix.balance', 'norvix', account, 'NVX')).split(' ')[0]);

test('a payment needs the PIN, and leaves no secret in the clear', async () => {
  await store(alice, alice.phrase);
  const { pay } = await start(alice);
  const before = await balance();

  typed.push('000000');
  await expect(pay('bruno', '10.0000 NVX')).rejects.toThrow('No private key was found');
  typed.push('back');
  await expect(pay('bruno', '10.0000 NVX')).rejects.toThrow('cancelled by the user');
  expect(await balance()).toBe(before);

  typed.push(PIN);
  expect(await pay('bruno', '10.0000 NVX')).toHaveProperty('transaction_id');
  expect(await balance()).toBeCloseTo(before - 10, 4);

  typed.push(PIN);
  const unsent = await pay('bruno', '5.0000 NVX', { broadcast: false });
  expect(unsent).toMatchObject({
    signatures: [expect.stringMatching(/^SIG_K1_/)],
    transactionHeader: { actions: [{ data: { quantity: '5.0000 NVX' } }] },
  });
  expect(await balance()).toBeCloseTo(before - 10, 4);

  const traces = JSON.stringify([said, { ...localStorage }, unsent]);
  const key = PrivateKey.from(alice.privateKey);
  const words = alice.phrase.split(' ').slice(0, 3).join(' ');
  expect(traces).toContain(alice.publicKey);
  for (const secret of [words, alice.privateKey, key.toWif(), key.data.hexString]) {
    expect(traces).not.toContain(secret);
  }
  expect(traces).not.toMatch(/\b739165\b/);
});

test('no key is asked for when the nodes are those of another network', async () => {
  const { nodes, chainId } = settings.norvix['norvix-test'];
  const services = { rpcEndpoints: nodes, actionsRpcEndpoints: nodes };
  const body = JSON.stringify({ ...services, hyperionEndpoints: [], lightEndpoints: [] });
  await control.fault('documents', { body });
  await store(alice, alice.phrase);
  const { pay, provider } = await start(alice);

  await expect(pay('bruno', '10.0000 NVX')).rejects.toThrow('Invalid Network');
  const foreign = { chainId, requiredKeys: [], serializedTransaction: new Uint8Array(1) };
  await expect(provider.sign(foreign)).rejects.toThrow('Invalid Network');
  expect(openScreens).toEqual([]);
});

test('a payment goes through although the first node is down', async () => {
  await store(alice, alice.phrase);
  const { pay } = await start(alice);
  const before = await balance();
  await control.fault('norvix/node1', { status: 502 });
  typed.push(PIN);
  await pay('bruno', '10.0000 NVX');
  expect(await balance()).toBeCloseTo(before - 10, 4);
});

test('more storage is offered when the account has none left', async () => {
  await store(felix, felix.privateKey);
  const { pay } = await start(felix);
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

test('one signature for each required key, in their order, also by its old text', async () => {
  await store(alice, alice.phrase);
  await store(bruno, bruno.privateKey);
  const { provider } = await start(alice);
  const transaction = {
    chainId: settings.norvix.norvix.chainId,
    serializedTransaction: new Uint8Array([1, 2, 3]),
  };
  const oldText = PublicKey.from(bruno.publicKey).toLegacyString();

  typed.push(PIN);
  const requiredKeys = [oldText, alice.publicKey];
  const { signatures } = await provider.sign({ ...transaction, requiredKeys });
  const digest = Checksum256.from(signingDigest(transaction));
  const signers = signatures.map((text) => String(Signature.from(text).recoverDigest(digest)));
  expect(signers).toEqual([bruno.publicKey, alice.publicKey]);

  typed.push(PIN);
  const withMissing = [alice.publicKey, felix.publicKey];
  await expect(provider.sign({ ...transaction, requiredKeys: withMissing })).rejects.toThrow(
    'No private key was found',
  );
});
