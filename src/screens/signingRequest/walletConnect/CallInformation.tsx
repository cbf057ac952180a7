import { useMemo } from 'react';
import { StyleSheet, View } from 'react-native';
import { Table } from '@/components/UI/Table';
import { Colors, FontFamily, FontSize, LineHeight, MetricsSizes } from '@/theme/theme';
import type { WcRequest } from '@/types/signingRequests';
import { FoldedText } from '../FoldedText';
import type { Fee } from '../requestKind';
import { callRows } from './callRows';

/** Further lines are rendered as a single text, so that a site cannot freeze the sheet. */
const MAX_LINES = 200;

function Lines({ lines }: { lines: string[] }) {
  const texts = [...lines.slice(0, MAX_LINES), lines.slice(MAX_LINES).join('\n')];
  return texts
    .filter(Boolean)
    .map((text) => <FoldedText key={text} text={text} style={styles.line} />);
}

export function CallInformation({ request, fee }: { request: WcRequest; fee?: Fee }) {
  const rows = useMemo(
    () =>
      callRows(request.wcSignRequest.params, fee).map(({ label, value, unit, lines }) => ({
        key: label,
        values: [
          ...(value ? [{ value, numberOfLines: 5, style: styles.value }] : []),
          ...(unit ? [{ value: unit, style: styles.unit }] : []),
        ],
        below: lines?.length ? <Lines lines={lines} /> : undefined,
      })),
    [request, fee],
  );
  return (
    <View style={styles.margin} testID="CallInformation">
      <Table rows={rows} wrapperStyles={styles.table} rowStyle={styles.row} />
    </View>
  );
}

const styles = StyleSheet.create({
  margin: { margin: MetricsSizes.medium },
  table: { flex: undefined, borderColor: Colors.whisper },
  // The rows are dense, so that a transaction's data are visible without scrolling.
  row: { paddingVertical: MetricsSizes.small, paddingHorizontal: MetricsSizes.regular },
  value: { fontFamily: FontFamily.inter.semiBold, fontSize: FontSize.small },
  unit: { fontSize: FontSize.tiny, color: Colors.trolleyGrey },
  // At this size an address fits on one line on most phones.
  line: { fontSize: 13, lineHeight: LineHeight.medium, color: Colors.eerieBlack },
});
