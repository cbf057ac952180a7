import { useNavigation } from '@react-navigation/native';
import type { ComponentProps } from 'react';
import { ActivityIndicator, StyleSheet, View } from 'react-native';
import Animated, { FadeIn, useAnimatedStyle } from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { PortfolioIcon } from '@/components/Icons/PortfolioIcon';
import { BlurredCirclesBackground } from '@/components/UI/BlurredCirclesBackground';
import { ButtonIcon } from '@/components/UI/ButtonIcon';
import { fadedStyle } from '@/components/UI/tabs/fadedStyle';
import { useFocusedTab } from '@/components/UI/tabs/tabsContext';
import { isRequestPending } from '@/lib/loadStatus';
import {
  HEADER_CONTEXT_MENU_HEIGHT,
  TITLE_MARGIN_TOP_OFFSET,
  WALLET_HEADER_HEIGHT,
  WALLET_HEADER_MARGIN_TOP,
} from '@/platform/layout/constants';
import { layoutHelper } from '@/platform/layout/layoutHelper';
import { target } from '@/platform/target';
import { useSelector } from '@/store/hooks';
import { tokensUpdateStatusSelector } from '@/store/selectors/heldAssets';
import { nftInventorySelector } from '@/store/selectors/nft';
import { Colors, FontFamily, FontSize, MetricsSizes } from '@/theme/theme';
import { useTranslation } from '@/translations/translate';
import type { WalletScreenProps } from '@/types/routes';
import { EScreens } from '@/types/screens';
import { ActionsButtons } from './ActionsButtons';
import { Balance } from './Balance';
import { useHeaderAnimatedMeasurements } from './headerAnimation';
import { NetworkSwitcher } from './NetworkSwitcher';
import { EWalletRoutes } from './walletTabs';

export function useSafeAreaPaddings() {
  const { top, left, right } = useSafeAreaInsets();
  return { paddingTop: top, paddingLeft: left, paddingRight: right };
}

/**
 * The header of the wallet's home screen. When it collapses, only the balance and the spinner stay
 * visible.
 */
export function ScrollHeader() {
  const translate = useTranslation();
  const paddings = useSafeAreaPaddings();
  const isNftTab = useFocusedTab() === EWalletRoutes.nfts;
  const measurements = useHeaderAnimatedMeasurements();
  const { transYValue, scaleValue, titleOpacityValue, titleFontSizeValue } = measurements;
  const collapsing = useAnimatedStyle(() => ({
    ...fadedStyle(titleOpacityValue.get()),
    transform: [{ translateY: transYValue.get() }, { scale: scaleValue.get() }],
  }));
  const titleFont = useAnimatedStyle(() => ({ fontSize: titleFontSizeValue.get() }));

  return (
    <View style={[styles.header, paddings]} testID="ScrollHeader">
      <BlurredCirclesBackground
        horizontalFlipped
        height={WALLET_HEADER_HEIGHT}
        blurAmount={layoutHelper.isIPad() ? 20 : 50}
      />
      <Animated.View style={[styles.network, collapsing]}>
        <NetworkSwitcher />
      </Animated.View>
      <Animated.View style={[styles.title, collapsing]}>
        <Animated.Text
          style={[styles.titleText, titleFont]}
          numberOfLines={1}
          maxFontSizeMultiplier={1.2}
          testID="WalletHeader-Title"
        >
          {`${translate(isNftTab ? 'titles.nfts' : 'titles.tokens')} ${translate('titles.balance')}`}
        </Animated.Text>
      </Animated.View>
      <Balance top={paddings.paddingTop + BALANCE_TOP} />
      <View style={styles.actions}>
        <ActionsButtons />
      </View>
      <RefreshIndicator offset={measurements.loaderTransYValue} />
      <PortfolioButton
        style={[{ top: paddings.paddingTop + MetricsSizes.extraLarge }, collapsing]}
      />
    </View>
  );
}

type HeaderValue = ReturnType<typeof useHeaderAnimatedMeasurements>['loaderTransYValue'];

/** Most refreshes end before this delay is over, so the spinner does not flash at each of them. */
const appearing = FadeIn.delay(400).duration(200);

/** Shows a spinner while the data on the screen are being refreshed. */
function RefreshIndicator({ offset }: { offset: HeaderValue }) {
  const isNftTab = useFocusedTab() === EWalletRoutes.nfts;
  const status = useSelector((state) =>
    isNftTab ? nftInventorySelector(state).updateStatus : tokensUpdateStatusSelector(state),
  );
  const position = useAnimatedStyle(() => ({ transform: [{ translateY: offset.get() }] }));
  if (!isRequestPending(status)) return null;
  return (
    <Animated.View entering={appearing} style={[styles.indicator, position]}>
      <ActivityIndicator
        size="small"
        color={Colors.white}
        testID="ScrollHeader-ActivityIndicator"
      />
    </Animated.View>
  );
}

/** Opens the portfolio page, which only iPhones have. */
function PortfolioButton({ style }: Pick<ComponentProps<typeof Animated.View>, 'style'>) {
  const navigation = useNavigation<WalletScreenProps<'WalletMain'>['navigation']>();
  const translate = useTranslation();
  if (target !== 'ios') return null;
  return (
    <Animated.View style={[styles.portfolio, style]}>
      <ButtonIcon
        icon={<PortfolioIcon />}
        onPress={() => navigation.navigate(EScreens.PortfolioWebView)}
        accessibilityLabel={translate('titles.portfolioOverview')}
      />
    </Animated.View>
  );
}

const TITLE_HEIGHT = 20;
const BALANCE_TOP =
  WALLET_HEADER_MARGIN_TOP + HEADER_CONTEXT_MENU_HEIGHT + TITLE_MARGIN_TOP_OFFSET + TITLE_HEIGHT;

const styles = StyleSheet.create({
  header: {
    height: WALLET_HEADER_HEIGHT,
    alignItems: 'center',
    overflow: 'hidden',
    backgroundColor: Colors.black,
  },
  network: {
    zIndex: 1,
    height: HEADER_CONTEXT_MENU_HEIGHT,
    marginTop: WALLET_HEADER_MARGIN_TOP,
    justifyContent: 'center',
  },
  title: {
    height: TITLE_HEIGHT,
    marginTop: TITLE_MARGIN_TOP_OFFSET,
  },
  titleText: {
    fontFamily: FontFamily.inter.normal,
    fontSize: FontSize.regular,
    color: Colors.whiteWithOpacity75,
  },
  actions: { flex: 1, justifyContent: 'center' },
  indicator: { position: 'absolute', top: 0, left: MetricsSizes.regular },
  portfolio: { position: 'absolute', right: MetricsSizes.medium },
});
