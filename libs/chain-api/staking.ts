import { readRows } from '@libs/http/rows';
import { assetToNumber, getTokenSupply } from './balances';
import type { ChainClient } from './chainClient';
import { encodeName } from './names';

/**
 * The supply of NVX, the shares of the yearly inflation, the staked amount, and the yield of staking in
 * percent per year (`apr`).
 */
export interface TotalStakedAndApr {
  supply: number;
  yieldFarming: number;
  producers: number;
  producersBlock: number;
  producersVote: number;
  consortium: number;
  staking: number;
  totalStaked: number;
  apr: number;
}

export interface StakeRow {
  from: string;
  to: string;
  /** An asset string such as "12.5000 NVX". */
  quantity: string;
}

export interface RefundRow {
  owner: string;
  quantity: number;
  /** The time in UTC, without a time zone. */
  request_time: string;
}

export interface VoterRow {
  owner: string;
  /** Nodes write numbers of more than 32 bits as strings. */
  staked?: string | number;
  isqualified: number | boolean;
  /** The amount in units of 0.0001 NVX. */
  claimamount: string | number;
  /** The time in Unix seconds. */
  lastclaim: string | number;
}

const LONG_STAKING = { code: 'longstaking', scope: 'longstaking' };

/** Returns the only row of a table of the system contract. */
async function systemRow({ constants, rpc }: ChainClient, table: string) {
  const { EOSIO: code } = constants;
  const { rows } = await rpc.get_table_rows<Record<string, string | number>>({
    code,
    scope: code,
    table,
    limit: 1,
  });
  if (!rows[0]) throw new Error(`The table "${table}" is empty`);
  return rows[0];
}

/** Returns the distribution of the yearly inflation, or the number 0 if it cannot be read. */
export async function getNvxTotalStakedAndApr(client: ChainClient): Promise<TotalStakedAndApr | 0> {
  const { EOSIO_TOKEN, CORE_SYMBOL, CORE_PRECISION } = client.constants;
  try {
    const [{ supply }, { totalrstaked }, rates] = await Promise.all([
      getTokenSupply(client, EOSIO_TOKEN, CORE_SYMBOL),
      systemRow(client, 'globalsd'),
      systemRow(client, 'global4'),
    ]);
    const inflation = Number(rates.continuous_rate) * supply;
    const yieldFarming = inflation / 4;
    const rest = inflation - yieldFarming;
    const producers = rest * (10000 / Number(rates.inflation_pay_factor));
    const producersBlock = producers * (10000 / Number(rates.votepay_factor));
    const producersVote = producers - producersBlock;
    const remainder = rest - producers;
    const staking = (2 * remainder) / 3;
    const consortium = remainder - staking;
    const totalStaked = Number(totalrstaked) / 10 ** CORE_PRECISION;
    const apr = (staking / totalStaked) * 100;
    return {
      supply,
      yieldFarming,
      producers,
      producersBlock,
      producersVote,
      consortium,
      staking,
      totalStaked,
      apr,
    };
  } catch (error) {
    debug.error('getNvxTotalStakedAndApr error', error);
    return 0;
  }
}

const isVoter = ({ claimamount, lastclaim }: VoterRow) =>
  [claimamount, lastclaim].every((figure) => /^\d{1,19}$/.test(String(figure)));

/**
 * Returns the rewards that the account has earned by voting, or undefined if the table has no row for it.
 * Throws if fewer than two nodes return a readable row.
 */
export async function getNvxVoter(
  { constants, rpc }: ChainClient,
  account: string,
): Promise<VoterRow | undefined> {
  const { EOSIO: code } = constants;
  const scope = { code, scope: code, table: 'votersnvx' };
  const query = { ...scope, lower_bound: encodeName(account), limit: 1 };
  const lists = await rpc.readAgreedLists(async (node) => {
    const { rows } = await node.get_table_rows<VoterRow>(query);
    return readRows(rows, (row) => (isVoter(row) ? row : undefined));
    // Who stakes the rewards again signs this amount. A single node could name that of all savings.
  }, 2);
  // If the account has no row, the node returns the next account's.
  const voters = lists.flatMap((rows) => rows.find(({ owner }) => owner === account) ?? []);
  if (voters.length < lists.length / 2) return undefined;
  // Rewards grow with each second, so honest nodes can differ. What a single node invents is not in the middle. Of two
  // nodes, the one counts that lets the user claim more often: the chain refuses what is not due.
  const middle = <Figure>(figures: Figure[]): Figure =>
    figures.sort((a, b) => Number(a) - Number(b))[Math.floor((figures.length - 1) / 2)] as Figure;
  return {
    owner: account,
    claimamount: middle(voters.map((voter) => voter.claimamount)),
    lastclaim: middle(voters.map((voter) => voter.lastclaim)),
    isqualified: Number(
      2 * voters.filter(({ isqualified }) => isqualified).length >= voters.length,
    ),
  };
}

/**
 * Returns the account's stakes. Throws if the request fails, because staked money must not seem to be gone.
 */
export async function getNvxAccountStakes(
  { constants, rpc }: ChainClient,
  account: string,
): Promise<StakeRow[]> {
  const scope = encodeName(account);
  const query = { code: constants.EOSIO, scope, table: 'delnvx', limit: -1 };
  return rpc.readAgreedRows<StakeRow>(query);
}

/** Returns the amount that is being unstaked, if any. Throws if the request fails. */
export async function getNvxAccountRefund(
  { constants, rpc }: ChainClient,
  account: string,
): Promise<RefundRow | undefined> {
  const scope = encodeName(account);
  const query = { code: constants.EOSIO, scope, table: 'refundsnvx', limit: -1 };
  type Row = Omit<RefundRow, 'quantity'> & { quantity: string };
  const [refund] = await rpc.readAgreedRows<Row>(query);
  return refund && { ...refund, quantity: assetToNumber(refund.quantity) };
}

export async function getNvxLongstakePlans({ rpc }: ChainClient) {
  try {
    const query = { ...LONG_STAKING, table: 'plans', limit: -1 };
    const { rows } = await rpc.get_table_rows<{ plan_days: number }>(query);
    return rows.sort((a, b) => a.plan_days - b.plan_days);
  } catch (error) {
    debug.error('getNvxLongstakePlans error', error);
    return [];
  }
}

export async function getNvxLongstakeStakes({ rpc }: ChainClient, account: string) {
  try {
    const { rows } = await rpc.get_table_rows<Record<string, unknown>>({
      ...LONG_STAKING,
      table: 'stakes',
      lower_bound: account,
      upper_bound: account,
      key_type: 'name',
      index_position: 2,
      limit: -1,
    });
    return rows;
  } catch (error) {
    debug.error('getNvxLongstakeStakes error', error);
    return [];
  }
}
