import { ActivityIndicator, StyleSheet } from 'react-native';
import { Colors, MetricsSizes } from '@/theme/theme';

/** Shown in place of a list's rows while they are loading, or below them while more are loading. */
export const ListSpinner = ({ isDark = false }) => (
  <ActivityIndicator
    size="large"
    color={isDark ? Colors.white : Colors.black}
    style={styles.spinner}
  />
);

const styles = StyleSheet.create({ spinner: { marginVertical: MetricsSizes.large } });
