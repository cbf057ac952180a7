import { ActivityIndicator, Animated, type StyleProp, type ViewStyle } from 'react-native';
import { useTiming } from '@/hooks/useTiming';

interface Props {
  color: string;
  style: StyleProp<ViewStyle>;
}

/** Appears after a moment: for what is mostly at hand at once, a spinner would only flash. */
export function LateSpinner({ color, style }: Props) {
  const opacity = useTiming(1, { delay: 250, duration: 150 });
  return (
    <Animated.View style={[style, { opacity }]}>
      <ActivityIndicator color={color} />
    </Animated.View>
  );
}
