import { FlashList, type FlashListRef } from '@shopify/flash-list';
import { type ReactElement, useRef, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { SearchBar } from '@/components/UI/SearchBar';
import { useTranslation } from '@/translations/translate';
import { Colors, FontFamily, FontSize, MetricsSizes } from '@/types/theme';

interface Props<Item> {
  items: readonly Item[];
  keyOf: (item: Item) => string;
  matches: (item: Item, text: string) => boolean;
  renderRow: (item: Item) => ReactElement;
  testIDs: { wrapper: string; search: string; list?: string };
}

/** Choices under a field that looks for one of them. */
export function SearchableList<Item>({ items, keyOf, matches, renderRow, testIDs }: Props<Item>) {
  const translate = useTranslation();
  const [text, setText] = useState('');
  const list = useRef<FlashListRef<Item>>(null);
  const search = (wanted: string) => {
    setText(wanted);
    list.current?.scrollToOffset({ offset: 0, animated: false });
  };
  const shown = text ? items.filter((item) => matches(item, text)) : items;
  return (
    <View style={styles.page} testID={testIDs.wrapper}>
      <View style={styles.search}>
        <SearchBar light onSearch={search} testID={testIDs.search} />
      </View>
      <FlashList
        ref={list}
        // Else it would hold on to the row that was found.
        maintainVisibleContentPosition={{ disabled: true }}
        data={shown}
        keyExtractor={keyOf}
        renderItem={({ item }) => renderRow(item)}
        keyboardDismissMode="on-drag"
        keyboardShouldPersistTaps="handled"
        contentContainerStyle={styles.list}
        ListEmptyComponent={<Text style={styles.nothing}>{translate('titles.noItemsFound')}</Text>}
        testID={testIDs.list}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: Colors.white },
  search: { padding: MetricsSizes.medium, paddingBottom: MetricsSizes.small },
  nothing: {
    marginTop: MetricsSizes.extraHuge,
    fontFamily: FontFamily.inter.normal,
    fontSize: FontSize.regular,
    textAlign: 'center',
    color: Colors.grey,
  },
  list: { paddingHorizontal: MetricsSizes.medium, paddingBottom: MetricsSizes.medium },
});
