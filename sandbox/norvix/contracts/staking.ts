/*
 * Keeps the stakes, votes and voter rewards of accounts, and the actions that change them. A stake
 * is recorded in `delnvx`, `votersnvx` and `voters`, and summed in `globalsd`; `changeStake`
 * updates all four and then calls `vote`, so that the producers' totals follow the new stake.
 * Staking uses up a pending refund before it transfers coins to "eosio.stake". Unstaking transfers
 * nothing: it records a refund, which `refundnvx` pays out after a day. Rewards build up in
 * `votersnvx` while an account is qualified, and `voterclaim` pays them from "eosio.vpay".
 */
import { toSeconds } from '../../clock';
import { formatAmount, parseAmount } from '../amounts';
import { type ActionContext, action } from '../contract';
import { check } from '../errors';
import { nameToKey } from '../names';
import { type RecordOf, Struct } from '../schema';
import { table } from '../table';

const DAY_S = 86_400;
/**
 * A year has 365 days here, also in a leap year, so a stake earns the full REWARD_PERCENT in
 * 31,536,000 seconds.
 */
const YEAR_S = 365 * DAY_S;
/** The start of the year 2000 in Unix seconds. */
const YEAR_2000_S = 946_684_800;

/** The yearly reward of qualified voters, in percent of their stake. */
const REWARD_PERCENT = 8n;

/** The number of producers that an account must vote for to earn rewards. */
const MIN_QUALIFYING_VOTES = 4;

/**
 * The key is the owner's name alone, so a scope holds one row for an owner, and a second `put`
 * replaces the first.
 */
const byOwner = ({ owner }: { owner: string }) => nameToKey(owner);
/** Formats a time as a `time_point_sec`, which has no milliseconds. */
const formatTime = (ms: number) => new Date(ms).toISOString().slice(0, 19);
const formatNvx = (units: bigint) => formatAmount({ units, precision: 4, symbol: 'NVX' });

/** The stakes. The scope is the account. */
export const delnvx = table(
  'delnvx',
  new Struct('delegated_nvx', { from: 'name', to: 'name', quantity: 'asset' }),
  ({ to }) => nameToKey(to),
);

/** Unstaked coins that have not been refunded yet. The scope is the account. */
export const refundsnvx = table(
  'refundsnvx',
  new Struct('refund_nvx', { owner: 'name', request_time: 'time_point_sec', quantity: 'asset' }),
  byOwner,
);

const voterNvx = new Struct('voter_nvx', {
  owner: 'name',
  /** The stake in units of 0.0001 NVX. `claimamount` has the same unit. */
  staked: 'uint64',
  isqualified: 'bool',
  claimamount: 'uint64',
  /** In Unix seconds, like `rewardtime`. */
  lastclaim: 'uint64',
  rewardtime: 'uint64',
});

/** Stakers and their rewards, which grow with time. */
export const votersnvx = table('votersnvx', voterNvx, byOwner, {
  // Adds the reward earned since `rewardtime` and moves `rewardtime` to now, so that no second
  // counts twice. Code that resets `rewardtime` relies on rows that have already passed through
  // here; otherwise the reward since the old time would be lost.
  asOf(row, now) {
    const elapsed = toSeconds(now) - Number(row.rewardtime);
    // An unqualified row keeps its old `rewardtime`. The time without qualification still earns
    // nothing, because `vote` sets `rewardtime` to now when it changes `isqualified`.
    if (elapsed <= 0 || !row.isqualified) return row;
    // Multiplies before it divides, because a bigint division drops the fraction. A stake of
    // 1000.0000 NVX is 10,000,000 units; after one day it has earned 10,000,000 * 8 * 86,400 /
    // 3,153,600,000 = 2191 units, or 0.2191 NVX.
    const earned = (BigInt(row.staked) * REWARD_PERCENT * BigInt(elapsed)) / BigInt(100 * YEAR_S);
    const claimamount = uint64(BigInt(row.claimamount) + earned);
    return { ...row, claimamount, rewardtime: toSeconds(now) };
  },
});

/**
 * After `newVoter` has filled a row, the code here changes only `staked`, `producers` and
 * `last_vote_weight`.
 */
const voterInfo = new Struct('voter_info', {
  owner: 'name',
  proxy: 'name',
  producers: ['name'],
  staked: 'uint64',
  last_vote_weight: 'float64',
  proxied_vote_weight: 'float64',
  is_proxy: 'bool',
  flags1: 'uint32',
  reserved2: 'uint32',
  reserved3: 'asset',
});

