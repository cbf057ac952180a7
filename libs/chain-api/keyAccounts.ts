import type { HistoryType } from '@libs/chain-constants/historyTypes';
import type { ChainClient } from './chainClient';
import { fioKeyToActor } from './fio';
import { RpcError } from './rpcError';

export interface ChainKeyAccounts {
  chain: string;
  accounts: string[];
}

const library = () => import('./antelope');

/** Returns the light API's name for a network. */
export const lightApiChain = (chain: string): string => chain.toLowerCase().replace('-', '');

/** With `permissions`, accounts that contain the key only in others are left out. */
export async function lightGetKeyAccounts(
  { constants, lightApi }: ChainClient,
  publicKey: string,
  permissions?: string[],
): Promise<string[]> {
  if (!lightApi) throw new Error('Light API not supported');
  const response = await lightApi.get_key_accounts(publicKey);
  const accounts = response[lightApiChain(constants.CHAIN)]?.accounts;
  if (!accounts) throw new RpcError(response);
  const names = Object.keys(accounts);
  if (!permissions) return names;
  // An account without known permissions stays, because another version of the service may not name them.
  return names.filter((name) => {
    const entries = accounts[name];
    return !entries?.length || entries.some(({ perm }) => !perm || permissions.includes(perm));
  });
}

export async function hyperionGetKeyAccounts(
  { createIndexer }: ChainClient,
  publicKey: string,
): Promise<string[]> {
  const indexer = createIndexer();
  if (!indexer) throw new Error('Hyperion API not supported');
  const { PublicKey } = await library();
  const response = await indexer.get_key_accounts(PublicKey.from(publicKey).toLegacyString());
  if (!response?.account_names?.length) throw new Error('No keys found');
  return response.account_names;
}

export async function nativeGetKeyAccounts(
  { constants, rpc }: ChainClient,
  publicKey: string,
): Promise<string[]> {
  try {
    if (constants.CHAIN === 'fio' || constants.CHAIN === 'fio-test') {
      const { PublicKey } = await library();
      const parse = (text: string) => PublicKey.from(text).data.array;
      // `getKeyAccounts` passes a key of this network with the prefix "EOS".
      return [fioKeyToActor(publicKey.replace('EOS', 'FIO'), parse)];
    }
    const { accounts } = await rpc.get_accounts_by_authorizers([], [publicKey]);
    // Nodes list an account once for each of its permissions that contains the key.
    return [...new Set(accounts.map(({ account_name }) => account_name))];
  } catch (error) {
    debug.error('nativeGetKeyAccounts error', error);
    throw error;
  }
}

export async function dfuseGetKeyAccounts(
  { constants, get }: ChainClient,
  publicKey: string,
): Promise<string[]> {
  try {
    const query = `type=state_key_accounts&publicKey=${encodeURIComponent(publicKey)}`;
    const response = await get<{ account_names?: string[] }>(`${constants.API_URL}/dfuse?${query}`);
    return response?.account_names ?? [];
  } catch (error) {
    debug.error('dfuseGetKeyAccounts error', error);
    debug.error('No dfuse accounts found associated with key:', publicKey);
    return [];
  }
}

export function getKeyAccountsByType(
  client: ChainClient,
  publicKey: string,
  type: HistoryType | 'light',
  permissions?: string[],
): Promise<string[]> {
  switch (type) {
    case 'dfuse':
      return dfuseGetKeyAccounts(client, publicKey);
    case 'native':
      return nativeGetKeyAccounts(client, publicKey);
    case 'hyperion':
      return hyperionGetKeyAccounts(client, publicKey);
    default:
      // The light API also stands in for the DEX history, which does not know the accounts of a key.
      return lightGetKeyAccounts(client, publicKey, permissions);
  }
}

/**
 * Returns the accounts that a public key controls, from the first source that responds. An empty list counts
 * as a response, except from Hyperion. Only the light API can leave out accounts by `permissions`.
 */
export async function getKeyAccounts(
  client: ChainClient,
  publicKey: string,
  permissions?: string[],
): Promise<string[]> {
  // The services know keys of the FIO network only with the prefix "EOS".
  const key = publicKey.replace(/^FIO/, 'EOS');
  for (const source of ['light', ...client.constants.HISTORY_TYPES] as const) {
    try {
      return await getKeyAccountsByType(client, key, source, permissions);
    } catch (error) {
      debug.error(`No accounts of the key from ${source}`, error);
    }
  }
  return [];
}

/** Returns the accounts of a public key on every network that the light API knows. */
export async function getKeyAccountsForAllChains(
  { lightApi }: ChainClient,
  publicKey: string,
): Promise<ChainKeyAccounts[]> {
  if (!lightApi) throw new Error('Light API not supported');
  try {
    const response = await lightApi.get_key_accounts(publicKey);
    return Object.entries(response)
      .map(([chain, { accounts }]) => ({ chain, accounts: Object.keys(accounts) }))
      .filter(({ accounts }) => accounts.length > 0);
  } catch (error) {
    debug.error('getKeyAccountsForAllChains error', error);
    return [];
  }
}
