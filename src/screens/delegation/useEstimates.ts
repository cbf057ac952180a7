import { BN } from '@libs/tavro-client/bn';
import { bnToBig } from '@libs/tavro-client/kit/amounts';
import { useCurrentCurrencyAmount } from '@/hooks/useAmountTexts';
import { displayNumberAsAsset } from '@/lib/numbers/display';
import { ONE_SECOND } from '@/lib/time';
import { AMOUNT_PRECISION } from '@/services/networks/constants/amounts';
import { useRepositories, useSelector } from '@/store/hooks';
import { activeAssetTokenSelector } from '@/store/selectors/activeAsset';
import { tavroCurrentSupplySelector } from '@/store/selectors/staking';
import { EBlockchains, TAVRO_SYMBOL, TAVRO_TOKEN_PRECISION } from '@/types/chains';
import type { RepositoriesTavro } from '@/types/repositories';
import { getAssumedStart } from './stakingDates';
import { calculateStakingFee, calculateStakingReward } from './stakingReward';

/** Returns the repositories of the Tavro family. Delegation exists on Tavro networks only. */
export function useTavroRepositories(): RepositoriesTavro {
  const repositories = useRepositories();
  if (repositories.family !== EBlockchains.TAVRO) throw new Error('Not a Tavro network');
  return repositories;
}

/** Formats an amount in base units as TAVRO. */
export const displayTavro = (amount: BN): string =>
  displayNumberAsAsset(
    bnToBig(amount, TAVRO_TOKEN_PRECISION),
    TAVRO_SYMBOL,
    AMOUNT_PRECISION,
    true,
  );

function useInCurrency(amount: BN): string {
  const { price } = useSelector(activeAssetTokenSelector);
  return useCurrentCurrencyAmount(bnToBig(amount, TAVRO_TOKEN_PRECISION).times(price));
}

/** Estimates the reward before the validator takes its share. */
export function useEstimatedReward(amount: BN, endDate: number) {
  const { networkID } = useTavroRepositories();
  const supply = new BN(useSelector(tavroCurrentSupplySelector) ?? 0);
  const duration = (endDate - getAssumedStart()) / ONE_SECOND;
  const estimatedRewardBN = calculateStakingReward(networkID, amount, duration, supply);
  return {
    estimatedRewardBN,
    estimatedRewardAsAsset: displayTavro(estimatedRewardBN),
    estimatedRewardInCurrency: useInCurrency(estimatedRewardBN),
  };
}

export function useStakingFee(reward: BN, validatorFee: number) {
  const fee = calculateStakingFee(reward, validatorFee);
  return {
    feeBig: bnToBig(fee, TAVRO_TOKEN_PRECISION),
    feeAsAsset: displayTavro(fee),
    feeInCurrency: useInCurrency(fee),
  };
}
