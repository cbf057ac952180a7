import { memo, useId, useLayoutEffect, useState } from 'react';
import Animated, {
  Easing,
  useAnimatedProps,
  useDerivedValue,
  useSharedValue,
  withTiming,
} from 'react-native-reanimated';
import { Defs, LinearGradient, Path, Stop, Svg } from 'react-native-svg';
import { Colors } from '@/types/theme';
import { curveThrough } from './curve';
import { GRAPH_HEIGHT, GRAPH_INSET, nearestIndex, type Plot } from './scale';

const AnimatedPath = Animated.createAnimatedComponent(Path);
const morphing = { duration: 350, easing: Easing.out(Easing.cubic) };
/** Room for the line's round ends. */
const EDGE = 4;

/** The prices as a line with a shade beneath it. A new line grows out of the one before. */
export const Line = memo(function Line({ plot, width }: { plot: Plot; width: number }) {
  const { xs, ys } = plot;
  const [plots, setPlots] = useState<{ now: Plot; before?: Plot }>({ now: plot });
  if (plots.now !== plot) setPlots({ now: plot, before: plots.now });

  const shape = useSharedValue({ xs, from: ys, to: ys });
  const progress = useSharedValue(1);
  useLayoutEffect(() => {
    const { now, before } = plots;
    const from = now.xs.map(
      (x) => before?.ys[nearestIndex(before.xs, x)] ?? GRAPH_HEIGHT - GRAPH_INSET,
    );
    shape.set({ xs: now.xs, from, to: now.ys });
    progress.set(0);
    progress.set(withTiming(1, morphing));
  }, [plots, shape, progress]);

  const curve = useDerivedValue(() => {
    const { xs, from, to } = shape.get();
    const left = 1 - progress.get();
    return curveThrough(
      xs,
      to.map((y, i) => y + ((from[i] ?? y) - y) * left),
    );
  });
  const line = useAnimatedProps(() => ({ d: curve.get() }));
  const shade = useAnimatedProps(() => ({
    d: `${curve.get()}V${GRAPH_HEIGHT}H${shape.get().xs[0] ?? 0}Z`,
  }));

  const gradient = `shade${useId().replace(/\W/g, '')}`;
  return (
    <Svg
      width={width + 2 * EDGE}
      height={GRAPH_HEIGHT}
      viewBox={`${-EDGE} 0 ${width + 2 * EDGE} ${GRAPH_HEIGHT}`}
      style={{ marginLeft: -EDGE, pointerEvents: 'none' }}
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
        strokeWidth={thicknessOf(xs.length, width)}
        strokeLinecap="round"
        strokeLinejoin="round"
      />
    </Svg>
  );
});

/** Where points lie closer than the line is thick, it would turn into a blot. */
function thicknessOf(count: number, width: number): number {
  if (count === 1) return 2 * EDGE;
  return width / count < 3 ? 2 : 3;
}
