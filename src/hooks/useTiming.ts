import { useEffect, useRef, useState } from 'react';
import { Animated } from 'react-native';
import { isMotionReduced } from '@/platform/layout/reducedMotion';
import { inBrowser } from '@/platform/target';

interface Timing {
  /** Milliseconds. */
  duration: number;
  delay?: number;
}

/**
 * A value for an opacity or a transform that moves from 0 to `toValue`, and follows it from then on.
 * For widgets of the first screens, which must not wait for reanimated: it is 100 KB.
 */
export function useTiming(toValue: number, { duration, delay }: Timing): Animated.Value {
  const [value] = useState(() => new Animated.Value(0));
  const hasMoved = useRef(false);
  useEffect(() => {
    // From 0 to 0 nothing would move, but a browser would render in every frame.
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
