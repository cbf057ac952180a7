import { type StyleProp, StyleSheet, type TextStyle, View } from 'react-native';
import { inBrowser } from '@/platform/target';
import { Text } from './Text';

interface Props {
  children: string;
  style?: StyleProp<TextStyle>;
}

/** Characters at the end that always show. */
const END = 8;

/** One line that is cut in the middle if it is too long: both ends of an address tell it apart. */
export function MiddleText({ children: text, style }: Props) {
  if (!inBrowser || text.length <= END) {
    return (
      <Text numberOfLines={1} ellipsizeMode="middle" style={style}>
        {text}
      </Text>
    );
  }
  // Browsers cut texts at their end only.
  return (
    <View style={styles.line} aria-label={text} role="img">
      <Text numberOfLines={1} style={[style, styles.start]}>
        {text.slice(0, -END)}
      </Text>
      <Text style={style}>{text.slice(-END)}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  line: { flexDirection: 'row', maxWidth: '100%' },
  start: { flexShrink: 1, textAlign: 'left' },
});
