import { useMemo, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { AssetToken } from '@/components/tokens/AssetToken';
import { getShownAssets, keyOfAsset } from '@/components/tokens/shownAssets';
import { noScrollAnchoring } from '@/components/UI/noScrollAnchoring';
import { Text } from '@/components/UI/Text';
import { TabFlashList } from '@/components/UI/tabs/TabLists';
import { useFocusedTab } from '@/components/UI/tabs/tabsContext';
import { TOKENS_UPDATE_INTERVAL, useKeepUpToDate } from '@/hooks/useKeepUpToDate';
import { useRefreshByUserWithAbort } from '@/hooks/useRefreshByUserWithAbort';
import { appService } from '@/services/appService';
import { useSelector } from '@/store/hooks';
import { assetsTokensSelector } from '@/store/selectors/assets';
import { hasBalancesSelector } from '@/store/selectors/dataAvailability';
import type { WalletAsset } from '@/store/selectors/walletAsset';
import { Colors, FontFamily, FontSize, MetricsSizes } from '@/theme/theme';
import { useTranslation } from '@/translations/translate';
import { NoAssets } from './NoAssets';
import { useWalletRefresh } from './useWalletRefresh';
import { WalletMenu } from './WalletMenu';
import { EWalletRoutes } from './walletTabs';

const NO_ASSETS: WalletAsset[] = [];
/**
 * How far the list renders beyond the visible rows, in points. The default is the same on phones,
 * but 500 in a browser, where the additional rows would delay the opening of the home screen.
 */
const DRAW_DISTANCE = 250;
const renderAsset = ({ item }: { item: WalletAsset }) => <AssetToken token={item} />;

/**
 * Lists the wallet's assets, the most valuable first, and keeps them current while the list is
 * shown.
 */
export function AssetsList() {
  const translate = useTranslation();
  const hasBalances = useSelector(hasBalancesSelector);
  const tokens = useSelector(assetsTokensSelector);
  const [isZeroBalanceHidden, setZeroBalanceHidden] = useState(() =>
    Boolean(appService.settingsManager.isZeroBalanceAssetsHidden),
  );
  const assets = useMemo(
    () => (hasBalances ? getShownAssets(tokens, isZeroBalanceHidden) : NO_ASSETS),
    [hasBalances, tokens, isZeroBalanceHidden],
  );
  const toggleZeroBalance = (isHidden: boolean) => {
    setZeroBalanceHidden(isHidden);
    appService.settingsManager.setZeroBalanceAssetsHidden(isHidden);
  };

  const { reload, update } = useWalletRefresh();
  useKeepUpToDate(TOKENS_UPDATE_INTERVAL, update, useFocusedTab() === EWalletRoutes.tokens);
  const { isRefetchingByUser, refetchByUser } = useRefreshByUserWithAbort(reload);

  return (
    <TabFlashList
      data={assets}
      keyExtractor={keyOfAsset}
      renderItem={renderAsset}
      drawDistance={DRAW_DISTANCE}
      maintainVisibleContentPosition={noScrollAnchoring}
      refreshing={isRefetchingByUser}
      onRefresh={refetchByUser}
      ListHeaderComponent={
        <View style={styles.header}>
          <Text role="heading" style={styles.title}>
            {translate('titles.tokens')}
          </Text>
          <WalletMenu
            isZeroBalanceHidden={isZeroBalanceHidden}
            toggleZeroBalance={toggleZeroBalance}
          />
        </View>
      }
      ListEmptyComponent={
        <NoAssets reload={refetchByUser} showAll={() => toggleZeroBalance(false)} />
      }
    />
  );
}

const styles = StyleSheet.create({
  header: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    paddingTop: MetricsSizes.medium,
    paddingBottom: MetricsSizes.tiny,
    paddingHorizontal: MetricsSizes.large,
  },
  title: {
    fontFamily: FontFamily.inter.semiBold,
    fontSize: FontSize.medium,
    color: Colors.eerieBlack,
  },
});
