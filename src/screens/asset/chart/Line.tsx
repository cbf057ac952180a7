import { memo, useId, useLayoutEffect } from 'react';
import Animated, {
  Easing,
  useAnimatedProps,
  useDerivedValue,
  useSharedValue,
  withTiming,
} from 'react-native-reanimated';
import { Defs, LinearGradient, Path, Stop, Svg } from 'react-native-svg';
import { Colors } from '@/theme/theme';
import { curveThrough } from './curve';
import { GRAPH_HEIGHT, GRAPH_INSET, nearestIndex, type Plot } from './scale';

const AnimatedPath = Animated.createAnimatedComponent(Path);
const morphing = { duration: 350, easing: Easing.out(Easing.cubic) };
/** The margin for the line's round ends. */
const LINE_MARGIN = 4;

/** The x coordinates of the points, and their y coordinates before and after an animation. */
interface Morph {
  xs: number[];
  from: number[];
  to: number[];
}

function interpolateYs({ from, to }: Morph, progress: number): number[] {
  'worklet';
  return to.map((y, i) => y + ((from[i] ?? y) - y) * (1 - progress));
}

/** Renders the prices as a line with a shade below it. New prices animate the line's shape. */
export const Line = memo(function Line({ plot, width }: { plot: Plot; width: number }) {
  const { xs, ys } = plot;
  const morph = useSharedValue<Morph>({
    xs,
    from: ys.map(() => GRAPH_HEIGHT - GRAPH_INSET),
    to: ys,
  });
  const progress = useSharedValue(0);
  useLayoutEffect(() => {
    // The animation starts from the line's current shape, which may be in the middle of an earlier
    // animation.
    const before = morph.get();
    const shownYs = interpolateYs(before, progress.get());
    morph.set({ xs, from: xs.map((x) => shownYs[nearestIndex(before.xs, x)] ?? 0), to: ys });
    progress.set(0);
    progress.set(withTiming(1, morphing));
  }, [xs, ys, morph, progress]);

  const curve = useDerivedValue(() =>
    curveThrough(morph.get().xs, interpolateYs(morph.get(), progress.get())),
  );
  const line = useAnimatedProps(() => ({ d: curve.get() }));
  const shade = useAnimatedProps(() => ({
    d: `${curve.get()}V${GRAPH_HEIGHT}H${morph.get().xs[0] ?? 0}Z`,
  }));

  const gradient = `shade${useId().replace(/\W/g, '')}`;
  return (
    <Svg
      width={width + 2 * LINE_MARGIN}
      height={GRAPH_HEIGHT}
      viewBox={`${-LINE_MARGIN} 0 ${width + 2 * LINE_MARGIN} ${GRAPH_HEIGHT}`}
      style={{ marginLeft: -LINE_MARGIN, pointerEvents: 'none' }}
      aria-hidden
    >
      <Defs>
        <LinearGradient id={gradient} x1="0" y1="0" x2="0" y2="1">
          <Stop offset="0" stopColor={Colors.black} stopOpacity={0.3} />
          <Stop offset="0.5" stopColor={Colors.black} stopOpacity={0.06} />
          <Stop offset="0.9" stopColor={Colors.black} stopOpacity={0} />
        </LinearGradient>
      </Defs>
      <AnimatedPath animatedProps={shade} fill={`url(#${gradient})`} />
      <AnimatedPath
        animatedProps={line}
        fill="none"
        stroke={Colors.eerieBlack}
        strokeWidth={strokeWidthFor(xs.length, width)}
        strokeLinecap="round"
        strokeLinejoin="round"
      />
    </Svg>
  );
});

/**
 * Returns the thickness of the line: thinner if the points lie close together, and that of a visible dot if
 * there is only one.
 */
function strokeWidthFor(count: number, width: number): number {
  if (count === 1) return 2 * LINE_MARGIN;
  return width / count < 3 ? 2 : 3;
}
