import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { Colors } from '@/theme/theme';

interface Props {
  selected?: boolean;
  /** Use this on dark screens. */
  light?: boolean;
  style?: StyleProp<ViewStyle>;
}

/** The visible mark of a radio button. The row around it handles presses. */
export function RadioButton({ selected = false, light = false, style }: Props) {
  const color = light ? Colors.white : Colors.black;
  return (
    <View style={[styles.circle, { borderColor: color }, style]} testID="RadioButton-Wrapper">
      {selected && (
        <View style={[styles.dot, { backgroundColor: color }]} testID="RadioButton-Selected_Dot" />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  circle: {
    width: 24,
    height: 24,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderRadius: 12,
  },
  dot: { width: 12, height: 12, borderRadius: 6 },
});
