import { StyleSheet } from 'react-native';
import Animated, { type SharedValue, useAnimatedStyle } from 'react-native-reanimated';
import { useFittingSize } from '@/hooks/useFittingSize';
import { layoutHelper } from '@/platform/layout/layoutHelper';
import { target } from '@/platform/target';
import { useSelector } from '@/store/hooks';
import { activeAssetTokenBaseSelector } from '@/store/selectors/activeAsset';
import {
  activeAssetTotalBalanceInCurrentCurrencySelector,
  activeAssetTotalBalanceSelector,
} from '@/store/selectors/activeAssetTexts';
import { hasAmountSelector, hasPricesSelector } from '@/store/selectors/dataAvailability';
import type { RootState } from '@/store/state';
import { Colors, FontFamily, FontSize, LineHeight, MetricsSizes } from '@/theme/theme';
import { useBalanceAnimatedMeasurements } from './headerAnimation';

const isBalanceKnownSelector = (state: RootState) =>
  hasAmountSelector(state, activeAssetTokenBaseSelector(state));

const amountSelector = (state: RootState) =>
  isBalanceKnownSelector(state) ? activeAssetTotalBalanceSelector(state) : '—';

const valueSelector = (state: RootState) =>
  isBalanceKnownSelector(state) && hasPricesSelector(state)
    ? activeAssetTotalBalanceInCurrentCurrencySelector(state)
    : '—';

/** The asset's total balance including the stake, in the user's currency and in tokens. */
export function Balance({ transYValue }: { transYValue: SharedValue<number> }) {
  const value = useSelector(valueSelector);
  const amount = useSelector(amountSelector);
  const size = useFittingSize(
    value,
    layoutHelper.selectSmallScreenWidth(FontSize.extraLarge, FontSize.huge),
  );
  const lineHeight = size + layoutHelper.selectIOS(MetricsSizes.tiny, MetricsSizes.regular);

  const {
    fontSizeValue,
    textOpacityValue,
    secondaryBalanceFontSizeValue,
    secondaryBalanceOpacityValue,
  } = useBalanceAnimatedMeasurements(size);
  const valueStyle = useAnimatedStyle(() => ({
    opacity: textOpacityValue.get(),
    fontSize: fontSizeValue.get(),
    transform: [{ translateY: transYValue.get() }],
  }));
  const amountStyle = useAnimatedStyle(() => ({
    opacity: secondaryBalanceOpacityValue.get(),
    fontSize: secondaryBalanceFontSizeValue.get(),
    transform: [{ translateY: transYValue.get() }],
  }));

  return (
    <>
      <Animated.Text
        {...oneLine}
        style={[styles.line, styles.value, { lineHeight }, valueStyle]}
        testID="TransfersHeader-Balance"
      >
        {value}
      </Animated.Text>
      <Animated.Text
        {...oneLine}
        style={[styles.line, styles.amount, amountStyle]}
        testID="TransfersHeader-SecondaryBalance"
      >
        {amount}
      </Animated.Text>
    </>
  );
}

const oneLine = {
  numberOfLines: 1,
  adjustsFontSizeToFit: true,
  minimumFontScale: 0.5,
  allowFontScaling: target !== 'android',
  maxFontSizeMultiplier: 1.2,
};

const styles = StyleSheet.create({
  line: {
    flexShrink: 0,
    paddingHorizontal: MetricsSizes.large,
    textAlign: 'center',
    pointerEvents: 'none',
  },
  value: { fontFamily: FontFamily.inter.bold, color: Colors.black },
  amount: {
    marginTop: MetricsSizes.extraTiny,
    fontFamily: FontFamily.inter.medium,
    lineHeight: LineHeight.large,
    color: Colors.grey,
  },
});
