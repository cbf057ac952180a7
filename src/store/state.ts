import type { RepositorySet } from '@/types/repositories';
import type { AccountState } from '@/types/state';
import type { ActiveAssetState } from './activeAsset/state';
import type { AppStatusState } from './applicationStatus/state';
import type { ChartsState } from './charts/state';
import type { Action } from './createAction';
import type { EnabledCoinsState } from './enabledCoins/state';
import type { EntryAttemptsState } from './entryAttempts/state';
import type { MarketsState } from './markets/state';
import type { NftState } from './nft/state';
import type { PortfolioState } from './portfolio/state';
import type { SessionsByActor } from './sessions/state';
import type { SettingsState } from './settings/state';
import type { StakingState } from './staking/state';
import type { TokensState } from './tokens/state';
import type { AssetsTransfersState } from './transfers/state';
import type { WcSessionsState } from './wcSessions/state';

/** The state that screens share. `persistence.ts` lists the slices that are saved. */
export interface RootState {
  applicationStatus: AppStatusState;
  tokens: TokensState;
  settings: SettingsState;
  sessions: SessionsByActor;
  account: AccountState;
  activeAsset: ActiveAssetState;
  entryAttempts: EntryAttemptsState;
  enabledCoins: EnabledCoinsState;
  assetsTransfers: AssetsTransfersState;
  staking: StakingState;
  nft: NftState;
  charts: ChartsState;
  markets: MarketsState;
  wcSessions: WcSessionsState;
  portfolio: PortfolioState;
}

/** A thunk: the store runs it when it is dispatched, and returns its result to the caller. */
export type StoreOperation<Result = void> = (
  dispatch: AppDispatch,
  getState: () => RootState,
  extra: { repositories: RepositorySet },
) => Result;

export interface AppDispatch {
  <Result>(operation: StoreOperation<Result>): Result;
  <Dispatched extends Action>(action: Dispatched): Dispatched;
}
