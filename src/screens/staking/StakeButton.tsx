import { useNavigation } from '@react-navigation/native';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button, EButtonTheme } from '@/components/UI/Button';
import { EarlyTouchGuard } from '@/components/UI/EarlyTouchGuard';
import { Text } from '@/components/UI/Text';
import { usePayment } from '@/hooks/usePayment';
import { layoutHelper } from '@/platform/layout/layoutHelper';
import { PaidEarlierError } from '@/repositories/payments/payOnce';
import { onlyScreen } from '@/services/navigation';
import { useDispatch } from '@/store/hooks';
import { reloadStake } from '@/store/staking/operations';
import type { StoreOperation } from '@/store/state';
import {
  reloadAfterTransaction,
  selectValidators,
  stake,
  unstake,
} from '@/store/transactions/staking';
import { Colors, FontSize, LineHeight, MetricsSizes } from '@/theme/theme';
import { useTranslation } from '@/translations/translate';
import { EStakingTypes } from '@/types/enums';
import type { StakingScreenProps } from '@/types/routes';
import { EScreens } from '@/types/screens';
import type { StakingOperation } from './stakingOperation';

interface Props extends StakingOperation {
  /** The current stake in NVX. `quantity` is the amount that the button adds or removes. */
  staked: string;
  /** The accounts of the producers to vote for. */
  validators?: string[];
  /** Whether a press opens the choice of producers or sends the transaction. */
  onPressBehavior: 'goToVote' | 'transfer';
  disabled: boolean;
  /** Tells the user why the button is disabled. */
  disabledReason?: string;
  title?: string;
  testID: string;
}

const transactionFor = ({ type, quantity = '', staked, validators = [] }: Props) => {
  if (type === EStakingTypes.SelectValidators) return selectValidators(validators, staked);
  if (type === EStakingTypes.Stake) return stake(quantity, staked, validators);
  return unstake(quantity, staked, validators);
};

const send =
  (props: Props): StoreOperation<Promise<void>> =>
  async (dispatch) => {
    try {
      await dispatch(transactionFor(props));
    } catch (error) {
      debug.error('Error updating stake', error);
      // An earlier attempt was executed after all. The next press must start from the new stake.
      if (error instanceof PaidEarlierError) await dispatch(reloadStake());
      throw error;
    }
    dispatch(reloadAfterTransaction());
  };

export function StakeButton(props: Props) {
  const { type, quantity, disabled, disabledReason, onPressBehavior, testID } = props;
  const translate = useTranslation();
  const dispatch = useDispatch();
  const navigation = useNavigation<StakingScreenProps<'SelectValidators'>['navigation']>();
  const { pay, isPaying } = usePayment();
  const [error, setError] = useState('');
  const message = error || disabledReason;

  const press = () => {
    // `withEnterSubmit` lets Enter press the button even while it is disabled.
    if (disabled || isPaying) return;
    setError('');
    if (onPressBehavior === 'goToVote') {
      return navigation.navigate(EScreens.SelectValidators, { type, quantity });
    }
    pay({
      send: () => dispatch(send(props)),
      // The result replaces the flow's screens, so that the user cannot go back to this button.
      onPaid: () => navigation.dispatch(onlyScreen(EScreens.StakingComplete, { type })),
      describeFailure: (reason) => `${translate('errors.error_updating_stake')}: ${reason}`,
      showFailure: setError,
    });
  };
  return (
    <View style={styles.wrapper} testID="StakeButton-Wrapper">
      {message ? (
        <Text role="alert" style={styles.error}>
          {message}
        </Text>
      ) : null}
      <EarlyTouchGuard>
        <Button
          title={props.title ?? translate('buttons.finish')}
          theme={EButtonTheme.light}
          onPress={press}
          disabled={disabled || isPaying}
          isLoading={isPaying}
          // In the browser no PIN follows, and somebody who types a number and Enter expects the next page.
          withEnterSubmit={type !== EStakingTypes.Unstake}
          testID={`${testID}-StakeButton`}
        />
      </EarlyTouchGuard>
    </View>
  );
}

const styles = StyleSheet.create({
  wrapper: {
    gap: MetricsSizes.small,
    paddingTop: MetricsSizes.small,
    paddingHorizontal: MetricsSizes.large,
    paddingBottom: layoutHelper.getSafeAreaBottomMargin(),
  },
  error: {
    textAlign: 'center',
    fontSize: FontSize.small,
    lineHeight: LineHeight.medium,
    color: Colors.errorText,
  },
});
