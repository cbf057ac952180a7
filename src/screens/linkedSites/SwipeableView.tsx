import type { ReactNode } from 'react';
import { StyleSheet } from 'react-native';
import { PressArea } from '@/components/UI/PressArea';
import { SwipeRow } from '@/components/UI/SwipeRow';
import { Text } from '@/components/UI/Text';
import { Colors, FontSize, MetricsSizes } from '@/theme/theme';
import { useTranslation } from '@/translations/translate';

export const ESwipeableActionType = { delete: 'delete' } as const;

interface Props {
  type: keyof typeof ESwipeableActionType;
  callback(): void;
  children: ReactNode;
}

/** A row that reveals an action at its right end when swiped. */
export function SwipeableView({ type, callback, children }: Props) {
  const translate = useTranslation();
  const action = (
    <PressArea onPress={() => callback()} style={styles.action} testID="SwipeableView-DeleteAction">
      <Text style={styles.label}>{translate(`buttons.${type}`)}</Text>
    </PressArea>
  );
  return <SwipeRow action={action}>{children}</SwipeRow>;
}

const styles = StyleSheet.create({
  action: {
    justifyContent: 'center',
    paddingHorizontal: MetricsSizes.large,
    backgroundColor: Colors.cinnabar,
    outlineColor: Colors.white,
    outlineOffset: -6,
  },
  label: { fontSize: FontSize.regular, color: Colors.white },
});
