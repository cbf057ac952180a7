/*
 * Creates accounts and changes their permissions and the links from contract actions to
 * permissions. Each action first requires the account's authority, or the creator's for a new
 * account, then validates the input, and last stores a changed copy of the account. Together the
 * checks keep the permissions a tree with `owner` at its root, in which parents exist and links
 * point to existing permissions. A new account also gets a row in the resources table.
 */
import { PublicKey } from '@wharfkit/antelope';
import { type ActionContext, action } from '../contract';
import { ChainError } from '../errors';
import { nameToKey } from '../names';
import { Struct } from '../schema';
import type { Account, Authority } from '../storage';
import { resourcesRow, userres } from './resources';
import { permissionLevel } from './transaction';

/**
 * An authority is satisfied when the weights of its signing keys, approving accounts and elapsed
 * waits add up to the threshold. With a threshold of 2 and three keys of weight 1, two of the keys
 * are enough.
 */
export const authority = new Struct('authority', {
  threshold: 'uint32',
  keys: [new Struct('key_weight', { key: 'public_key', weight: 'uint16' })],
  accounts: [
    new Struct('permission_level_weight', { permission: permissionLevel, weight: 'uint16' }),
  ],
  waits: [new Struct('wait_weight', { wait_sec: 'uint32', weight: 'uint16' })],
});

/** The storage that a new account has without paying. */
const FREE_STORAGE_BYTES = 12_000;

/**
 * The `asserts` return type lets callers use the checked value afterwards without testing for
 * undefined again.
 */
function validate(condition: unknown, message: string): asserts condition {
  if (!condition) throw new ChainError('action_validate_exception', message);
}

const requireAccount = ({ storage }: ActionContext, name: string): Account => {
  const account = storage.account(name);
  validate(account, `Account ${name} does not exist`);
  return account;
};

/**
 * Throws unless the keys and accounts of an authority are sorted, unique and able to reach the
 * threshold, and the accounts exist.
 */
function validateAuthority(
  { storage }: ActionContext,
  { threshold, keys, accounts, waits }: Authority,
) {
  // The comparison is strict, so equal neighbours fail, which rules out duplicates as well as
  // wrong order. Lists with no or one item pass.
  const areAscending = <T>(items: T[], compare: (a: T, b: T) => number) =>
    items.every((item, i) => i === 0 || compare(items[i - 1] as T, item) < 0);
  // Puts the key type's position in front of the key's bytes, so K1 keys sort before R1 and WA
  // keys, and the bytes decide within a type.
  const keyBytes = keys.map(({ key }) => {
    const { type, data } = PublicKey.from(key);
    return Buffer.from([['K1', 'R1', 'WA'].indexOf(type), ...data.array]);
  });
  const levels = accounts.map(({ permission: { actor, permission } }) => ({
    actor: nameToKey(actor),
    permission: nameToKey(permission),
  }));
  // Weights of all three kinds count together: two keys and a wait of weight 1 each can reach a
  // threshold of 3, but not 4, which nobody could ever satisfy.
  const weight = [...keys, ...accounts, ...waits].reduce((sum, entry) => sum + entry.weight, 0);
  // Accounts are ordered by actor, then by permission. The bigints are subtracted before the
  // conversion to a number, because converting first could round two close names to the same
  // value.
  validate(
    threshold > 0 &&
      weight >= threshold &&
      areAscending(keyBytes, Buffer.compare) &&
      areAscending(levels, (a, b) =>
        a.actor === b.actor ? Number(a.permission - b.permission) : Number(a.actor - b.actor),
      ),
    `Invalid authority: ${JSON.stringify({ threshold, keys, accounts, waits })}`,
  );
  for (const { permission } of accounts) {
    const account = storage.account(permission.actor);
    validate(account, `account '${permission.actor}' does not exist`);
    // `eosio.code` is let through by name, without an entry among the account's permissions; other
    // permissions must be stored there.
    validate(
      permission.permission === 'eosio.code' || account.permissions[permission.permission],
      `permission '${JSON.stringify(permission)}' does not exist`,
    );
  }
}

