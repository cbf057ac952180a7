/**
 * The kinds of services that know the past actions of accounts: nodes that store them ("native"), the search
 * service dfuse, the history indexer Hyperion, and the history service of the exchange ("dex").
 */
export type HistoryType = 'native' | 'dfuse' | 'hyperion' | 'dex';

export interface HistoryTypeFeatures {
  name: HistoryType;
  actionFilter: boolean;
  tokenFilter: boolean;
  dateFilter: boolean;
  contractActionFilter: boolean;
  /** The wallet does not use this number. It is not always the number of filters above. */
  total: number;
}

const everyFilter = {
  actionFilter: true,
  tokenFilter: true,
  dateFilter: true,
  contractActionFilter: true,
};

/** The filters that each history service supports. */
export const historyTypesFeatures: Record<HistoryType, HistoryTypeFeatures> = {
  native: {
    name: 'native',
    actionFilter: false,
    tokenFilter: false,
    dateFilter: false,
    contractActionFilter: false,
    total: 0,
  },
  dfuse: { name: 'dfuse', ...everyFilter, total: 4 },
  hyperion: { name: 'hyperion', ...everyFilter, total: 3 },
  dex: { name: 'dex', ...everyFilter, total: 3 },
};
