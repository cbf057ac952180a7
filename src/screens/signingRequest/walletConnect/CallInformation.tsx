import { useMemo } from 'react';
import { StyleSheet, View } from 'react-native';
import { Table } from '@/components/UI/Table';
import type { WcRequest } from '@/types/signingRequests';
import { Colors, FontSize, LineHeight, MetricsSizes } from '@/types/theme';
import { FoldedText } from '../FoldedText';
import { callRows } from './callRows';

/** More lines than these are drawn as one text: a site must not freeze the sheet. */
const MAX_LINES = 200;

function Lines({ lines }: { lines: string[] }) {
  const texts = [...lines.slice(0, MAX_LINES), lines.slice(MAX_LINES).join('\n')];
  return texts
    .filter(Boolean)
    .map((text) => <FoldedText key={text} text={text} style={styles.line} />);
}

export function CallInformation({ request }: { request: WcRequest }) {
  const rows = useMemo(
    () =>
      callRows(request.wcSignRequest.params).map(({ label, value, unit, lines }) => ({
        key: label,
        values: [
          ...(value ? [{ value, numberOfLines: 5 }] : []),
          ...(unit ? [{ value: unit, style: styles.line }] : []),
        ],
        below: lines && <Lines lines={lines} />,
      })),
    [request],
  );
  return (
    <View style={styles.margin} testID="CallInformation">
      <Table rows={rows} wrapperStyles={styles.table} />
    </View>
  );
}

const styles = StyleSheet.create({
  margin: { margin: MetricsSizes.medium },
  table: { flex: undefined, borderColor: Colors.whisper },
  line: { fontSize: FontSize.small, lineHeight: LineHeight.medium, color: Colors.trolleyGrey },
});
