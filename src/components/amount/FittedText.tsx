import { useState } from 'react';
import { type StyleProp, StyleSheet, type TextStyle, View } from 'react-native';
import { Text } from '@/components/UI/Text';

interface Props {
  children: string;
  /** The font size, unless the text is too wide for it. */
  fontSize: number;
  style?: StyleProp<TextStyle>;
  testID?: string;
}

/** Returns the width of a bold text as a multiple of the font size. The estimate is a little too high. */
function estimateWidth(text: string): number {
  let width = 0;
  for (const character of text) {
    if ('., '.includes(character)) width += 0.32;
    else if (/\d/.test(character)) width += 0.68;
    else if (/[a-ln-vx-z]/.test(character)) width += 0.62;
    else width += /[A-LN-VX-Z$€£≈]/.test(character) ? 0.78 : 1.05;
  }
  return width;
}

/**
 * A centred line that shrinks to the available width. The width of the text is estimated, since measuring
 * it would take a frame after each typed digit.
 */
export function FittedText({ children: text, fontSize, style, testID }: Props) {
  const [availableWidth, setAvailableWidth] = useState<number>();
  const fittingSize = availableWidth
    ? Math.min(fontSize, availableWidth / estimateWidth(text))
    : fontSize;
  return (
    <View
      style={styles.line}
      onLayout={({ nativeEvent: { layout } }) =>
        layout.width > 0 && setAvailableWidth(layout.width)
      }
    >
      <Text
        numberOfLines={1}
        adjustsFontSizeToFit
        style={[styles.text, style, { fontSize: fittingSize }]}
        testID={testID}
      >
        {text}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  line: { alignSelf: 'stretch' },
  text: { textAlign: 'center' },
});
