import { createSelectorCreator, lruMemoize, weakMapMemoize } from 'reselect';
import type { RootState } from '../state';

/** Creates a selector that caches its last result until one of its inputs changes. */
export const createSelector = createSelectorCreator({
  memoize: lruMemoize,
  argsMemoize: lruMemoize,
}).withTypes<RootState>();

/**
 * Creates a selector that takes a record beside the state, such as a row of a list, and caches one
 * result for each record as long as the record exists. The record has to be the first input.
 */
export const createSelectorByRecord = createSelectorCreator({
  memoize: weakMapMemoize,
  argsMemoize: lruMemoize,
}).withTypes<RootState>();
