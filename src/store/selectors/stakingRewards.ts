import type { BN } from '@libs/tavro-client/bn';
import { numberToBN } from '@libs/tavro-client/kit/amounts';
import { displayNumberAsCurrency } from '@/lib/numbers/display';
import { NumberConverter } from '@/lib/numbers/NumberConverter';
import { ZERO_BN } from '@/lib/numbers/values';
import { appService } from '@/services/appService';
import type { VoterRow } from '@/types/staking';
import { activeAssetTokenSelector } from './activeAsset';
import { activeAssetTransfersInfoSelector } from './activeAssetHistory';
import { createSelector } from './createSelector';
import { currentCurrencySelector } from './settings';
import { delegatorSelector } from './staking';
import { extractValidationsFromTransfers, getTavroTotalRewards } from './tavroDelegation';

/** Returns the reward that can be claimed, in units of 0.0001 NVX. */
export const getNorvixReward = (voter?: VoterRow): BN =>
  voter?.isqualified && Number(voter.claimamount) > 0 ? numberToBN(voter.claimamount, 0) : ZERO_BN;

/** Returns the account's delegations. They are known only while TAVRO on the P-Chain is the active asset. */
export const tavroValidationsSelector = createSelector(
  [activeAssetTransfersInfoSelector],
  extractValidationsFromTransfers,
);

/** Returns the rewards in the smallest unit of the network's own coin. */
export const delegatorRewardSelector = createSelector(
  [delegatorSelector, tavroValidationsSelector],
  (voter, validations) =>
    appService.wallet.isTavroWallet ? getTavroTotalRewards(validations) : getNorvixReward(voter),
);

export const delegatorRewardInCurrencySelector = createSelector(
  [delegatorRewardSelector, currentCurrencySelector, activeAssetTokenSelector],
  (reward, currency, { price }) => {
    const precision = appService.constants.TOKEN_PRECISION;
    const number = new NumberConverter(reward, precision).asBig.times(price);
    return displayNumberAsCurrency({ number, currency, precision, trimMantissa: true });
  },
);

export const delegatorRewardExtendedSelector = createSelector(
  [delegatorSelector, delegatorRewardSelector, delegatorRewardInCurrencySelector],
  (voter, rewardAmountBN, rewardInCurrency) => ({
    rewardAmountBN,
    rewardInCurrency,
    lastclaim: voter && Number(voter.lastclaim),
    isqualified: voter?.isqualified,
  }),
);
