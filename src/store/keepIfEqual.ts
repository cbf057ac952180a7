import equal from 'fast-deep-equal';

/**
 * Returns the old value if the new one is equal, as after most refreshes: then nothing is computed
 * or rendered again.
 */
export const keepIfEqual = <Value>(before: Value, after: Value): Value =>
  equal(before, after) ? before : after;
