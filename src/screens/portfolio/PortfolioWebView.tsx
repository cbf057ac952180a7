import { useFocusEffect } from '@react-navigation/native';
import { useCallback, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated from 'react-native-reanimated';
import { LoadFailure } from '@/components/UI/LoadFailure';
import { useStatusBar } from '@/hooks/useStatusBar';
import { WebView, type WebViewHandle } from '@/platform/links/WebView';
import { PORTFOLIO_ORIGIN, PORTFOLIO_URL } from '@/services/networks/endpoints';
import { useSelector } from '@/store/hooks';
import {
  selectAccountsFilters,
  selectAvailableAccounts,
  selectChainsFilters,
} from '@/store/selectors/portfolio';
import { Colors } from '@/theme/theme';
import { useTranslation } from '@/translations/translate';
import { AccountsFilterModal } from './AccountsFilterModal';
import { FilterFooter } from './FilterFooter';
import { NetworksFilterModal } from './NetworksFilterModal';
import { isTrustedLoad } from './navigationGuard';
import { collapseChainIdsToGroups, NETWORK_GROUP_ORDER } from './networkGroups';
import { usePortfolioBridge } from './usePortfolioBridge';
import { useWebViewProgress } from './useWebViewProgress';
import { getWebviewTokenScript, useWebViewToken } from './visitToken';

const source = { uri: PORTFOLIO_URL };

/**
 * The only screen on which a remote page runs inside the wallet. On iPhones it shows the holdings of all wallets on the
 * phone. It receives addresses and extended public keys, but no secrets: they come from a cache that is filled whenever a
 * key is stored or unlocked. The web view loads only HTTPS pages, so a real iPhone does not load the sandbox's page.
 */
export function PortfolioWebView() {
  useStatusBar('light-content');
  const token = useWebViewToken();
  const webView = useRef<WebViewHandle>(null);
  const { handleMessage, refreshAccounts } = usePortfolioBridge(webView, token);
  const { barStyle, handleLoadStart, handleLoadProgress, handleLoadEnd } = useWebViewProgress();
  const [hasFailed, setFailed] = useState(false);
  const [sheet, setSheet] = useState<'accounts' | 'networks'>();
  const closeSheet = () => setSheet(undefined);
  const labels = useFooterLabels();

  const wasFocused = useRef(false);
  useFocusEffect(
    useCallback(() => {
      if (wasFocused.current) void refreshAccounts();
      wasFocused.current = true;
    }, [refreshAccounts]),
  );

  return (
    <View style={styles.screen}>
      <Animated.View style={[styles.bar, barStyle]} testID="progressBar" />
      {hasFailed ? (
        <View style={styles.screen}>
          <LoadFailure reload={() => setFailed(false)} testID="Portfolio-Failure" />
        </View>
      ) : (
        <WebView
          ref={webView}
          source={source}
          origin={PORTFOLIO_ORIGIN}
          injectedJavaScriptBeforeContentLoaded={getWebviewTokenScript(token)}
          onShouldStartLoadWithRequest={isTrustedLoad}
          onLoadStart={handleLoadStart}
          onLoadProgress={handleLoadProgress}
          onLoadEnd={handleLoadEnd}
          onFailure={() => {
            handleLoadEnd();
            setFailed(true);
          }}
          onMessage={handleMessage}
          testID="Portfolio-WebView"
        />
      )}
      <FilterFooter
        {...labels}
        onAccountsPress={() => setSheet('accounts')}
        onNetworksPress={() => setSheet('networks')}
      />
      <AccountsFilterModal visible={sheet === 'accounts'} onClose={closeSheet} />
      <NetworksFilterModal visible={sheet === 'networks'} onClose={closeSheet} />
    </View>
  );
}

function useFooterLabels() {
  const translate = useTranslation();
  const accountCount = useSelector(selectAvailableAccounts).length;
  const hiddenAccountCount = useSelector(selectAccountsFilters).length;
  const shownAccountCount = Math.max(0, accountCount - hiddenAccountCount);
  const hiddenNetworkCount = collapseChainIdsToGroups(useSelector(selectChainsFilters)).length;
  return {
    accountsLabel:
      shownAccountCount === accountCount
        ? translate('buttons.allAccounts')
        : translate('buttons.accountsCount', { count: shownAccountCount }),
    networksLabel:
      hiddenNetworkCount === 0
        ? translate('buttons.allNetworks')
        : translate('buttons.networksCount', {
            count: NETWORK_GROUP_ORDER.length - hiddenNetworkCount,
          }),
  };
}

const styles = StyleSheet.create({
  screen: { flex: 1 },
  // The bar covers the edge of the page instead of moving it, so that the page keeps its layout
  // while the bar shrinks.
  bar: { position: 'absolute', zIndex: 1, backgroundColor: Colors.positive },
});
