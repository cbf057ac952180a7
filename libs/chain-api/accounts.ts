import type { ChainClient } from './chainClient';
import { fromLegacyPublicKey } from './keyStrings';
import { type ChainAccount, NodeClient } from './nodeClient';
import { urlBuilder } from './urlBuilder';

/**
 * Returns an account with its keys in the current format ("PUB_…"). Two nodes must agree on its permissions and its
 * votes: a single one could report that the account of a new user belongs to somebody else, or let users who stake
 * more vote for its own operator, because they sign the votes that are shown as theirs. While a third node is away, two
 * can disagree. The votes are then omitted, so that a user who stakes more leaves them as they are, and `isDisputed`
 * tells that the permissions may be false.
 */
export async function readAccount(
  { constants, rpc }: ChainClient,
  name: string,
): Promise<ChainAccount> {
  const [[agreed] = [], ...others] = await rpc.readAgreedLists(async (node) => {
    const account = await node.get_account(name);
    const keys = account.permissions.flatMap(({ required_auth }) => required_auth.keys);
    const legacyKeys = keys.filter(({ key }) => key.startsWith(constants.KEY_PREFIX));
    for (const entry of legacyKeys) entry.key = fromLegacyPublicKey(entry.key);
    // Nodes of other versions add other members. With these, honest nodes would never agree.
    const permissions = account.permissions.map(({ perm_name, parent, required_auth }) => ({
      perm_name,
      parent,
      required_auth,
    }));
    return [{ permissions, producers: account.voter_info?.producers }];
  });
  if (!agreed) throw new Error(`No node has returned the account "${name}"`);
  const { permissions, producers } = agreed;
  const isDisputed = others.some(
    ([other]) => JSON.stringify(other?.permissions) !== JSON.stringify(permissions),
  );
  // All other members would come from a single node. With one that cannot be saved, the user would be logged out at each
  // start.
  return {
    account_name: name,
    permissions,
    voter_info: producers && others.length === 0 ? { producers } : undefined,
    ...(isDisputed && { isDisputed }),
  };
}

/** Returns an account like `readAccount`, or undefined if it cannot be read. */
export async function getAccount(
  client: ChainClient,
  name: string,
): Promise<ChainAccount | undefined> {
  try {
    return await readAccount(client, name);
  } catch (error) {
    debug.error(`getAccount error for "${name}"`, error);
    return undefined;
  }
}

/** Returns the names of the accounts that begin with a string. */
export async function searchAccount(
  { constants, rpc }: ChainClient,
  prefix: string,
  limit: number,
): Promise<string[]> {
  if (!/^[a-zA-Z1-5][a-zA-Z1-5.]*$/.test(prefix)) return [];
  try {
    const lower_bound = prefix.toLowerCase();
    const upper_bound = lower_bound.padEnd(12, 'z');
    // This table has one scope for each account, named after the account.
    const query = { code: constants.EOSIO, table: 'userres', lower_bound, upper_bound, limit };
    return (await rpc.get_table_by_scope(query)).rows.map(({ scope }) => scope);
  } catch (error) {
    debug.error('searchAccount error', error);
    return [];
  }
}

/** Returns the profile of an account on EOS. */
export async function getGravatar({ constants, rpc }: ChainClient, account: string) {
  if (constants.CHAIN !== 'eos') return undefined;
  const { ACCOUNT_INFO: code } = constants;
  const { rows } = await rpc.get_table_rows<{ account_name: string }>({
    code,
    scope: code,
    table: 'accounts',
    lower_bound: account,
    key_type: 'name',
    index_position: 1,
    limit: 1,
  });
  return rows.find(({ account_name }) => account_name === account);
}

/** Returns who created an account. */
export async function getParent({ constants, createIndexer, get }: ChainClient, account: string) {
  if (!constants.HISTORY_TYPES.includes('hyperion')) return null;
  const indexer = createIndexer();
  if (constants.HYPERION_URL && indexer) return indexer.get_creator(account);
  return get(urlBuilder(constants.API_URL, 'hyperion', { type: 'get_creator', account }));
}

export async function getAccountLightData({ lightApi }: ChainClient, account: string) {
  try {
    return await lightApi?.get_account_info(account);
  } catch (error) {
    debug.error('getAccountLightData error', error);
    return undefined;
  }
}

/** Returns the accounts for which the given account may sign. */
export function getControlledAccounts({ constants, actionsRpc }: ChainClient, account: string) {
  const { HISTORY_TYPES, HYPERION_URL } = constants;
  if (HISTORY_TYPES.includes('native')) return actionsRpc.history_get_controlled_accounts(account);
  if (HISTORY_TYPES.includes('hyperion') && HYPERION_URL) {
    return new NodeClient([HYPERION_URL]).history_get_controlled_accounts(account);
  }
  return [];
}
