/*
 * Answers two separate questions about an action's authorisation: whether the declared permission
 * is high enough, and whether it is proven. checkAuthorization settles the first from the
 * account's links and permission tree and throws a ChainError on refusal. The second is settled by
 * keysFor from public keys or by isApproved from approvals, both of which descend through the
 * accounts that an authority names. Everything here only reads storage, so a result holds only
 * until permissions or links change.
 */
import type { ActionCall, PermissionLevel } from './actions';
import { ChainError } from './errors';
import type { Account, Storage } from './storage';

/**
 * Bounds the recursion, which would not end for two accounts that name each other. The first level
 * has depth 0, so depths 0 to 6 are evaluated and depth 7 counts as not satisfied.
 */
const MAX_DEPTH = 6;

/** Returns the available keys that satisfy a permission, or undefined if they are not sufficient. */
export function keysFor(
  storage: Storage,
  { actor, permission }: PermissionLevel,
  available: ReadonlySet<string>,
  depth = 0,
): string[] | undefined {
  const authority = storage.account(actor)?.permissions[permission]?.authority;
  if (!authority || depth > MAX_DEPTH) return undefined;
  // Heavier entries come first, so fewer keys tend to be used: with threshold 2, an account of
  // weight 2 is tried before two keys of weight 1. The functions delay the descent into an account
  // until its turn comes.
  const entries = [
    ...authority.keys.map(({ key, weight }) => ({
      weight,
      keys: () => (available.has(key) ? [key] : undefined),
    })),
    ...authority.accounts.map(({ permission: level, weight }) => ({
      weight,
      keys: () => keysFor(storage, level, available, depth + 1),
    })),
  ].sort((a, b) => b.weight - a.weight);

  const used: string[] = [];
  let weight = 0;
  for (const entry of entries) {
    if (weight >= authority.threshold) break;
    const keys = entry.keys();
    if (!keys) continue;
    used.push(...keys);
    // A nested account adds its own entry's weight here, however many keys it took to satisfy it.
    weight += entry.weight;
  }
  return weight >= authority.threshold ? used : undefined;
}

/** Returns the permission that an account has linked to an action or to its whole contract, or "active". */
function linkedPermission({ links }: Account, code: string, type: string): string {
  // A link to the exact action wins over one to the whole contract, which has an empty type.
  const link =
    links.find((link) => link.code === code && link.type === type) ??
    links.find((link) => link.code === code && link.type === '');
  return link?.requirement ?? 'active';
}

/** Returns the permission that is needed to change permissions; undefined for every other action. */
function permissionForChange(account: Account, { name, data }: ActionCall): string | undefined {
  const { permission, parent, code, type } = data as Record<string, string>;
  switch (name) {
    case 'updateauth':
      // An existing permission can change itself, but a new one has to be authorised by its future
      // parent.
      return account.permissions[permission ?? ''] ? permission : parent;
    case 'deleteauth':
      return permission;
    case 'linkauth':
    case 'unlinkauth':
      return linkedPermission(account, code ?? '', type ?? '');
    default:
      return undefined;
  }
}

const PERMISSION_ACTIONS = ['updateauth', 'deleteauth', 'linkauth', 'unlinkauth'];

/** Throws unless the permission in an authorisation is sufficient for the action. Ignores signatures. */
export function checkAuthorization(
  storage: Storage,
  call: ActionCall,
  level: PermissionLevel,
): void {
  const { actor, permission } = level;
  const account = storage.account(actor);
  if (!account) {
    const message = `action's authorizing actor '${actor}' does not exist`;
    throw new ChainError('transaction_exception', message);
  }
  if (!account.permissions[permission]) {
    const message = `action's authorizations include a non-existent permission: ${JSON.stringify(level)}`;
    throw new ChainError('transaction_exception', message);
  }

  const forChange = call.contract === 'eosio' ? permissionForChange(account, call) : undefined;
  // A change of permissions needs exactly one authorisation, by the account being changed.
  if (forChange !== undefined && (call.authorization.length !== 1 || call.data.account !== actor)) {
    const message = `the owner of the affected permission needs to be the actor of the declared authorization`;
    throw new ChainError('irrelevant_auth_exception', message);
  }
  const { code, type } = call.data;
  if (call.contract === 'eosio' && call.name === 'linkauth' && code === 'eosio') {
    if (PERMISSION_ACTIONS.includes(String(type))) {
      const message = `Cannot link eosio::${type} to a minimum permission`;
      throw new ChainError('unlinkable_min_permission_action', message);
    }
  }

  const minimum = forChange ?? linkedPermission(account, call.contract, call.name);
  // Any permission of the actor will do here, because its existence was checked above.
  if (minimum === 'eosio.any') return;
  // The permissions above the minimum are sufficient too.
  let sufficient: string | undefined = minimum;
  // Climbs from the minimum towards the root. If the minimum is "active" and its parent is
  // "owner", a declared "owner" matches after one step, while a child of "active" is never met and
  // is refused.
  while (sufficient && sufficient !== permission) {
    sufficient = account.permissions[sufficient]?.parent;
  }
  if (sufficient) return;
  const needed = JSON.stringify({ actor, permission: minimum });
  throw new ChainError(
    'irrelevant_auth_exception',
    `action declares irrelevant authority '${JSON.stringify(level)}'; minimum authority is ${needed}`,
  );
}

/** Tells whether approvals satisfy a permission, directly or through the accounts that it names. */
export function isApproved(
  storage: Storage,
  level: PermissionLevel,
  approvals: readonly PermissionLevel[],
  depth = 0,
): boolean {
  // Only an exact match counts: approval by a parent permission does not stand in for its child.
  if (approvals.some((approval) => isSameLevel(approval, level))) return true;
  const authority = storage.account(level.actor)?.permissions[level.permission]?.authority;
  if (!authority || depth > MAX_DEPTH) return false;
  // Keys add no weight here, so an authority that needs them to reach its threshold can only be
  // approved directly.
  const weight = authority.accounts
    .filter(({ permission }) => isApproved(storage, permission, approvals, depth + 1))
    .reduce((sum, entry) => sum + entry.weight, 0);
  return weight >= authority.threshold;
}

export const isSameLevel = (a: PermissionLevel, b: PermissionLevel): boolean =>
  a.actor === b.actor && a.permission === b.permission;
