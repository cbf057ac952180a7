/*
 * Reads FIO names, keys, voters, producers and the token supply from the chain's tables. Lookups
 * turn an account or a name into an index key, query through `addressContractRows` or
 * `systemRows`, and compare the name again where the node may return a neighbouring row. Most
 * readers answer a failure with undefined or an empty list, whereas `getFIOSupplyBreakdown` passes
 * it on, since its sums need every part.
 */
import { chainSettings } from '@libs/chain-constants/chainSettings';
import { readOr } from '@libs/http/readOr';
import { assetToNumber } from '../balances';
import type { ChainClient } from '../chainClient';
import { string_to_uint128_hash } from '../fio';
import { encodeName, keyAfter } from '../names';
import type { TableQuery } from '../nodeClient';
import { type Row, systemRows } from './systemTable';

/** An address ("alice@wallet") or a domain ("wallet"). */
export interface FioName extends Row {
  name: string;
}

/**
 * `query` is spread last, so bounds, index and limit come from the caller, who could even replace
 * the contract or the scope.
 */
async function addressContractRows<R = FioName>(
  { rpc }: ChainClient,
  table: string,
  query: Partial<TableQuery>,
): Promise<R[]> {
  const code = 'fio.address';
  return (await rpc.get_table_rows<R>({ code, scope: code, table, ...query })).rows;
}

/**
 * Equal bounds match just the row with exactly this key. An account without a row therefore gives
 * an empty list and not the next account's row.
 */
function onlyRowOf(account: string) {
  const key = encodeName(account);
  return { lower_bound: key, upper_bound: key, limit: 1 };
}

export const getFIOPublicKey = (client: ChainClient, account: string) =>
  readOr(undefined, 'getFIOPublicKey error', async () => {
    const [row] = await addressContractRows<{ clientkey: string }>(
      client,
      'accountmap',
      onlyRowOf(account),
    );
    return row?.clientkey;
  });

export const getFIOVoter = (client: ChainClient, account: string) =>
  readOr(undefined, 'getFIOVoter error', async () => {
    // Without `index_position` the node would compare the bounds with the table's primary key
    // instead of the encoded account name.
    const query = { ...onlyRowOf(account), key_type: 'i64', index_position: 3 };
    return (await systemRows(client, 'voters', query))[0];
  });

async function findByHash(
  client: ChainClient,
  table: string,
  index_position: number,
  name: string,
) {
  // The prefix makes the node read the digits as hexadecimal.
  const lower_bound = `0x${await string_to_uint128_hash(name)}`;
  const query = { lower_bound, limit: 1, key_type: 'i128', index_position };
  // If nobody has the name, the node returns the one with the next hash.
  return (await addressContractRows(client, table, query)).find((row) => row.name === name);
}

/**
 * The index of hashes has a different position in each table: 5 here, 4 for the domains.
 */
export const getFIOAddressByName = (client: ChainClient, name: string) =>
  readOr(undefined, 'getFIOAddressByName error', () => findByHash(client, 'fionames', 5, name));

export const getFIODomainByName = (client: ChainClient, name: string) =>
  readOr(undefined, 'getFIODomainByName error', () => findByHash(client, 'domains', 4, name));

/** Returns the newest domains first. `getAddresses` and `getFIOProducers` have the same order. */
export const getDomains = (client: ChainClient, limit = -1, upper_bound?: string) =>
  readOr([], 'getDomains error', () =>
    addressContractRows(client, 'domains', { reverse: true, upper_bound, limit }),
  );

export const getAddresses = (client: ChainClient, limit = -1, upper_bound?: string) =>
  readOr([], 'getAddresses error', () =>
    addressContractRows(client, 'fionames', { reverse: true, upper_bound, limit }),
  );

export const getFIOProducers = (client: ChainClient, limit?: number) =>
  readOr([], 'getFIOProducers error', () =>
    systemRows(client, 'producers', { reverse: true, limit }),
  );

/** Returns the addresses that an account owns. */
export async function getFIOAddresses(client: ChainClient, account: string): Promise<FioName[]> {
  try {
    // An account can own several addresses, so this reads a range of the owner index without a row
    // limit, where `onlyRowOf` would stop after one.
    const rows = await addressContractRows(client, 'fionames', {
      key_type: 'i64',
      index_position: 4,
      limit: -1,
      lower_bound: encodeName(account),
      upper_bound: keyAfter(account),
    });
    // The node includes the upper bound itself, so a row of the owner whose name encodes to that
    // key can come along.
    return rows.filter(({ owner_account }) => owner_account === account);
  } catch {
    // Callers cannot tell a failure from an account without addresses; `addFIOFeeToActions` then
    // leaves out `fio_address`.
    return [];
  }
}

/** Returns the total, the circulating and the locked supply of the token, and the producers' rewards. */
export async function getFIOSupplyBreakdown({ constants, rpc, get }: ChainClient) {
  // An empty table throws here, before a missing row could turn the sums into NaN.
  const firstRow = async <R>(query: TableQuery): Promise<R> => {
    const [row] = (await rpc.get_table_rows<R>(query)).rows;
    if (!row) throw new Error(`The table "${query.table}" is empty`);
    return row;
  };
  const rewardsIn = async (table: string) => {
    const code = 'fio.treasury';
    const { rewards } = await firstRow<Row>({ code, scope: code, table });
    // The table counts in the smallest unit: with a precision of 9, 1500000000 becomes 1.5.
    return Number(rewards) / 10 ** constants.CORE_PRECISION;
  };
  const stat = await firstRow<{ supply: string }>({
    code: 'fio.token',
    scope: 'FIO',
    table: 'stat',
  });
  const supply = assetToNumber(stat.supply);
  const bpRewards = await rewardsIn('bprewards');
  const bpBucket = await rewardsIn('bpbucketpool');
  const { protocolSite } = chainSettings().eosio.fio;
  const circulating = await get<number | string>(`${protocolSite}/circulating`);
  // The site may send text, so it is converted for the subtraction: 1000 - "400" = 600. The result
  // passes `circulating` on as it was received.
  const totalLocked = supply - Number(circulating);
  return { supply, totalLocked, bpRewards, bpBucket, totalBp: bpRewards + bpBucket, circulating };
}
