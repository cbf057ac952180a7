import { useEffect, useRef, useState } from 'react';
import { PixelRatio, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { useInstabugPrivateView } from '@/hooks/useInstabugPrivateView';
import { getTextWidth } from '@/platform/textWidth';
import { FontSize, MetricsSizes } from '@/types/theme';
import { AnimatedListItem } from './AnimatedListItem';

export interface OrderedListItem {
  word: string;
  hidden: boolean;
  /** The number to show, if not that of its position. */
  index?: number;
}

/** Room for the longest word and its number. */
async function getMaxItemWidth(items: OrderedListItem[]): Promise<number> {
  const longest = items.reduce((a, { word: b }) => (b.length >= a.length ? b : a), '');
  const scale = Math.max(1, PixelRatio.getFontScale());
  const { width } = await getTextWidth(longest, FontSize.small * scale);
  return width * scale + MetricsSizes.extraLarge;
}

interface Props {
  items: OrderedListItem[];
  wrapperStyle?: StyleProp<ViewStyle>;
}

/** Numbered words in as many columns as fit. They are a secret: bug reports mask them. */
export function AnimatedOrderedList({ items, wrapperStyle }: Props) {
  const view = useRef<View>(null);
  useInstabugPrivateView(view);
  const [width, setWidth] = useState<number>();
  useEffect(() => {
    getMaxItemWidth(items).then(setWidth, () => debug.error('The words could not be measured'));
  }, [items]);

  return (
    <View ref={view} role="list" style={[styles.list, wrapperStyle]} testID="OrderedList-Wrapper">
      {items.map(({ word, hidden, index }, position) => {
        const number = index ?? position + 1;
        return (
          <AnimatedListItem
            key={number}
            title={word}
            hidden={hidden}
            index={number}
            style={{ width }}
          />
        );
      })}
    </View>
  );
}

const styles = StyleSheet.create({
  list: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    justifyContent: 'space-between',
    columnGap: MetricsSizes.medium,
    rowGap: MetricsSizes.medium,
  },
});
