import type { RootState } from '../state';

/** Wrong PINs since the last right one. */
export const attemptsCountSelector = (state: RootState): number =>
  state.entryAttempts.attemptsCount ?? 0;
