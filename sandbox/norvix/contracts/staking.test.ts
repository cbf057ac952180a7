/*
 * Tests staking, refunds, votes and rewards by running actions of the `eosio` contract as dana and
 * reading the tables afterwards. The helpers build functions: passed to `expect`, they are run by
 * `toThrow`; elsewhere a second pair of parentheses runs them, and without it nothing happens.
 * Time is moved by hand, so that waits can be tested to the second.
 */
import { beforeEach, expect, test } from 'vitest';
import { Clock } from '../../clock';
import { symbolToKey } from '../amounts';
import type { Chain } from '../chain';
import { nameToKey } from '../names';
import { norvixNetworks } from '../networks';
import { PRODUCERS } from '../producers';
import { delnvx, refundsnvx, votersnvx } from './staking';
import { accounts } from './token';

const HOUR_MS = 3_600_000;

let clock: Clock;
let chain: Chain;

// A new chain for each test restores dana's starting balance of 1500 NVX, on which the expected
// amounts rest.
beforeEach(() => {
  clock = new Clock();
  clock.freeze(Date.parse('2030-01-01T12:00:00Z'));
  chain = norvixNetworks(clock).norvix;
});

/** Returns a function that executes an action, because `toThrow` needs a function. */
const run = (name: string, data: Record<string, unknown>) => () =>
  chain.execute('eosio', name, data, 'dana');
const stake = (amount: string) =>
  run('stakenvx', { from: 'dana', receiver: 'dana', stake_nvx_quantity: amount });
const unstake = (amount: string) =>
  run('unstakenvx', { from: 'dana', receiver: 'dana', unstake_nvx_quantity: amount });
const vote = (producers: string[]) => run('voteproducer', { voter: 'dana', proxy: '', producers });
const refund = run('refundnvx', { owner: 'dana' });
const claim = run('voterclaim', { owner: 'dana' });

const balance = () => chain.row('eosio.token', accounts, symbolToKey('NVX'), 'dana')?.balance;
const voter = () => chain.row('eosio', votersnvx, nameToKey('dana'));

test('staked coins cannot be spent, and unstaked coins are refunded once, after a day', () => {
  expect(vote(PRODUCERS.slice(0, 4))).toThrow('user must stake before they can vote');
  expect(stake('9999.0000 NVX')).toThrow('overdrawn balance');
  stake('1000.0000 NVX')();
  expect(balance()).toBe('500.0000 NVX');
  // One smallest unit above the stake, to test the exact limit.
  expect(unstake('1000.0001 NVX')).toThrow('insufficient staked nvx');
  unstake('400.0000 NVX')();
  expect(chain.rows('eosio', delnvx, 'dana')).toMatchObject([{ quantity: '600.0000 NVX' }]);
  expect(chain.rows('eosio', refundsnvx, 'dana')).toMatchObject([{ quantity: '400.0000 NVX' }]);

  // One second short of a day is refused, and exactly one day is enough.
  clock.advance(24 * HOUR_MS - 1000);
  expect(refund).toThrow('refund is not available yet');
  clock.advance(1000);
  refund();
  // The 500 left after staking plus the refunded 400.
  expect(balance()).toBe('900.0000 NVX');
  expect(refund).toThrow('refund request not found');
});

test('who unstakes more waits another day for all unstaked coins', () => {
  stake('1000.0000 NVX')();
  unstake('400.0000 NVX')();
  clock.advance(24 * HOUR_MS);
  // Restarts the wait for the first 400 too, although their day is over. The refund then pays all
  // 500 at once, on top of the 500 never staked.
  unstake('100.0000 NVX')();
  clock.advance(24 * HOUR_MS - 1000);
  expect(refund).toThrow('refund is not available yet');
  clock.advance(1000);
  refund();
  expect(balance()).toBe('1000.0000 NVX');
});

test('a new stake first takes coins from the pending refund, and then from the balance', () => {
  // Stakes the whole balance, so later stakes can only be paid from the refund.
  stake('1500.0000 NVX')();
  unstake('400.0000 NVX')();
  stake('100.0000 NVX')();
  expect(chain.rows('eosio', refundsnvx, 'dana')).toMatchObject([{ quantity: '300.0000 NVX' }]);
  expect(stake('300.0001 NVX')).toThrow('overdrawn balance');
  stake('300.0000 NVX')();
  // A refund that is used up leaves no row with a zero amount.
  expect(chain.rows('eosio', refundsnvx, 'dana')).toEqual([]);
});

test('only stakers with four votes earn rewards, and they can claim them once a day', () => {
  stake('1000.0000 NVX')();
  const [a = '', b = '', c = '', d = ''] = PRODUCERS;
  expect(vote([b, a, c, d])).toThrow('unique and sorted');
  expect(vote([a, a, b, c])).toThrow('unique and sorted');
  expect(vote(['alice'])).toThrow('producer alice is not registered');
  vote([a, b, c])();
  clock.advance(24 * HOUR_MS);
  expect(voter()).toMatchObject({ isqualified: false, claimamount: 0 });
  expect(claim).toThrow('not qualified');

  vote([a, b, c, d])();
  clock.advance(365 * 24 * HOUR_MS);
  // The amount counts units of 0.0001 NVX, so this is 80 NVX, or 8% of the 1000 staked for a year.
  // The balance becomes 500 + 80 = 580.
  expect(voter()).toMatchObject({ isqualified: true, claimamount: 800_000 });
  claim();
  expect(balance()).toBe('580.0000 NVX');
  clock.advance(23 * HOUR_MS);
  // Shows that a reward has built up again, so the claim fails because of the daily limit and not
  // for lack of coins.
  expect(Number(voter()?.claimamount)).toBeGreaterThan(0);
  expect(claim).toThrow('already claimed');
  clock.advance(HOUR_MS);
  claim();
});
