import { useEffect, useRef, useState } from 'react';
import { PixelRatio, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { useInstabugPrivateView } from '@/hooks/useInstabugPrivateView';
import { getTextWidth } from '@/platform/layout/textWidth';
import { FontSize, MetricsSizes } from '@/theme/theme';
import { AnimatedListItem } from './AnimatedListItem';

export interface OrderedListItem {
  word: string;
  hidden: boolean;
  /** The number to show. The default is the word's position. */
  index?: number;
}

/** Returns the width of the longest word with its number. */
async function getMaxItemWidth(items: OrderedListItem[]): Promise<number> {
  const longest = items.reduce((long, { word }) => (word.length >= long.length ? word : long), '');
  const scale = Math.max(1, PixelRatio.getFontScale());
  const { width } = await getTextWidth(longest, FontSize.small * scale);
  // The number grows with the text size as well, so the width is scaled again to leave room for it.
  return width * scale + MetricsSizes.extraLarge;
}

interface Props {
  items: OrderedListItem[];
  wrapperStyle?: StyleProp<ViewStyle>;
}

/** The numbered words of a recovery phrase, in as many columns as fit. Bug reports mask them. */
export function AnimatedOrderedList({ items, wrapperStyle }: Props) {
  const view = useRef<View>(null);
  useInstabugPrivateView(view);
  const [itemWidth, setItemWidth] = useState<number>();
  const [listWidth, setListWidth] = useState(0);
  useEffect(() => {
    getMaxItemWidth(items).then(setItemWidth, () => debug.error('The words could not be measured'));
  }, [items]);
  const columns = itemWidth && Math.floor(listWidth / (itemWidth + MetricsSizes.small));
  const width = columns ? Math.floor(listWidth / columns) : itemWidth;

  return (
    <View ref={view} collapsable={false} style={wrapperStyle} testID="OrderedList-Wrapper">
      <View
        role="list"
        style={styles.list}
        onLayout={({ nativeEvent }) =>
          nativeEvent.layout.width > 0 && setListWidth(nativeEvent.layout.width)
        }
      >
        {items.map(({ word, hidden, index }, position) => {
          const number = index ?? position + 1;
          return (
            <AnimatedListItem
              key={number}
              title={word}
              hidden={hidden}
              index={number}
              // Browsers can enlarge texts without telling the page. A word then takes more room, and covers no other.
              style={{ minWidth: width }}
            />
          );
        })}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  list: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    rowGap: MetricsSizes.regular,
  },
});
