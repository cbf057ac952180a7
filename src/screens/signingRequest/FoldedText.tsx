import { useState } from 'react';
import { type StyleProp, StyleSheet, type TextStyle } from 'react-native';
import { Text } from '@/components/UI/Text';
import { visibleText } from '@/lib/visibleText';
import { FontFamily, FontSize } from '@/theme/theme';
import { useTranslation } from '@/translations/translate';

/** Matches about six lines on a phone. */
const foldedPartRegex = /^(?:[^\n]{0,40}\n?){0,6}/;

/** Returns the first lines of a long text, or undefined if the text is short enough to be shown. */
function foldedPart(text: string): string | undefined {
  const [start = ''] = foldedPartRegex.exec(text) ?? [];
  return start.length < text.length ? start : undefined;
}

/**
 * Shows a text that a stranger has written. Only the first lines of a long text are shown until the
 * user presses "Show all", because it would push everything else off the screen.
 */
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
