/** An account of the portfolio page, with its addresses on all chains. It is stored as the page sends it. */
export interface UnifiedAccount {
  id: string;
  /** The addresses by chain id. The portfolio page has chain ids of its own. */
  subAccounts: Record<string, { address: string; tag?: string }[]>;
}

export interface PortfolioAccountsSnapshot {
  accounts: UnifiedAccount[];
}

/** What the user has hidden. Only this part of the slice is saved. */
export interface PortfolioFilterState {
  /** The portfolio page's ids of the hidden chains. */
  chains: string[];
  /** The ids of the hidden accounts: see `PortfolioFilterAccount`. */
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
