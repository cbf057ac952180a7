import { ActivityIndicator, StyleSheet } from 'react-native';
import { SmallArrowBottomIcon } from '@/components/Icons/SmallArrowBottomIcon';
import { SmallArrowRightIcon } from '@/components/Icons/SmallArrowRightIcon';
import { Colors } from '@/theme/theme';
import type { ValidatorSlot } from './useValidatorSelectionSlots';
import { ValidatorItem } from './ValidatorItem';

interface Props {
  validators: readonly ValidatorSlot[];
  isLoading: boolean;
  onPress: (index: number) => void;
}

/** Lists the slots of the vote. Each shows a chosen validator, or asks the user to choose one. */
export function ValidatorSelectionList({ validators, isLoading, onPress }: Props) {
  if (isLoading) {
    return (
      <ActivityIndicator
        size="large"
        color={Colors.white}
        style={styles.loader}
        testID="SelectValidators-Loader"
      />
    );
  }
  return validators.map((producer, index) => {
    const Arrow = producer ? SmallArrowRightIcon : SmallArrowBottomIcon;
    return (
      <ValidatorItem
        // biome-ignore lint/suspicious/noArrayIndexKey: a slot has no identity but its position
        key={index}
        producer={producer}
        right={
          <Arrow
            size={24}
            color={Colors.white}
            testID="SelectValidators-Item-ValidatorItem-Right"
          />
        }
        onPress={() => onPress(index)}
        testID="SelectValidators-Item"
      />
    );
  });
}

const styles = StyleSheet.create({ loader: { flex: 1 } });
