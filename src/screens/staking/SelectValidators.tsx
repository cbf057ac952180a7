import { useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { StakingStepsHeader } from '@/components/staking/StakingStepsHeader';
import { ErrorMessage } from '@/components/UI/ErrorMessage';
import { recentSelectedValidatorsSelector } from '@/services/accounts/accountSelectors';
import { useSelector } from '@/store/hooks';
import { delegatorSelector, stakeAmountSelector } from '@/store/selectors/staking';
import { describeChangedStake } from '@/store/transactions/staking';
import { Colors, MetricsSizes } from '@/theme/theme';
import { useTranslation } from '@/translations/translate';
import type { StakingScreenProps } from '@/types/routes';
import { SelectValidatorModal } from './SelectValidatorModal';
import { StakeButton } from './StakeButton';
import { canConfirm, remainingOperation } from './stakingOperation';
import { useLoadNorvixValidators } from './useLoadNorvixValidators';
import { useValidatorSelectionSlots } from './useValidatorSelectionSlots';
import { ValidatorSelectionList } from './ValidatorSelectionList';

/**
 * The step in which the user votes for four producers. Its button sends the vote, together with the
 * change of the stake if there is one.
 */
export function SelectValidators({ route: { params } }: StakingScreenProps<'SelectValidators'>) {
  const translate = useTranslation();
  const { validators, isLoading } = useLoadNorvixValidators();
  const votes = useSelector(recentSelectedValidatorsSelector);
  const isQualified = useSelector((state) => Boolean(delegatorSelector(state)?.isqualified));
  const staked = useSelector(stakeAmountSelector);
  const [initialStake] = useState(staked);
  // If another device has made the stake smaller, the user has to enter the total again.
  const hasDecreased = staked.lt(initialStake);
  const operation = remainingOperation(params, staked.minus(initialStake));
  const { validatorSlots, fillSlot } = useValidatorSelectionSlots(votes, validators);
  /** The index of the slot that the open sheet fills. */
  const [activeSlotIndex, setActiveSlotIndex] = useState<number>();
  const closeSheet = () => setActiveSlotIndex(undefined);

  const owners = validatorSlots.flatMap((slot) => slot?.owner ?? []);
  return (
    <View style={styles.screen} testID="SelectValidators-Container">
      {/* The title scrolls with the list, because large text would otherwise leave no room for the list. */}
      <ScrollView
        bounces={false}
        contentContainerStyle={styles.content}
        testID="ValidatorList-ScrollView"
      >
        <StakingStepsHeader testID="SelectValidators" wrapperStyle={styles.header} />
        <ValidatorSelectionList
          validators={validatorSlots}
          isLoading={isLoading}
          onPress={setActiveSlotIndex}
        />
      </ScrollView>
      {!isLoading && validators.length === 0 && (
        <ErrorMessage message={translate('errors.rpcError')} style={styles.error} />
      )}
      <StakeButton
        {...operation}
        staked={staked.toFixed()}
        validators={owners}
        // While the producers load, no votes are visible yet. If the user pressed Enter twice
        // on the page before by mistake, the second press would already stake here.
        disabled={isLoading || hasDecreased || !canConfirm(operation, owners.length, isQualified)}
        disabledReason={hasDecreased ? describeChangedStake(staked) : undefined}
        onPressBehavior="transfer"
        testID="SelectValidators-StakeButton"
      />
      <SelectValidatorModal
        validators={validators}
        selectedValidators={owners}
        onSelectValidator={(producer) => {
          if (activeSlotIndex !== undefined) fillSlot(activeSlotIndex, producer);
          closeSheet();
        }}
        isOpen={activeSlotIndex !== undefined}
        onClose={closeSheet}
        testID="SelectValidatorsModal"
      />
    </View>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: Colors.black },
  content: { flexGrow: 1 },
  header: { marginHorizontal: MetricsSizes.large, marginBottom: MetricsSizes.regular },
  error: { marginHorizontal: MetricsSizes.large },
});
