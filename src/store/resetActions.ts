import { resetAccountActionCreator, resetChainAndTavroActionCreator } from './account/actions';
import { resetEntryAttemptActionCreator } from './entryAttempts/actions';
import { resetNFTAssetsActionCreator } from './nft/actions';
import { resetSettingsActionCreator } from './settings/actions';
import { resetStakingActionCreator } from './staking/actions';
import { resetAssetsActionCreator } from './tokens/actions';
import { resetTransfersActionCreator } from './transfers/actions';

/** These actions run at a log-out, and at a switch to a network where the user has no account yet. */
export const resetAppStateActions = [
  resetAccountActionCreator(),
  resetSettingsActionCreator(),
  resetEntryAttemptActionCreator(),
  resetTransfersActionCreator(),
  resetStakingActionCreator(),
];

/** These run at a switch to a network where the user has accounts. Settings and the count of wrong PINs stay. */
export const switchChainResetActions = [
  resetAccountActionCreator(),
  resetTransfersActionCreator(),
  resetStakingActionCreator(),
];

/** These clear all data that were loaded for an account. */
export const leaveAccountActions = [
  resetChainAndTavroActionCreator(),
  resetTransfersActionCreator(),
  resetAssetsActionCreator(),
  resetNFTAssetsActionCreator(),
  resetStakingActionCreator(),
];
