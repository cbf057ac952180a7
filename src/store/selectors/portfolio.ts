import type { RootState } from '../state';

export const selectUnifiedAccounts = ({ portfolio }: RootState) => portfolio.unifiedAccounts;
const selectFilterOptions = ({ portfolio }: RootState) => portfolio.filterOptions;
export const selectAvailableAccounts = (state: RootState) => selectFilterOptions(state).accounts;

const selectFilterState = ({ portfolio }: RootState) => portfolio.filterState;
export const selectAccountsFilters = (state: RootState) => selectFilterState(state).accounts;
export const selectChainsFilters = (state: RootState) => selectFilterState(state).chains;
