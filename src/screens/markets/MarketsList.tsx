import { useLayoutEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { RefreshSpinner } from '@/components/UI/RefreshSpinner';
import { SearchBar } from '@/components/UI/SearchBar';
import { useStatusBar } from '@/hooks/useStatusBar';
import { isRequestPending } from '@/lib/loadStatus';
import { inBrowser } from '@/platform/target';
import { useSelector } from '@/store/hooks';
import { tokensUpdateStatusSelector } from '@/store/selectors/heldAssets';
import { Colors, MetricsSizes } from '@/theme/theme';
import type { MarketsScreenProps } from '@/types/routes';
import { TokenList } from './TokenList';

/** The page with the network's tokens and their prices. */
export function MarketsList({ navigation }: MarketsScreenProps) {
  useStatusBar('light-content');
  const [query, setQuery] = useState('');
  useLayoutEffect(() => {
    navigation.setOptions({ headerRight: () => <HeaderSpinner /> });
  }, [navigation]);

  return (
    <View style={styles.screen}>
      <View style={styles.search}>
        <SearchBar light onSearch={setQuery} testID="MarketsList-Search" />
      </View>
      <TokenList query={query} testID="MarketsList" />
    </View>
  );
}

function HeaderSpinner() {
  const isUpdating = isRequestPending(useSelector(tokensUpdateStatusSelector));
  return (
    <View style={inBrowser && styles.besideEdge}>
      <RefreshSpinner isShown={isUpdating} color={Colors.white} />
    </View>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: Colors.white },
  search: { padding: MetricsSizes.large, paddingBottom: MetricsSizes.small },
  besideEdge: { marginRight: MetricsSizes.medium },
});
