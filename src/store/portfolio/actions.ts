import { EPortfolioActions } from '@/types/actionTypes';
import { createAction } from '../createAction';

/** As the page has sent it. */
export const processSnapshot = createAction<unknown>(EPortfolioActions.PROCESS_SNAPSHOT);
export const setDisabledChains = createAction<string[]>(EPortfolioActions.SET_DISABLED_CHAINS);
export const setDisabledAccounts = createAction<string[]>(EPortfolioActions.SET_DISABLED_ACCOUNTS);
