import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { ActiveAssetIcon } from '@/components/tokens/ActiveAssetIcon';
import { Text } from '@/components/UI/Text';
import { firstCharToUpper } from '@/lib/firstCharToUpper';
import { Colors, FontFamily, FontSize, LineHeight, MetricsSizes } from '@/theme/theme';
import { useTranslation } from '@/translations/translate';
import type { TransferInfo } from '../transferInfo';

/** Shows the amount, the sender or recipient and the memo of a Norvix or EVM transfer. */
export function TransferDetails({ info }: { info: TransferInfo }) {
  const translate = useTranslation();
  const { name, username = name } = info.account ?? {};
  return (
    <View style={styles.box}>
      <Row label={translate('amount')} value={info.amountTokens}>
        <ActiveAssetIcon />
      </Row>
      <View style={styles.divider} />
      <Row label={translate(info.isTransferFromMe ? 'to' : 'from')} value={username} />
      {info.memo ? (
        <>
          <View style={styles.divider} />
          <Row label={translate('transactions.memo')} value={info.memo} />
        </>
      ) : null}
    </View>
  );
}

const Row = ({
  label,
  value,
  children,
}: {
  label: string;
  value?: string;
  children?: ReactNode;
}) => (
  <View style={styles.row}>
    <Text style={styles.label}>{`${label.split(' ').map(firstCharToUpper).join(' ')}:`}</Text>
    {children}
    <Text style={styles.value} numberOfLines={3} selectable>
      {value}
    </Text>
  </View>
);

const text = { fontSize: FontSize.regular, lineHeight: LineHeight.large };

const styles = StyleSheet.create({
  box: { borderWidth: 1, borderColor: Colors.whisper, borderRadius: 10 },
  row: { flexDirection: 'row', gap: MetricsSizes.small, padding: MetricsSizes.regular },
  divider: { height: 1, backgroundColor: Colors.whisper },
  label: { ...text, flexGrow: 1, flexShrink: 0, color: Colors.grey },
  value: {
    ...text,
    flexShrink: 1,
    minWidth: 0, // This lets long words break.
    textAlign: 'right',
    fontFamily: FontFamily.inter.medium,
    color: Colors.eerieBlack,
  },
});
