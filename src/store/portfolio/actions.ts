import { EPortfolioActions } from '@/types/actionTypes';
import { createAction } from '../createAction';

/** Takes the snapshot exactly as the page has sent it; the reducer checks it. */
export const processSnapshot = createAction<unknown>(EPortfolioActions.PROCESS_SNAPSHOT);
export const setDisabledChains = createAction<string[]>(EPortfolioActions.SET_DISABLED_CHAINS);
export const setDisabledAccounts = createAction<string[]>(EPortfolioActions.SET_DISABLED_ACCOUNTS);
