import { Bytes, KeyType, PrivateKey, PublicKey } from '@libs/chain-api/antelope';
import { p256 } from '@noble/curves/nist.js';
import { sha256 } from '@noble/hashes/sha2.js';
import { concatBytes } from '@noble/hashes/utils.js';
import { base64urlnopad } from '@scure/base';
import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { appService } from '@/services/appService';
import { enteredKeyRecord } from '@/services/web/enteredKey';
import type { AuthRecord } from '@/types/accounts';
import { SandboxControl } from '../../../sandbox/control';
import { seeds } from '../../../sandbox/seeds';
import { keychainAccessService } from '../keychain/keychainAccessService';
import { ownAction } from './ownAction';
import { RepositoriesNorvix } from './repositoriesNorvix';
import { setAccountUpdate } from './repositoryNorvix';

// This must run before the first module of the app loads.
vi.hoisted(() => {
  if (globalThis.walletPage) globalThis.walletPage.target = 'web';
});

const settings = globalThis.walletPage?.settings as WalletSettings;
const control = new SandboxControl(new URL(settings.explorerApi).origin);
const { publicKey, phrase } = seeds.alice;
const selectedWaKey = enteredKeyRecord(publicKey);
const auth: AuthRecord = { actor: 'alice', permission: 'active', keys: [publicKey], selectedWaKey };
let set: RepositoriesNorvix;

const pay = (account = auth) =>
  set.transaction.sendToken({
    asset: { quantity: '10.0000 NVX', contract: 'eosio.token' },
    from: 'alice',
    to: 'bruno',
    memo: '',
    auth: account,
  });
const balance = async () =>
  Number.parseFloat(await control.run('norvix.balance', 'norvix', 'alice', 'NVX'));

beforeAll(() => appService.initialize());
beforeEach(async () => {
  await control.reset();
  // The wallet of the test before would notice that its payments are gone.
  set = await RepositoriesNorvix.initialize();
  await keychainAccessService.setItem(publicKey, phrase);
});

test('pays with a phrase that is kept in memory only, until the user logs out', async () => {
  const before = await balance();
  await pay();
  expect(await balance()).toBeCloseTo(before - 10, 4);
  expect(await keychainAccessService.hasItem(publicKey)).toBe(true);
  const [, secondWord] = phrase.split(' ');
  expect(JSON.stringify({ ...localStorage, ...sessionStorage })).not.toContain(secondWord);

  await keychainAccessService.forgetKeysInMemory();
  await expect(pay()).rejects.toThrow('No private key was found');
  expect(await keychainAccessService.getAllKeys()).toEqual([]);
  expect(await balance()).toBeCloseTo(before - 10, 4);
});

test('signs with a key on the curve R1', async () => {
  const key = PrivateKey.generate('R1');
  const selected = enteredKeyRecord(String(key.toPublic()));
  await keychainAccessService.setItem(selected.fullKey, String(key));
  expect(await set.account.authenticateDevice(auth, selected)).toBe(true);
});

test('broadcasts a payment if the option `broadcast` is undefined', async () => {
  const payment = { from: 'alice', to: 'bruno', quantity: '10.0000 NVX', memo: '' };
  const actions = [ownAction(auth, 'eosio.token', 'transfer', payment)];
  const before = await balance();
  await set.transaction.transact({ actions }, auth, { broadcast: undefined });
  expect(await balance()).toBeCloseTo(before - 10, 4);
});

test('services accept a signed transaction as a proof, and it is not broadcast', async () => {
  expect(await set.account.getAuthToken(auth)).toMatch(/./);
  expect(await control.run('norvix.history', 'norvix', 'alice')).not.toContainEqual(
    expect.objectContaining({ name: 'generateauth' }),
  );
});

