import { useState } from 'react';
import { type StyleProp, StyleSheet, type TextStyle } from 'react-native';
import { Text } from '@/components/UI/Text';
import { visibleText } from '@/lib/visibleText';
import { FontFamily, FontSize } from '@/theme/theme';
import { useTranslation } from '@/translations/translate';

/** Matches about six lines on a phone. */
const foldedPartRegex = /^(?:[^\n]{0,40}\n?){0,6}/;

/**
 * Returns the beginning of a text that is so long that it would push everything else off the
 * screen.
 */
function foldedPart(text: string): string | undefined {
  const [start = ''] = foldedPartRegex.exec(text) ?? [];
  return start.length < text.length ? start : undefined;
}

/** Shows a stranger's text of any length. A long one is cut, and a press shows all of it. */
export function FoldedText({ text, style }: { text: string; style?: StyleProp<TextStyle> }) {
  const translate = useTranslation();
  const [isUnfolded, setUnfolded] = useState(false);
  const start = isUnfolded ? undefined : foldedPart(text);
  return (
    <Text style={style}>
      {visibleText(start ?? text)}
      {start !== undefined && (
        <Text role="button" onPress={() => setUnfolded(true)} style={styles.more}>
          {`… ${translate('signingRequest.showAll')}`}
        </Text>
      )}
    </Text>
  );
}

const styles = StyleSheet.create({
  more: { fontFamily: FontFamily.inter.semiBold, fontSize: FontSize.small },
});