export const voters = table('voters', voterInfo, byOwner);

/**
 * `total_votes` adds up the `last_vote_weight` of the voters that have chosen the producer. It is
 * a formatted float, so convert it with `Number` before calculating.
 */
export const producers = table(
  'producers',
  new Struct('producer_info', {
    owner: 'name',
    total_votes: 'float64',
    producer_key: 'public_key',
    is_active: 'bool',
    url: 'string',
    unpaid_blocks: 'uint32',
    last_claim_time: 'time_point_sec',
    location: 'uint16',
  }),
  byOwner,
);

/**
 * The constant key makes this a table with a single row, which holds the sum of all stakes in
 * units.
 */
export const globalsd = table(
  'globalsd',
  new Struct('global_state_sd', { totalrstaked: 'uint64' }),
  () => nameToKey('globalsd'),
);

/** The yearly inflation and how it is distributed. */
export const global4 = table(
  'global4',
  new Struct('global_state4', {
    continuous_rate: 'float64',
    inflation_pay_factor: 'uint64',
    votepay_factor: 'uint64',
  }),
  () => nameToKey('global4'),
);

/** Formats a 64-bit number as nodes do: as a string if it has more than 32 bits. */
const uint64 = (value: bigint): number | string =>
  value > 0xffffffffn ? value.toString() : Number(value);

/** Formats a fraction as nodes do. From 1e21 on, `toFixed` would write an exponent. */
const float64 = (value: number): string =>
  value < 1e21 ? value.toFixed(17) : `${BigInt(value)}.${'0'.repeat(17)}`;

/** Returns the units of an amount of NVX. Throws unless it is positive. */
function parsePositiveNvx(quantity: string): bigint {
  const { units, symbol, precision } = parseAmount(quantity);
  // Units count the last decimal place, so the same number of units is a different amount at
  // another precision. The rest of the code takes 4 decimals for granted.
  check(symbol === 'NVX' && precision === 4, 'invalid symbol, must be 4,NVX');
  check(units > 0n, 'must use positive quantity');
  return units;
}

/** Changes an account's stake in every table that contains it. */
function changeStake(context: ActionContext, owner: string, change: bigint): void {
  // `change` is in units and is negative for unstaking. The rows in `votersnvx` and `voters` must
  // be written before `vote` runs: it reads the new stake from `voters`, and sets `isqualified`
  // only if a `votersnvx` row exists.
  const { self, row, put, now } = context;
  const key = nameToKey(owner);

  const stake = row(delnvx, owner, key);
  // An account without a row has a stake of 0. With a stake of 50,000 units, a change of -20,000
  // leaves 30,000, a change of -50,000 removes the row, and a change of -50,001 throws.
  const staked = (stake ? parseAmount(stake.quantity).units : 0n) + change;
  check(staked >= 0n, 'insufficient staked nvx');
  if (staked === 0n) context.remove(delnvx, owner, key);
  else put(delnvx, owner, { from: owner, to: owner, quantity: formatNvx(staked) }, owner);

  const noRewards = { owner, isqualified: false, claimamount: 0, lastclaim: 0 };
  const rewards = row(votersnvx, self, key) ?? noRewards;
  // The reward up to now was earned with the old stake, so the new stake must count from now on
  // only. `isqualified` may be outdated here until `vote` sets it again below.
  put(votersnvx, self, { ...rewards, staked: uint64(staked), rewardtime: toSeconds(now) });

  const voter = row(voters, self, key);
  put(voters, self, { ...(voter ?? newVoter(owner)), staked: uint64(staked) });
  // Casts the same votes again, because their weight depends on the stake. After a full unstake
  // the weight is 0 but the chosen producers stay in the row, so a later stake counts for them
  // again.
  vote(context, owner, voter?.producers ?? []);

  const total = BigInt(row(globalsd, self, nameToKey('globalsd'))?.totalrstaked ?? 0);
  put(globalsd, self, { totalrstaked: uint64(total + change) });
}

/**
 * The row of an account before its first vote. With no producers and a weight of 0, the first call
 * of `vote` has nothing to subtract.
 */
