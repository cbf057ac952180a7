import type { ReactElement, ReactNode } from 'react';
import { StyleSheet } from 'react-native';
import { BinIcon } from '@/components/Icons/BinIcon';
import { ButtonIcon } from '@/components/UI/ButtonIcon';
import { PressArea } from '@/components/UI/PressArea';
import { SwipeRow } from '@/components/UI/SwipeRow';
import { Text } from '@/components/UI/Text';
import { Colors, FontSize, MetricsSizes } from '@/theme/theme';
import { useTranslation } from '@/translations/translate';

export const ESwipeableActionType = { delete: 'delete' } as const;

interface Props {
  type: keyof typeof ESwipeableActionType;
  callback(): void;
  /** Renders the row with the bin, which reveals the action. */
  children(bin: ReactElement): ReactNode;
}

/** A row that reveals an action at its right end when it is swiped or its bin is pressed. */
export function SwipeableView({ type, callback, children }: Props) {
  const translate = useTranslation();
  const action = (
    <PressArea onPress={() => callback()} style={styles.action} testID="SwipeableView-DeleteAction">
      <Text style={styles.label}>{translate(`buttons.${type}`)}</Text>
    </PressArea>
  );
  return (
    <SwipeRow action={action}>
      {(open) =>
        children(
          <ButtonIcon
            icon={<BinIcon size={20} color={Colors.grey} />}
            onPress={open}
            accessibilityLabel={translate(`buttons.${type}`)}
            style={styles.bin}
            testID="SwipeableView-Bin"
          />,
        )
      }
    </SwipeRow>
  );
}

const styles = StyleSheet.create({
  action: {
    justifyContent: 'center',
    paddingHorizontal: MetricsSizes.large,
    backgroundColor: Colors.cinnabar,
    outlineColor: Colors.white,
    outlineOffset: -6,
  },
  bin: { marginLeft: MetricsSizes.small },
  label: { fontSize: FontSize.regular, color: Colors.white },
});
