import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';

/** The longest time between the taps of a double tap. */
const DOUBLE_TAP_MS = 400;

/**
 * Covers a page or panel that has just opened. The second tap of a double tap would otherwise press what appears in the
 * same place, such as the first token of a list that nobody has seen.
 */
export function DoubleTapGuard() {
  const [isOver, setOver] = useState(false);
  useEffect(() => {
    const timer = setTimeout(() => setOver(true), DOUBLE_TAP_MS);
    return () => clearTimeout(timer);
  }, []);
  return isOver ? null : <View style={StyleSheet.absoluteFill} collapsable={false} />;
}
