import { memo, useEffect, useMemo, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { getTextWidth } from '@/platform/layout/textWidth';
import type { PricePoint } from '@/store/selectors/charts';
import { FontSize, MetricsSizes } from '@/theme/theme';
import { GridLines } from './GridLines';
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

/**
 * The labels use tabular digits, which all have the same width. It is 3% larger than that of the
 * ordinary zero, which is measured in place of each digit. Another 1% is a margin.
 */
const TABULAR_WIDTH_FACTOR = 1.04;

function useLabelsWidth(labels: readonly string[]): number {
  const longest = labels.reduce((a, b) => (b.length > a.length ? b : a)).replace(/\d/g, '0');
  const [width, setWidth] = useState(0);
  useEffect(() => {
    let isCurrent = true;
    getTextWidth(longest, FontSize.small).then((text) => isCurrent && setWidth(text.width));
    return () => {
      isCurrent = false;
    };
  }, [longest]);
  return Math.ceil(width * TABULAR_WIDTH_FACTOR) + MetricsSizes.small;
}

/** The chart's line and grid. A finger, the mouse or the arrow keys select a point. */
export const Graph = memo(function Graph({ data, isStale }: Props) {
  const [fullWidth, setFullWidth] = useState(0);
  const labels = useMemo(() => labelsOf(data), [data]);
  const inset = Math.min(useLabelsWidth(labels), fullWidth / 2);
  const width = fullWidth - inset;
  const plot = useMemo(() => plotPoints(data, width), [data, width]);

  return (
    <View
      style={[styles.graph, isStale && styles.stale]}
      // In a browser, this reports a width of 0 while another screen covers the page.
      onLayout={({ nativeEvent: { layout } }) => layout.width > 0 && setFullWidth(layout.width)}
      aria-busy={isStale}
      testID="PriceChart-Graph"
    >
      <GridLines labels={labels} inset={inset} isEmpty={data.length === 0} />
      {data.length > 0 && width > 0 && (
        <View style={{ marginLeft: inset, width }}>
          <Line plot={plot} width={width} />
          {!isStale && <Selection plot={plot} width={width} />}
        </View>
      )}
    </View>
  );
});

const styles = StyleSheet.create({
  graph: { height: GRAPH_HEIGHT, marginVertical: MetricsSizes.small },
  stale: { opacity: 0.35 },
});
