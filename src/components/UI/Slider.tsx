import { useEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Gesture, GestureDetector, PointerType } from 'react-native-gesture-handler';
import Animated, { useAnimatedStyle, useSharedValue } from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import { useClaimedPointer } from '@/hooks/useClaimedPointer';
import { adjustable } from '@/platform/input/adjustable';
import { Colors } from '@/theme/theme';

interface Props {
  value: number;
  maximum: number;
  /** While the thumb is dragged. */
  onSlide: (value: number) => void;
  /** When it is let go, and at each key. */
  onRelease: (value: number) => void;
  /** Read aloud: what it sets, and its value. */
  label: string;
  valueText: string;
  testID?: string;
}

const THUMB = 26;
const HEIGHT = 44;
/** How far the slider reaches beyond each end of its track. */
const INSET = (HEIGHT - THUMB) / 2;
/** Presses of an arrow key from one end to the other, at most. */
const KEY_STEPS = 100;
/** In the browser Enter and Space arrive as a tap on the middle, which nobody meant. */
const BY_KEY = PointerType.KEY;

/** Chooses a whole number from 0 to the maximum, on a dark screen. */
export function Slider({ value, maximum, onSlide, onRelease, label, valueText, testID }: Props) {
  const highest = Math.floor(maximum);
  const [way, setWay] = useState(0);
  const view = useRef<View>(null);
  const isDragged = useClaimedPointer(view);

  /** From 0 at the left end to 1 at the right. */
  const share = useSharedValue(0);
  useEffect(() => {
    if (!isDragged.get()) share.set(maximum > 0 ? Math.min(1, value / maximum) : 0);
  }, [share, isDragged, value, maximum]);

  const moveTo = (x: number) => {
    'worklet';
    share.set(Math.min(1, Math.max(0, (x - INSET - THUMB / 2) / way)));
    return Math.round(share.get() * highest);
  };
  const isEnabled = highest > 0 && way > 0;
  const pan = Gesture.Pan()
    .enabled(isEnabled)
    .activeOffsetX([-2, 2])
    .failOffsetY([-12, 12])
    .onStart(() => isDragged.set(true))
    .onUpdate(({ x }) => scheduleOnRN(onSlide, moveTo(x)))
    .onEnd(({ x }) => {
      isDragged.set(false);
      scheduleOnRN(onRelease, moveTo(x));
    });
  const tap = Gesture.Tap()
    .enabled(isEnabled)
    .maxDistance(8)
    .onEnd(({ x, pointerType }) => {
      if (pointerType !== BY_KEY) scheduleOnRN(onRelease, moveTo(x));
    });
  const step = (steps: number) => {
    const moved = Math.round(value) + steps * Math.ceil(highest / KEY_STEPS);
    if (highest > 0) onRelease(Math.min(highest, Math.max(0, moved)));
  };

  const filled = useAnimatedStyle(() => ({ width: share.get() * way + THUMB / 2 }));
  const thumb = useAnimatedStyle(() => ({ transform: [{ translateX: share.get() * way }] }));
  return (
    <GestureDetector gesture={Gesture.Race(pan, tap)} touchAction="pan-y">
      <View
        ref={view}
        style={styles.slider}
        // A browser gives a screen that is covered by another one no size.
        onLayout={({ nativeEvent: { layout } }) =>
          layout.width > 0 && setWay(layout.width - 2 * INSET - THUMB)
        }
        {...adjustable(step)}
        aria-label={label}
        aria-valuemin={0}
        aria-valuemax={highest}
        aria-valuenow={Math.min(highest, Math.round(value))}
        aria-valuetext={valueText}
        testID={testID}
      >
        <View style={styles.track}>
          <Animated.View style={[styles.filled, filled]} />
        </View>
        <Animated.View style={[styles.thumb, thumb]} />
      </View>
    </GestureDetector>
  );
}

const styles = StyleSheet.create({
  // The focus frame keeps clear of the lines above and below, and of the thumb at either end.
  slider: {
    height: HEIGHT,
    justifyContent: 'center',
    marginHorizontal: -INSET,
    paddingHorizontal: INSET,
    borderRadius: HEIGHT / 2,
    cursor: 'pointer',
    outlineOffset: -6,
  },
  track: { height: 4, borderRadius: 2, backgroundColor: Colors.darkCharcoalGray },
  filled: { height: 4, borderRadius: 2, backgroundColor: Colors.white },
  thumb: {
    position: 'absolute',
    top: (HEIGHT - THUMB) / 2,
    left: INSET,
    width: THUMB,
    height: THUMB,
    borderRadius: THUMB / 2,
    backgroundColor: Colors.white,
  },
});
