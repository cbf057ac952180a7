import { FlashList, type FlashListRef } from '@shopify/flash-list';
import { type ReactElement, useRef, useState } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { useDebounce } from '@/hooks/useDebounce';
import { keyboardDismissMode } from '@/platform/input/keyboardDismissMode';
import { Colors, FontSize, MetricsSizes } from '@/theme/theme';
import { useTranslation } from '@/translations/translate';
import { noScrollAnchoring } from './noScrollAnchoring';
import { SearchBar } from './SearchBar';
import { Text } from './Text';

interface Props<Item> {
  items: readonly Item[];
  keyOf: (item: Item) => string;
  matches: (item: Item, text: string) => boolean;
  renderRow: (item: Item) => ReactElement;
  /** The debounce time of the search in milliseconds. */
  delay?: number;
  /** The margin at the sides of the search field and above it. */
  margin?: number;
  /** The style of the list's content, which replaces the default padding. */
  listStyle?: StyleProp<ViewStyle>;
  testIDs: { wrapper?: string; search?: string; list?: string };
}

/**
 * A list of choices with a search field above it. When the items change, the list is updated only at the
 * next search, so that no other choice moves under the finger. Only an empty list is filled at once.
 */
export function SearchableList<Item>({
  items,
  keyOf,
  matches,
  renderRow,
  delay = 0,
  margin = MetricsSizes.medium,
  listStyle = styles.list,
  testIDs,
}: Props<Item>) {
  const translate = useTranslation();
  const searchFor = (text: string) => ({
    text,
    hadItems: items.length > 0,
    found: text ? items.filter((item) => matches(item, text)) : items,
  });
  const [{ text, hadItems, found }, setSearch] = useState(() => searchFor(''));
  if (!hadItems && items.length > 0) setSearch(searchFor(text));

  const list = useRef<FlashListRef<Item>>(null);
  const search = (query: string) => {
    setSearch(searchFor(query));
    list.current?.scrollToOffset({ offset: 0, animated: false });
  };
  const searchLater = useDebounce(search, delay);
  return (
    <View style={styles.page} testID={testIDs.wrapper}>
      <View style={{ padding: margin, paddingBottom: MetricsSizes.small }}>
        <SearchBar light onSearch={delay > 0 ? searchLater : search} testID={testIDs.search} />
      </View>
      <FlashList
        ref={list}
        maintainVisibleContentPosition={noScrollAnchoring}
        data={found}
        keyExtractor={keyOf}
        renderItem={({ item }) => renderRow(item)}
        keyboardDismissMode={keyboardDismissMode}
        keyboardShouldPersistTaps="handled"
        contentContainerStyle={listStyle}
        ListEmptyComponent={
          text ? <Text style={styles.notFound}>{translate('titles.noItemsFound')}</Text> : null
        }
        testID={testIDs.list}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: Colors.white },
  list: { paddingHorizontal: MetricsSizes.medium, paddingBottom: MetricsSizes.medium },
  notFound: {
    marginTop: MetricsSizes.extraHuge,
    fontSize: FontSize.regular,
    textAlign: 'center',
    color: Colors.grey,
  },
});
