import type { Action } from '../createAction';
import { processSnapshot, setDisabledAccounts, setDisabledChains } from './actions';
import { extractFilterData } from './filterOptions';
import { isUsableSnapshot } from './snapshot';
import { initialState, type PortfolioState } from './state';

export function portfolioReducer(state = initialState, action: Action): PortfolioState {
  if (processSnapshot.match(action)) {
    if (!isUsableSnapshot(action.payload)) return state;
    const { accounts } = action.payload;
    return { ...state, unifiedAccounts: accounts, filterOptions: extractFilterData(accounts) };
  }
  const { filterState } = state;
  if (setDisabledChains.match(action)) {
    return { ...state, filterState: { ...filterState, chains: action.payload } };
  }
  if (setDisabledAccounts.match(action)) {
    return { ...state, filterState: { ...filterState, accounts: action.payload } };
  }
  return state;
}
