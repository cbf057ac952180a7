import { readOr } from '@libs/http/readOr';
import { assetToNumber } from '../balances';
import type { ChainClient } from '../chainClient';
import { encodeName, keyAfter } from '../names';
import type { TableQuery } from '../nodeClient';
import { readPages } from '../pages';
import { type Row, systemRows } from './systemTable';

export interface DelegatedBandwidth {
  from: string;
  to: string;
  net_weight: string;
  cpu_weight: string;
}

export interface NameBid {
  newname: string;
  high_bidder: string;
  high_bid: number | string;
}

const BY_PRIMARY_KEY = { key_type: 'i64', index_position: 1, limit: -1 };

/** Returns the state of the market on which CPU time and bandwidth are rented. */
export const getRentbwState = async (client: ChainClient): Promise<Row | undefined> =>
  (await systemRows(client, 'powup.state', { scope: '0', limit: 1 }))[0];

const delegationsOf = ({ constants }: ChainClient, account: string): TableQuery => ({
  code: constants.EOSIO,
  scope: encodeName(account),
  table: 'delband',
  ...BY_PRIMARY_KEY,
});

/** Returns one page of the CPU time and bandwidth that an account has staked for itself and others. */
export const delegatedBandwidth = async (
  client: ChainClient,
  account: string,
  lower_bound?: string,
) =>
  client.rpc.get_table_rows<DelegatedBandwidth>({ ...delegationsOf(client, account), lower_bound });

/**
 * Returns the rows of all pages of `delegatedBandwidth`. If a page fails, the rows of the earlier pages are
 * returned, and for an invalid account name an empty list.
 */
export const getAccountDelegatedBandwidth = (client: ChainClient, account: string) =>
  readOr([], 'getAccountDelegatedBandwidth error', () =>
    readPages<DelegatedBandwidth>(client.rpc, delegationsOf(client, account), {
      boundAfter: ({ to }) => keyAfter(to),
      onFailure: (error) => debug.error('getAccountDelegatedBandwidth error', error),
    }),
  );

export const getAccountResources = async (
  client: ChainClient,
  account: string,
): Promise<Row | undefined> =>
  (await systemRows(client, 'userres', { scope: encodeName(account), limit: 1 }))[0];

/** Returns the price of 1024 bytes of RAM in the network's own token, or 0 if it cannot be read. */
export const getRamPriceInEos = (client: ChainClient): Promise<number> =>
  readOr(0, 'getRamPriceInEos error', async () => {
    type Market = Record<'base' | 'quote', { balance: string }>;
    const [market] = await systemRows<Market>(client, 'rammarket', { limit: 10 });
    if (!market) throw new Error('The table "rammarket" is empty');
    const perByte = assetToNumber(market.quote.balance) / assetToNumber(market.base.balance);
    return Number(perByte.toFixed(8)) * 1024;
  });

/** Returns the auctions of account names between two bounds. Each bound is a name or its encoded number. */
export async function getCurrentNameBids(
  { constants, rpc }: ChainClient,
  lower = '',
  upper = '',
): Promise<NameBid[]> {
  const { EOSIO: code } = constants;
  const toKey = (bound: string) => {
    // A name has at most 12 characters, and the number that encodes it has more.
    const isName = bound !== '' && bound.length <= 12;
    return isName ? encodeName(bound) : bound;
  };
  return readPages<NameBid>(rpc, {
    code,
    scope: code,
    table: 'namebids',
    ...BY_PRIMARY_KEY,
    lower_bound: toKey(lower),
    upper_bound: toKey(upper),
  });
}

async function ranking({ lightApi }: ChainClient, list: string, limit: number): Promise<unknown> {
  if (!lightApi) throw new Error('Light API not supported');
  return lightApi.get(list, lightApi.chain, String(limit));
}

export const getEosTopStakes = (client: ChainClient, limit = 500) =>
  ranking(client, 'topstake', limit);

export const getEosTopRams = (client: ChainClient, limit = 500) => ranking(client, 'topram', limit);
