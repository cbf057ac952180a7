/** An account of the portfolio page, over all chains; the store keeps it whole. */
export interface UnifiedAccount {
  id: string;
  /** By the page's chain ids. */
  subAccounts: Record<string, { address: string; tag?: string }[]>;
}

export interface PortfolioAccountsSnapshot {
  accounts: UnifiedAccount[];
}

/** What is hidden; only this part of the slice is saved. */
export interface PortfolioFilterState {
  /** The page's chain ids. */
  chains: string[];
  /** Ids of `PortfolioFilterAccount`. */
  accounts: string[];
}

export interface PortfolioFilterAccount {
  id: string;
  /** The first account of the page that it was found in. */
  unifiedId: string;
  chains: string[];
  address: string;
  tag?: string;
}

export interface PortfolioState {
  unifiedAccounts: UnifiedAccount[];
  filterState: PortfolioFilterState;
  filterOptions: { chains: string[]; accounts: PortfolioFilterAccount[] };
}

export const initialState: PortfolioState = {
  unifiedAccounts: [],
  filterState: { chains: [], accounts: [] },
  filterOptions: { chains: [], accounts: [] },
};
