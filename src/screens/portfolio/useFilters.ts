import { useState } from 'react';
import { useDispatch, useSelector } from '@/store/hooks';
import { setDisabledAccounts, setDisabledChains } from '@/store/portfolio/actions';
import {
  selectAccountsFilters,
  selectAvailableAccounts,
  selectChainsFilters,
} from '@/store/selectors/portfolio';
import { collapseChainIdsToGroups, expandGroupIds, NETWORK_GROUP_ORDER } from './networkGroups';

/** The ticks in a filter sheet. The store, and with it the page, changes only through `apply`. */
export interface FilterSelectionControls {
  disabledIds: readonly string[];
  toggle(id: string): void;
  disableAll(): void;
  enableAll(): void;
  /** Saves the ticks if they have changed. */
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
  // A draft is valid only for the stored list that it was made from.
  const [draft, setDraft] = useState<{ of: string[]; ids: readonly string[] }>();
  const disabledIds = draft?.of === stored ? draft.ids : toRows(stored);
  const disable = (ids: readonly string[]) => setDraft({ of: stored, ids });

  return {
    disabledIds,
    toggle: (id) =>
      disable(
        disabledIds.includes(id)
          ? disabledIds.filter((other) => other !== id)
          : [...disabledIds, id],
      ),
    disableAll: () => disable(all),
    enableAll: () => disable([]),
    apply() {
      const next = toStored(disabledIds);
      const before = new Set(stored);
      const hasChanges = next.length !== before.size || next.some((id) => !before.has(id));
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
