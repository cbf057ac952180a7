import { EErrorCodes } from '@/lib/errors';
import { waitAtMost } from '@/lib/wait';
import { appService } from '@/services/appService';
import { isMnemonicPhrase } from '@/services/keys/mnemonic';
import type { AccountProfile, AuthRecord, ChainAccount } from '@/types/accounts';
import { EBlockchains } from '@/types/chains';
import { EPermissions } from '@/types/contractNames';
import type { NorvixAccountRepository } from '@/types/repositories';
import type { StoreOperation } from '../state';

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
 * Opens the wallet of a typed phrase or private key.
 *
 * @throws if the text is neither a phrase nor a key that the network's family supports
 */
export const openSecret =
  (text: string): StoreOperation<Promise<OpenedSecret>> =>
  async (_dispatch, _getState, { repositories }) => {
    const secret = isMnemonicPhrase(text) ? text : appService.wallet.parseKeyToWalletType(text);
    await repositories.initWallet({ keyOrPhrase: secret });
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

async function findAuths(
  account: NorvixAccountRepository,
  publicKey: string,
): Promise<AuthRecord[]> {
  const names = await findNames(account, publicKey);
  const found = await Promise.all(
    names.map(async (name) => {
      const [profile, chainAccount] = await Promise.all([
        account.getAccountInfo(name),
        account.getAuthInfo(name),
      ]);
      const auth = checkPermissionAndPrepareNorvixAcc(publicKey, name, profile, chainAccount);
      return { auth, isRead: chainAccount !== null };
    }),
  );
  const auths = found.flatMap(({ auth }) => auth ?? []);
  if (auths.length > 0 || names.length === 0) return auths;
  if (!found.some(({ isRead }) => isRead)) throw new NoResponseError();
  debug.error(
    'Error getting norvix accounts for Public key',
    EErrorCodes.KeyDoesntMatchAnyPermission,
  );
  return [];
}

async function findNames(account: NorvixAccountRepository, publicKey: string): Promise<string[]> {
  const names = await account.getKeyAccounts(publicKey);
  if (names?.length) return names;
  // The index service may be down, or not know a new account yet. The nodes are always up to date.
  const rows = await account.getAccountsByAuthorizers([publicKey]);
  if (!rows) throw new NoResponseError();
  return [...new Set(rows.map(({ account_name }) => account_name))];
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
