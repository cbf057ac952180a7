import { type StyleProp, StyleSheet, View, type ViewProps, type ViewStyle } from 'react-native';
import Animated, { useReducedMotion } from 'react-native-reanimated';
import { Colors } from '@/theme/theme';

interface Props {
  width: number;
  height: number;
  isDark?: boolean;
  style?: StyleProp<ViewStyle>;
}

/** A placeholder for content that is loading. It must be rendered inside `SkeletonGroup`. */
export const Skeleton = ({ width, height, isDark, style }: Props) => (
  <View
    style={[
      styles.block,
      isDark && styles.dark,
      { width, height, borderRadius: Math.min(height / 2, 8) },
      style,
    ]}
  />
);

/** Fades the skeletons inside it in and out. One animation for all costs far less than one for each. */
export function SkeletonGroup(props: Omit<ViewProps, 'style'>) {
  const isMotionReduced = useReducedMotion();
  return <Animated.View {...props} style={!isMotionReduced && pulsing} />;
}

const pulsing = {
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
