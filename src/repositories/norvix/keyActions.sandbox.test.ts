import { PublicKey } from '@libs/chain-api/antelope';
import { MemorySigner } from '@libs/chain-api/memorySigner';
import { p256 } from '@noble/curves/nist.js';
import { bytesToHex, concatBytes, utf8ToBytes } from '@noble/hashes/utils.js';
import { expect, test } from 'vitest';
import { appService } from '@/services/appService';
import { settings } from '@/settings/settings';
import type { DecodedKey, WaKeyRecord } from '@/types/accounts';
import { SandboxControl } from '../../../sandbox/control';
import { seeds } from '../../../sandbox/seeds';
import { generateActionsToAddAccountKey, generateActionsToDeleteAccountKey } from './keyActions';
import { RepositoriesNorvix } from './repositoriesNorvix';

const rpid = 'wallet.example';

/** Returns a passkey. In the chain's format it contains the site that may use it. */
function passkey(secret: number, site = rpid): DecodedKey {
  const bytes = p256.getPublicKey(new Uint8Array(32).fill(secret));
  const presence = Uint8Array.of(1, site.length);
  const compressed = concatBytes(bytes, presence, utf8ToBytes(site));
  const key = String(PublicKey.from({ type: 'WA', compressed }));
  const common = { userPresence: 1, rpid: site, credentialId: 'aa' };
  return { type: 'ecc_public_key', serializedKey: bytesToHex(bytes), key, isEcc: true, ...common };
}

function ethereumKey(digits: string): DecodedKey {
  const serializedKey = digits.repeat(20);
  const common = { userPresence: 0, rpid, credentialId: 'bb' };
  return {
    type: 'eth_public_key',
    serializedKey,
    key: `0x${serializedKey}`,
    isEth: true,
    ...common,
  };
}

const asRecord = (key: DecodedKey): WaKeyRecord => ({
  fullKey: key.key,
  key: { key: [key.type, key.serializedKey], user_presence: key.userPresence, rpid: key.rpid },
  isEcc: key.isEcc,
  isEth: key.isEth,
  isAccountPerm: key.isEcc,
});

test('adds passkeys and Ethereum keys to an account, and removes them again', async () => {
  await appService.initialize();
  const { account, transaction } = await RepositoriesNorvix.initialize();
  transaction.initSignatureProvider(new MemorySigner([seeds.nora.privateKey]));

  // The chain sorts keys by their bytes. Sorted as strings, these two would be in the other order.
  const laptop = passkey(2, 'a.example');
  const phone = passkey(5);
  expect(laptop.key > phone.key).toBe(true);
  const ethereumKeys = [ethereumKey('a1'), ethereumKey('b2')];
  const keys = [...ethereumKeys, phone, laptop];

  const permissions = async () => {
    const found = (await account.getAuthInfo('nora'))?.permissions ?? [];
    return Object.fromEntries(
      found.map(({ perm_name, required_auth }) => [
        perm_name,
        [
          ...required_auth.keys.map(({ key }) => key),
          ...required_auth.accounts.map(({ permission }) => permission.actor),
        ],
      ]),
    );
  };
  const own = seeds.nora.publicKey;
  const before = await permissions();

  const auth = { actor: 'nora', permission: 'owner' };
  for (const decodedKey of [...ethereumKeys, phone]) {
    await transaction.addAccountKey({ decodedKey, deviceName: 'Phone', createdActor: 'nora' });
  }
  const actions = generateActionsToAddAccountKey({
    key: laptop,
    keyName: 'Laptop',
    authorization: [auth] as const,
    chainInfo: (await account.getAuthInfo('nora')) ?? undefined,
  });
  await transaction.transact({ actions }, auth);
  expect(await permissions()).toEqual({
    owner: [own],
    active: [own, laptop.key, phone.key, 'webauthn'],
    tolvane: ['credpusher'],
  });
  expect(await account.fetchCredentials('nora')).toHaveLength(keys.length);
  expect(await account.fetchCredentials('alice')).toEqual([]);

  let allWaKeys = keys.map(asRecord);
  for (const waKey of allWaKeys) {
    const chainInfo = (await account.getAuthInfo('nora')) ?? undefined;
    const args = { waKey, authorization: [auth] as const, chainInfo, allWaKeys };
    await transaction.transact({ actions: generateActionsToDeleteAccountKey(args) }, auth);
    allWaKeys = allWaKeys.filter((key) => key !== waKey);
    // The contract `webauthn` may act for the account as long as the account has an Ethereum key.
    const isEthereumKeyLeft = allWaKeys.some(({ isEth }) => isEth);
    expect((await permissions()).active?.includes('webauthn')).toBe(isEthereumKeyLeft);
  }
  expect(await permissions()).toEqual(before);
  expect(await account.fetchCredentials('nora')).toEqual([]);
});

test.each([
  ['a key', { keys: [{ key: seeds.bruno.publicKey, weight: 1 }] }],
  [
    'an account',
    { accounts: [{ permission: { actor: 'bruno', permission: 'active' }, weight: 1 }] },
  ],
  ['a delay', { waits: [{ wait_sec: 1, weight: 1 }] }],
])('adds no passkey to a new account if a node invents %s in its permission', async (_, lie) => {
  const control = new SandboxControl(new URL(settings.explorerApi).origin);
  await control.reset();
  await appService.initialize();
  const { transaction } = await RepositoriesNorvix.initialize();
  transaction.initSignatureProvider(new MemorySigner([seeds.nora.privateKey]));
  const required_auth = { threshold: 1, keys: [], accounts: [], waits: [], ...lie };
  const permissions = [{ perm_name: 'active', parent: 'owner', required_auth }];
  const body = JSON.stringify({ account_name: 'nora', permissions });
  await control.fault('norvix/node*', { path: '/v1/chain/get_account', body });

  const newKey = { decodedKey: passkey(5), deviceName: 'Phone', createdActor: 'nora' };
  await expect(transaction.addAccountKey(newKey)).rejects.toThrow('a key that is not yours');
});

test('refuses to remove the last key of a permission', () => {
  const key = asRecord(passkey(5));
  const ethereumRecord = asRecord(ethereumKey('a1'));
  const contract = { permission: { actor: 'webauthn', permission: 'eosio.code' }, weight: 1 };
  const remove = (waKey: WaKeyRecord, authority: object) => () =>
    generateActionsToDeleteAccountKey({
      waKey,
      authorization: [{ actor: 'nora', permission: 'owner' }],
      chainInfo: {
        account_name: 'nora',
        permissions: [
          {
            perm_name: 'active',
            parent: 'owner',
            required_auth: { threshold: 1, keys: [], accounts: [], waits: [], ...authority },
          },
        ],
      },
      allWaKeys: [waKey],
    });
  expect(remove(key, { keys: [{ key: key.fullKey, weight: 1 }] })).toThrow(
    'Must have atleast more than one key to delete one',
  );
  expect(remove(ethereumRecord, { accounts: [contract] })).toThrow(
    'Must have atleast one key or account',
  );
});
