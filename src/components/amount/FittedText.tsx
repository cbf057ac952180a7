import { useState } from 'react';
import { type StyleProp, StyleSheet, type TextStyle, View } from 'react-native';
import { Text } from '@/components/UI/Text';

interface Props {
  children: string;
  /** The font size of a text that fits. */
  fontSize: number;
  style?: StyleProp<TextStyle>;
  testID?: string;
}

/** Estimates the width in font sizes, a little higher than that of Inter's bold face. */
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
 * A centred line that shrinks to the available width. The size is estimated, since a measured one would
 * be available only a frame after a digit was typed.
 */
export function FittedText({ children: text, fontSize, style, testID }: Props) {
  const [room, setRoom] = useState<number>();
  const fitting = room ? Math.min(fontSize, room / estimateWidth(text)) : fontSize;
  return (
    <View
      style={styles.room}
      onLayout={({ nativeEvent: { layout } }) => layout.width > 0 && setRoom(layout.width)}
    >
      <Text
        numberOfLines={1}
        adjustsFontSizeToFit
        style={[styles.text, style, { fontSize: fitting }]}
        testID={testID}
      >
        {text}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  room: { alignSelf: 'stretch' },
  text: { textAlign: 'center' },
});
