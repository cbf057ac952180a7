import { readRows } from '@libs/http/rows';
import type { ChainClient } from './chainClient';
import { encodeName } from './names';
import { stripEmojis } from './stripEmojis';

/** An account's public profile. */
export interface UsersInfoRow {
  acc: string;
  name: string;
  /** The image as a data URL or as the URL of a file. */
  avatar: string;
  verified?: number | boolean;
}

/**
 * Returns a profile without emoji in its name, or undefined if it names no account. A lying node can return
 * anything, and an account that was saved with an unreadable image would be lost at the next start.
 */
function readProfile(row: UsersInfoRow): UsersInfoRow | undefined {
  if (typeof row.acc !== 'string') return undefined;
  const avatar = typeof row.avatar === 'string' ? row.avatar : '';
  return { ...row, name: stripEmojis(row.name), avatar };
}

/**
 * Returns up to `limit` profiles, sorted by account name and beginning at `from`. Only the Norvix networks
 * have profiles.
 */
async function readProfiles({ constants, rpc }: ChainClient, from: string, limit: number) {
  if (!constants.CHAIN.includes('norvix')) return [];
  const { rows } = await rpc.get_table_rows<UsersInfoRow>({
    code: 'eosio.norvix',
    scope: 'eosio.norvix',
    table: 'usersinfo',
    lower_bound: encodeName(from),
    key_type: 'i64',
    index_position: 1,
    limit,
  });
  return readRows(rows, readProfile);
}

/** Returns an account's whole profile, or undefined if the account has none or the request fails. */
export async function getNorvixAvatar(
  client: ChainClient,
  account: string,
): Promise<UsersInfoRow | undefined> {
  try {
    // If the account has no row, the node returns the next account's.
    return (await readProfiles(client, account, 1)).find(({ acc }) => acc === account);
  } catch (error) {
    debug.error('getNorvixAvatar error', error);
    return undefined;
  }
}

/** Returns up to `limit` profiles, sorted by account name and beginning at `lowerBound`. */
export async function getNorvixAvatars(
  client: ChainClient,
  lowerBound: string,
  limit = 10,
): Promise<UsersInfoRow[]> {
  try {
    return await readProfiles(client, lowerBound, limit);
  } catch (error) {
    debug.error('getNorvixAvatar error', error);
    return [];
  }
}