export const permissionActions = {
  newaccount: action(
    { creator: 'name', name: 'name', owner: authority, active: authority },
    (context, { creator, name, owner, active }) => {
      context.requireAuthority(creator);
      // Runs before the account is stored, so these authorities cannot refer to the account that
      // is being created.
      validateAuthority(context, owner);
      validateAuthority(context, active);
      validate(name !== '', 'account name cannot be empty');
      validate(name.length <= 12, 'account names can only be 12 chars long');
      validate(
        !name.startsWith('eosio.'),
        "only privileged accounts can have names that start with 'eosio.'",
      );
      if (context.isAccount(name)) {
        const message = `Cannot create account named ${name}, as that name is already taken`;
        throw new ChainError('account_name_exists_exception', message);
      }
      // `owner` is the root and has no parent; `active` hangs below it. `updateauth` and
      // `deleteauth` rely on both being present.
      context.storage.setAccount({
        name,
        created: context.now,
        quota: FREE_STORAGE_BYTES,
        permissions: {
          owner: { parent: '', authority: owner },
          active: { parent: 'owner', authority: active },
        },
        links: [],
      });
      // The scope is the new account's name, and the size equals the quota stored above, so the
      // two agree.
      context.put(userres, name, resourcesRow(name, FREE_STORAGE_BYTES));
    },
  ),

  updateauth: action(
    { account: 'name', permission: 'name', parent: 'name', auth: authority },
    (context, { account: name, permission, parent, auth }) => {
      context.requireAuthority(name);
      validate(permission !== '', 'Cannot create authority with empty name');
      validate(
        !permission.startsWith('eosio.'),
        "Permission names that start with 'eosio.' are reserved",
      );
      validate(permission !== parent, 'Cannot set an authority as its own parent');
      validateAuthority(context, auth);
      const account = requireAccount(context, name);
      // Only `owner` may go without a parent. Any other permission needs one that already exists,
      // so a new permission always joins the tree.
      if (permission === 'owner') validate(parent === '', "Cannot change owner authority's parent");
      else validate(account.permissions[parent], `Failed to retrieve permission: ${parent}`);
      // Undefined for a new permission. An existing one must keep its parent, so an update
      // replaces just the authority and cannot create a cycle.
      const before = account.permissions[permission];
      validate(
        !before || before.parent === parent,
        'Changing parent authority is not currently supported',
      );
      const permissions = { ...account.permissions, [permission]: { parent, authority: auth } };
      context.storage.setAccount({ ...account, permissions });
    },
  ),

  deleteauth: action(
    { account: 'name', permission: 'name' },
    (context, { account: name, permission }) => {
      context.requireAuthority(name);
      validate(permission !== 'active', 'Cannot delete active authority');
      validate(permission !== 'owner', 'Cannot delete owner authority');
      const account = requireAccount(context, name);
      // Splits the permission from the others without changing the stored object, so the checks
      // below can still fail with nothing altered.
      const { [permission]: removed, ...permissions } = account.permissions;
      validate(removed, `Failed to retrieve permission: ${permission}`);
      validate(
        !account.links.some(({ requirement }) => requirement === permission),
        'Cannot delete a linked authority. Unlink the authority first.',
      );
      // The children would be left with a parent that no longer exists, so they have to be deleted
      // first.
      validate(
        !Object.values(permissions).some(({ parent }) => parent === permission),
        'Cannot remove permission that has children',
      );
      context.storage.setAccount({ ...account, permissions });
    },
  ),

  linkauth: action(
    { account: 'name', code: 'name', type: 'name', requirement: 'name' },
    (context, { account: name, code, type, requirement }) => {
      context.requireAuthority(name);
      validate(requirement !== '', 'Required permission cannot be empty');
      const account = requireAccount(context, name);
      requireAccount(context, code);
      validate(account.permissions[requirement], `Failed to retrieve permission: ${requirement}`);
      const same = account.links.find((link) => link.code === code && link.type === type);
      // Without an earlier link `same` is undefined, which differs from any requirement, so a
      // first link passes.
      validate(
        same?.requirement !== requirement,
        'Attempting to update required authority, but new requirement is same as old',
      );
      // Leaves out the old link for this contract and action before adding the new one, so a pair
      // has at most one requirement.
      const links = [...account.links.filter((link) => link !== same), { code, type, requirement }];
      context.storage.setAccount({ ...account, links });
    },
  ),

  unlinkauth: action(
    { account: 'name', code: 'name', type: 'name' },
    (context, { account: name, code, type }) => {
      context.requireAuthority(name);
      const account = requireAccount(context, name);
      // Keeps links that differ in the contract or the action. If the list does not get shorter,
      // there was nothing to unlink.
      const links = account.links.filter((link) => link.code !== code || link.type !== type);
      validate(
        links.length < account.links.length,
        'Attempting to unlink authority, but no link found',
      );
      context.storage.setAccount({ ...account, links });
    },
  ),

  setcode: action({ account: 'name', vmtype: 'uint8', vmversion: 'uint8', code: 'bytes' }, () =>
    validate(false, 'The sandbox installs no contracts'),
  ),
};
