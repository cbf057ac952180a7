import { useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, {
  useAnimatedStyle,
  useSharedValue,
  withRepeat,
  withSequence,
  withTiming,
} from 'react-native-reanimated';
import { W_WIDTH } from '@/platform/layout/constants';
import { Colors, MetricsSizes } from '@/theme/theme';

interface Props {
  pinCode: string;
  codeLength: number;
  /**
   * Whether the last PIN was refused. The cells then shake once. They also stay red, because a phone
   * that is set to reduce motion does not show the shake.
   */
  isRefused: boolean;
  testID: string;
}

/** The durations of the movements in a shake. */
const FIRST_MOVE_MS = 60;
const MOVE_MS = 80;
const MOVES = 7;
/** The distance that the cells move to each side, in points. */
const SHAKE_DISTANCE = 5;

/** Shows how many digits of the PIN have been typed, but not which. */
export function Cells({ pinCode, codeLength, isRefused, testID }: Props) {
  const offset = useSharedValue(0);
  useEffect(() => {
    if (!isRefused) return;
    offset.set(
      withSequence(
        withTiming(-SHAKE_DISTANCE, { duration: FIRST_MOVE_MS }),
        withRepeat(withTiming(SHAKE_DISTANCE, { duration: MOVE_MS }), MOVES, true),
        withTiming(0, { duration: MOVE_MS }),
      ),
    );
  }, [isRefused, offset]);
  const shakeStyle = useAnimatedStyle(() => ({ transform: [{ translateX: offset.get() }] }));

  return (
    <Animated.View
      style={[styles.row, shakeStyle]}
      role="img"
      aria-label={`${pinCode.length} / ${codeLength}`}
      testID={`${testID}-Cells`}
    >
      {Array.from({ length: codeLength }, (_, index) => (
        <View
          // biome-ignore lint/suspicious/noArrayIndexKey: a cell is identified by its position
          key={index}
          style={[
            styles.cell,
            index < pinCode.length && styles.filled,
            index === pinCode.length && styles.next,
            isRefused && styles.refused,
          ]}
          testID={`${testID}-Cell`}
        >
          {index < pinCode.length && <View style={styles.dot} />}
        </View>
      ))}
    </Animated.View>
  );
}

/** Six cells of this size fit on small phones, too. */
const SIZE = Math.min(46, (W_WIDTH - 2 * MetricsSizes.small) / 6 - MetricsSizes.small);

const styles = StyleSheet.create({
  row: { flexDirection: 'row', justifyContent: 'center', gap: MetricsSizes.small },
  cell: {
    width: SIZE,
    height: SIZE,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderRadius: 10,
    borderColor: Colors.gray52,
  },
  filled: { opacity: 0.7 },
  next: { borderColor: Colors.white },
  refused: { borderColor: Colors.cinnabar },
  // The dot is a view, because as a character it would be off the middle by a different amount in
  // each font.
  dot: { width: 12, height: 12, borderRadius: 6, backgroundColor: Colors.white },
});
