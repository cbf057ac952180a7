import { memo, type ReactNode } from 'react';
import {
  type StyleProp,
  StyleSheet,
  type TextProps,
  type TextStyle,
  View,
  type ViewStyle,
} from 'react-native';
import { layoutHelper } from '@/platform/layout/layoutHelper';
import { Colors, FontSize, MetricsSizes } from '@/theme/theme';
import { MiddleEllipsisText } from './MiddleEllipsisText';
import { Text } from './Text';

export interface TableRowValue {
  value: string;
  /** The maximum number of lines, where 0 means no limit. */
  numberOfLines?: number;
  ellipsizeMode?: TextProps['ellipsizeMode'];
  style?: StyleProp<TextStyle>;
}

export interface TableRow {
  /** The label, which must be unique in the table. */
  key: string;
  values: readonly TableRowValue[];
  /** An element below the values with the row's whole width. */
  below?: ReactNode;
}

interface Props {
  rows: readonly TableRow[];
  /** Use this on a dark background. */
  light?: boolean;
  wrapperStyles?: StyleProp<ViewStyle>;
  rowStyle?: StyleProp<ViewStyle>;
}

/** A framed table of labelled values. */
export const Table = memo(function Table({ rows, light = false, wrapperStyles, rowStyle }: Props) {
  return (
    <View style={[styles.table, wrapperStyles]}>
      {rows.map(({ key, values, below }, index) => (
        <View
          key={key}
          style={[
            styles.row,
            rowStyle,
            light && styles.lightRow,
            index === rows.length - 1 && styles.lastRow,
          ]}
        >
          <Text style={[styles.label, light && styles.lightLabel]}>{key}</Text>
          <View style={styles.values}>
            {values.map((value, position) => (
              <RowValue
                // biome-ignore lint/suspicious/noArrayIndexKey: a row may hold the same value twice
                key={`RowValue-${value.value}-${position + 1}`}
                {...value}
                style={[styles.value, light && styles.lightValue, value.style]}
              />
            ))}
          </View>
          {below ? <View style={styles.below}>{below}</View> : null}
        </View>
      ))}
    </View>
  );
});

function RowValue({ value, numberOfLines, ellipsizeMode, style }: TableRowValue) {
  if (numberOfLines === 1 && ellipsizeMode === 'middle') {
    return <MiddleEllipsisText style={style}>{value}</MiddleEllipsisText>;
  }
  return (
    <Text numberOfLines={numberOfLines || undefined} ellipsizeMode={ellipsizeMode} style={style}>
      {value}
    </Text>
  );
}

const text = { fontSize: FontSize.regular } as const;

const styles = StyleSheet.create({
  table: { flex: 1, borderWidth: 1, borderColor: Colors.gray34, borderRadius: 10 },
  row: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'space-between',
    padding: layoutHelper.selectSmallScreenWidth(MetricsSizes.small, MetricsSizes.medium),
    borderBottomWidth: 1,
    borderColor: Colors.whisper,
  },
  lightRow: { borderColor: Colors.gray34 },
  lastRow: { borderBottomWidth: 0 },
  label: {
    ...text,
    flexShrink: 0,
    // A long label must leave space for the values.
    maxWidth: '60%',
    marginRight: MetricsSizes.regular,
    color: Colors.eerieBlack,
  },
  lightLabel: { color: Colors.white },
  values: { flex: 1, alignItems: 'flex-end' },
  below: { width: '100%', gap: MetricsSizes.tiny, marginTop: MetricsSizes.tiny },
  value: { ...text, maxWidth: '100%', textAlign: 'right', color: Colors.eerieBlack },
  lightValue: { color: Colors.nickel },
});
