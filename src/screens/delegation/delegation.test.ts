/*
 * Checks the calculations and rules behind the delegation wizard: reward and fee estimates, the
 * order and search of validators, reward addresses, the latest end date and the rows of the date
 * wheels. The functions are called directly, and the one hook runs through `renderHook`, so no
 * screen is rendered.
 */
import { BN } from '@libs/tavro-client/bn';
import { formatAddress } from '@libs/tavro-client/kit/addresses';
import { setTavroSettings } from '@libs/tavro-client/networkParameters';
import { renderHook } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { isValidPAddress } from '@/services/recipients/tavroAddress';
import { settings } from '@/settings/settings';
import type { ComposedValidator } from '@/store/selectors/tavroDelegation';
import { type Unit, wheelDates } from './datePicker/wheelDates';
import { useTavroStakingDates } from './stakingDates';
import { calculateStakingFee, calculateStakingReward } from './stakingReward';
import { findValidators, sortValidators } from './validatorList';

/**
 * `BigInt` keeps the product exact: 400,000,000 coins are 4 × 10^17 base units, beyond the range
 * where a number can hold every integer. The argument must be a whole number.
 */
const tavro = (coins: number) => new BN(BigInt(coins) * 1_000_000_000n);

// Restores the time zone that the wheel cases replace, even after a failed one.
afterEach(() => void vi.unstubAllEnvs());

// Two years exceed the one-year `maxStakingDuration`, so the rate keeps rising past
// `maxConsumption`. A negative duration counts as 0, while an unknown supply or network returns 0
// early.
test.each([
  ['three weeks', 1, 21, 400_000_000, '465570275'],
  ['two years, at a rate that is not capped', 1, 730, 400_000_000, '22400000000'],
  ['an end that has passed', 1, -1, 400_000_000, '0'],
  ['an unknown supply', 1, 21, 0, '0'],
  ['an unknown network', 77, 21, 400_000_000, '0'],
])('the reward of 100 TAVRO is estimated for %s', (_, networkID, days, supply, expected) => {
  setTavroSettings(settings.tavro);
  // The duration is in seconds, so 21 days become 1,814,400.
  const reward = calculateStakingReward(networkID, tavro(100), days * 86_400, tavro(supply));
  // The rate is a floating-point number, so the last digit may differ.
  expect(Math.abs(reward.toNumber() - Number(expected))).toBeLessThanOrEqual(
    expected === '0' ? 0 : 1,
  );
});

test('the fee of a delegation is only the share of the reward that the validator keeps', () => {
  // 2 TAVRO are 2,000,000,000 base units, and 3.5% of that is 70,000,000.
  expect(String(calculateStakingFee(tavro(2), 3.5))).toBe('70000000');
});

test('validators are sorted by the lowest fee, then the best uptime, and found by id or name', () => {
  const sorted = sortValidators([
    { nodeID: 'NodeID-a', fee: 5, uptime: 90, name: 'Basalt' },
    { nodeID: 'NodeID-b', fee: 2, uptime: 99 },
    { nodeID: 'NodeID-c', fee: 5, uptime: 95, name: 'Cedar' },
  ] as ComposedValidator[]);
  // Joins the last letters of the ids, so one string shows both the matches and their order.
  const found = (search: string) =>
    findValidators(sorted, search)
      .map(({ nodeID }) => nodeID.at(-1))
      .join('');
  // The fee of 2 puts b first, and the uptime of 95 puts c before a. The search ignores case, and
  // "undefined" must not match b, which has no name.
  expect(['', 'BAS', 'id-b', 'undefined'].map(found)).toEqual(['bca', 'a', 'b', '']);
});

test('only a P-Chain address of this network is a valid reward address', () => {
  const bytes = 'ab'.repeat(20);
  const address = formatAddress('P', 'tavro', bytes);
  // In turn: another network, another chain, a lower-case chain letter, no chain prefix, a missing
  // last character and a mere dash.
  const others = [
    formatAddress('P', 'pelko', bytes),
    formatAddress('X', 'tavro', bytes),
    address.replace('P', 'p'),
    address.slice(2),
    address.slice(0, -1),
    '-',
  ];
  expect([address, ...others].filter((text) => isValidPAddress(text, 'tavro'))).toEqual([address]);
});

test('a stake lasts at most a year, even if a node reports a validator without end', () => {
  // An end of 1e81 lies far beyond any valid date, so the limit of one year after the start
  // applies.
  const { startDateMin, endDateMax } = renderHook(() => useTavroStakingDates(1e81)).result.current;
  expect(endDateMax - startDateMin).toBe(365 * 86_400_000);
});

// In Berlin, 28 March has no 02:00 and 31 October has two.
test.each<[Unit, string, string, string, number, string, string]>([
  ['day', '01-12T08:00', '01-10T14:30', '01-14T06:15', 5, '01-10T14:30', '01-14T06:15'],
  ['day', '03-27T23:30', '03-26T00:00', '03-30T23:59', 5, '03-26T23:30', '03-30T23:30'],
  ['hour', '01-10T20:10', '01-10T14:30', '01-14T06:15', 10, '01-10T14:30', '01-10T23:10'],
  ['minute', '01-14T06:05', '01-10T14:30', '01-14T06:15', 16, '01-14T06:00', '01-14T06:15'],
  ['hour', '03-28T12:00', '01-01T00:00', '12-31T00:00', 23, '03-28T00:00', '03-28T23:00'],
  ['hour', '10-31T12:00', '01-01T00:00', '12-31T00:00', 25, '10-31T00:00', '10-31T23:00'],
])(
  'the %s wheel at %s, with the bounds %s and %s, has %d rows, from %s to %s',
  (unit, date, earliest, latest, rows, first, last) => {
    // Must come before `at` is called, because the texts have no offset and are parsed as local
    // time.
    vi.stubEnv('TZ', 'Europe/Berlin');
    const at = (text: string) => new Date(`2027-${text}`).getTime();
    const dates = wheelDates(unit, at(date), at(earliest), at(latest));
    // The set counts distinct dates, so a repeated row would fail the test. In the first case
    // 08:00 on 10 January is too early, and that row holds the bound 14:30 instead.
    expect([new Set(dates).size, dates[0], dates.at(-1)]).toEqual([rows, at(first), at(last)]);
  },
);
