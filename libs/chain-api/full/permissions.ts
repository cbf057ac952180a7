import { readOr } from '@libs/http/readOr';
import { getAccountLightData, readAccount } from '../accounts';
import type { ChainClient } from '../chainClient';
import { getKeyAccounts } from '../keyAccounts';
import { getProducersLocal } from '../producers';
import type { PermissionLevel } from '../transactions';
import { urlBuilder } from '../urlBuilder';

/** An action that the account may also sign with the given permission. */
export interface PermissionLink {
  action: string;
  contract: string;
  permission_name: string;
}

export interface KeyUser extends PermissionLevel {
  publicKey: string;
}

/** Returns undefined if the network does not have the source, or the source does not know the account. */
type LinkSource = (client: ChainClient, account: string) => Promise<PermissionLink[] | undefined>;

const lightApiLinks: LinkSource = async (client, account) => {
  if (!client.constants.LIGHT_API) return undefined;
  const info = await getAccountLightData(client, account);
  return info?.linkauth.map(({ type, code, requirement }) => ({
    action: type,
    contract: code,
    permission_name: requirement,
  }));
};

const dfuseLinks: LinkSource = async ({ constants, get }, account) => {
  if (!constants.HISTORY_TYPES.includes('dfuse')) return undefined;
  const url = urlBuilder(constants.API_URL, 'dfuse', { type: 'state_permission_links', account });
  return (await get<{ linked_permissions?: PermissionLink[] }>(url))?.linked_permissions;
};

const indexerLinks: LinkSource = async ({ constants, createIndexer }, account) => {
  if (!constants.HISTORY_TYPES.includes('hyperion')) return undefined;
  const indexer = createIndexer();
  if (!indexer) throw new Error('Hyperion API not supported');
  type Links = { links: { action: string; code: string; permission: string }[] };
  const response = await indexer.get<Links>('/v2/state/get_links', { account });
  return response?.links.map(({ action, code, permission }) => ({
    action,
    contract: code,
    permission_name: permission,
  }));
};

/** Returns an account's links from the first source that knows them. */
export async function getPermissionLinks(
  client: ChainClient,
  account: string,
): Promise<PermissionLink[]> {
  for (const source of [lightApiLinks, dfuseLinks, indexerLinks]) {
    const links = await readOr(undefined, 'getPermissionLinks error', () =>
      source(client, account),
    );
    if (links) return links;
  }
  debug.log('Permission links not available on chain');
  return [];
}

/**
 * Returns the permissions of other accounts that can sign instead of the given permission, or undefined if the
 * account does not have the given permission.
 */
async function delegatesOf(
  client: ChainClient,
  { actor, permission }: PermissionLevel,
): Promise<PermissionLevel[] | undefined> {
  const { permissions } = await readAccount(client, actor);
  const authority = permissions.find(({ perm_name }) => perm_name === permission)?.required_auth;
  if (!authority) return undefined;
  // The producers together control the account "eosio".
  const isSystem = actor === 'eosio' && ['owner', 'active'].includes(permission);
  const producers = isSystem ? await getProducersLocal(client) : [];
  if (producers.length > 0) {
    return producers.map(({ owner }) => ({ actor: owner, permission: 'active' }));
  }
  return authority.accounts.map((entry) => entry.permission);
}

/** Adds the accounts that can sign for a permission to `accumulator`. `maxDepth` also ends cycles. */
export async function getRequiredAccounts(
  client: ChainClient,
  actor: string,
  permission: string,
  accumulator: PermissionLevel[] = [],
  depth = 1,
  maxDepth = 2,
): Promise<PermissionLevel[]> {
  const delegates = await delegatesOf(client, { actor, permission });
  if (delegates?.length === 0) accumulator.push({ actor, permission });
  for (const next of delegates ?? []) {
    if (depth >= maxDepth) accumulator.push(next);
    else {
      await getRequiredAccounts(
        client,
        next.actor,
        next.permission,
        accumulator,
        depth + 1,
        maxDepth,
      );
    }
  }
  return accumulator;
}

/**
 * Returns every permission that contains one of the keys, which must be in their current format ("PUB_…").
 */
export async function getUsersFromKeys(client: ChainClient, keys: string[]): Promise<KeyUser[]> {
  const users: KeyUser[] = [];
  const addUsers = async (actor: string, publicKey: string) => {
    for (const { perm_name, required_auth } of (await readAccount(client, actor)).permissions) {
      const holdsKey = required_auth.keys.some(({ key }) => key === publicKey);
      if (holdsKey) users.push({ actor, permission: perm_name, publicKey });
    }
  };
  await Promise.all(
    keys.map(async (key) => {
      const actors = await getKeyAccounts(client, key);
      await Promise.all(actors.map((actor) => addUsers(actor, key)));
    }),
  );
  return users;
}
