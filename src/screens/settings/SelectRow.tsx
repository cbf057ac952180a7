import type { ReactNode } from 'react';
import {
  ActivityIndicator,
  type Role,
  type StyleProp,
  StyleSheet,
  type TextStyle,
  View,
} from 'react-native';
import { BigTickIcon } from '@/components/Icons/BigTickIcon';
import { SmallArrowRightIcon } from '@/components/Icons/SmallArrowRightIcon';
import { PressArea } from '@/components/UI/PressArea';
import { Text } from '@/components/UI/Text';
import { wideFocusRing } from '@/platform/input/pressable';
import { Colors, FontSize, LineHeight, MetricsSizes } from '@/theme/theme';
import { Toggle } from './Toggle';

export const ESelectType = {
  /** The row opens another page. */
  open: 'open',
  /** The row switches something on or off. */
  toggle: 'toggle',
  /** The row is one of several choices. */
  select: 'select',
  /** The row shows a spinner. */
  pending: 'pending',
} as const;
export type ESelectType = (typeof ESelectType)[keyof typeof ESelectType];

interface Props {
  title: string;
  titleStyles?: StyleProp<TextStyle>;
  /** The text at the right end. */
  rightTitle?: string;
  rightTitleStyles?: StyleProp<TextStyle>;
  icon?: ReactNode;
  type?: ESelectType;
  /** Whether the toggle is on, or this choice is the current one. */
  selected?: boolean;
  disabled?: boolean;
  /** Receives the opposite of `selected`. */
  callback: (selected: boolean) => void;
  testID?: string;
}

/** The roles of the rows for screen readers. */
const roles: Record<ESelectType, Role> = {
  open: 'button',
  toggle: 'switch',
  select: 'radio',
  pending: 'button',
};

/** A row of the settings. */
export function SelectRow({
  title,
  titleStyles,
  rightTitle,
  rightTitleStyles,
  icon,
  type = ESelectType.open,
  selected = false,
  disabled = false,
  callback,
  testID,
}: Props) {
  const isChoice = type === ESelectType.toggle || type === ESelectType.select;
  return (
    <PressArea
      onPress={() => callback(!selected)}
      disabled={disabled}
      dimsOnPress={type !== ESelectType.toggle}
      style={styles.row}
      role={roles[type]}
      {...wideFocusRing}
      aria-checked={isChoice ? selected : undefined}
      testID={testID}
    >
      {icon}
      <Text style={[styles.title, titleStyles]} numberOfLines={1}>
        {title}
      </Text>
      <View style={styles.right}>
        {rightTitle ? (
          <Text style={[styles.rightTitle, rightTitleStyles]} numberOfLines={1}>
            {rightTitle}
          </Text>
        ) : null}
        {type === ESelectType.open && <SmallArrowRightIcon size={16} />}
        {type === ESelectType.pending && <ActivityIndicator size="small" color={Colors.gray} />}
        {type === ESelectType.toggle && <Toggle isOn={selected} disabled={disabled} />}
        {type === ESelectType.select && selected && <BigTickIcon size={18} strokeWidth={8} />}
      </View>
    </PressArea>
  );
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: MetricsSizes.regular,
    minHeight: 54,
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderBottomColor: Colors.whisper,
  },
  title: {
    flexGrow: 1,
    flexShrink: 1,
    fontSize: FontSize.regular,
    lineHeight: LineHeight.large,
    color: Colors.eerieBlack,
  },
  right: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: MetricsSizes.small,
    maxWidth: '60%',
    pointerEvents: 'none',
  },
  rightTitle: {
    flexShrink: 1,
    fontSize: FontSize.small,
    lineHeight: LineHeight.medium,
    color: Colors.grey,
  },
});
