import type { RootState } from '../state';

/** Returns the number of wrong PINs since the last right one. */
export const attemptsCountSelector = (state: RootState): number =>
  state.entryAttempts.attemptsCount ?? 0;
