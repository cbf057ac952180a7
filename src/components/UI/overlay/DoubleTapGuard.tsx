import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';

/** Androids, too, take two taps within this time for a double tap. More would swallow the first digit of quick typists. */
const DOUBLE_TAP_MS = 300;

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
