import { getErrorMessage } from '@/lib/errors';
import { CachedKeychain } from '@/repositories/keychain/cachedKeychain';
import { keychainAccessService } from '@/repositories/keychain/keychainAccessService';
import { norvixRepositorySet } from '@/repositories/norvix/norvixRepositorySet';
import { allAuthsSelector } from '@/services/accounts/accountSelectors';
import { appService } from '@/services/appService';
import { isNorvixOnlyKey } from '@/services/keys/keyFormats';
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
import { addAccountAuthsActionCreator, setAccountAuthListActionCreator } from './actions';

/**
 * Lists the accounts in which the keys are "active" or "owner", in the order of the nodes, because a switch of the
 * network opens the first one. For a key that has neither permission in any account, the first account with another
 * permission is listed. The rows can contain duplicates.
 */
export async function buildAuthsFromAccounts(rows: AuthorizerEntry[] = []): Promise<AuthRecord[]> {
  const { PublicKey } = await import('@libs/chain-api/antelope');
  // Thousands of rows can contain the same key, and phones need milliseconds to decode it.
  const texts = new Set(rows.map(({ authorizing_key }) => authorizing_key));
  const decodedKeys = new Map([...texts].map((text) => [text, text && `${PublicKey.from(text)}`]));
  const found = rows.flatMap(({ account_name: actor, permission_name, authorizing_key }) => {
    const key = decodedKeys.get(authorizing_key);
    return actor && permission_name && key
      ? { actor, permission: permission_name, keys: [key] }
      : [];
  });
  const auths = [...new Map(found.map((auth) => [JSON.stringify(auth), auth])).values()];
  const controlled = new Map<string, (typeof auths)[number]>();
  for (const auth of auths) {
    const id = `${auth.actor} ${auth.keys[0]}`;
    const isOnlyOwner = auth.permission === EPermissions.owner && !controlled.has(id);
    // An account keeps its place when its record with "active" replaces the one with "owner".
    if (isOnlyOwner || auth.permission === EPermissions.active) controlled.set(id, auth);
  }
  const result = [...controlled.values()];
  for (const auth of auths) {
    if (!result.some(({ keys }) => keys[0] === auth.keys[0])) result.push(auth);
  }
  return result;
}

/** Returns the `keys` of the `AuthRecord` for a secret that is stored under this name. */
export const keysOf = (name: string, publicKey: string): string[] => [
  ...new Set([name, publicKey]),
];

/** The names under which secrets are stored, by their Norvix public keys. */
type NamesOfKeys = Map<string, string>;

async function readPublicKeys(names: string[]): Promise<NamesOfKeys> {
  const namesOfKeys: NamesOfKeys = new Map();
  for (const name of names) {
    const publicKey = await CachedKeychain.getPublicKey(name);
    // A phrase and its first private key have the same public key. One of them is named after it.
    if (publicKey && (publicKey === name || !namesOfKeys.has(publicKey))) {
      namesOfKeys.set(publicKey, name);
    }
  }
  return namesOfKeys;
}

/** Returns undefined if no node has responded, which does not mean that there are no accounts. */
async function findAccounts(
  account: Pick<NorvixAccountRepository, 'getAccountsByAuthorizers'>,
  namesOfKeys: NamesOfKeys,
): Promise<AuthRecord[] | undefined> {
  if (namesOfKeys.size === 0) return [];
  const rows = await account.getAccountsByAuthorizers([...namesOfKeys.keys()]);
  const auths = rows && (await buildAuthsFromAccounts(rows));
  return auths?.flatMap((auth) => {
    const [publicKey = ''] = auth.keys ?? [];
    const name = namesOfKeys.get(publicKey);
    return name ? [{ ...auth, keys: keysOf(name, publicKey) }] : [];
  });
}

/**
 * Returns the accounts that the keys control on the Norvix network, or undefined if no node has
 * responded.
 */
export const getAuthsByKeys =
  (keys: string[]): StoreOperation<Promise<AuthRecord[] | undefined>> =>
  async (_dispatch, _getState, { repositories }) =>
    repositories.family === EBlockchains.NORVIX
      ? findAccounts(repositories.account, await readPublicKeys(keys))
      : [];

/** Returns a record for each key that none of the listed ones has, if it opens a Tavro or EVM wallet. */
function recordsOfUnlistedKeys(keys: string[], listed: AuthRecord[]): AuthRecord[] {
  const listedKeys = listed.map((auth) => auth.keys?.[0]);
  return keys
    .filter((key) => !listedKeys.includes(key) && !isNorvixOnlyKey(key))
    .map((key) => ({ actor: '', name: '', keys: [key] }));
}

/**
 * Loads the accounts of the device's keys into the list of accounts. With `force` they are read from
 * the chains even if they are known. Returns false if no chain has responded: then accounts may be
 * missing.
 */