const newVoter = (owner: string): RecordOf<(typeof voterInfo)['fields']> => ({
  owner,
  proxy: '',
  producers: [],
  staked: 0,
  last_vote_weight: float64(0),
  proxied_vote_weight: float64(0),
  is_proxy: false,
  flags1: 0,
  reserved2: 0,
  reserved3: formatNvx(0n),
});

/**
 * Replaces an account's votes, and updates the total votes of the producers and whether the account earns
 * rewards.
 */
function vote({ self, row, put, now }: ActionContext, owner: string, chosen: string[]): void {
  const key = nameToKey(owner);
  const voter = row(voters, self, key);
  check(voter, 'user must stake before they can vote');
  // Newer votes weigh more: their weight doubles every year.
  const weeks = Math.floor((toSeconds(now) - YEAR_2000_S) / (7 * DAY_S));
  // The weight stays the same within a week, since `weeks` is rounded down. At 1300 weeks the
  // factor is 2 ** 25, so a stake of 10,000 units weighs 335,544,320,000.
  const weight = Number(voter.staked) * 2 ** (weeks / 52);
  // Reads the producer's row afresh in each call, because a producer can be in both the old and
  // the new list, and the second change must build on the first. A producer without a row is
  // skipped silently, so callers that need an error must check before. The lower limit of 0
  // catches float rounding, which could leave a total slightly negative.
  const addVotes = (producer: string, change: number) => {
    const before = row(producers, self, nameToKey(producer));
    if (!before) return;
    const votes = Math.max(0, Number(before.total_votes) + change);
    put(producers, self, { ...before, total_votes: float64(votes) });
  };
  // Subtracts the weight that was stored when the votes were cast. A weight calculated now would
  // differ, as stake and time have changed, and the producer's total would drift.
  for (const producer of voter.producers) addVotes(producer, -Number(voter.last_vote_weight));
  for (const producer of chosen) addVotes(producer, weight);
  put(voters, self, { ...voter, producers: chosen, last_vote_weight: float64(weight) });

  const rewards = row(votersnvx, self, key);
  // Both conditions are needed: four producers without a stake do not qualify, and neither does
  // any stake with three producers.
  const isqualified = chosen.length >= MIN_QUALIFYING_VOTES && BigInt(voter.staked) > 0n;
  if (rewards) put(votersnvx, self, { ...rewards, isqualified, rewardtime: toSeconds(now) });
}

/**
 * `transfer` requires the authority of `from`, so `from` is also passed as the account that runs
 * the action.
 */
const pay = (context: ActionContext, from: string, to: string, units: bigint, memo: string) =>
  context.runAction(
    'eosio.token',
    'transfer',
    { from, to, quantity: formatNvx(units), memo },
    from,
  );

/** Takes coins for a new stake from the account's pending refund, and returns how many it has taken. */
function takeFromRefund(context: ActionContext, owner: string, wanted: bigint): bigint {
  // If 30,000 units are pending and 50,000 are wanted, the row is removed and 30,000 are returned.
  // If 80,000 are pending, the row keeps 30,000 with its old `request_time`, and 50,000 are
  // returned. Equal amounts remove the row, so no empty refund remains.
  const refund = context.row(refundsnvx, owner, nameToKey(owner));
  if (!refund) return 0n;
  const pending = parseAmount(refund.quantity).units;
  if (pending <= wanted) context.remove(refundsnvx, owner, nameToKey(owner));
  else context.put(refundsnvx, owner, { ...refund, quantity: formatNvx(pending - wanted) }, owner);
  return pending < wanted ? pending : wanted;
}

