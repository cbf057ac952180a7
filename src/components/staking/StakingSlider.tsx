import Big from 'big.js';
import { type ReactNode, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { PressArea } from '@/components/UI/PressArea';
import { Slider } from '@/components/UI/Slider';
import { Text } from '@/components/UI/Text';
import { firstCharToUpper } from '@/lib/firstCharToUpper';
import { displayNumberAsAsset } from '@/lib/numbers/display';
import { formatAmountWithSeparator, getParsedAmount } from '@/lib/numbers/typedAmount';
import { W_WIDTH } from '@/platform/layout/constants';
import { AMOUNT_PRECISION } from '@/services/networks/constants/amounts';
import { useSelector } from '@/store/hooks';
import { activeAssetTokenSelector } from '@/store/selectors/activeAsset';
import { Colors, FontFamily, FontSize, LineHeight, MetricsSizes } from '@/theme/theme';
import { useTranslation } from '@/translations/translate';
import { MaxButton } from './MaxButton';

/** Amounts are decimal strings in whole tokens of the active asset, because MAX must not lose a digit. */
interface Props {
  /** The amount as it is typed, which may be unfinished, such as "12.". */
  amount: string;
  availableToStake: string;
  /** Called when the slider is released, and when MAX is pressed. */
  setAmount: (amount: string) => void;
  balanceRightIcon?: ReactNode;
  /** Called when the available amount is pressed. */
  handleBalancePress?: () => void;
}

/** The width that the screen's margins and the MAX button leave for the amount. */
const AMOUNT_WIDTH = W_WIDTH - 2 * MetricsSizes.large - 70;
/** The width of a bold digit as a share of the font size. */
const DIGIT_WIDTH = 0.62;

/** Returns a smaller font size for a long amount, because the user must see every digit of the stake. */
const fontSizeFor = (text: string): number =>
  Math.max(
    FontSize.tiny,
    Math.min(FontSize.extraLarge, Math.floor(AMOUNT_WIDTH / text.length / DIGIT_WIDTH)),
  );

/** The amount to stake, with a slider and MAX to set it, and the available amount below. */
export function StakingSlider({ amount, availableToStake, setAmount, ...balance }: Props) {
  const translate = useTranslation();
  const { symbol, decimals } = useSelector(activeAssetTokenSelector);
  const [draggedAmount, setDraggedAmount] = useState<string>();
  const shownAmount = draggedAmount ?? amount;
  const text = `${formatAmountWithSeparator(shownAmount)} ${symbol}`;
  const trimMantissa = true;
  const available = displayNumberAsAsset(
    availableToStake,
    symbol,
    decimals || AMOUNT_PRECISION,
    trimMantissa,
  );
  const BalanceLine = balance.handleBalancePress ? PressArea : View;

  return (
    <View>
      <View style={styles.row}>
        <Text
          style={[styles.amount, { fontSize: fontSizeFor(text) }]}
          numberOfLines={1}
          testID="SelectStakingAmount_SelectedValue"
        >
          {text}
        </Text>
        <MaxButton
          title={translate('max')}
          onPress={() => setAmount(availableToStake)}
          testID="SelectStakingAmount_MaxButton"
        />
      </View>
      <Slider
        value={getParsedAmount(shownAmount)}
        maximum={getParsedAmount(availableToStake)}
        onSlide={(value) => setDraggedAmount(String(value))}
        onRelease={(value) => {
          setDraggedAmount(undefined);
          setAmount(String(value));
        }}
        label={translate('amount')}
        valueText={text}
        testID="SelectStakingAmount_Slider"
      />
      <BalanceLine style={styles.balance} onPress={balance.handleBalancePress}>
        <Text
          style={[styles.available, new Big(shownAmount).gt(availableToStake) && styles.exceeded]}
          testID="SelectStakingAmount_AvailableBalance"
        >
          {`${available} ${firstCharToUpper(translate('available'))}`}
        </Text>
        {balance.balanceRightIcon}
      </BalanceLine>
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  amount: {
    maxWidth: '80%',
    fontFamily: FontFamily.inter.bold,
    lineHeight: LineHeight.huge,
    color: Colors.white,
  },
  balance: {
    flexDirection: 'row',
    alignItems: 'center',
    alignSelf: 'center',
    paddingVertical: MetricsSizes.small,
    gap: MetricsSizes.small,
  },
  available: { flexShrink: 1, textAlign: 'center', fontSize: FontSize.small, color: Colors.nickel },
  exceeded: { color: Colors.errorText },
});
