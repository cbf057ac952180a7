import { memo, useMemo, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import type { PricePoint } from '@/store/selectors/charts';
import { MetricsSizes } from '@/theme/theme';
import { GridLabels, GridLines } from './GridLines';
import { Line } from './Line';
import { Selection } from './Selection';
import { calculateDataStats, GRAPH_HEIGHT, GRID_LINES, generateNumbers, plotPoints } from './scale';

interface Props {
  data: readonly PricePoint[];
  /**
   * Whether the points are those of another period or pair, because the right ones are still
   * loading.
   */
  isStale: boolean;
}

function labelsOf(data: readonly PricePoint[]): string[] {
  const { minData, maxData } = calculateDataStats(data);
  const labels = generateNumbers(minData, maxData, GRID_LINES).map(String);
  const isFlat = data.length > 0 && minData === maxData;
  if (!isFlat) return labels;
  // All labels are the same price, so only the one in the middle is shown.
  const middle = Math.floor(GRID_LINES / 2);
  return labels.map((label, row) => (row === middle ? label : ''));
}

/** The chart's line and grid. A finger, the mouse or the arrow keys select a point. */
export const Graph = memo(function Graph({ data, isStale }: Props) {
  const [width, setWidth] = useState(0);
  const labels = useMemo(() => labelsOf(data), [data]);
  const plot = useMemo(() => plotPoints(data, width), [data, width]);

  return (
    <View
      style={[styles.graph, isStale && styles.stale]}
      aria-busy={isStale}
      testID="PriceChart-Graph"
    >
      <GridLabels labels={labels} isEmpty={data.length === 0} />
      <View
        style={styles.plot}
        // In a browser, this reports a width of 0 while another screen covers the page.
        onLayout={({ nativeEvent: { layout } }) => layout.width > 0 && setWidth(layout.width)}
      >
        <GridLines count={labels.length} />
        {data.length > 0 && width > 0 && (
          <View style={{ width }}>
            <Line plot={plot} width={width} />
            {!isStale && <Selection plot={plot} width={width} />}
          </View>
        )}
      </View>
    </View>
  );
});

const styles = StyleSheet.create({
  graph: { flexDirection: 'row', height: GRAPH_HEIGHT, marginVertical: MetricsSizes.small },
  stale: { opacity: 0.35 },
  plot: { flex: 1, minWidth: 0 },
});
