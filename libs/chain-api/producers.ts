import type { ChainClient } from './chainClient';
import { encodeName, keyAfter } from './names';
import { readPages } from './pages';
import { RpcError } from './rpcError';
import { pathPart, urlBuilder } from './urlBuilder';

export interface Producer {
  owner: string;
  candidate_name?: string;
  logo?: string;
  total_votes?: string | number;
  is_active?: number;
  url?: string;
}

/** 1 January 2000, from which the chain counts the weight of votes. */
const EPOCH_S = 946_684_800;
const WEEK_S = 604_800;

/** Returns the weight of a vote that is cast now. It doubles every year, and on WAX every quarter. */
export function calculateVoteWeight({ constants }: ChainClient): number {
  const weeks = Math.floor((Date.now() / 1000 - EPOCH_S) / WEEK_S);
  return 2 ** (weeks / (constants.CHAIN === 'wax' ? 13 : 52));
}

/** Returns the number of tokens behind a weighted vote. By default the vote counts as cast now. */
export const weightedVoteToNumber = (
  client: ChainClient,
  weightedVote: number | string,
  voteWeight?: number,
): number =>
  Number(weightedVote) /
  (voteWeight || calculateVoteWeight(client)) /
  10 ** client.constants.CORE_PRECISION;

export async function getVoter({ constants, rpc }: ChainClient, account: string) {
  try {
    const bound = encodeName(account);
    const { rows } = await rpc.get_table_rows<{ owner: string; producers: string[] }>({
      code: constants.EOSIO,
      scope: constants.EOSIO,
      table: 'voters',
      lower_bound: bound,
      upper_bound: bound,
      limit: 1,
    });
    return rows[0];
  } catch (error) {
    debug.error('getVoter error', error);
    return undefined;
  }
}

/** Returns accounts that vote for others (proxies), from their directory or else from the history indexer. */
export async function getProxies({ constants, createIndexer, get }: ChainClient) {
  if (constants.ALOHA_PROXY_URL) {
    const url = `${constants.ALOHA_PROXY_URL}?output=json`;
    return (await get<{ proxies?: unknown[] }>(url))?.proxies;
  }
  const indexer = createIndexer();
  if (!indexer) throw new Error('Hyperion API not supported');
  const response = await indexer.get_voters({ proxy: true, limit: 1000 });
  if (!response?.voters) throw new RpcError(response);
  return response.voters.map((voter, i) => ({
    ...voter,
    weight: Number(voter.weight) / 10 ** constants.CORE_PRECISION,
    rank: i + 1,
  }));
}

export async function getVoters(client: ChainClient, producer: string) {
  const indexer = client.createIndexer();
  if (!indexer) return undefined;
  const response = await indexer.get_voters({ producer, limit: 100 });
  if (!response?.voters) throw new RpcError(response);
  const voteWeight = calculateVoteWeight(client);
  return response.voters.map((voter) => ({
    ...voter,
    vote: weightedVoteToNumber(client, voter.weight, voteWeight),
  }));
}

export async function getProxyData({ constants, get }: ChainClient, account: string) {
  if (!constants.ALOHA_PROXY_URL) return undefined;
  const url = `${constants.ALOHA_PROXY_URL}/${pathPart(account)}?output=json`;
  return (await get<{ proxy?: unknown }>(url))?.proxy;
}

/** Returns all rows of the chain's own table of producers, sorted by name. */
export function getProducersLocal({ constants, rpc }: ChainClient): Promise<Producer[]> {
  const { EOSIO: code } = constants;
  return readPages<Producer>(
    rpc,
    { code, scope: code, table: 'producers', index_position: 1, key_type: 'i64', limit: 100 },
    { boundAfter: ({ owner }) => keyAfter(owner) },
  );
}

/**
 * Returns the producers from the explorer. With `forceLocal`, or if the network has no explorer, it returns
 * the chain's own list.
 */
export function getProducers(
  client: ChainClient,
  pageNum = 1,
  perPage = 50,
  forceLocal = false,
): Promise<{ producers: Producer[] } | Producer[] | undefined> {
  const { constants, get } = client;
  if (constants.API_URL === '' || forceLocal) return getProducersLocal(client);
  return get(urlBuilder(constants.API_URL, 'producers', { pageNum, perPage }));
}

/** Returns the global state of the system contract, which is the only row of its table "global". */
export async function getChainTable({ constants, rpc }: ChainClient) {
  const { EOSIO: code } = constants;
  const query = { code, scope: code, table: 'global', limit: 1 };
  return (await rpc.get_table_rows<Record<string, unknown>>(query)).rows[0];
}
