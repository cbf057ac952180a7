import { memo } from 'react';
import { StyleSheet, View } from 'react-native';
import { Text } from '@/components/UI/Text';
import { Colors, FontSize, LineHeight, MetricsSizes } from '@/theme/theme';
import { GRAPH_INSET } from './scale';

interface Props {
  /** The labels from top to bottom. */
  labels: readonly string[];
  /** The distance from the left edge to the start of the lines. */
  inset: number;
  /** Whether the chart has no prices. The labels are all zero then, and are rendered paler. */
  isEmpty: boolean;
}

/** Evenly spaced lines from the highest price to the lowest, each labelled with its price. */
export const GridLines = memo(function GridLines({ labels, inset, isEmpty }: Props) {
  return (
    <View style={styles.grid}>
      {labels.map((label, row) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: two rows may have the same label
        <View key={row} style={styles.row}>
          <Text
            style={[styles.label, { width: inset }, isEmpty && styles.pale]}
            numberOfLines={1}
            allowFontScaling={false}
            testID="PriceChart-Label"
          >
            {label}
          </Text>
          <View style={styles.line} />
        </View>
      ))}
    </View>
  );
});

const styles = StyleSheet.create({
  grid: {
    ...StyleSheet.absoluteFill,
    marginVertical: GRAPH_INSET - LineHeight.medium / 2,
    justifyContent: 'space-between',
  },
  row: { height: LineHeight.medium, flexDirection: 'row', alignItems: 'center' },
  label: {
    paddingRight: MetricsSizes.tiny,
    fontSize: FontSize.small,
    lineHeight: LineHeight.medium,
    fontVariant: ['tabular-nums'],
  },
  pale: { color: Colors.gray77 },
  line: { flex: 1, height: 1, backgroundColor: Colors.lavender },
});
