import { type StyleProp, StyleSheet, type ViewStyle } from 'react-native';
import Animated, { useReducedMotion } from 'react-native-reanimated';
import { Colors } from '@/types/theme';

interface Props {
  width: number;
  height: number;
  isDark?: boolean;
  style?: StyleProp<ViewStyle>;
}

/** Stands, slowly breathing, where something will be when it has loaded. */
export function Skeleton({ width, height, isDark, style }: Props) {
  const isStill = useReducedMotion();
  return (
    <Animated.View
      style={[
        styles.block,
        !isStill && breathing,
        isDark && styles.dark,
        { width, height, borderRadius: Math.min(height / 2, 8) },
        style,
      ]}
    />
  );
}

const breathing = {
  animationName: { from: { opacity: 1 }, to: { opacity: 0.45 } },
  animationDuration: '900ms',
  animationTimingFunction: 'ease-in-out',
  animationDirection: 'alternate',
  animationIterationCount: 'infinite',
} as const;

const styles = StyleSheet.create({
  block: { backgroundColor: Colors.whiteSmoke },
  dark: { backgroundColor: Colors.gray34 },
});