test('reads nothing more from the chain after `prefetchSigningData`', async () => {
  await set.transaction.prefetchSigningData();
  const paths = async () => (await control.requests()).map(({ path }) => path);
  const countBlocks = async () =>
    (await paths()).filter((path) => path.endsWith('get_block')).length;
  await expect.poll(countBlocks).toBe(settings.norvix.norvix.nodes.length);
  await control.takeRequests();
  await set.transaction.stake(auth, '5');
  expect(new Set(await paths())).toEqual(new Set(['/v1/chain/push_transaction']));
});

test('requests no ABI from a node for a payment or a proof', async () => {
  await control.fault('norvix/node*', { path: '/v1/chain/get_abi', status: 500 });
  await pay();
  await set.account.getAuthToken(auth);
  expect((await control.requests()).filter(({ path }) => path.includes('abi'))).toEqual([]);
});

test('pays with a passkey, and reports a cancellation if the user refuses to sign', async () => {
  const site = 'wallet.example';
  const { secretKey, publicKey: point } = p256.keygen();
  const siteBytes = new TextEncoder().encode(site);
  const keyBytes = concatBytes(point, Uint8Array.of(1, siteBytes.length), siteBytes);
  const fullKey = String(new PublicKey(KeyType.WA, Bytes.from(keyBytes)));
  const authority = { threshold: 1, keys: [{ key: fullKey, weight: 1 }], accounts: [], waits: [] };
  const change = { account: 'alice', permission: 'active', parent: 'owner', auth: authority };
  await control.run('norvix.execute', 'norvix', 'eosio', 'updateauth', change, 'alice');

  const get = vi.fn(async ({ publicKey: request }: { publicKey: { challenge: Uint8Array } }) => {
    const challenge = base64urlnopad.encode(request.challenge);
    const origin = `https://${site}`;
    const client = JSON.stringify({ type: 'webauthn.get', challenge, origin });
    const clientDataJSON = new TextEncoder().encode(client);
    const authenticatorData = concatBytes(sha256(siteBytes), Uint8Array.of(1, 0, 0, 0, 7));
    const message = concatBytes(authenticatorData, sha256(clientDataJSON));
    const signature = p256.sign(message, secretKey, { format: 'der' });
    return { response: { authenticatorData, clientDataJSON, signature } };
  });
  vi.stubGlobal('navigator', { ...navigator, credentials: { get } });

  const key = { ...selectedWaKey.key, rpid: site };
  const id = Uint8Array.of(0xab, 0xcd);
  const passkey = { fullKey, key, isEcc: true, credential_id: base64urlnopad.encode(id) };
  const before = await balance();
  await pay({ ...auth, selectedWaKey: passkey });
  expect(await balance()).toBeCloseTo(before - 10, 4);
  expect(get.mock.lastCall).toMatchObject([
    { publicKey: { rpId: site, allowCredentials: [{ id }] } },
  ]);

  get.mockRejectedValueOnce(new DOMException('', 'NotAllowedError'));
  await expect(pay({ ...auth, selectedWaKey: passkey })).rejects.toThrow('cancelled by the user');
  vi.unstubAllGlobals();
});

test('broadcasts nothing if the selected key cannot sign in the browser', async () => {
  const before = await balance();
  const nothingSelected = { actor: 'alice', permission: 'active' };
  await expect(pay(nothingSelected)).rejects.toThrow(/^You must have at least one key selected/);

  // A signature of an Ethereum key must contain the number of its earlier signatures (`nonce`), so the account
  // is read again first.
  const ethereumKey = { ...selectedWaKey, fullKey: '0x12', isEcc: false, isEth: true };
  const update = vi.fn((account: AuthRecord) => account);
  setAccountUpdate(update);
  let current: AuthRecord = { ...auth, selectedWaKey: ethereumKey };
  const dispatch = vi.fn((account: AuthRecord) => {
    current = { ...account, selectedWaKey: { ...ethereumKey, nonce: 3 } };
  });
  set.setStoreToAllRepositories({
    getState: () => ({ account: { currentAuth: current } }),
    dispatch,
  });
  await expect(pay(current)).rejects.toThrow(/^You must have at least one key selected/);
  expect(dispatch).toHaveBeenCalledOnce();
  expect(await balance()).toBe(before);
});
