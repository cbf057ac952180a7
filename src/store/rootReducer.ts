import { combineReducers } from '@reduxjs/toolkit';
import { appService } from '@/services/appService';
import { accountReducer } from './account/reducer';
import { activeAssetReducer } from './activeAsset/reducer';
import { applicationStatusReducer } from './applicationStatus/reducer';
import { chartsReducer } from './charts/reducer';
import type { Action } from './createAction';
import { enabledCoinsReducer } from './enabledCoins/reducer';
import { entryAttemptsReducer } from './entryAttempts/reducer';
import { marketsReducer } from './markets/reducer';
import { nftReducer } from './nft/reducer';
import { portfolioReducer } from './portfolio/reducer';
import { leaveAccountActions } from './resetActions';
import { sessionsReducer } from './sessions/reducer';
import { settingsReducer } from './settings/reducer';
import { stakingReducer } from './staking/reducer';
import type { RootState } from './state';
import { tokensReducer } from './tokens/reducer';
import { assetsTransfersReducer } from './transfers/reducer';
import { wcSessionsReducer } from './wcSessions/reducer';

export function getRootReducer() {
  const reduce = combineReducers({
    applicationStatus: applicationStatusReducer,
    tokens: tokensReducer,
    settings: settingsReducer,
    sessions: sessionsReducer,
    account: accountReducer,
    activeAsset: activeAssetReducer,
    entryAttempts: entryAttemptsReducer,
    enabledCoins: enabledCoinsReducer,
    assetsTransfers: assetsTransfersReducer,
    staking: stakingReducer,
    nft: nftReducer,
    charts: chartsReducer,
    markets: marketsReducer,
    wcSessions: wcSessionsReducer,
    portfolio: portfolioReducer,
  });
  /** Clears the data of an account that the user has left, so that the next account never shows them. */
  return (state: RootState | undefined, action: Action): RootState => {
    const next = reduce(state, action);
    const before = state?.account.currentAuth;
    const now = next.account.currentAuth;
    const isSameWallet = () => now && before && appService.authUtils.isSameWallet(before, now);
    const hasLeftAccount = before && before !== now && !isSameWallet();
    return hasLeftAccount ? leaveAccountActions.reduce(reduce, next) : next;
  };
}
