import { EPortfolioActions } from '@/types/actionTypes';
import { createAction } from '../createAction';

/** An account of the portfolio page, over all chains; the store keeps it whole. */
export interface UnifiedAccount {
  id: string;
  /** By the page's chain ids. */
  subAccounts: Record<string, { address: string; tag?: string }[]>;
}

export const processSnapshot = createAction<{ accounts: UnifiedAccount[] }>(
  EPortfolioActions.PROCESS_SNAPSHOT,
);
export const setDisabledChains = createAction<string[]>(EPortfolioActions.SET_DISABLED_CHAINS);
export const setDisabledAccounts = createAction<string[]>(EPortfolioActions.SET_DISABLED_ACCOUNTS);
