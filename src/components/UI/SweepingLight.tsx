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

/** An SVG circle that moves back and forth, even while the start of the app keeps JavaScript busy. */
export function SweepingLight({ fill, radius, to, duration }: SweepingLightProps) {
  const progress = useSharedValue(0);
  useEffect(() => {
    progress.set(
      withRepeat(withTiming(1, { duration, easing: Easing.inOut(Easing.exp) }), -1, true),
    );
  }, [progress, duration]);
  const position = useAnimatedProps(() => ({
    cx: to.x * progress.get(),
    cy: to.y * progress.get(),
  }));
  return <AnimatedCircle r={radius} fill={fill} animatedProps={position} />;
}
