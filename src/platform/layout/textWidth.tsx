import { useSyncExternalStore } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { FontFamily } from '@/theme/theme';

export interface TextMeasurement {
  /** The width in points. */
  width: number;
}

interface MeasureRequest {
  id: number;
  text: string;
  fontSize: number;
  resolve(measurement: TextMeasurement): void;
}

// A phone measures only text that it renders, so each request waits for `TextMeasurer`.
let pending: readonly MeasureRequest[] = [];
let lastId = 0;
const listeners = new Set<() => void>();

function setPending(requests: readonly MeasureRequest[]): void {
  pending = requests;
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
  const requests = useSyncExternalStore(subscribe, () => pending);
  if (requests.length === 0) return null;
  return (
    <View
      style={styles.outOfSight}
      accessibilityElementsHidden
      importantForAccessibility="no-hide-descendants"
    >
      {requests.map((request) => (
        <Text
          key={request.id}
          style={[styles.text, { fontSize: request.fontSize }]}
          allowFontScaling={false}
          numberOfLines={1}
          onLayout={({ nativeEvent }) => {
            request.resolve({ width: nativeEvent.layout.width });
            setPending(pending.filter((other) => other !== request));
          }}
        >
          {request.text}
        </Text>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  outOfSight: { position: 'absolute', width: 10_000, opacity: 0, pointerEvents: 'none' },
  text: { alignSelf: 'flex-start', fontFamily: FontFamily.inter.normal },
});
