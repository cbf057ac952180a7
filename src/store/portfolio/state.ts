/** An account of the portfolio page, across all chains. The store keeps it as the page sends it. */
export interface UnifiedAccount {
  id: string;
  /** The addresses by the page's chain id. */
  subAccounts: Record<string, { address: string; tag?: string }[]>;
}

export interface PortfolioAccountsSnapshot {
  accounts: UnifiedAccount[];
}

/** What the user has hidden. Only this part of the slice is saved. */
export interface PortfolioFilterState {
  /** Chain ids of the page. */
  chains: string[];
  /** Ids of `PortfolioFilterAccount`. */
  accounts: string[];
}

export interface PortfolioFilterAccount {
  id: string;
  /** The first `UnifiedAccount` in which the address was found. */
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
