import { memo, type ReactNode } from 'react';
import type { StyleProp, TextStyle, ViewStyle } from 'react-native';
import { MetricsSizes } from '@/theme/theme';
import { PressArea } from './PressArea';
import { Text } from './Text';

export interface ButtonIconProps {
  icon: ReactNode;
  onPress?: () => void;
  /** Stands before the icon. */
  text?: string;
  textStyle?: StyleProp<TextStyle>;
  /** It has no look of its own: size, background and the order of text and icon come from here. */
  style?: StyleProp<ViewStyle>;
  /** How far around it presses count, in points. */
  reach?: number;
  isDisabled?: boolean;
  accessibilityLabel?: string;
  testID?: string;
}

export const ButtonIcon = memo(function ButtonIcon({
  icon,
  onPress,
  text,
  textStyle,
  style,
  reach = MetricsSizes.medium,
  isDisabled,
  accessibilityLabel,
  testID,
}: ButtonIconProps) {
  return (
    <PressArea
      onPress={() => onPress?.()}
      disabled={isDisabled}
      reach={reach}
      style={style}
      aria-label={accessibilityLabel}
      testID={testID}
    >
      {text ? <Text style={textStyle}>{text}</Text> : null}
      {icon}
    </PressArea>
  );
});
