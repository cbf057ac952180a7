import { createSelectorCreator, lruMemoize, weakMapMemoize } from 'reselect';
import type { RootState } from '../state';

/** Creates a selector that caches its last result until one of its inputs changes. */
export const createSelector = createSelectorCreator({
  memoize: lruMemoize,
  argsMemoize: lruMemoize,
}).withTypes<RootState>();

/**
 * Creates a selector with a second argument besides the state: a record, such as a row of a list. It
 * caches one result for each record, as long as the record exists. The first input selector must return
 * the record.
 */
export const createSelectorByRecord = createSelectorCreator({
  memoize: weakMapMemoize,
  argsMemoize: lruMemoize,
}).withTypes<RootState>();
