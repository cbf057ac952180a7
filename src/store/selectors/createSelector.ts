import { createSelectorCreator, lruMemoize, weakMapMemoize } from 'reselect';
import type { RootState } from '../state';

/** Keeps its last result, and works again only when one of its inputs has changed. */
export const createSelector = createSelectorCreator({
  memoize: lruMemoize,
  argsMemoize: lruMemoize,
}).withTypes<RootState>();

/**
 * For selectors that take a record beside the state, as every row of a list does: keeps a result
 * for each record, as long as the record lives. The record has to be the first input.
 */
export const createSelectorByRecord = createSelectorCreator({
  memoize: weakMapMemoize,
  argsMemoize: lruMemoize,
}).withTypes<RootState>();
