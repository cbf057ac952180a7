import { useSyncExternalStore } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { FontFamily } from '@/theme/theme';

export interface TextMeasurement {
  /** Points. */
  width: number;
}

interface Question {
  id: number;
  text: string;
  fontSize: number;
  answer(measurement: TextMeasurement): void;
}

// A phone measures only what it draws: questions wait for `TextMeasurer`.
let waiting: readonly Question[] = [];
let asked = 0;
const listeners = new Set<() => void>();

function wait(questions: readonly Question[]): void {
  waiting = questions;
  for (const listener of listeners) listener();
}

function listen(listener: () => void) {
  listeners.add(listener);
  return () => void listeners.delete(listener);
}

/** The width of a text on one line in the app's regular face, whatever text size the user has set. */
export function getTextWidth(text: string, fontSize: number): Promise<TextMeasurement> {
  return new Promise((answer) => {
    asked += 1;
    wait([...waiting, { id: asked, text, fontSize, answer }]);
  });
}

/** Stands once at the root and draws the texts to measure, out of sight. */
export function TextMeasurer() {
  const questions = useSyncExternalStore(listen, () => waiting);
  if (questions.length === 0) return null;
  return (
    <View
      style={styles.outOfSight}
      accessibilityElementsHidden
      importantForAccessibility="no-hide-descendants"
    >
      {questions.map((question) => (
        <Text
          key={question.id}
          style={[styles.text, { fontSize: question.fontSize }]}
          allowFontScaling={false}
          numberOfLines={1}
          onLayout={({ nativeEvent }) => {
            question.answer({ width: nativeEvent.layout.width });
            wait(waiting.filter((other) => other !== question));
          }}
        >
          {question.text}
        </Text>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  outOfSight: { position: 'absolute', width: 10_000, opacity: 0, pointerEvents: 'none' },
  text: { alignSelf: 'flex-start', fontFamily: FontFamily.inter.normal },
});
