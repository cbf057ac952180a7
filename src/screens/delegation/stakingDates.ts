import { useState } from 'react';
import { ONE_DAY, ONE_MINUTE, ONE_YEAR_MS } from '@/lib/time';

// All dates are in milliseconds since the epoch, and all durations in milliseconds.

/**
 * The time from the press of Confirm to the start of the stake. It is needed because the chain
 * refuses a start in the past.
 */
export const START_DELAY_MS = 5 * ONE_MINUTE;
/**
 * Until Confirm is pressed, the wizard assumes that the stake starts this long after the current
 * time, because the user still has to go through the remaining steps.
 */
export const STAKING_PROCESSING_DELAY = 15 * ONE_MINUTE;
const MIN_STAKE_DURATION = 14 * ONE_DAY;
const DEFAULT_STAKING_DAYS_AMOUNT = 21 * ONE_DAY;

export const getAssumedStart = (): number => Date.now() + STAKING_PROCESSING_DELAY;

const getDefaultEndStakingDate = (bound: number): number =>
  Math.min(bound, getAssumedStart() + DEFAULT_STAKING_DAYS_AMOUNT);

/** Returns the earliest, latest and default dates as they are when the screen opens. */
export function useTavroStakingDates(validatorEnd?: number) {
  const [startDateMin] = useState(getAssumedStart);
  // The chain accepts no longer stake, and the date picker lists every day until the latest end.
  const endDateMax = Math.min(validatorEnd || Infinity, startDateMin + ONE_YEAR_MS);
  const [defaultEndDate] = useState(() => getDefaultEndStakingDate(endDateMax));
  return {
    startDateMin,
    endDateMin: startDateMin + MIN_STAKE_DURATION,
    endDateMax,
    defaultEndDate,
  };
}
