/*
 * Files points and statuses by period and then by pair, where each action changes one field of an
 * entry.
 */
import type { Action } from '../createAction';
import {
  setChartsActionCreator,
  setChartsInitLoadStatusActionCreator,
  setChartsUpdateStatusActionCreator,
} from './actions';
import { type ChartEntry, type ChartsState, DEFAULT_STATE_CHARTS } from './state';

export function chartsReducer(state = DEFAULT_STATE_CHARTS, action: Action): ChartsState {
  // Merges into one entry and copies the levels above it, so a new status keeps the points already
  // loaded. For the first chart of a period `ofPeriod` is undefined; spreading it adds nothing,
  // and the entry starts with `changes` alone.
  const change = ({ period, symbol }: { period: string; symbol: string }, changes: ChartEntry) => {
    const ofPeriod = state[period];
    return { ...state, [period]: { ...ofPeriod, [symbol]: { ...ofPeriod?.[symbol], ...changes } } };
  };
  if (setChartsActionCreator.match(action)) {
    return change(action.payload, { data: action.payload.charts });
  }
  if (setChartsInitLoadStatusActionCreator.match(action)) {
    return change(action.payload, { initStatus: action.payload.status });
  }
  if (setChartsUpdateStatusActionCreator.match(action)) {
    return change(action.payload, { updateStatus: action.payload.status });
  }
  return state;
}
