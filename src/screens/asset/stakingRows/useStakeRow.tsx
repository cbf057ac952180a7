import { useNavigation } from '@react-navigation/native';
import { ClockIcon } from '@/components/Icons/ClockIcon';
import { appService } from '@/services/appService';
import { toast } from '@/services/feedback/toast';
import { useSelector } from '@/store/hooks';
import {
  stakeQuantityInCurrentCurrencySelector,
  stakeQuantityInNVXSelector,
} from '@/store/selectors/activeAssetTexts';
import { hasRewardsSelector } from '@/store/selectors/dataAvailability';
import { aprSelector, stakeQuantitySelector } from '@/store/selectors/staking';
import { delegatorRewardSelector } from '@/store/selectors/stakingRewards';
import { useTranslation } from '@/translations/translate';
import type { WalletScreenProps } from '@/types/routes';
import { EScreens } from '@/types/screens';
import type { StakingRowModel } from './StakingItemRow';

/**
 * Describes the row with the staked amount. On Tavro a press opens the list of delegations with
 * their rewards.
 */
export function useStakeRow(): StakingRowModel {
  const translate = useTranslation();
  const navigation = useNavigation<WalletScreenProps<'Transfers'>['navigation']>();
  const apr = useSelector(aprSelector);
  const isKnown = useSelector(stakeQuantitySelector) !== undefined;
  const subtitle = useSelector(stakeQuantityInNVXSelector);
  const rightTitle = useSelector(stakeQuantityInCurrentCurrencySelector);
  const reward = useSelector(delegatorRewardSelector);
  const isRewardKnown = useSelector(hasRewardsSelector);

  const openRewards = () => {
    if (!isRewardKnown) toast.error(translate('errors.rpcError'));
    else if (reward.isZero()) toast.error(translate('staking.noPendingRewards'));
    else navigation.navigate(EScreens.StakingRewards);
  };
  return {
    title: translate('buttons.staked') + (apr ? ` - ${apr}% APR` : ''),
    icon: <ClockIcon />,
    ...(isKnown && { subtitle, rightTitle }),
    onPress: appService.wallet.isTavroWallet ? openRewards : undefined,
  };
}