export const loadAccountsByKeysList =
  (keys: string[], force = false): StoreOperation<Promise<boolean>> =>
  async (dispatch) => {
    const isSameNetwork = createSameNetworkCheck();
    const { authUtils, wallet } = appService;

    if (wallet.isNorvixWallet) {
      const known = force ? [] : [...authUtils.authSequence];
      const auths = known.length > 0 ? known : await dispatch(getAuthsByKeys(keys));
      if (auths?.length && isSameNetwork()) dispatch(setAccountAuthListActionCreator(auths));
      return auths !== undefined;
    }

    const namesOfKeys = await readPublicKeys(keys);
    const findOn = async (network: NorvixChainName, known: AuthRecord[] = []) =>
      known.length > 0 && !force
        ? undefined
        : norvixRepositorySet.executeAction(
            ({ account }) => findAccounts(account, namesOfKeys),
            network,
          );
    const [foundOnMainnet, foundOnTestnet] = await Promise.all([
      findOn(NORVIX_MAINNET_CHAIN_NAME, authUtils.norvixMainnet),
      findOn(NORVIX_TESTNET_CHAIN_NAME, authUtils.norvixTestnet),
    ]);
    // The known lists are read only now, since the user may have imported or renamed an account during
    // the requests.
    const { norvixMainnet = [], norvixTestnet = [], evm = [], authSequence } = authUtils;
    // The accounts of a key stay listed if its public key is unknown, so that they were not searched.
    const searched = [...namesOfKeys.values()];
    const isSearched = ({ keys }: AuthRecord) => searched.includes(keys?.[0] ?? '');
    const merge = (known: AuthRecord[], found?: AuthRecord[]) => {
      if (!found) return known;
      // On Norvix only the first record of an account counts. A saved key that still controls its account comes first,
      // since a false response could name another one.
      const idOf = ({ actor, keys }: AuthRecord) => `${actor} ${keys?.[0]}`;
      const saved = new Set(known.map(idOf));
      const rank = (auth: AuthRecord) => (saved.has(idOf(auth)) ? 0 : 1);
      const sorted = [...found].sort((a, b) => rank(a) - rank(b));
      return [...known.filter((auth) => !isSearched(auth)), ...sorted];
    };
    const mainnetAuths = merge(norvixMainnet, foundOnMainnet);
    const testnetAuths = merge(norvixTestnet, foundOnTestnet);
    // Each stored key opens a wallet, so it is listed even if it has no account, or if a damaged list
    // has lost it.
    const listed = [...mainnetAuths, ...testnetAuths, ...evm, ...authSequence];
    const unlisted = recordsOfUnlistedKeys(keys, listed);
    // Known accounts count as a response, since without `force` no request is made for them.
    const hasResponse = Boolean(
      foundOnMainnet ?? foundOnTestnet ?? norvixMainnet[0] ?? norvixTestnet[0],
    );
    if (!isSameNetwork()) return hasResponse;
    dispatch(
      setAccountAuthListActionCreator({
        norvix: mainnetAuths,
        norvixTestnet: testnetAuths,
        evm: [...evm, ...unlisted],
      }),
    );
    return hasResponse;
  };

/**
 * Loads the accounts of the device's keys for a log-in. If there is a stored list, the log-in does not
 * wait for the chains. But if one of the keys is missing in it, the accounts are read again in the
 * background: an interrupted sign-up may have created one.
 */
export const loadAccountsOfDevice =
  (keys: string[]): StoreOperation<Promise<boolean>> =>
  async (dispatch, getState) => {
    const wasStored = appService.authUtils.authSequence.length > 0;
    const hasResponse = await dispatch(loadAccountsByKeysList(keys));
    const accounts = allAuthsSelector(getState())?.filter(({ actor }) => actor) ?? [];
    const listed = accounts.flatMap(({ keys = [] }) => keys);
    if (wasStored && !keys.every((key) => listed.includes(key))) dispatch(reloadAccounts());
    return hasResponse;
  };

/**
 * Completes the list of accounts at a phone's start. On Tavro and EVM networks each stored key opens a wallet, even if
 * it has no account. On the Norvix network it may have replaced the key of a listed account.
 */
export const listStoredKeys =
  (keys: string[]): StoreOperation<void> =>
  (dispatch) => {
    const { authUtils, wallet } = appService;
    const unlisted = recordsOfUnlistedKeys(keys, authUtils.authSequence);
    if (unlisted.length === 0) return;
    if (wallet.isNorvixWallet) dispatch(reloadAccounts());
    else dispatch(addAccountAuthsActionCreator(unlisted));
  };

/** Reads the accounts of all keys of the device from the chains again, in the background. */
export const reloadAccounts = (): StoreOperation<void> => (dispatch) => {
  keychainAccessService
    .getAllKeys()
    .then((keys) => dispatch(loadAccountsByKeysList(keys, true)))
    .catch((error) => debug.error('The accounts were not read again', getErrorMessage(error)));
};
