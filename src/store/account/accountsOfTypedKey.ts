import { waitAtMost, waitBriefly } from '@/lib/wait';
import { appService } from '@/services/appService';
import { isMnemonicPhrase } from '@/services/keys/mnemonic';
import type { AccountProfile, AuthorizerEntry, AuthRecord, ChainAccount } from '@/types/accounts';
import { EBlockchains } from '@/types/chains';
import { EPermissions } from '@/types/contractNames';
import type { NorvixAccountRepository } from '@/types/repositories';
import type { StoreOperation } from '../state';
import { buildAuthsFromAccounts } from './accountsOfStoredKeys';

// Finds the accounts of a phrase or private key that the user has typed.

export interface OpenedSecret {
  /** The phrase as it was typed, or the key in the format of the network's family. */
  secret: string;
  /** The public key, or on Tavro and EVM networks the address. */
  publicKey: string;
}

/** No node has responded, which does not mean that the key has no accounts. */
export class NoResponseError extends Error {}

/** A user who has to wait longer would think that nothing happens. */
const SEARCH_TIMEOUT_MS = 30_000;

/**
 * Reads a typed phrase or private key. The open wallet stays open, since the log-in can still be broken off.
 *
 * @throws if the text is neither a phrase nor a key that the network's family supports
 */
export const openSecret =
  (text: string): StoreOperation<Promise<OpenedSecret>> =>
  async (_dispatch, _getState, { repositories }) => {
    // A key that was copied from a document can contain a line break, which looks like the end of a line in the field.
    // People note keys in groups of four, which can be as many as the words of a phrase. Only keys contain digits.
    const secret =
      isMnemonicPhrase(text) && !/\d/.test(text)
        ? text
        : appService.wallet.parseKeyToWalletType(text.replace(/\s/g, ''));
    const { publicKey } = repositories.account.getPbAndPvtKeysFromKeyOrPhrase(secret);
    return { secret, publicKey };
  };

/**
 * Returns the accounts of a key. On Norvix networks there can be several. On the others the key itself
 * is the account.
 */
export const getAccountsForPbKey =
  (publicKey: string): StoreOperation<Promise<AuthRecord[]>> =>
  async (dispatch) => {
    if (appService.wallet.isNorvixWallet) return dispatch(getNorvixAccountsForPbKey(publicKey));
    return [{ actor: '', permission: '', keys: [publicKey] }];
  };

const getNorvixAccountsForPbKey =
  (publicKey: string): StoreOperation<Promise<AuthRecord[]>> =>
  async (_dispatch, _getState, { repositories }) => {
    if (repositories.family !== EBlockchains.NORVIX) return [];
    const auths = await waitAtMost(SEARCH_TIMEOUT_MS, findAuths(repositories.account, publicKey));
    if (!auths) throw new NoResponseError();
    return auths;
  };

/**
 * Only the first accounts get their names and images, and the log-in does not wait for these for long: anybody can
 * create accounts for a key, with large images.
 */
const MAX_PROFILES = 20;

async function findAuths(
  account: NorvixAccountRepository,
  publicKey: string,
): Promise<AuthRecord[]> {
  const rows = await account.getAccountsByAuthorizers([publicKey]);
  // If the nodes know no account of the key, the index service could only invent one.
  const found = rows ? await authsOfRows(rows) : await findAuthsByName(account, publicKey);
  // Without rows perhaps only one node responds, and one alone must not deny the user's own account.
  if (!rows && (found.length === 0 || found.includes(null))) throw new NoResponseError();
  const auths = found.filter((auth) => auth !== null);
  const profiles = new Map<string, AccountProfile | undefined>();
  const loadProfile = async ({ actor = '' }: AuthRecord) =>
    profiles.set(actor, await account.getAccountInfo(actor));
  await waitBriefly(Promise.all(auths.slice(0, MAX_PROFILES).map(loadProfile)));
  return auths.map((auth) => {
    const profile = profiles.get(auth.actor ?? '');
    return { ...auth, name: profile?.name, avatar: profile?.avatar };
  });
}

/** A log-in requires one of these permissions. */
const authsOfRows = async (rows: AuthorizerEntry[]): Promise<AuthRecord[]> =>
  (await buildAuthsFromAccounts(rows)).filter(
    ({ permission }) => permission === EPermissions.active || permission === EPermissions.owner,
  );

/**
 * Asks the index service, since some nodes do not know the accounts of a key. An account in which the nodes deny the
 * key is null. One that cannot be read is left out: the service could have invented it, and create it later with a key
 * of its own.
 */
async function findAuthsByName(
  account: NorvixAccountRepository,
  publicKey: string,
): Promise<(AuthRecord | null)[]> {
  const names = (await account.getKeyAccounts(publicKey)) ?? [];
  const accounts = await Promise.all(names.map((name) => account.getAuthInfo(name)));
  return accounts.flatMap((chainAccount, i) =>
    chainAccount
      ? checkPermissionAndPrepareNorvixAcc(publicKey, names[i] ?? '', undefined, chainAccount)
      : [],
  );
}

/** Returns the account with the permission that the key has, or null if the key has none. */
export function checkPermissionAndPrepareNorvixAcc(
  publicKey: string,
  actor: string,
  profile: Pick<AccountProfile, 'name' | 'avatar'> | undefined,
  chainAccount: Pick<ChainAccount, 'permissions'> | null,
): AuthRecord | null {
  const hasKey = (name: EPermissions) =>
    chainAccount?.permissions
      .find(({ perm_name }) => perm_name === name)
      ?.required_auth.keys.some(({ key }) => key === publicKey);
  const permission = [EPermissions.active, EPermissions.owner].find(hasKey);
  if (!permission) return null;
  return { actor, permission, avatar: profile?.avatar, name: profile?.name, keys: [publicKey] };
}
