import { useEffect, useRef, useState } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { Gesture, GestureDetector } from 'react-native-gesture-handler';
import Animated, {
  cancelAnimation,
  Easing,
  useAnimatedReaction,
  useAnimatedStyle,
  useSharedValue,
  withTiming,
} from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import { Text } from '@/components/UI/Text';
import { useEvent } from '@/hooks/useEvent';
import { adjustable } from '@/platform/input/adjustable';
import { onMouseWheel } from '@/platform/input/mouseWheel';
import { layoutHelper } from '@/platform/layout/layoutHelper';
import { Colors, FontSize } from '@/theme/theme';

interface Props {
  value: number;
  minimum: number;
  maximum: number;
  labelOf: (value: number) => string;
  /** Receives the new value as soon as it is known where the wheel will stop. */
  onChange: (value: number) => void;
  /** The label for screen readers. */
  label: string;
  style: StyleProp<ViewStyle>;
}

export const ROW_HEIGHT = 40;
/** The number of visible rows on either side of the chosen one. */
const VISIBLE_NEIGHBOURS = layoutHelper.selectSmallScreenWidth(2, 3);
/** The number of rows rendered on either side, so that a fast turn shows no gaps. */
const RENDERED_NEIGHBOURS = 12;
/** A flick turns the wheel as far as its speed would carry it in this time. */
const COASTING_SECONDS = 0.2;
const settling = { duration: 300, easing: Easing.out(Easing.cubic) };

/**
 * Lets the user choose a whole number with a drag, a flick or a tap, with the mouse wheel or the
 * arrow keys.
 */
export function Wheel({ value, minimum, maximum, labelOf, onChange, label, style }: Props) {
  /** The value in the middle, with fractions while the wheel turns. */
  const position = useSharedValue(value);
  const [middle, setMiddle] = useState(value);
  useAnimatedReaction(
    () => Math.round(position.get()),
    (row, before) => {
      if (row !== before) scheduleOnRN(setMiddle, row);
    },
  );
  useEffect(() => position.set(withTiming(value, settling)), [position, value]);

  const turnTo = useEvent((row: number) => {
    const chosen = Math.min(maximum, Math.max(minimum, Math.round(row)));
    if (chosen === value) position.set(withTiming(value, settling));
    else onChange(chosen);
  });
  const step = useEvent((steps: number) => turnTo(value + steps));

  const view = useRef<View>(null);
  useEffect(() => {
    if (!view.current) return;
    let scrolled = 0;
    // A notch of a mouse wheel turns one row. The small steps of a touchpad add up to one.
    return onMouseWheel(view.current, (distance) => {
      scrolled += distance;
      if (Math.abs(scrolled) < ROW_HEIGHT) return;
      step(Math.sign(scrolled));
      scrolled = 0;
    });
  }, [step]);

  const positionAtStart = useSharedValue(0);
  const pan = Gesture.Pan()
    .activeOffsetY([-4, 4])
    .onStart(() => {
      cancelAnimation(position);
      positionAtStart.set(position.get());
    })
    .onUpdate(({ translationY }) => {
      const row = positionAtStart.get() - translationY / ROW_HEIGHT;
      position.set(Math.min(maximum + 0.4, Math.max(minimum - 0.4, row)));
    })
    .onEnd(({ velocityY }) =>
      scheduleOnRN(turnTo, position.get() - (velocityY * COASTING_SECONDS) / ROW_HEIGHT),
    );
  const tap = Gesture.Tap()
    .maxDistance(4)
    .onEnd(({ y }) =>
      scheduleOnRN(turnTo, position.get() + y / ROW_HEIGHT - VISIBLE_NEIGHBOURS - 0.5),
    );

  const turning = useAnimatedStyle(() => ({
    transform: [{ translateY: (VISIBLE_NEIGHBOURS - position.get()) * ROW_HEIGHT }],
  }));
  const rows = Array.from(
    { length: 2 * RENDERED_NEIGHBOURS + 1 },
    (_, index) => middle - RENDERED_NEIGHBOURS + index,
  ).filter((row) => row >= minimum && row <= maximum);
  return (
    <GestureDetector gesture={Gesture.Race(pan, tap)}>
      <View
        ref={view}
        style={[styles.wheel, style]}
        {...adjustable(step)}
        aria-label={label}
        aria-valuemin={minimum}
        aria-valuemax={maximum}
        aria-valuenow={value}
        aria-valuetext={labelOf(value)}
      >
        <Animated.View style={turning}>
          {rows.map((row) => (
            <Text
              key={row}
              numberOfLines={1}
              allowFontScaling={false}
              style={[styles.row, { top: row * ROW_HEIGHT }]}
            >
              {labelOf(row)}
            </Text>
          ))}
        </Animated.View>
      </View>
    </GestureDetector>
  );
}

const styles = StyleSheet.create({
  wheel: {
    height: (2 * VISIBLE_NEIGHBOURS + 1) * ROW_HEIGHT,
    overflow: 'hidden',
    borderRadius: 8,
    cursor: 'pointer',
    outlineOffset: -2,
  },
  row: {
    position: 'absolute',
    left: 0,
    right: 0,
    textAlign: 'center',
    fontSize: layoutHelper.selectSmallScreenWidth(FontSize.regular, FontSize.medium),
    lineHeight: ROW_HEIGHT,
    color: Colors.white,
  },
});
