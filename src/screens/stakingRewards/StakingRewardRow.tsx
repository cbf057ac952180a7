import { StyleSheet, View } from 'react-native';
import { EItemRowPriority, ItemRow } from '@/components/UI/ItemRow';
import { MiddleEllipsisText } from '@/components/UI/MiddleEllipsisText';
import { ProgressBar } from '@/components/UI/ProgressBar';
import { Text } from '@/components/UI/Text';
import { useActiveAssetAmount, useCurrentCurrencyAmount } from '@/hooks/useAmountTexts';
import { NumberConverter } from '@/lib/numbers/NumberConverter';
import { DATE_AND_TIME, time, unixTime } from '@/lib/time';
import { useSelector } from '@/store/hooks';
import { activeAssetTokenSelector } from '@/store/selectors/activeAsset';
import { hasPricesSelector } from '@/store/selectors/dataAvailability';
import type { TavroValidation } from '@/store/selectors/tavroDelegation';
import { Colors, FontSize, MetricsSizes } from '@/theme/theme';
import { useTranslation } from '@/translations/translate';
import { TAVRO_TOKEN_PRECISION } from '@/types/chains';

export function StakingRewardRow({ item }: { item: TavroValidation }) {
  const translate = useTranslation();
  const start = unixTime(item.startTime);
  const end = unixTime(item.endTime);
  return (
    <View style={styles.row} testID="StakingRewardRow">
      <View style={styles.line}>
        <Text style={styles.date}>{start.format(DATE_AND_TIME)}</Text>
        <Text style={styles.date}>{end.format(DATE_AND_TIME)}</Text>
      </View>
      <ProgressBar progress={(time().diff(start) / end.diff(start)) * 100} />
      <View style={styles.line}>
        <Text style={styles.grey}>NodeID</Text>
        <View style={styles.node}>
          <MiddleEllipsisText style={styles.grey}>{item.nodeId}</MiddleEllipsisText>
        </View>
      </View>
      <AmountRow title={translate('rewards.row.stake')} amount={item.stakeAmount} />
      <AmountRow title={translate('rewards.row.reward')} amount={item.potentialReward} />
    </View>
  );
}

/** Shows an amount, given in base units, and its value in the user's currency. */
function AmountRow({ title, amount }: { title: string; amount: string }) {
  const { price } = useSelector(activeAssetTokenSelector);
  const hasPrices = useSelector(hasPricesSelector);
  const tokens = new NumberConverter(amount, TAVRO_TOKEN_PRECISION).asBig;
  const value = useCurrentCurrencyAmount(tokens.times(price));
  return (
    <ItemRow
      title={title}
      rightTitle={hasPrices ? value : '—'}
      rightSubtitle={useActiveAssetAmount(tokens, TAVRO_TOKEN_PRECISION)}
      titlePriority={EItemRowPriority.right}
      wrapperStyles={styles.amount}
      innerStyles={styles.inner}
    />
  );
}

const styles = StyleSheet.create({
  row: {
    gap: MetricsSizes.small,
    marginHorizontal: MetricsSizes.large,
    paddingVertical: MetricsSizes.medium,
    borderBottomWidth: 1,
    borderColor: Colors.whisper,
  },
  line: { flexDirection: 'row', justifyContent: 'space-between', gap: MetricsSizes.regular },
  date: { fontSize: FontSize.small, color: Colors.eerieBlack },
  grey: { fontSize: FontSize.small, color: Colors.trolleyGrey },
  node: { flex: 1, alignItems: 'flex-end' },
  amount: { marginHorizontal: 0 },
  inner: { paddingVertical: 0, borderBottomWidth: 0 },
});
