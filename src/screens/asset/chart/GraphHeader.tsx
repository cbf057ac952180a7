import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { RotatingArrowBottomIcon } from '@/components/Icons/RotatingArrowBottomIcon';
import { PriceChangePercent } from '@/components/tokens/PriceChangePercent';
import { ContextMenu } from '@/components/UI/menu/ContextMenu';
import { RefreshSpinner } from '@/components/UI/RefreshSpinner';
import { Text } from '@/components/UI/Text';
import { isRequestPending } from '@/lib/loadStatus';
import { appService } from '@/services/appService';
import type { EChartPeriods } from '@/store/charts/periods';
import { useSelector } from '@/store/hooks';
import { activeAssetMarketToken, activeAssetTokenSelector } from '@/store/selectors/activeAsset';
import { chartForPeriodAndSymbolSelector } from '@/store/selectors/charts';
import { hasPricesSelector } from '@/store/selectors/dataAvailability';
import { marketPairsBySymbolSelector } from '@/store/selectors/dexMarkets';
import { currentCurrencySelector } from '@/store/selectors/settings';
import { Colors, FontFamily, FontSize, MetricsSizes } from '@/theme/theme';
import { TAVRO_TOKEN_PRECISION } from '@/types/chains';
import { displayPrice } from './displayPrice';

interface Props {
  period: EChartPeriods;
  /** The pair in the format "NVX_QVB". */
  pair: string;
  selectPair: (pair: string) => void;
}

const titleOf = (pair: string) => pair.replace('_', '/');

/** Shows the pair of the chart, and the asset's current price in the user's currency. */
export function GraphHeader({ period, pair, selectPair }: Props) {
  const { symbol, decimals } = useSelector(activeAssetTokenSelector);
  const pairs = useSelector(marketPairsBySymbolSelector(symbol));
  const market = useSelector(activeAssetMarketToken);
  const hasPrices = useSelector(hasPricesSelector);
  const currency = useSelector(currentCurrencySelector);
  const { data, initStatus } = useSelector(chartForPeriodAndSymbolSelector(period, pair));
  const [isMenuOpen, setMenuOpen] = useState(false);

  const places = appService.wallet.isTavroWallet ? TAVRO_TOKEN_PRECISION : decimals;
  const price = displayPrice(hasPrices ? market?.price : undefined, places, currency);
  // Zeros at the end of the price, after the cents, carry no information and are rendered paler.
  const zeros = /\.\d\d+?(0*)$/.exec(price)?.[1] ?? '';
  return (
    <View style={styles.row}>
      <ContextMenu
        itemsList={[...new Set(pairs)].map((option) => ({
          title: titleOf(option),
          onPress: () => selectPair(option),
        }))}
        handleMenuVisibility={setMenuOpen}
        buttonWrapper={styles.pair}
        optionsWrapperStyle={styles.menu}
        buttonContent={
          <>
            <RotatingArrowBottomIcon color={Colors.black} shouldRotate={isMenuOpen} />
            <Text style={styles.text}>{titleOf(pair)}</Text>
          </>
        }
      />
      <View style={styles.figures}>
        <Text style={[styles.text, styles.price]} numberOfLines={1} testID="PriceChart-Price">
          {price.slice(0, price.length - zeros.length)}
          <Text style={styles.zeros}>{zeros}</Text>
        </Text>
        <PriceChangePercent percent={market?.priceChangePercent} style={styles.change} />
      </View>
      <View style={styles.spinner}>
        <RefreshSpinner isShown={isRequestPending(initStatus) && data.length > 0} />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  // A long price wraps to a line of its own.
  row: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: MetricsSizes.small },
  pair: {
    flexDirection: 'row',
    alignItems: 'center',
    paddingVertical: MetricsSizes.tiny,
    paddingLeft: MetricsSizes.tiny,
    paddingRight: MetricsSizes.small,
    borderRadius: 8,
    backgroundColor: Colors.whiteSmoke,
  },
  menu: { minWidth: 140, opacity: 1 },
  figures: { flexShrink: 1, flexDirection: 'row', alignItems: 'baseline' },
  text: { fontFamily: FontFamily.inter.medium, fontSize: FontSize.regular },
  price: { flexShrink: 1, fontFamily: FontFamily.inter.semiBold },
  zeros: { color: Colors.grey },
  change: {
    marginLeft: MetricsSizes.small,
    fontFamily: FontFamily.inter.medium,
    fontSize: FontSize.small,
  },
  spinner: { position: 'absolute', top: -MetricsSizes.extraHuge, right: 0 },
});
