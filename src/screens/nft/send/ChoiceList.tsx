import { FlashList, type FlashListProps } from '@shopify/flash-list';
import { StyleSheet, View } from 'react-native';
import { EmptyList } from '@/components/UI/EmptyList';
import { noScrollAnchoring } from '@/components/UI/noScrollAnchoring';
import { SearchBar } from '@/components/UI/SearchBar';
import { useDebounce } from '@/hooks/useDebounce';
import { keyboardDismissMode } from '@/platform/input/keyboardDismissMode';
import { BOTTOM_INSET } from '@/platform/layout/constants';
import { MetricsSizes } from '@/theme/theme';
import { useTranslation } from '@/translations/translate';
import { ListSpinner } from '../ListSpinner';

/** The pause in typing, in milliseconds, after which the search starts. */
const SEARCH_NFT_DEBOUNCE = 300;

/** Lists the collections, templates or assets from which the user chooses the NFTs to send. */
export function ChoiceList<Item>({
  isLoading,
  hasFailed,
  ...list
}: FlashListProps<Item> & { isLoading: boolean; hasFailed?: boolean }) {
  const translate = useTranslation();
  return (
    <FlashList
      maintainVisibleContentPosition={noScrollAnchoring}
      keyboardDismissMode={keyboardDismissMode}
      keyboardShouldPersistTaps="handled"
      contentContainerStyle={styles.rows}
      ListEmptyComponent={
        isLoading ? (
          ListSpinner
        ) : (
          <EmptyList title={translate(hasFailed ? 'errors.rpcError' : 'titles.noItemsFound')} />
        )
      }
      {...list}
    />
  );
}

export function ChoiceSearch({ onSearch }: { onSearch: (text: string) => void }) {
  return (
    <View style={styles.search}>
      <SearchBar light onSearch={useDebounce(onSearch, SEARCH_NFT_DEBOUNCE)} />
    </View>
  );
}

const styles = StyleSheet.create({
  rows: { paddingBottom: BOTTOM_INSET },
  search: {
    paddingTop: MetricsSizes.medium,
    paddingBottom: MetricsSizes.tiny,
    paddingHorizontal: MetricsSizes.large,
  },
});
