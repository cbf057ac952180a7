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
  /** How far around it presses count, in points. */
  reach?: number;
  /** Whether it dims while it is pressed. */
  dims?: boolean;
  children?: ReactNode;
}

/** What buttons, keys and rows are made of. Hover and the keyboard's focus are in public/index.html. */
export function PressArea({ style, reach = 0, dims = true, children, ...props }: Props) {
  return (
    <Pressable
      role="button"
      {...props}
      {...pressableProps}
      hitSlop={reach}
      style={({ pressed }) => [style, dims && pressed && styles.pressed]}
    >
      {children}
      {inBrowser && reach > 0 && <View style={[styles.reach, { inset: -reach }]} />}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  pressed: { opacity: 0.5 },
  // Browsers know no hitSlop.
  reach: { position: 'absolute' },
});
