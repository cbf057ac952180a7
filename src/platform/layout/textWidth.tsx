import { useSyncExternalStore } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { FontFamily } from '@/theme/theme';

export interface TextMeasurement {
  /** The width in points. */
  width: number;
}

interface Measurement {
  id: number;
  text: string;
  fontSize: number;
  resolve(measurement: TextMeasurement): void;
}

// A phone measures only text that it renders, so each measurement waits for `TextMeasurer`.
let pending: readonly Measurement[] = [];
let lastId = 0;
const listeners = new Set<() => void>();

function setPending(measurements: readonly Measurement[]): void {
  pending = measurements;
  for (const listener of listeners) listener();
}

function subscribe(listener: () => void) {
  listeners.add(listener);
  return () => void listeners.delete(listener);
}

/** Returns the width of a text on one line in the app's regular font. The user's text size has no effect. */
export function getTextWidth(text: string, fontSize: number): Promise<TextMeasurement> {
  return new Promise((resolve) => {
    lastId += 1;
    setPending([...pending, { id: lastId, text, fontSize, resolve }]);
  });
}

/** Renders the pending texts invisibly. The root component contains it once. */
export function TextMeasurer() {
  const measurements = useSyncExternalStore(subscribe, () => pending);
  if (measurements.length === 0) return null;
  return (
    <View
      style={styles.outOfSight}
      accessibilityElementsHidden
      importantForAccessibility="no-hide-descendants"
    >
      {measurements.map((measurement) => (
        <Text
          key={measurement.id}
          style={[styles.text, { fontSize: measurement.fontSize }]}
          allowFontScaling={false}
          numberOfLines={1}
          onLayout={({ nativeEvent }) => {
            measurement.resolve({ width: nativeEvent.layout.width });
            setPending(pending.filter((other) => other !== measurement));
          }}
        >
          {measurement.text}
        </Text>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  outOfSight: { position: 'absolute', width: 10_000, opacity: 0, pointerEvents: 'none' },
  text: { alignSelf: 'flex-start', fontFamily: FontFamily.inter.normal },
});
