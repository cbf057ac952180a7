import { useState } from 'react';
import { type StyleProp, StyleSheet, type TextStyle } from 'react-native';
import { Text } from '@/components/UI/Text';
import { visibleText } from '@/lib/visibleText';
import { FontFamily, FontSize } from '@/theme/theme';
import { useTranslation } from '@/translations/translate';

/** About six lines on a phone. */
const FOLDED = /^(?:[^\n]{0,40}\n?){0,6}/;

/** The beginning of a text that is long enough to push all else out of sight. */
function foldedPart(text: string): string | undefined {
  const [start = ''] = FOLDED.exec(text) ?? [];
  return start.length < text.length ? start : undefined;
}

/** A stranger's text of any length. It says when there is more, and a press shows all of it. */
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
