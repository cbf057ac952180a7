/** An account of the portfolio page, with its addresses on all chains. It is stored as the page sends it. */
export interface UnifiedAccount {
  id: string;
  /** The addresses by chain id. The page has chain ids of its own. `tag` is the name of a Norvix account. */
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

/** An account that the user can hide. Unified accounts with the same EVM address and tag are one entry. */
export interface PortfolioFilterAccount {
  id: string;
  /** The id of the first unified account with this address and tag. */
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
