import { ActivityIndicator, Animated, type StyleProp, type ViewStyle } from 'react-native';
import { useTiming } from '@/hooks/useTiming';

export type SpinnerSize = 'small' | 'large';

interface Props {
  color: string;
  size?: SpinnerSize;
  style?: StyleProp<ViewStyle>;
}

/** A spinner that appears after a delay, so that it does not flash when the content loads quickly. */
export function DelayedSpinner({ color, size, style }: Props) {
  const opacity = useTiming(1, { delay: 250, duration: 150 });
  return (
    <Animated.View style={[style, { opacity }]}>
      <ActivityIndicator color={color} size={size} />
    </Animated.View>
  );
}
