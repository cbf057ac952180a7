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
  /** Called while the thumb is dragged. */
  onSlide: (value: number) => void;
  /** Called when the thumb is released, and at each tap and each press of an arrow key. */
  onRelease: (value: number) => void;
  /** The label and the value that screen readers read aloud. */
  label: string;
  valueText: string;
  testID?: string;
}

const THUMB_SIZE = 26;
const HEIGHT = 44;
/** The distance by which the slider extends beyond each end of its track. */
const INSET = (HEIGHT - THUMB_SIZE) / 2;
/** An arrow key moves the thumb from one end to the other with at most this many presses. */
const MAX_KEY_STEPS = 100;
/** In the browser the gesture library reports Enter and Space as a tap on the middle, which must be ignored. */
const KEYBOARD = PointerType.KEY;

/** A slider for dark screens that chooses a whole number from 0 to the maximum. */
export function Slider({ value, maximum, onSlide, onRelease, label, valueText, testID }: Props) {
  const highest = Math.floor(maximum);
  /** The distance in points between the thumb's positions at the two ends. */
  const [thumbRange, setThumbRange] = useState(0);
  const view = useRef<View>(null);
  const isDragged = useClaimedPointer(view);

  /** The thumb's position, from 0 at the left end to 1 at the right. */
  const thumbPosition = useSharedValue(0);
  useEffect(() => {
    if (!isDragged.get()) thumbPosition.set(maximum > 0 ? Math.min(1, value / maximum) : 0);
  }, [thumbPosition, isDragged, value, maximum]);

  const moveTo = (x: number) => {
    'worklet';
    thumbPosition.set(Math.min(1, Math.max(0, (x - INSET - THUMB_SIZE / 2) / thumbRange)));
    return Math.round(thumbPosition.get() * highest);
  };
  const isEnabled = highest > 0 && thumbRange > 0;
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
      if (pointerType !== KEYBOARD) scheduleOnRN(onRelease, moveTo(x));
    });
  const step = (steps: number) => {
    const moved = Math.round(value) + steps * Math.ceil(highest / MAX_KEY_STEPS);
    if (highest > 0) onRelease(Math.min(highest, Math.max(0, moved)));
  };

  const filled = useAnimatedStyle(() => ({
    width: thumbPosition.get() * thumbRange + THUMB_SIZE / 2,
  }));
  const thumb = useAnimatedStyle(() => ({
    transform: [{ translateX: thumbPosition.get() * thumbRange }],
  }));
  return (
    <GestureDetector gesture={Gesture.Race(pan, tap)} touchAction="pan-y">
      <View
        ref={view}
        style={styles.slider}
        // In a browser the size is 0 while another screen covers this one.
        onLayout={({ nativeEvent: { layout } }) =>
          layout.width > 0 && setThumbRange(layout.width - 2 * INSET - THUMB_SIZE)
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
  // These sizes keep the focus ring clear of the texts above and below, and of the thumb at each end.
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
    top: (HEIGHT - THUMB_SIZE) / 2,
    left: INSET,
    width: THUMB_SIZE,
    height: THUMB_SIZE,
    borderRadius: THUMB_SIZE / 2,
    backgroundColor: Colors.white,
  },
});
