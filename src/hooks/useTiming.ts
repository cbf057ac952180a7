import { useEffect, useRef, useState } from 'react';
import { Animated } from 'react-native';
import { isMotionReduced } from '@/platform/layout/reducedMotion';
import { inBrowser } from '@/platform/target';

interface Timing {
  /** The duration of the movement in milliseconds. */
  duration: number;
  delay?: number;
}

/**
 * Returns a value for an opacity or a transform that moves from 0 to `toValue`, and follows
 * `toValue` from then on. Widgets of the first screens use it because they must not wait for
 * reanimated, a package of 100 KB.
 */
export function useTiming(toValue: number, { duration, delay }: Timing): Animated.Value {
  const [value] = useState(() => new Animated.Value(0));
  const hasMoved = useRef(false);
  useEffect(() => {
    // An animation from 0 to 0 would move nothing, but a browser would render every frame of it.
    hasMoved.current ||= toValue !== 0;
    if (!hasMoved.current) return;
    const animation = Animated.timing(value, {
      toValue,
      delay,
      duration: isMotionReduced() ? 0 : duration,
      useNativeDriver: !inBrowser,
    });
    animation.start();
    return () => animation.stop();
  }, [value, toValue, duration, delay]);
  return value;
}
