import { getErrorMessage } from '@/lib/errors';
import { norvixRepositorySet } from '@/repositories/norvix/norvixRepositorySet';
import { allAuthsSelector } from '@/services/accounts/accountSelectors';
import { appService } from '@/services/appService';
import { isNorvixOnlyKey, isNorvixPubKey } from '@/services/keys/keyFormats';
import type { AuthorizerEntry, AuthRecord } from '@/types/accounts';
import {
  EBlockchains,
  NORVIX_MAINNET_CHAIN_NAME,
  NORVIX_TESTNET_CHAIN_NAME,
  type NorvixChainName,
} from '@/types/chains';
import { EPermissions } from '@/types/contractNames';
import type { NorvixAccountRepository } from '@/types/repositories';
import { createSameNetworkCheck } from '../createSameAccountCheck';
import type { StoreOperation } from '../state';
import { setAccountAuthListActionCreator } from './actions';

/**
 * Builds a record for each account and key with the permission "active", and then one for each key
 * that has none yet. So an account is listed once if the same key is its active and its owner key.
 */
export async function buildAuthsFromAccounts(rows: AuthorizerEntry[] = []): Promise<AuthRecord[]> {
  const { PublicKey } = await import('@libs/chain-api/antelope');
  const auths = rows.flatMap(({ account_name: actor, permission_name, authorizing_key }) =>
    actor && permission_name && authorizing_key
      ? { actor, permission: permission_name, keys: [PublicKey.from(authorizing_key).toString()] }
      : [],
  );
  const isActive = ({ permission }: AuthRecord) => permission === EPermissions.active;
  const result = auths.filter(isActive);
  for (const auth of auths) {
    const isListed = result.some(({ keys }) => keys[0] === auth.keys[0]);
    if (!isActive(auth) && !isListed) result.push(auth);
  }
  return result;
}

/** Returns undefined if no node has responded, which does not mean that there are no accounts. */
async function findAccounts(
  account: Pick<NorvixAccountRepository, 'getAccountsByAuthorizers'>,
  keys: string[],
): Promise<AuthRecord[] | undefined> {
  if (keys.length === 0) return [];
  const rows = await account.getAccountsByAuthorizers(keys);
  const auths = rows && (await buildAuthsFromAccounts(rows));
  return auths?.filter((auth) => auth.keys?.some((key) => keys.includes(key)));
}

/**
 * Finds the accounts that the keys control on the Norvix network. Undefined if no node has
 * responded.
 */
export const getAuthsByKeys =
  (keys: string[]): StoreOperation<Promise<AuthRecord[] | undefined>> =>
  async (_dispatch, _getState, { repositories }) =>
    repositories.family === EBlockchains.NORVIX ? findAccounts(repositories.account, keys) : [];

/**
 * Loads the list of accounts for the device's keys. With `force` it is read from the chains even if
 * it is known. Returns whether the chains have responded: otherwise the list may lack accounts.
 */
export const loadAccountsByKeysList =
  (keys: string[], force = false): StoreOperation<Promise<boolean>> =>
  async (dispatch) => {
    const isSameNetwork = createSameNetworkCheck();
    const { authUtils, wallet } = appService;
    const norvixKeys = keys.filter(isNorvixPubKey);

    if (wallet.isNorvixWallet) {
      const known = force ? [] : [...authUtils.authSequence];
      const auths = known.length > 0 ? known : await dispatch(getAuthsByKeys(norvixKeys));
      if (auths?.length && isSameNetwork()) dispatch(setAccountAuthListActionCreator(auths));
      return auths !== undefined;
    }

    const findOn = async (network: NorvixChainName, known: AuthRecord[] = []) =>
      known.length > 0 && !force
        ? undefined
        : norvixRepositorySet.executeAction(
            ({ account }) => findAccounts(account, norvixKeys),
            network,
          );
    const [onMainnet, onTestnet] = await Promise.all([
      findOn(NORVIX_MAINNET_CHAIN_NAME, authUtils.norvixMainnet),
      findOn(NORVIX_TESTNET_CHAIN_NAME, authUtils.norvixTestnet),
    ]);
    // These are read after the requests, during which the user may have imported or renamed an
    // account.
    const { norvixMainnet = [], norvixTestnet = [], evm = [], authSequence } = authUtils;
    const norvix = onMainnet ?? norvixMainnet;
    const onTest = onTestnet ?? norvixTestnet;
    // Each stored key is a wallet, even without an account, or if a broken list has lost it.
    const listed = [...norvix, ...onTest, ...evm, ...authSequence].map((auth) => auth.keys?.[0]);
    const unlisted = keys
      .filter((key) => !listed.includes(key) && !isNorvixOnlyKey(key))
      .map((key) => ({ actor: '', name: '', keys: [key] }));
    // Known accounts count as a response, since the chains are not asked for them again.
    const hasResponse = Boolean(onMainnet ?? onTestnet ?? norvixMainnet[0] ?? norvixTestnet[0]);
    if (!isSameNetwork()) return hasResponse;
    dispatch(
      setAccountAuthListActionCreator({
        norvix,
        norvixTestnet: onTest,
        evm: [...evm, ...unlisted],
      }),
    );
    return hasResponse;
  };

/**
 * Does the same for a log-in. A stored list is used at once, but if one of the keys is not in it,
 * the chains are asked in the background: an interrupted sign-up may have created an account.
 */
export const loadAccountsOfDevice =
  (keys: string[]): StoreOperation<Promise<boolean>> =>
  async (dispatch, getState) => {
    const wasStored = appService.authUtils.authSequence.length > 0;
    const hasResponse = await dispatch(loadAccountsByKeysList(keys));
    const accounts = allAuthsSelector(getState())?.filter(({ actor }) => actor) ?? [];
    const listed = accounts.flatMap(({ keys = [] }) => keys);
    if (!wasStored || keys.filter(isNorvixPubKey).every((key) => listed.includes(key))) {
      return hasResponse;
    }
    dispatch(loadAccountsByKeysList(keys, true)).catch((error) =>
      debug.error('The accounts were not read again', getErrorMessage(error)),
    );
    return hasResponse;
  };
