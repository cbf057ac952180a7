import { LinearGradient } from 'expo-linear-gradient';
import { useMemo } from 'react';
import { StyleSheet } from 'react-native';
import { CollapsibleTabs } from '@/components/UI/tabs/CollapsibleTabs';
import { useStatusBar } from '@/hooks/useStatusBar';
import { HEADER_MIN_HEIGHT, WALLET_HEADER_HEIGHT } from '@/platform/layout/constants';
import { target } from '@/platform/target';
import { appService } from '@/services/appService';
import { Colors } from '@/theme/theme';
import { useTranslation } from '@/translations/translate';
import { AssetsList } from './AssetsList';
import { NftCollections } from './NftCollections';
import { RefreshNotice } from './RefreshNotice';
import { ScrollHeader } from './ScrollHeader';
import { UnfinishedMovesPrompt } from './UnfinishedMovesPrompt';
import { EWalletRoutes } from './walletTabs';

const header = <ScrollHeader />;

/** The wallet's home screen with the total value and the list of assets. */
export function WalletScreen() {
  useStatusBar('light-content');
  const translate = useTranslation();
  const { isNorvixWallet } = appService.wallet;
  const tabs = useMemo(
    () => [
      { name: EWalletRoutes.tokens, label: translate('titles.tokens'), content: <AssetsList /> },
      ...(isNorvixWallet
        ? [
            {
              name: EWalletRoutes.nfts,
              label: translate('titles.nfts'),
              content: <NftCollections />,
            },
          ]
        : []),
    ],
    [translate, isNorvixWallet],
  );
  return (
    <CollapsibleTabs
      tabs={tabs}
      header={header}
      headerHeight={WALLET_HEADER_HEIGHT}
      minHeaderHeight={HEADER_MIN_HEIGHT}
      snapThreshold={target === 'web' ? undefined : 0.5}
    >
      <LinearGradient colors={[Colors.whiteWithOpacity0, Colors.white]} style={styles.end} />
      <RefreshNotice />
      <UnfinishedMovesPrompt />
    </CollapsibleTabs>
  );
}

const styles = StyleSheet.create({
  // The list fades out above the tab bar, which has no visible edge.
  end: { position: 'absolute', bottom: 0, left: 0, right: 0, height: 24, pointerEvents: 'none' },
});
