/*
 * Draws an animated on/off switch that takes its state from the caller and has no press handler of
 * its own. One shared value between 0 and 1 drives both the track colour and the knob offset, so
 * the two move together over 180 ms.
 */
import { useEffect } from 'react';
import { StyleSheet } from 'react-native';
import Animated, {
  interpolateColor,
  useAnimatedStyle,
  useSharedValue,
  withTiming,
} from 'react-native-reanimated';
import { Colors } from '@/theme/theme';

/**
 * The room left for the knob in the track: 46 wide, less 2 of padding on both sides, less the 22
 * of the knob, gives 20. Change it together with those styles.
 */
const KNOB_TRAVEL = 20;

/** Shows whether something is on or off. The row around it handles the presses. */
export function Toggle({ isOn, disabled = false }: { isOn: boolean; disabled?: boolean }) {
  const position = useSharedValue(isOn ? 1 : 0);
  useEffect(() => position.set(withTiming(isOn ? 1 : 0, { duration: 180 })), [isOn, position]);
  const track = useAnimatedStyle(() => ({
    backgroundColor: interpolateColor(position.get(), [0, 1], [Colors.lightGray, Colors.black]),
  }));
  const knob = useAnimatedStyle(() => ({
    transform: [{ translateX: KNOB_TRAVEL * position.get() }],
  }));
  return (
    <Animated.View style={[styles.track, track, disabled && styles.disabled]}>
      <Animated.View style={[styles.knob, knob]} />
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  track: { width: 46, height: 26, padding: 2, borderRadius: 13 },
  disabled: { opacity: 0.4 },
  knob: {
    width: 22,
    height: 22,
    borderRadius: 11,
    backgroundColor: Colors.white,
    boxShadow: '0 1px 3px rgba(0, 0, 0, 0.25)',
  },
});
