/*
 * Nests a bold text in a medium one; JSX drops the line break between the parts, so they join
 * without a space, and the label names the whole.
 */
import { StyleSheet } from 'react-native';
import { Colors, FontFamily } from '@/theme/theme';
import { Text } from './Text';

/** The product's name in the style of its logo. */
export const ProductName = ({ size }: { size: number }) => (
  <Text style={[styles.name, { fontSize: size }]} aria-label="Tolvane">
    <Text style={styles.bold}>Tol</Text>
    vane
  </Text>
);

const styles = StyleSheet.create({
  name: { fontFamily: FontFamily.inter.medium, color: Colors.white },
  bold: { fontFamily: FontFamily.inter.bold },
});
