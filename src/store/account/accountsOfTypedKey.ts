import { EErrorCodes } from '@/lib/errors';
import { waitAtMost } from '@/lib/wait';
import { appService } from '@/services/appService';
import { isMnemonicPhrase } from '@/services/keys/mnemonic';
import type { AccountProfile, AuthRecord, ChainAccount } from '@/types/accounts';
import { EBlockchains } from '@/types/chains';
import { EPermissions } from '@/types/contractNames';
import type { NorvixAccountRepository } from '@/types/repositories';
import type { StoreOperation } from '../state';

// From a phrase or private key that the user has typed to the accounts that it opens.

export interface OpenedSecret {
  /** The phrase as it was typed, or the key in the form of the network's family. */
  secret: string;
  /** The public key or address under which the key store keeps it. */
  publicKey: string;
}

/** The accounts could not be looked up: that is not the same as no accounts. */
export class NoAnswerError extends Error {}

/** Milliseconds. Whoever waits longer than that believes that nothing happens. */
const LONGEST_SEARCH = 30_000;

/** @throws when the text is neither a phrase nor a key that the network's family can use */
export const openSecret =
  (text: string): StoreOperation<Promise<OpenedSecret>> =>
  async (_dispatch, _getState, { repositories }) => {
    const secret = isMnemonicPhrase(text) ? text : appService.wallet.parseKeyToWalletType(text);
    await repositories.initWallet({ keyOrPhrase: secret });
    const { publicKey } = repositories.account.getPbAndPvtKeysFromKeyOrPhrase(secret);
    return { secret, publicKey };
  };

/** On the Norvix networks a key can open several accounts, on the others it is the account. */
export const getAccountsForPbKey =
  (publicKey: string): StoreOperation<Promise<AuthRecord[]>> =>
  async (dispatch) => {
    const { isEVMWallet, isTavroWallet } = appService.wallet;
    if (isEVMWallet) return [{ actor: '', permission: '', keys: [publicKey] }];
    if (isTavroWallet) return dispatch(getTavroAccountsForPbKey(publicKey));
    return dispatch(getNorvixAccountsForPbKey(publicKey));
  };

export const getTavroAccountsForPbKey =
  (publicKey: string): StoreOperation<AuthRecord[]> =>
  (_dispatch, _getState, { repositories }) => {
    if (repositories.family !== EBlockchains.TAVRO) return [];
    const { address } = repositories;
    const addresses = [...address.getAllAddressesPSync(), ...address.getAllAddressesXSync()];
    return [{ actor: '', permission: '', keys: [publicKey, ...addresses] }];
  };

export const getNorvixAccountsForPbKey =
  (publicKey: string): StoreOperation<Promise<AuthRecord[]>> =>
  async (_dispatch, _getState, { repositories }) => {
    if (repositories.family !== EBlockchains.NORVIX) return [];
    const auths = await waitAtMost(LONGEST_SEARCH, findAuths(repositories.account, publicKey));
    if (!auths) throw new NoAnswerError();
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
  if (!found.some(({ isRead }) => isRead)) throw new NoAnswerError();
  debug.error(
    'Error getting norvix accounts for Public key',
    EErrorCodes.KeyDoesntMatchAnyPermission,
  );
  return [];
}

async function findNames(account: NorvixAccountRepository, publicKey: string): Promise<string[]> {
  const names = await account.getKeyAccounts(publicKey);
  if (names?.length) return names;
  // An index may be away, or not know an account that was just made. The nodes know for certain.
  const rows = await account.getAccountsByAuthorizers([publicKey]);
  if (!rows) throw new NoAnswerError();
  return [...new Set(rows.map(({ account_name }) => account_name))];
}

/** An account with the permission for which it knows the key; null if the key may not act for it. */
export function checkPermissionAndPrepareNorvixAcc(
  publicKey: string,
  actor: string,
  profile: Pick<AccountProfile, 'name' | 'avatar'> | undefined,
  chainAccount: Pick<ChainAccount, 'permissions'> | null,
): AuthRecord | null {
  const holdsKey = (name: EPermissions) =>
    chainAccount?.permissions
      .find(({ perm_name }) => perm_name === name)
      ?.required_auth.keys.some(({ key }) => key === publicKey);
  const permission = [EPermissions.active, EPermissions.owner].find(holdsKey);
  if (!permission) return null;
  return { actor, permission, avatar: profile?.avatar, name: profile?.name, keys: [publicKey] };
}
