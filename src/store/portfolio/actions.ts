import { EPortfolioActions } from '@/types/actionTypes';
import { createAction } from '../createAction';
import type { UnifiedAccount } from './state';

export const processSnapshot = createAction<{ accounts: UnifiedAccount[] }>(
  EPortfolioActions.PROCESS_SNAPSHOT,
);
export const setDisabledChains = createAction<string[]>(EPortfolioActions.SET_DISABLED_CHAINS);
export const setDisabledAccounts = createAction<string[]>(EPortfolioActions.SET_DISABLED_ACCOUNTS);
