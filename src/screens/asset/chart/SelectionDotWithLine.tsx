import { StyleSheet } from 'react-native';
import Animated, {
  type SharedValue,
  useAnimatedStyle,
  useDerivedValue,
  withSpring,
  withTiming,
} from 'react-native-reanimated';
import { Text } from '@/components/UI/Text';
import { inBrowser } from '@/platform/target';
import { Colors, FontFamily, FontSize, MetricsSizes } from '@/theme/theme';
import type { Plot } from './scale';

interface Props {
  plot: Plot;
  width: number;
  /** The index of the selected point, or of the last one that was selected. */
  index: SharedValue<number>;
  isActive: SharedValue<boolean>;
  value: string;
  date: string;
}

const DOT_SIZE = 12;
const DATE_WIDTH = 120;
const LABEL_HEIGHT = 20;
/**
 * If the point is closer than this to the right edge, the price moves to the left edge, so that it
 * does not cover the point.
 */
const PRICE_WIDTH = 100;
const popping = { mass: 1, stiffness: 1000, damping: 50 };

/** A crosshair on the selected point, with the price at the side and the time below. */
export function SelectionDotWithLine({
  plot: { xs, ys },
  width,
  index,
  isActive,
  ...texts
}: Props) {
  const point = useDerivedValue(() => {
    const i = Math.min(index.get(), xs.length - 1);
    return { x: xs[i] ?? 0, y: ys[i] ?? 0 };
  });
  const opacity = useDerivedValue(() => withTiming(isActive.get() ? 1 : 0, { duration: 120 }));
  const scale = useDerivedValue(() => withSpring(isActive.get() ? 1 : 0, popping));

  const fading = useAnimatedStyle(() => ({ opacity: opacity.get() }));
  const vertical = useAnimatedStyle(() => ({ transform: [{ translateX: point.get().x }] }));
  const horizontal = useAnimatedStyle(() => ({ transform: [{ translateY: point.get().y }] }));
  const dot = useAnimatedStyle(() => ({
    transform: [
      { translateX: point.get().x },
      { translateY: point.get().y },
      { scale: scale.get() },
    ],
  }));
  const price = useAnimatedStyle(() => ({
    alignItems: point.get().x > width - PRICE_WIDTH ? 'flex-start' : 'flex-end',
    transform: [{ translateY: point.get().y }],
  }));
  const date = useAnimatedStyle(() => {
    const left = Math.max(0, Math.min(point.get().x - DATE_WIDTH / 2, width - DATE_WIDTH));
    return { transform: [{ translateX: left }] };
  });

  return (
    <Animated.View style={[styles.marks, fading]} aria-hidden testID="PriceChart-Crosshair">
      <Animated.View style={[styles.vertical, vertical]} />
      <Animated.View style={[styles.horizontal, horizontal]} />
      <Animated.View style={[styles.price, price]}>
        <Text style={styles.label} maxFontSizeMultiplier={1.4} testID="PriceChart-Value">
          {texts.value}
        </Text>
      </Animated.View>
      <Animated.View style={[styles.date, date]}>
        <Text
          style={styles.label}
          allowFontScaling={false}
          numberOfLines={1}
          testID="PriceChart-Date"
        >
          {texts.date}
        </Text>
      </Animated.View>
      <Animated.View style={[styles.dot, dot]} />
    </Animated.View>
  );
}

/**
 * The crosshair has its own layer. Otherwise its movement would make a browser repaint the chart's
 * line.
 */
const ownLayer: object = inBrowser ? { willChange: 'transform' } : {};

const hairline = {
  position: 'absolute',
  opacity: 0.5,
  backgroundColor: Colors.eerieBlack,
} as const;

const styles = StyleSheet.create({
  marks: { ...StyleSheet.absoluteFill, ...ownLayer, pointerEvents: 'none' },
  vertical: { ...hairline, top: 0, bottom: 0, left: -0.5, width: 1 },
  horizontal: { ...hairline, left: 0, right: 0, top: -0.5, height: 1 },
  dot: {
    position: 'absolute',
    top: -DOT_SIZE / 2,
    left: -DOT_SIZE / 2,
    width: DOT_SIZE,
    height: DOT_SIZE,
    borderRadius: DOT_SIZE / 2,
    borderWidth: 2,
    borderColor: Colors.white,
    backgroundColor: Colors.black,
    boxShadow: `0 0 0 3px ${Colors.blackWithOpacity30}`,
  },
  // Without a height, the label is centred on the line whatever the size of its text is.
  price: { position: 'absolute', left: 0, right: 0, top: 0, height: 0, justifyContent: 'center' },
  date: { position: 'absolute', bottom: -MetricsSizes.tiny - 2, width: DATE_WIDTH },
  label: {
    // Browsers shrink a text with hidden overflow to nothing.
    flexShrink: 0,
    overflow: 'hidden',
    paddingHorizontal: MetricsSizes.tiny,
    borderRadius: 5,
    textAlign: 'center',
    fontFamily: FontFamily.inter.medium,
    fontSize: FontSize.tiny,
    lineHeight: LABEL_HEIGHT,
    fontVariant: ['tabular-nums'],
    color: Colors.white,
    backgroundColor: Colors.eerieBlack,
  },
});
