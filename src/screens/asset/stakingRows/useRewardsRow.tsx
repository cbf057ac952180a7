import { DollarIcon } from '@/components/Icons/DollarIcon';
import { Text } from '@/components/UI/Text';
import { TimeCountdown } from '@/components/UI/TimeCountdown';
import { useActiveAssetAmount } from '@/hooks/useAmountTexts';
import { useHasPassed } from '@/hooks/useHasPassed';
import { NumberConverter } from '@/lib/numbers/NumberConverter';
import { endDate, getHMSFormatTimeLeft, unixTime } from '@/lib/time';
import { appService } from '@/services/appService';
import { confirmAlert } from '@/services/feedback/confirmAlert';
import { toast } from '@/services/feedback/toast';
import { bugReporter } from '@/services/reporting/bugReporter';
import { useDispatch, useSelector } from '@/store/hooks';
import { hasRewardsSelector } from '@/store/selectors/dataAvailability';
import { stakeAmountSelector } from '@/store/selectors/staking';
import { delegatorRewardExtendedSelector } from '@/store/selectors/stakingRewards';
import { claimRewards } from '@/store/transactions/staking';
import { useTranslation } from '@/translations/translate';
import { EConfirmButtonStyle } from '@/types/feedback';
import type { StakingRowModel } from './StakingItemRow';
import { useStakingPayment } from './useStakingPayment';

const DAYS_BETWEEN_CLAIMS = 1;

/** Describes the row with the rewards of the stake. On Norvix they can be claimed once a day. */
export function useRewardsRow(): StakingRowModel {
  const translate = useTranslation();
  const dispatch = useDispatch();
  const { pay, isBusy } = useStakingPayment();
  const { rewardAmountBN, rewardInCurrency, lastclaim, isqualified } = useSelector(
    delegatorRewardExtendedSelector,
  );
  const isKnown = useSelector(hasRewardsSelector);
  const hasStake = useSelector(stakeAmountSelector).gt(0);
  const reward = new NumberConverter(rewardAmountBN, appService.constants.TOKEN_PRECISION);
  const rewardText = useActiveAssetAmount(reward.asBig, reward.decimals);
  const hasReward = reward.asBig.gt(0);
  const nextClaim = endDate(unixTime(lastclaim || 0), DAYS_BETWEEN_CLAIMS);
  const isLocked = !useHasPassed(nextClaim.valueOf());

  const claim = (restake: boolean) => () =>
    pay({
      send: () => dispatch(claimRewards(reward.asString, restake)),
      onPaid: () => {
        toast.success(translate('staking.successfullyClaimed'));
        bugReporter.logEvent('OnStakeClaimSuccess');
      },
      describeFailure: () => translate('errors.something_went_wrong'),
    });
  const press = () => {
    if (isBusy) return;
    if (!isKnown) {
      toast.error(translate('errors.rpcError'));
    } else if (!hasReward) {
      // A stake earns nothing if its votes, which can come from a site, are too few. Without a stake no vote helps.
      const lacksVotes = hasStake && !isqualified;
      toast.error(
        translate(lacksVotes ? 'descriptions.staking.voteProducers' : 'staking.noStakingRewards'),
      );
    } else if (isLocked) {
      const { hours, minutes, seconds } = getHMSFormatTimeLeft(nextClaim);
      toast.error(translate('staking.waitSomeTime', { time: `${hours}:${minutes}:${seconds}` }));
    } else {
      const buttons = [
        { text: translate('no'), onPress: claim(false) },
        { text: translate('yes'), onPress: claim(true) },
        { text: translate('cancel'), style: EConfirmButtonStyle.cancel },
      ];
      const closeOnOverlayClick = true;
      confirmAlert(translate('staking.doYouWantToRestake'), '', buttons, closeOnOverlayClick);
    }
  };

  const textWithCountdown = hasReward && isLocked && (
    <Text>
      {`${rewardText} / ${translate('buttons.nextClaimIn')} `}
      <TimeCountdown endtime={nextClaim.format()} />
    </Text>
  );
  const { isNorvixWallet } = appService.wallet;
  return {
    title: translate('staking.stakingRewards'),
    icon: <DollarIcon />,
    ...(isKnown && { subtitle: textWithCountdown || rewardText, rightTitle: rewardInCurrency }),
    isBusy,
    hasClaimButton: isNorvixWallet,
    onPress: isNorvixWallet ? press : undefined,
  };
}
