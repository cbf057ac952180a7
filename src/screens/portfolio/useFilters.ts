import { useState } from 'react';
import { useDispatch, useSelector } from '@/store/hooks';
import { setDisabledAccounts, setDisabledChains } from '@/store/portfolio/actions';
import {
  selectAccountsFilters,
  selectAvailableAccounts,
  selectChainsFilters,
} from '@/store/selectors/portfolio';
import { collapseChainIdsToGroups, expandGroupIds, NETWORK_GROUP_ORDER } from './networkGroups';

/** The selection in a filter sheet. Only `apply` changes the store, and with it the page. */
export interface FilterSelectionControls {
  disabledIds: readonly string[];
  toggle(id: string): void;
  disableAll(): void;
  enableAll(): void;
  /** Saves the selection if it has changed. */
  apply(): void;
}

interface Filter {
  /** The ids of all rows. */
  all: readonly string[];
  stored: string[];
  /** Converts the stored list to the ids of rows. */
  toRows?: (stored: string[]) => string[];
  toStored?: (rows: readonly string[]) => string[];
  save(stored: string[]): void;
}

const copy = (ids: readonly string[]) => [...ids];

function useFilter({
  all,
  stored,
  toRows = copy,
  toStored = copy,
  save,
}: Filter): FilterSelectionControls {
  // The draft is dropped when the stored list changes.
  const [draft, setDraft] = useState<{ basedOn: string[]; ids: readonly string[] }>();
  const disabledIds = draft?.basedOn === stored ? draft.ids : toRows(stored);
  const setDisabledIds = (ids: readonly string[]) => setDraft({ basedOn: stored, ids });

  return {
    disabledIds,
    toggle: (id) =>
      setDisabledIds(
        disabledIds.includes(id)
          ? disabledIds.filter((other) => other !== id)
          : [...disabledIds, id],
      ),
    disableAll: () => setDisabledIds(all),
    enableAll: () => setDisabledIds([]),
    apply() {
      const next = toStored(disabledIds);
      const storedSet = new Set(stored);
      const hasChanges = next.length !== storedSet.size || next.some((id) => !storedSet.has(id));
      if (hasChanges) save(next);
    },
  };
}

export function useNetworkFilters(): FilterSelectionControls {
  const dispatch = useDispatch();
  return useFilter({
    all: NETWORK_GROUP_ORDER,
    stored: useSelector(selectChainsFilters),
    toRows: collapseChainIdsToGroups,
    toStored: (groupIds) => expandGroupIds(groupIds).sort(),
    save: (chainIds) => dispatch(setDisabledChains(chainIds)),
  });
}

export function useAccountFilters(): FilterSelectionControls {
  const dispatch = useDispatch();
  return useFilter({
    all: useSelector(selectAvailableAccounts).map(({ id }) => id),
    stored: useSelector(selectAccountsFilters),
    save: (accountIds) => dispatch(setDisabledAccounts(accountIds)),
  });
}
