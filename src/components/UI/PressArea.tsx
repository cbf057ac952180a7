import type { ReactNode } from 'react';
import {
  Pressable,
  type PressableProps,
  type StyleProp,
  StyleSheet,
  View,
  type ViewStyle,
} from 'react-native';
import { pressableProps } from '@/platform/input/pressable';
import { inBrowser } from '@/platform/target';

interface Props extends Omit<PressableProps, 'children' | 'hitSlop' | 'style'> {
  style?: StyleProp<ViewStyle>;
  /** The distance in points around the area within which presses count. */
  hitSlop?: number;
  /** Whether the area is dimmed while it is pressed. */
  dimsOnPress?: boolean;
  children?: ReactNode;
}

/** The base of all buttons, keys and rows. The styles for hover and focus are in public/index.html. */
export function PressArea({ style, hitSlop = 0, dimsOnPress = true, children, ...props }: Props) {
  return (
    <Pressable
      role="button"
      {...props}
      {...pressableProps}
      hitSlop={hitSlop}
      style={({ pressed }) => [style, dimsOnPress && pressed && styles.pressed]}
    >
      {children}
      {inBrowser && hitSlop > 0 && <View style={[styles.hitArea, { inset: -hitSlop }]} />}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  pressed: { opacity: 0.5 },
  // Browsers do not support `hitSlop`, so an invisible view takes its place.
  hitArea: { position: 'absolute' },
});
