import { useState } from 'react';
import { ClockIcon } from '@/components/Icons/ClockIcon';
import { Text } from '@/components/UI/Text';
import { TimeCountdown } from '@/components/UI/TimeCountdown';
import { time } from '@/lib/time';
import { toast } from '@/services/feedback/toast';
import { useDispatch, useSelector } from '@/store/hooks';
import {
  unstakeQuantityInCurrentCurrencySelector,
  unstakeQuantityInNVXSelector,
  unstakeTimeLeftSelector,
} from '@/store/selectors/activeAssetTexts';
import { unstakeQuantitySelector } from '@/store/selectors/staking';
import { refundUnstaking } from '@/store/transactions/staking';
import { useTranslation } from '@/translations/translate';
import type { StakingRowModel } from './StakingItemRow';
import { useStakingPayment } from './useStakingPayment';

/**
 * Describes the row with the amount that is being unstaked. A day after the request it is due, and
 * a press collects it. `reload` runs when it becomes due.
 */
export function useUnstakeRow(reload: () => void): StakingRowModel {
  const translate = useTranslation();
  const dispatch = useDispatch();
  const { pay, isBusy } = useStakingPayment();
  const quantity = useSelector(unstakeQuantitySelector) ?? '0';
  const amountText = useSelector(unstakeQuantityInNVXSelector);
  const rightTitle = useSelector(unstakeQuantityInCurrentCurrencySelector);
  const refundTime = useSelector(unstakeTimeLeftSelector);
  const [reachedRefundTime, setReachedRefundTime] = useState<string>();
  const isLocked =
    refundTime !== undefined &&
    refundTime !== reachedRefundTime &&
    time(refundTime).diff(Date.now()) > 0;

  const refund = () =>
    !isBusy &&
    pay({
      send: () => dispatch(refundUnstaking()),
      onPaid: () => toast.success(translate('staking.successfullyRefunded')),
      describeFailure: (reason) => reason,
    });
  const endCountdown = () => {
    setReachedRefundTime(refundTime);
    reload();
  };
  const textWithCountdown = isLocked && (
    <Text>
      {`${amountText} / ${translate('buttons.nextClaimIn')} `}
      <TimeCountdown endtime={refundTime} callback={endCountdown} />
    </Text>
  );
  return {
    title: translate('buttons.unstaking'),
    icon: <ClockIcon />,
    // Without the second part nobody would know that the coins come back only after a press.
    subtitle: textWithCountdown || `${amountText} / ${translate('buttons.claimNow')}`,
    rightTitle,
    hidden: quantity === '0',
    isBusy,
    onPress: isLocked ? undefined : refund,
  };
}
