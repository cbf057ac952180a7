import equal from 'fast-deep-equal';

/**
 * Returns the old value if the new one is equal, so that selectors and screens do not compute or render
 * anything again. Most refreshes change nothing.
 */
export const keepIfEqual = <Value>(before: Value, after: Value): Value =>
  equal(before, after) ? before : after;
