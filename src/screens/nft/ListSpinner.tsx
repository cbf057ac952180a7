import { ActivityIndicator, StyleSheet } from 'react-native';
import { Colors, MetricsSizes } from '@/theme/theme';

/** A spinner above or below the rows of a list while more are loading. */
export const ListSpinner = ({ isDark = false }) => (
  <ActivityIndicator
    size="large"
    color={isDark ? Colors.white : Colors.black}
    style={styles.spinner}
  />
);

const styles = StyleSheet.create({ spinner: { marginVertical: MetricsSizes.large } });
