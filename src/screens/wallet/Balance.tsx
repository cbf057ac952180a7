import { StyleSheet } from 'react-native';
import Animated, { useAnimatedStyle } from 'react-native-reanimated';
import { Skeleton, SkeletonGroup } from '@/components/UI/Skeleton';
import { useFocusedTab } from '@/components/UI/tabs/tabsContext';
import { useFittingSize } from '@/hooks/useFittingSize';
import { getSignificantDecimalPlaces } from '@/lib/numbers/decimalPlaces';
import { displayNumberAsCurrency } from '@/lib/numbers/display';
import { CURRENCY_DECIMAL_PLACES } from '@/lib/numbers/values';
import { layoutHelper } from '@/platform/layout/layoutHelper';
import { useSelector } from '@/store/hooks';
import { totalBalanceSelector } from '@/store/selectors/assets';
import {
  hasNftValueSelector,
  hasTotalSelector,
  isWalletLoadingSelector,
} from '@/store/selectors/dataAvailability';
import { nftBalanceSelector } from '@/store/selectors/nft';
import { currentCurrencyInfoSelector } from '@/store/selectors/settings';
import type { RootState } from '@/store/state';
import { Colors, FontFamily, FontSize, MetricsSizes } from '@/theme/theme';
import { useBalanceAnimatedMeasurements } from './headerAnimation';
import { EWalletRoutes } from './walletTabs';

/** Returns the formatted total, or undefined while it is loading. */
function tokensValueSelector(state: RootState): string | undefined {
  if (hasTotalSelector(state)) return totalBalanceSelector(state);
  return isWalletLoadingSelector(state) ? undefined : '—';
}

function nftsValueSelector(state: RootState): string {
  if (!hasNftValueSelector(state)) return '—';
  const number = nftBalanceSelector(state);
  const { name: currency, precision } = currentCurrencyInfoSelector(state);
  return displayNumberAsCurrency({
    number,
    currency,
    precision: precision ?? getSignificantDecimalPlaces(number, CURRENCY_DECIMAL_PLACES),
  });
}

interface Props {
  /** The balance's distance from the top of the expanded header. */
  top: number;
}

/**
 * Shows the value of the wallet or of the user's NFTs. It stays visible when the header has
 * collapsed.
 */
export function Balance({ top }: Props) {
  const isNftTab = useFocusedTab() === EWalletRoutes.nfts;
  const text = useSelector(isNftTab ? nftsValueSelector : tokensValueSelector);
  const size = useFittingSize(text, FontSize.huge);
  const lineHeight = size + MetricsSizes.regular;
  const { fontSizeValue, transYValue } = useBalanceAnimatedMeasurements(size, top + lineHeight / 2);
  const position = useAnimatedStyle(() => ({ transform: [{ translateY: transYValue.get() }] }));
  const font = useAnimatedStyle(() => ({ fontSize: fontSizeValue.get() }));

  return (
    <Animated.View style={[styles.line, { height: lineHeight }, position]}>
      {text === undefined ? (
        <SkeletonGroup testID="WalletHeader-BalanceLoading">
          <Skeleton isDark width={180} height={30} />
        </SkeletonGroup>
      ) : (
        <Animated.Text
          style={[styles.text, { lineHeight }, font]}
          numberOfLines={1}
          adjustsFontSizeToFit
          minimumFontScale={0.5}
          allowFontScaling={layoutHelper.selectIOS(true, false)}
          maxFontSizeMultiplier={1.2}
          testID="WalletHeader-Balance"
        >
          {text}
        </Animated.Text>
      )}
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  line: { justifyContent: 'center', paddingHorizontal: MetricsSizes.large },
  text: { fontFamily: FontFamily.inter.bold, color: Colors.white },
});
