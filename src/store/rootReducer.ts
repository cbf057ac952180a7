import { combineReducers } from '@reduxjs/toolkit';
import { accountReducer } from './account/reducer';
import { activeAssetReducer } from './activeAsset/reducer';
import { applicationStatusReducer } from './applicationStatus/reducer';
import { chartsReducer } from './charts/reducer';
import { enabledCoinsReducer } from './enabledCoins/reducer';
import { entryAttemptsReducer } from './entryAttempts/reducer';
import { marketsReducer } from './markets/reducer';
import { nftReducer } from './nft/reducer';
import { portfolioReducer } from './portfolio/reducer';
import { sessionsReducer } from './sessions/reducer';
import { settingsReducer } from './settings/reducer';
import { stakingReducer } from './staking/reducer';
import { tokensReducer } from './tokens/reducer';
import { assetsTransfersReducer } from './transfers/reducer';
import { wcSessionsReducer } from './wcSessions/reducer';

export const getRootReducer = () =>
  combineReducers({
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
