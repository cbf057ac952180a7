import { memo, type ReactNode } from 'react';
import type { StyleProp, TextStyle, ViewStyle } from 'react-native';
import { MetricsSizes } from '@/theme/theme';
import { PressArea } from './PressArea';
import { Text } from './Text';

export interface ButtonIconProps {
  icon: ReactNode;
  onPress?: () => void;
  /** A text before the icon. */
  text?: string;
  textStyle?: StyleProp<TextStyle>;
  /** The button has no style of its own, so this sets the size, the background and the direction. */
  style?: StyleProp<ViewStyle>;
  /** The distance in points around the button within which presses count. */
  hitSlop?: number;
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
  hitSlop = MetricsSizes.medium,
  isDisabled,
  accessibilityLabel,
  testID,
}: ButtonIconProps) {
  return (
    <PressArea
      onPress={() => onPress?.()}
      disabled={isDisabled}
      hitSlop={hitSlop}
      style={style}
      aria-label={accessibilityLabel}
      testID={testID}
    >
      {text ? <Text style={textStyle}>{text}</Text> : null}
      {icon}
    </PressArea>
  );
});
