import { isRequestError, isRequestPending, isRequestSuccess } from '@/lib/loadStatus';
import { appService } from '@/services/appService';
import { ERC_20_TOKEN_STUBS } from '@/services/networks/tokenStubs';
import { TAVRO_DAO_SYMBOL } from '@/types/chains';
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
import type { TokenIdentity } from './tokenIdentity';

// What has not arrived must not read as zero: somebody would believe that the money is gone.

export const hasBalancesSelector = ({ tokens }: RootState): boolean => Boolean(tokens.hasAssets);

/**
 * Only on a test network can nothing at all have a price. That of an EVM network's own coin, which has
 * no contract, has a request to itself, and can be missing alone.
 */
export const hasPricesSelector = (state: RootState): boolean =>
  state.tokens.all.some(
    ({ account, price }) =>
      !(appService.wallet.isEVMWallet && account) &&
      (price.usd > 0 || !appService.constants.isMainnet),
  ) && currentCurrencyMultiplierSelector(state) !== undefined;

/** The price of Tavro L2's own token comes from a service of Norvix, which can fail alone. */
function lacksOwnTokenPrice({ tokens }: RootState): boolean {
  const own = ERC_20_TOKEN_STUBS[TAVRO_DAO_SYMBOL]?.token.address_hash.toLowerCase();
  const isOwn = (contract = '') => contract.toLowerCase() === own;
  return (
    appService.constants.isMainnet &&
    tokens.assets.some(({ contract, amount }) => isOwn(contract) && amount !== '0') &&
    tokens.all.some(({ account, price }) => isOwn(account) && price.usd === 0)
  );
}

const hasStakesSelector = (state: RootState): boolean => {
  const { isNorvixWallet, isEVMWallet } = appService.wallet;
  if (isEVMWallet) return true;
  if (stakeQuantitySelector(state) === undefined) return false;
  return (
    !isNorvixWallet ||
    unstakeQuantitySelector(state) !== undefined ||
    isRequestSuccess(unstakeInfoUpdateStatusSelector(state))
  );
};

/** Whether it is known how much the account has of the token: what is staked counts, too. */
export const hasAmountSelector = (state: RootState, token: TokenIdentity): boolean =>
  hasBalancesSelector(state) &&
  !(token.contract && state.tokens.lacksTokens) &&
  (!isStakingToken(token) || hasStakesSelector(state));

/** Whether it is known what the stake has earned. On Tavro the history tells. */
export const hasRewardsSelector = (state: RootState): boolean =>
  appService.wallet.isTavroWallet
    ? activeAssetTransfersInfoSelector(state).list !== undefined
    : isDelegatorReadSelector(state);

/** Whether all is there that the wallet's total is made of. */
export const hasTotalSelector = (state: RootState): boolean =>
  hasBalancesSelector(state) &&
  !state.tokens.lacksTokens &&
  hasPricesSelector(state) &&
  !lacksOwnTokenPrice(state) &&
  hasStakesSelector(state);

/** Whether it is known which NFTs the account holds, and what they are worth. */
export function hasNftValueSelector(state: RootState): boolean {
  const { collections, inventory, initLoadStatus, updateStatus } = state.nft;
  if (collections.collections.length === 0) {
    return isRequestSuccess(initLoadStatus) || isRequestSuccess(updateStatus);
  }
  return inventory.list.length > 0 && hasPricesSelector(state);
}

/** Whether the first load, or one that the user asked for, is under way. */
export const isWalletLoadingSelector = (state: RootState): boolean => {
  const tokens = tokensLoadStatusSelector(state);
  return (
    tokens === undefined ||
    isRequestPending(tokens) ||
    isRequestPending(stakeQuantityLoadStatusSelector(state)) ||
    isRequestPending(unstakeInfoLoadStatusSelector(state))
  );
};

/** Whether something on the wallet's home is old or missing, and nobody is fetching it. */
export const needsRefreshSelector = (state: RootState): boolean =>
  !isWalletLoadingSelector(state) &&
  (isRequestError(state.tokens.lastStatus) || !hasTotalSelector(state));
