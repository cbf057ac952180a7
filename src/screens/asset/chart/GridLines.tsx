import { memo } from 'react';
import { StyleSheet, View } from 'react-native';
import { Text } from '@/components/UI/Text';
import { Colors, FontSize, LineHeight, MetricsSizes } from '@/theme/theme';
import { GRAPH_INSET } from './scale';

interface LabelsProps {
  /** The labels from top to bottom. */
  labels: readonly string[];
  /** Whether the chart has no prices. The labels are all zero then, and are rendered paler. */
  isEmpty: boolean;
}

/** The prices of the grid's lines. The column is as wide as the longest price. */
export const GridLabels = memo(function GridLabels({ labels, isEmpty }: LabelsProps) {
  return (
    <View style={[styles.rows, styles.labels]}>
      {labels.map((label, row) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: two rows may have the same label
        <View key={row} style={styles.row}>
          <Text
            style={[styles.label, isEmpty && styles.pale]}
            numberOfLines={1}
            // Larger labels would overlap.
            maxFontSizeMultiplier={1.4}
            testID="PriceChart-Label"
          >
            {label}
          </Text>
        </View>
      ))}
    </View>
  );
});

/** Evenly spaced lines from the highest price to the lowest. */
export const GridLines = memo(function GridLines({ count }: { count: number }) {
  return (
    <View style={[styles.rows, StyleSheet.absoluteFill]}>
      {Array.from({ length: count }, (_, row) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: a line is identified by its position
        <View key={row} style={styles.row}>
          <View style={styles.line} />
        </View>
      ))}
    </View>
  );
});

const styles = StyleSheet.create({
  rows: {
    justifyContent: 'space-between',
    marginVertical: GRAPH_INSET - LineHeight.medium / 2,
  },
  labels: { maxWidth: '50%', paddingRight: MetricsSizes.small },
  label: {
    fontSize: FontSize.small,
    lineHeight: LineHeight.medium,
    fontVariant: ['tabular-nums'],
  },
  pale: { color: Colors.gray77 },
  row: { height: LineHeight.medium, justifyContent: 'center' },
  line: { height: 1, backgroundColor: Colors.lavender },
});
