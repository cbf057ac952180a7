import type { BN } from '@libs/tavro-client/bn';
import { StyleSheet, View } from 'react-native';
import { Text } from '@/components/UI/Text';
import { layoutHelper } from '@/platform/layout/layoutHelper';
import { useSelector } from '@/store/hooks';
import { hasPricesSelector } from '@/store/selectors/dataAvailability';
import { Colors, FontSize, LineHeight } from '@/theme/theme';
import { useTranslation } from '@/translations/translate';
import { useEstimatedReward, useStakingFee } from './useEstimates';

interface Props {
  /** The text of the first line. */
  duration: string;
  amount: BN;
  /** The validator's share of the reward in percent. */
  validatorFee: number;
  /** The end of the stake in milliseconds since the epoch. */
  endDate: number;
}

/** Shows what the delegation would earn and cost with the choices made so far. */
export function Estimates({ duration, amount, validatorFee, endDate }: Props) {
  const translate = useTranslation();
  const reward = useEstimatedReward(amount, endDate);
  const fee = useStakingFee(reward.estimatedRewardBN, validatorFee);
  const hasPrices = useSelector(hasPricesSelector);
  const withValue = (amountText: string, value: string) =>
    hasPrices ? `${amountText} ~ ${value}` : amountText;
  return (
    <View testID="Staking-Estimates">
      <Text style={styles.line}>{duration}</Text>
      <Text style={styles.line}>
        {`${translate('staking.estimatedReward')}: ${withValue(reward.estimatedRewardAsAsset, reward.estimatedRewardInCurrency)}`}
      </Text>
      <Text
        style={styles.line}
      >{`${translate('fee')}: ${withValue(fee.feeAsAsset, fee.feeInCurrency)}`}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  line: {
    textAlign: 'center',
    fontSize: layoutHelper.selectSmallScreenWidth(FontSize.tiny, FontSize.small),
    lineHeight: layoutHelper.selectSmallScreenWidth(LineHeight.regular, LineHeight.medium),
    color: Colors.nickel,
  },
});
