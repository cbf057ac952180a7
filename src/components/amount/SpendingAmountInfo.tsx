import type Big from 'big.js';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { Text } from '@/components/UI/Text';
import { Colors, FontFamily, FontSize, LineHeight, MetricsSizes } from '@/theme/theme';
import { useTranslation } from '@/translations/translate';
import { useTokenSendTexts } from './amountTexts';

interface Props {
  /** The amount and the fee are in whole tokens. */
  amount: Big;
  fee: Big;
  /** The symbol from the token's contract, if it has been read. */
  contractSymbol?: string;
  /** Whether the fee is paid in addition to the amount. Otherwise there is no total. */
  isFeeAdded?: boolean;
  /** Use this on dark screens. */
  light?: boolean;
  wrapperStyle?: StyleProp<ViewStyle>;
}

/** Keeps "≈" on the same line as the number after it. */
const keepValueTogether = (text: string) => text.replace('≈ ', '≈\u00a0');

/** The amount, the fee and the total of a payment in the active asset. */
export function SpendingAmountInfo({
  amount,
  fee,
  contractSymbol,
  isFeeAdded = true,
  light,
  wrapperStyle,
}: Props) {
  const translate = useTranslation();
  const { amountText, feeText, totalAmountText } = useTokenSendTexts(amount, fee, contractSymbol);
  const rows = [
    ['amount', amountText, light ? styles.lightAmount : styles.amount],
    ['fee', feeText, light ? styles.lightFee : styles.fee],
    ['total', totalAmountText, [styles.total, light && styles.lightTotal]],
  ] as const;
  return (
    <View style={[styles.rows, wrapperStyle]} testID="SpendingAmountInfo-wrapper">
      {rows.slice(0, isFeeAdded ? 3 : 2).map(([name, text, textStyle]) => (
        <View key={name} style={styles.row}>
          <Text style={[styles.text, textStyle]}>{translate(name)}</Text>
          <Text
            style={[styles.text, styles.value, textStyle]}
            testID={`SpendingAmountInfo-${name}`}
          >
            {keepValueTogether(text)}
          </Text>
        </View>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  rows: { alignSelf: 'stretch', gap: MetricsSizes.tiny },
  row: { flexDirection: 'row', gap: MetricsSizes.regular },
  text: { fontSize: FontSize.small, lineHeight: LineHeight.medium },
  value: { flex: 1, minWidth: 0, textAlign: 'right' },
  amount: { color: Colors.grey },
  lightAmount: { color: Colors.philippineSilver },
  fee: { color: Colors.negative },
  lightFee: { color: Colors.errorText },
  total: { fontFamily: FontFamily.inter.semiBold },
  lightTotal: { color: Colors.white },
});
