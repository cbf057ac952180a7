import { ActivityIndicator, StyleSheet, View } from 'react-native';
import { ESendingAmountInputTypes } from '@/components/amount/amountTexts';
import { Text } from '@/components/UI/Text';
import { displayNumberAsAsset } from '@/lib/numbers/display';
import { MAX_SUPPORTED_DECIMALS } from '@/lib/numbers/values';
import { useSelector } from '@/store/hooks';
import { activeAssetTokenSelector } from '@/store/selectors/activeAsset';
import { isErc20, nativeAssetSelector } from '@/store/selectors/nativeAsset';
import { Colors, FontSize, LineHeight, MetricsSizes } from '@/theme/theme';
import { useTranslation } from '@/translations/translate';
import type { SendAmount } from './useSendAmount';

/** Shows the fee below the amount, and why the amount cannot be sent. */
export function AmountStatus({ amount }: { amount: SendAmount }) {
  const { problem, feeData, isFeeLoading, precision } = amount;
  const translate = useTranslation();
  const asset = useSelector(activeAssetTokenSelector);
  const nativeAssetSymbol = useSelector(nativeAssetSelector)?.symbol ?? '';
  const { symbol } = asset;

  const feeSymbol = isErc20(asset) ? nativeAssetSymbol : symbol;
  const trimMantissa = true;
  const fee =
    feeData &&
    displayNumberAsAsset(feeData.totalFee, feeSymbol, MAX_SUPPORTED_DECIMALS, trimMantissa);
  const feeText = fee && !problem && !amount.isPendingTX ? fee : '-';

  function explain(): string | undefined {
    if (amount.hasRefusedDecimal) return translate('send.amount.decimals', { symbol, precision });
    if (problem === 'overBalance') return translate('send.amount.overBalance');
    if (problem === 'overBalanceWithFee') {
      return translate('send.amount.overBalanceWithFee', { fee: fee ?? '' });
    }
    const lacksPrice = amount.inputType === ESendingAmountInputTypes.FIAT && !asset.price;
    return lacksPrice ? translate('send.amount.noPrice', { symbol }) : undefined;
  }
  const error = explain();

  return (
    <View style={styles.lines}>
      {!amount.isFree && (
        <View style={styles.fee}>
          <Text style={styles.text} testID="SelectAmount-Fee">
            {`${translate('fee')}: ${isFeeLoading ? '' : feeText}`}
          </Text>
          {isFeeLoading && <ActivityIndicator size="small" color={Colors.grey} />}
        </View>
      )}
      <Text aria-live="polite" style={[styles.text, styles.hint, !!error && styles.error]}>
        {error ?? (problem === 'zero' ? translate('send.amount.zero') : '')}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  lines: { paddingHorizontal: MetricsSizes.medium },
  fee: { flexDirection: 'row', justifyContent: 'center', gap: MetricsSizes.tiny },
  text: {
    textAlign: 'center',
    fontSize: FontSize.small,
    lineHeight: LineHeight.medium,
    color: Colors.grey,
  },
  // The hint always takes up its line, so that no key moves under the finger.
  hint: { minHeight: LineHeight.medium, fontSize: FontSize.tiny },
  error: { color: Colors.errorText },
});