export const stakingActions = {
  stakenvx: action(
    { from: 'name', receiver: 'name', stake_nvx_quantity: 'asset' },
    (context, { from, receiver, stake_nvx_quantity }) => {
      context.requireAuthority(from);
      check(from === receiver, 'nvx can only be staked for oneself');
      const units = parsePositiveNvx(stake_nvx_quantity);
      changeStake(context, from, units);
      // Coins of a pending refund have not left "eosio.stake", so only the rest must be
      // transferred. Staking 5 NVX with 3 NVX pending moves 2 NVX.
      const fromBalance = units - takeFromRefund(context, from, units);
      // `transfer` rejects a quantity of zero, so it must not run when the refund covers the whole
      // stake.
      if (fromBalance > 0n) pay(context, from, 'eosio.stake', fromBalance, 'stake');
    },
  ),

  unstakenvx: action(
    { from: 'name', receiver: 'name', unstake_nvx_quantity: 'asset' },
    (context, { from, receiver, unstake_nvx_quantity }) => {
      context.requireAuthority(from);
      check(from === receiver, 'nvx can only be unstaked for oneself');
      const units = parsePositiveNvx(unstake_nvx_quantity);
      changeStake(context, from, -units);
      const pending = context.row(refundsnvx, from, nameToKey(from));
      const quantity = formatNvx(units + (pending ? parseAmount(pending.quantity).units : 0n));
      // There is one refund row per account. A further unstake adds to the pending amount and
      // restarts the waiting time for the whole sum.
      const request_time = formatTime(context.now);
      context.put(refundsnvx, from, { owner: from, request_time, quantity }, from);
    },
  ),

  refundnvx: action({ owner: 'name' }, (context, { owner }) => {
    context.requireAuthority(owner);
    const refund = context.row(refundsnvx, owner, nameToKey(owner));
    check(refund, 'refund request not found');
    // `formatTime` leaves out the time zone. Without the "Z", `Date.parse` would read the text as
    // local time.
    const requested = Date.parse(`${refund.request_time}Z`);
    check(context.now >= requested + DAY_S * 1000, 'refund is not available yet');
    context.remove(refundsnvx, owner, nameToKey(owner));
    pay(context, 'eosio.stake', owner, parseAmount(refund.quantity).units, 'unstake');
  }),

  voterclaim: action({ owner: 'name' }, (context, { owner }) => {
    context.requireAuthority(owner);
    const voter = context.row(votersnvx, context.self, nameToKey(owner));
    check(voter, 'voter does not exist');
    check(voter.isqualified, 'voter is not qualified for rewards');
    const now = toSeconds(context.now);
    // `lastclaim` starts at 0, so a first claim does not have to wait.
    check(now >= Number(voter.lastclaim) + DAY_S, 'already claimed rewards within past day');
    const units = BigInt(voter.claimamount);
    check(units > 0n, 'no rewards to claim');
    // Keeps the `rewardtime` of the row that was read, so that the next reward starts where the
    // paid one ends.
    context.put(votersnvx, context.self, { ...voter, claimamount: 0, lastclaim: now });
    pay(context, 'eosio.vpay', owner, units, 'voter pay');
  }),

  voteproducer: action(
    { voter: 'name', proxy: 'name', producers: ['name'] },
    (context, { voter, proxy, producers: chosen }) => {
      context.requireAuthority(voter);
      check(proxy === '', 'invalid proxy specified');
      check(chosen.length <= 30, 'attempt to vote for too many producers');
      const keys = chosen.map(nameToKey);
      // Compares the numeric keys of the names, not their text. The strict "<" also rejects
      // duplicates, which would otherwise add the weight twice and count twice towards
      // MIN_QUALIFYING_VOTES. An empty list passes and withdraws all votes.
      const areSorted = keys.every((key, i) => i === 0 || (keys[i - 1] as bigint) < key);
      check(areSorted, 'producer votes must be unique and sorted');
      for (const producer of chosen) {
        // Must happen before `vote`, which skips unknown producers without an error.
        const registered = context.row(producers, context.self, nameToKey(producer));
        check(registered, `producer ${producer} is not registered`);
        check(registered.is_active, `producer ${producer} is not currently registered`);
      }
      vote(context, voter, chosen);
    },
  ),

  regproducer: action(
    { producer: 'name', producer_key: 'public_key', url: 'string', location: 'uint16' },
    (context, { producer: owner, producer_key, url, location }) => {
      context.requireAuthority(owner);
      check(url.length < 512, 'url too long');
      const before = context.row(producers, context.self, nameToKey(owner));
      const initial = {
        total_votes: float64(0),
        unpaid_blocks: 0,
        last_claim_time: formatTime(context.now),
      };
      const registration = { owner, producer_key, url, location, is_active: true };
      // Later spreads win: an existing row overrides the initial values, and the new registration
      // overrides both. Registering again therefore keeps the votes, unpaid blocks and last claim
      // time.
      context.put(producers, context.self, { ...initial, ...before, ...registration });
    },
  ),
};

/** With these values stakers earn REWARD_PERCENT if a quarter of all NVX is staked. */
export const INFLATION = {
  continuous_rate: float64(0.05),
  inflation_pay_factor: 50_000,
  votepay_factor: 40_000,
};
