/*
 * Draws the frame that the Tavro rows share and puts together what the details sheet receives on a
 * press. The caller supplies the inner lines as `children` and the sheet's data as `info`, and the
 * frame adds the date and the transaction id from the item. The exported `rowStyles` keep the
 * lines of the different rows alike.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { PressArea } from '@/components/UI/PressArea';
import { Text } from '@/components/UI/Text';
import { DETAIL_DATE, LIST_DATE, unixTime } from '@/lib/time';
import { Colors, FontFamily, FontSize, LineHeight, MetricsSizes } from '@/theme/theme';
import type { TavroTransfer } from '@/types/history';
import type { TransferInfo, TransferItemProps } from '../transferInfo';

interface Props extends TransferItemProps<TavroTransfer> {
  /** What the details sheet shows besides the date and the id. */
  info: TransferInfo;
  children: ReactNode;
}

/**
 * Renders what all Tavro rows have in common: the date, the border and the press that opens the
 * sheet.
 */
export function TavroRow({ item, openTransferInfoModal, info, children }: Props) {
  const { timestamp, transactionId } = item;
  // A missing or zero timestamp gives no date: the row then omits that line, and the sheet gets
  // undefined.
  const date = timestamp ? unixTime(timestamp) : undefined;
  return (
    <PressArea
      onPress={() =>
        openTransferInfoModal({ ...info, transactionId, date: date?.format(DETAIL_DATE) })
      }
      style={styles.press}
      testID="TavroTransferItem"
    >
      <View style={styles.row}>
        {date && <Text style={rowStyles.note}>{date.format(LIST_DATE)}</Text>}
        {children}
      </View>
    </PressArea>
  );
}

const styles = StyleSheet.create({
  press: { outlineOffset: -2 },
  row: {
    gap: MetricsSizes.extraTiny,
    marginHorizontal: MetricsSizes.large,
    paddingVertical: MetricsSizes.regular,
    borderBottomWidth: 1,
    borderBottomColor: Colors.whisper,
  },
});

/**
 * `right` stops at 60% of the width, so a long amount cannot push the label out of the line.
 * `negative` must follow `main` in a style array, because both set the color and the later one
 * wins.
 */
export const rowStyles = StyleSheet.create({
  line: { flexDirection: 'row', justifyContent: 'space-between', gap: MetricsSizes.regular },
  left: { flex: 1 },
  right: { maxWidth: '60%', alignItems: 'flex-end' },
  main: {
    fontFamily: FontFamily.inter.medium,
    fontSize: FontSize.small,
    lineHeight: LineHeight.medium,
    color: Colors.eerieBlack,
  },
  note: { fontSize: FontSize.tiny, lineHeight: LineHeight.medium, color: Colors.grey },
  negative: { color: Colors.negative },
});
