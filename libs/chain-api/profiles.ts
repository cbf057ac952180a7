import { readRows } from '@libs/http/rows';
import type { ChainClient } from './chainClient';
import { encodeName } from './names';
import type { TableQuery } from './nodeClient';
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

/** Queries up to `limit` profiles, sorted by account name and beginning at `from`. */
const profilesFrom = (from: string, limit: number): TableQuery => ({
  code: 'eosio.norvix',
  scope: 'eosio.norvix',
  table: 'usersinfo',
  lower_bound: encodeName(from),
  key_type: 'i64',
  index_position: 1,
  limit,
});

/** Only the Norvix networks have profiles. */
const hasProfiles = ({ constants }: ChainClient): boolean => constants.CHAIN.includes('norvix');

/** Returns an account's whole profile, or undefined if the account has none or the request fails. */
export async function getNorvixAvatar(
  client: ChainClient,
  account: string,
): Promise<UsersInfoRow | undefined> {
  if (!hasProfiles(client)) return undefined;
  try {
    const { rows } = await client.rpc.get_table_rows<UsersInfoRow>(profilesFrom(account, 1));
    // If the account has no row, the node returns the next account's.
    return readRows(rows, readProfile).find(({ acc }) => acc === account);
  } catch (error) {
    debug.error('getNorvixAvatar error', error);
    return undefined;
  }
}

/**
 * Returns up to `limit` profiles, sorted by account name and beginning at `lowerBound`. Two nodes must agree on them. A
 * single one could leave out the account for which a user searches, and show its name and image at another one.
 */
export async function getNorvixAvatars(
  client: ChainClient,
  lowerBound: string,
  limit = 10,
): Promise<UsersInfoRow[]> {
  if (!hasProfiles(client)) return [];
  try {
    const rows = await client.rpc.readAgreedRows<UsersInfoRow>(profilesFrom(lowerBound, limit));
    return readRows(rows, readProfile);
  } catch (error) {
    debug.error('getNorvixAvatar error', error);
    return [];
  }
}
