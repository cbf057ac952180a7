import { resetAccountActionCreator, resetChainAndTavroActionCreator } from './account/actions';
import { resetEntryAttemptActionCreator } from './entryAttempts/actions';
import { resetNFTAssetsActionCreator } from './nft/actions';
import { resetSettingsActionCreator } from './settings/actions';
import { resetStakingActionCreator } from './staking/actions';
import { resetAssetsActionCreator } from './tokens/actions';
import { resetTransfersActionCreator } from './transfers/actions';

/** After a log-out, or on the way to a network where the user has no account yet. */
export const resetAppStateActions = [
  resetAccountActionCreator(),
  resetSettingsActionCreator(),
  resetEntryAttemptActionCreator(),
  resetTransfersActionCreator(),
  resetStakingActionCreator(),
];

/** On the way to a network where the user has accounts. Wrong PINs stay counted. */
export const switchChainResetActions = [
  resetAccountActionCreator(),
  resetTransfersActionCreator(),
  resetStakingActionCreator(),
];

/** All that was loaded for an account. */
export const leaveAccountActions = [
  resetChainAndTavroActionCreator(),
  resetTransfersActionCreator(),
  resetAssetsActionCreator(),
  resetNFTAssetsActionCreator(),
  resetStakingActionCreator(),
];
