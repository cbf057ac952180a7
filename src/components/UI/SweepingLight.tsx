import { useEffect } from 'react';
import Animated, {
  Easing,
  useAnimatedProps,
  useSharedValue,
  withRepeat,
  withTiming,
} from 'react-native-reanimated';
import { Circle } from 'react-native-svg';

const AnimatedCircle = Animated.createAnimatedComponent(Circle);

export interface SweepingLightProps {
  fill: string;
  radius: number;
  /** The end of the movement, which begins at the origin. */
  to: { x: number; y: number };
  /** The time from one end to the other in milliseconds. */
  duration: number;
}

/** An SVG circle that moves back and forth, even while JavaScript is busy with the start. */
export function SweepingLight({ fill, radius, to, duration }: SweepingLightProps) {
  const way = useSharedValue(0);
  useEffect(() => {
    way.set(withRepeat(withTiming(1, { duration, easing: Easing.inOut(Easing.exp) }), -1, true));
  }, [way, duration]);
  const place = useAnimatedProps(() => ({ cx: to.x * way.get(), cy: to.y * way.get() }));
  return <AnimatedCircle r={radius} fill={fill} animatedProps={place} />;
}
