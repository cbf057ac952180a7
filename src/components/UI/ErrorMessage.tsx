/*
 * Shows a cross and a message in one row. An empty `message` still renders the cross, so the
 * parent must leave the component out while there is no error.
 */
import { memo } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { SmallCrossIcon } from '@/components/Icons/SmallCrossIcon';
import { Colors, FontSize, LineHeight, MetricsSizes } from '@/theme/theme';
import { Text } from './Text';

interface Props {
  message: string;
  style?: StyleProp<ViewStyle>;
}

/** An error message that screen readers read aloud when it appears. */
export const ErrorMessage = memo(function ErrorMessage({ message, style }: Props) {
  return (
    <View role="alert" style={[styles.row, style]}>
      <SmallCrossIcon />
      <Text style={styles.message}>{message}</Text>
    </View>
  );
});

/**
 * `flex: 1` gives the text the width that the icon leaves, so a long message wraps inside the row.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center' },
  message: {
    flex: 1,
    minWidth: 0, // This lets long words break.
    marginLeft: MetricsSizes.small,
    fontSize: FontSize.tiny,
    lineHeight: LineHeight.normal,
    color: Colors.errorText,
  },
});
