/*
 * Hands out the list itself, not a copy, so callers must not change it.
 */
import type { RootState } from '../state';

export const wcSessionsSelector = (state: RootState) => state.wcSessions;
