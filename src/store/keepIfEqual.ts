import equal from 'fast-deep-equal';

/**
 * Most refreshes bring what is there already. Then the old value stays, so that nothing is worked
 * out or drawn again.
 */
export const keepIfEqual = <Value>(before: Value, after: Value): Value =>
  equal(before, after) ? before : after;
