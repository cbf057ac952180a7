import { EPortfolioActions } from '@/types/actionTypes';
import { createAction } from '../createAction';

/** The payload is the snapshot exactly as the portfolio page has sent it. The reducer checks it. */
export const processSnapshot = createAction<unknown>(EPortfolioActions.PROCESS_SNAPSHOT);
export const setDisabledChains = createAction<string[]>(EPortfolioActions.SET_DISABLED_CHAINS);
export const setDisabledAccounts = createAction<string[]>(EPortfolioActions.SET_DISABLED_ACCOUNTS);
