/*
 * Checks how the client prepares transactions and finds out who may sign for an account. `system`
 * runs actions of the system contract in an account's own name, and `delegate` uses it to build
 * the chains of authority that the search for signers follows. Other tests look up permission
 * links, where one source after another is made to fail, and permissions by key. Faults and
 * delegations last until the reset before the next test.
 */
import { beforeEach, expect, it } from 'vitest';
import { control, createClient, takeRequestPaths } from '../../../sandbox/eosio/testClient';
import { PRODUCERS } from '../../../sandbox/norvix/producers';
import { seeds } from '../../../sandbox/seeds';
import { PublicKey } from '../antelope';
import { MemorySigner } from '../memorySigner';

const client = createClient('norvix');
const active = (actor: string) => ({ actor, permission: 'active' });
const system = (name: string, data: { account: string; [member: string]: unknown }) =>
  control.run('norvix.execute', 'norvix', 'eosio', name, data, data.account);

/** Lets `actors` sign for `account`. */
function delegate(account: string, ...actors: string[]) {
  // Antelope wants the accounts of an authority in ascending order, so callers must pass the
  // actors sorted by name.
  const accounts = actors.map((actor) => ({ permission: active(actor), weight: 1 }));
  // With threshold 1 and weight 1 each actor suffices alone. The empty `keys` remove the account's
  // own key from this permission, so the account no longer counts as its own signer.
  const auth = { threshold: 1, keys: [], accounts, waits: [] };
  return system('updateauth', { account, permission: 'active', parent: 'owner', auth });
}

beforeEach(() => control.reset());

it('creates settings with which the chain accepts a transaction', async () => {
  const settings = await client.generateTransactionSettings();
  const { head_block_num } = await client.rpc.get_info();
  // The settings contain only the last 16 bits of the block's number.
  const block = head_block_num - ((head_block_num - settings.ref_block_num) & 0xffff);
  // With head 131090 and `ref_block_num` 65534, the difference 65556 has 20 in its low 16 bits,
  // which gives block 131070. This works while the block is fewer than 65,536 blocks behind the
  // head.
  const { timestamp } = await client.rpc.get_block(block);
  expect(head_block_num - block).toBeGreaterThanOrEqual(12);
  // The lifetime counts from the referenced block, not from the present. Both times come without a
  // zone, and the added "Z" stops `Date.parse` from reading them as local time.
  expect(Date.parse(`${settings.expiration}Z`) - Date.parse(`${timestamp.slice(0, 19)}Z`)).toBe(
    50 * 60_000,
  );

  const data = { acc: 'alice', name: 'Alice' };
  const authorization = [active('alice')];
  const actions = [{ account: 'eosio.norvix', name: 'setusername', authorization, data }];
  client.api.signatureProvider = new MemorySigner([seeds.alice.privateKey]);
  expect(await client.api.transact({ ...settings, actions })).toHaveProperty('transaction_id');
  const delay = 5;
  const delayed = await client.generateTransactionSettings(60, 3, delay);
  // The refusal shows that the delay reached the header of the transaction.
  await expect(client.api.transact({ ...delayed, actions })).rejects.toThrow('cannot be delayed');
});

it('reads the permission links of an account from the first source that knows them', async () => {
  const link = { code: 'eosio.token', type: 'transfer', requirement: 'owner' };
  await system('linkauth', { account: 'alice', ...link });
  const links = [{ action: 'transfer', contract: 'eosio.token', permission_name: 'owner' }];
  expect(await client.getPermissionLinks('alice')).toEqual(links);
  // The first source knew the links, so no other one was asked.
  expect(await takeRequestPaths()).toEqual(['norvix/light-api/api/accinfo/norvix/alice']);

  await control.fault('norvix/light-api', { body: '{}' });
  // An answer without links does not end the search; the next source supplies them in the same
  // format.
  expect(await client.getPermissionLinks('alice')).toEqual(links);
  const withDfuse = createClient('norvix', { HISTORY_TYPES: ['dfuse', 'hyperion'] });
  expect(await withDfuse.getPermissionLinks('alice')).toMatchObject([{ code: 'eosio.token' }]);
  // The name has to be encoded in the query. Otherwise the part after "&" would be a parameter of
  // its own and could select alice.
  expect(await withDfuse.getPermissionLinks('x&account=alice')).toEqual([]);

  await control.fault('norvix/hyperion', { status: 500 });
  // The fault of the first source still holds, so now both fail, which gives an empty list and no
  // error.
  expect(await client.getPermissionLinks('alice')).toEqual([]);
  await takeRequestPaths();
  const withoutSources = createClient('norvix', { LIGHT_API: '', HISTORY_TYPES: ['native'] });
  expect(await withoutSources.getPermissionLinks('alice')).toEqual([]);
  expect(await takeRequestPaths()).toEqual([]);
});

it('finds who can sign for an account, up to two levels deep, even in a cycle', async () => {
  const signers = async (account: string, maxDepth?: number) => {
    const depth = 1;
    const permissions = await client.getRequiredAccounts(account, 'active', [], depth, maxDepth);
    return permissions.map(({ actor }) => actor);
  };
  expect(await client.getRequiredAccounts('alice', 'active')).toEqual([active('alice')]);
  expect(await client.getRequiredAccounts('alice', 'unknown')).toEqual([]);
  // A missing permission gives an empty list, but a missing account is an error.
  await expect(signers('nobody')).rejects.toThrow('unknown key');
  expect(await signers('eosio')).toEqual(PRODUCERS);

  await delegate('alice', 'bruno', 'carol');
  await delegate('bruno', 'dana');
  // Bruno is replaced by dana, to whom he has delegated, while carol still has her own key and
  // stays.
  expect(await signers('alice')).toEqual(['dana', 'carol']);
  await delegate('carol', 'nora');
  // Closes the cycle from alice to bruno, dana and back to alice. Only the depth limit ends the
  // search there.
  await delegate('dana', 'alice');
  // Dana is on the second level, where the search stops by default, so she is returned although
  // she has delegated further.
  expect(await signers('alice')).toEqual(['dana', 'nora']);
  // From dana the search returns to alice, and ends on the fourth level with bruno and carol.
  expect(await signers('alice', 4)).toEqual(['bruno', 'carol', 'nora']);
});

it('lists every permission that contains one of the given keys', async () => {
  const { alice, dana, stranger } = seeds;
  const users = await client.getUsersFromKeys(
    [alice, dana, stranger].map((seed) => seed.publicKey),
  );
  // The sort compares only actors and is stable, so the order of alice's two permissions is still
  // that of the result. The stranger's key is in no permission and adds nothing.
  expect(users.sort((a, b) => a.actor.localeCompare(b.actor))).toEqual([
    { actor: 'alice', permission: 'active', publicKey: alice.publicKey },
    { actor: 'alice', permission: 'owner', publicKey: alice.publicKey },
    { actor: 'dana', permission: 'active', publicKey: dana.publicKey },
  ]);
  // Keys in the legacy format are not found.
  const legacy = PublicKey.from(alice.publicKey).toLegacyString();
  expect(await client.getUsersFromKeys([legacy])).toEqual([]);

  await control.fault('norvix/node*', { status: 500 });
  // A failing node is reported as an error here, so that it cannot be mistaken for a key without
  // accounts.
  await expect(client.getUsersFromKeys([alice.publicKey])).rejects.toThrow();
});
