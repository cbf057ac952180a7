import { type StyleProp, StyleSheet, type TextStyle, View } from 'react-native';
import { inBrowser } from '@/platform/target';
import { Text } from './Text';

interface Props {
  children: string;
  style?: StyleProp<TextStyle>;
}

/** The number of characters at the end that are always shown. */
const END_LENGTH = 8;

/** A line of text that is shortened in the middle, because people compare both ends of an address. */
export function MiddleEllipsisText({ children: text, style }: Props) {
  if (!inBrowser || text.length <= END_LENGTH) {
    return (
      <Text numberOfLines={1} ellipsizeMode="middle" style={style}>
        {text}
      </Text>
    );
  }
  // Browsers can shorten a text only at its end, so this splits it. The role makes screen readers
  // read both parts as one text.
  return (
    <View style={styles.line} aria-label={text} role="img">
      <Text numberOfLines={1} style={[style, styles.start]}>
        {text.slice(0, -END_LENGTH)}
      </Text>
      <Text style={style}>{text.slice(-END_LENGTH)}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  line: { flexDirection: 'row', maxWidth: '100%' },
  start: { flexShrink: 1, textAlign: 'left' },
});
