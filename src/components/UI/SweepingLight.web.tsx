import { isMotionReduced } from '@/platform/layout/reducedMotion';
import type { SweepingLightProps } from './SweepingLight';

const EASE_IN_OUT_EXPO = '0.87 0 0.13 1';

/** The browser animates the circle, so that the splash screen need not wait for reanimated to load. */
export const SweepingLight = ({ fill, radius, to, duration }: SweepingLightProps) => (
  <circle r={radius} fill={fill}>
    {!isMotionReduced() && (
      <animateTransform
        attributeName="transform"
        type="translate"
        values={`0 0; ${to.x} ${to.y}; 0 0`}
        calcMode="spline"
        keyTimes="0; 0.5; 1"
        keySplines={`${EASE_IN_OUT_EXPO}; ${EASE_IN_OUT_EXPO}`}
        dur={`${2 * duration}ms`}
        repeatCount="indefinite"
      />
    )}
  </circle>
);
