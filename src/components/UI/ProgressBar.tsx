/*
 * Draws a thin horizontal bar whose filled part and accessibility value both come from one clamped
 * percentage.
 */
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { Colors } from '@/theme/theme';

interface Props {
  /** The progress in per cent. Values below 0 count as 0, and values above 100 as 100. */
  progress: number;
  style?: StyleProp<ViewStyle>;
}

export function ProgressBar({ progress, style }: Props) {
  // `|| 0` turns NaN into 0, which `Math.min` and `Math.max` would pass on into the width. So 130
  // gives 100, and 33.4 fills 33.4% but is announced as 33.
  const percent = Math.min(100, Math.max(0, progress || 0));
  return (
    <View
      role="progressbar"
      aria-valuemin={0}
      aria-valuemax={100}
      aria-valuenow={Math.round(percent)}
      style={[styles.track, style]}
    >
      <View style={[styles.done, { width: `${percent}%` }]} />
    </View>
  );
}

const styles = StyleSheet.create({
  track: { height: 4, overflow: 'hidden', borderRadius: 2, backgroundColor: Colors.whisper },
  done: { height: 4, borderRadius: 2, backgroundColor: Colors.eerieBlack },
});
