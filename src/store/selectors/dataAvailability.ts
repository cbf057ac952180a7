import { isRequestError, isRequestPending, isRequestSuccess } from '@/lib/loadStatus';
import { appService } from '@/services/appService';
import { isTavroDao } from '@/services/networks/tokenStubs';
import type { RootState } from '../state';
import { activeAssetTransfersInfoSelector } from './activeAssetHistory';
import { tokensLoadStatusSelector } from './heldAssets';
import { currentCurrencyMultiplierSelector } from './settings';
import { isStakingToken } from './stakedAmounts';
import {
  isDelegatorReadSelector,
  stakeQuantityLoadStatusSelector,
  stakeQuantitySelector,
  unstakeInfoLoadStatusSelector,
  unstakeInfoUpdateStatusSelector,
  unstakeQuantitySelector,
} from './staking';
import { findSameToken, type TokenIdentity } from './tokenIdentity';

// These selectors tell which data have arrived. Without them a missing balance would be shown as
// zero, and users would believe that their money is gone.

export const hasBalancesSelector = ({ tokens }: RootState): boolean => Boolean(tokens.hasAssets);

/**
 * Tells whether prices and the exchange rate have arrived. Only on a test network can all prices be 0.
 * On EVM networks the price of the coin must be there: it has a request of its own, which can fail alone.
 */
export function hasPricesSelector(state: RootState): boolean {
  const { wallet, constants } = appService;
  const hasPrice = state.tokens.all.some(({ account: contract, price }) => {
    const isRelevant = !wallet.isEVMWallet || !contract;
    return isRelevant && (price.usd > 0 || !constants.isMainnet);
  });
  return hasPrice && currentCurrencyMultiplierSelector(state) !== undefined;
}

/**
 * Tells whether the account holds Tavro L2's own token, but its price is missing. This price has a
 * request of its own, which can fail alone.
 */
function lacksOwnTokenPrice({ tokens }: RootState): boolean {
  return (
    appService.constants.isMainnet &&
    tokens.assets.some(({ contract, amount }) => isTavroDao(contract) && amount !== '0') &&
    tokens.all.some(({ account, price }) => isTavroDao(account) && price.usd === 0)
  );
}

const hasStakesSelector = (state: RootState): boolean => {
  const { isNorvixWallet, isEVMWallet } = appService.wallet;
  if (isEVMWallet) return true;
  if (stakeQuantitySelector(state) === undefined) return false;
  // If nothing is being unstaked, an update stores no quantity, only its status.
  return (
    !isNorvixWallet ||
    unstakeQuantitySelector(state) !== undefined ||
    isRequestSuccess(unstakeInfoUpdateStatusSelector(state))
  );
};

/** Tells whether the account's amount of a token is known, including its stake. */
export const hasAmountSelector = (state: RootState, token: TokenIdentity): boolean =>
  hasBalancesSelector(state) &&
  !(state.tokens.lacksAssets && !findSameToken(state.tokens.assets, token)) &&
  (!isStakingToken(token) || hasStakesSelector(state));

/** Tells whether the rewards of staking are known. On Tavro they are read from the history. */
export const hasRewardsSelector = (state: RootState): boolean =>
  appService.wallet.isTavroWallet
    ? activeAssetTransfersInfoSelector(state).list !== undefined
    : isDelegatorReadSelector(state);

/** Tells whether all data for the wallet's total have arrived. */
export const hasTotalSelector = (state: RootState): boolean =>
  hasBalancesSelector(state) &&
  !state.tokens.lacksAssets &&
  hasPricesSelector(state) &&
  !lacksOwnTokenPrice(state) &&
  hasStakesSelector(state);

/** Tells whether the account's NFTs and their value are known. */
export function hasNftValueSelector(state: RootState): boolean {
  const { collections, inventory, initLoadStatus, updateStatus } = state.nft;
  if (collections.collections.length === 0) {
    return isRequestSuccess(initLoadStatus) || isRequestSuccess(updateStatus);
  }
  return inventory.list !== undefined && hasPricesSelector(state);
}

/** Tells whether the first load, or one that the user asked for, is running. */
export const isWalletLoadingSelector = (state: RootState): boolean => {
  const tokens = tokensLoadStatusSelector(state);
  return (
    tokens === undefined ||
    isRequestPending(tokens) ||
    isRequestPending(stakeQuantityLoadStatusSelector(state)) ||
    isRequestPending(unstakeInfoLoadStatusSelector(state))
  );
};

/**
 * Tells whether data on the wallet's home are old or missing, and `isWalletLoadingSelector` returns false.
 * An update in the background does not count as loading.
 */
export const needsRefreshSelector = (state: RootState): boolean =>
  !isWalletLoadingSelector(state) &&
  (isRequestError(state.tokens.lastStatus) || !hasTotalSelector(state));
